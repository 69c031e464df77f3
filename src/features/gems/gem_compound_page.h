#pragma once
#include "features/gems/gem_requests.h"
#include "items/item.h"
#include "ui/fresh_page.h"

class Button;
class ChoiceList;
class DropDown;
class Figure;
class Label;
class Price;
class Prop;

// Three gems of a kind make one of the next level. What an unbound stack lacks a bound one fills, and the other way
// round; the new gem is bound then.
class GemCompoundPage : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

    void ChangeKind();
    void Compose();
    void ComposeAll();

    Ref<ChoiceList> m_gems;
    Ref<DropDown> m_kind;
    Ref<Figure> m_model;
    std::vector<Ref<Prop>> m_materials;
    Ref<Prop> m_result;
    Ref<Label> m_name, m_hint;
    Ref<Price> m_price, m_allPrice;
    Ref<SceneObject> m_prices, m_effectPlace;
    Ref<Button> m_compose, m_composeAll;

private:
    void Refresh() override;
    std::shared_ptr<Item> Chosen() const;
    std::shared_ptr<Item> GemToWorkOn(const char* hint) const;  // that a button shall compose; else the player is told
    static std::shared_ptr<Item> FillerOf(const Item& gem);     // null when there is none, or no need
    void Begin(int32_t gem, int32_t bound, GemRequests::Compose how);
};

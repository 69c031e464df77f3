#pragma once
#include <set>

#include "items/item.h"
#include "ui/fresh_page.h"

class Button;
class Label;
class Prop;
class QualityChoice;
class TickedItems;
class Toggle;

// The choice of all plain equipment within some levels.
class ResolveBand : public Component {
public:
    bool Holds(const Item& item) const;

    int32_t m_above = 0, m_upTo = 0;
    Ref<Toggle> m_select;
    Ref<Label> m_label;
};

// Equipment to be taken apart, and what comes of it.
class ResolveShopController : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    void OnKeyChose(SceneObject* band);
    void ResolveBtnCallBack();
    void OneKeyCallBack();

    std::vector<Ref<ResolveBand>> m_bands;
    Ref<TickedItems> m_items;
    Ref<SceneObject> m_nothing, m_yield;
    Ref<Prop> m_first;
    std::vector<Ref<Prop>> m_others;
    Ref<Label> m_firstNumber, m_number;
    Ref<Button> m_resolve;
    Ref<QualityChoice> m_qualityChoice;

private:
    void Refresh() override;
    void Apply(const ResolveBand& band);
    void SetPreviewUI();

    std::set<int64_t> m_listed;     // ids
    std::set<int32_t> m_chosen{0};  // bands, as they are ticked at the next opening
};

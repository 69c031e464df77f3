/*
 * Declares the page that passes strength between two pieces, and the small component that shows
 * either of them. The component only displays; the page holds the choice.
 */
#pragma once
#include "items/item.h"
#include "ui/fresh_page.h"

class Button;
class EquipPicker;
class Gain;
class GridItem;
class Label;
class Price;
struct Strength_costDef;

// One of the two pieces: an empty place invites the player to choose.
class SmritiPlace : public Component {
public:
    // Null is allowed and shows the empty place, with no name and with m_add visible.
    void Show(const std::shared_ptr<Item>& piece);

    Ref<GridItem> m_cell;
    Ref<Label> m_name;
    Ref<SceneObject> m_add;
};

// Passes the strengthening of one piece on to another.
class EquipSmritiUI : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void BeforeSmritiPackageOpen();
    void AfterSmritiPackageOpen();
    void ItemPreviewOnClick();
    void SmritiBtnOnClick();
    void ShowRules();

    Ref<SmritiPlace> m_before, m_after;
    Ref<EquipPicker> m_picker;
    Ref<GridItem> m_preview;
    Ref<Gain> m_gain;
    Ref<Price> m_price;
    Ref<SceneObject> m_result, m_hint, m_light;
    Ref<Button> m_smritiBtn;

private:
    void Refresh() override;
    void SetEffect(bool show);
    void HasGiver(std::shared_ptr<Item> piece);
    void HasReceiver(std::shared_ptr<Item> piece);
    const Strength_costDef* Cost() const;

    // The choice itself, with 0 for none. The pointers below are derived from these ids by Refresh
    // and may be null although an id was set before.
    int64_t m_from = 0, m_to = 0;
    std::shared_ptr<Item> m_giver, m_receiver;
    std::shared_ptr<Item> m_previewItem;
};

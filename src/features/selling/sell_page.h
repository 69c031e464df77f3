#pragma once
#include "items/item.h"
#include "ui/fresh_page.h"

class Button;
class CountPicker;
class Label;
class Prop;
class QualityChoice;
class Sprite;
class TickedItems;

class SellFilter : public Component {
public:
    ITEM_TYPE m_kind = ITEM_TYPE::ALL_ITEM;
};

// What the player can sell: everything that he has ticked, some pieces of the thing that he touched last, or all
// equipment of some qualities.
class UISellPanel : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    void SetShowData(SceneObject* filter);
    void ShowNumber();
    void NormalCallBack();
    void BatchSellBtnCallBack();
    void OneKeyCallBack();

    Ref<TickedItems> m_items;
    Ref<SceneObject> m_nothing, m_detail;
    Ref<Prop> m_chosen;
    Ref<Label> m_nameR, m_level, m_info, m_price, m_number, m_coin;
    Ref<Sprite> m_priceIcon;
    Ref<CountPicker> m_count;
    Ref<Button> m_batchSell;
    Ref<QualityChoice> m_qualityChoice;

private:
    void Refresh() override;
    void Choose(std::shared_ptr<Item> item);
    void ShowSum();

    ITEM_TYPE m_filter = ITEM_TYPE::ALL_ITEM;
    int64_t m_chosenID = 0;
};

#pragma once
#include "items/item.h"
#include "platform/objects/component.h"
#include "player/player_changes.h"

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
class UISellPanel : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;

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
    void Rebuild(ITEM_TYPE filter);
    void Choose(std::shared_ptr<Item> item);
    void ShowSum();

    SeenChanges m_seen;
    int64_t m_chosenID = 0;
};

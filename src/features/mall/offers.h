#pragma once
#include "features/mall/mall_data.h"
#include "platform/objects/component.h"
#include "platform/widgets/input_field.h"
#include "player/player_changes.h"

class Button;
class Label;
class Prop;
class Sprite;
class Toggle;

// A card with something on offer.
class UIMallNode : public Component {
public:
    void SetMallData(const std::shared_ptr<MallData>& data);
    const std::shared_ptr<MallData>& Data() const { return m_data; }

    Ref<Prop> m_item;
    Ref<Label> m_name, m_price, m_listPrice, m_discount, m_note;
    Ref<Sprite> m_icon;
    Ref<SceneObject> m_tag, m_sellOver;
    Ref<Toggle> m_selete;

private:
    std::shared_ptr<MallData> m_data;
};

// The part Chosen: one offer, how many of it the player wants, and the button that buys them.
class UIMallInfo : public Component {
public:
    void Enabled() override;
    void Frame() override;
    // Nothing for null. What no finger has chosen isn't bought by a press that was meant for the last offer.
    void Show(std::shared_ptr<MallData> data, bool isChosen = false);
    const std::shared_ptr<MallData>& Data() const { return m_data; }

    void ShowNumber();
    void MaxBtnCallBack();
    void Buy();

    Callback<void(MallData, int32_t number)> onBuy;  // else the mall's own purchase

    Ref<Prop> m_item;
    Ref<Label> m_nameR, m_level, m_info, m_left, m_total, m_saved;
    Ref<Sprite> m_icon;
    Ref<SceneObject> m_amount;  // of what there is more than one
    Ref<CountPicker> m_count;
    Ref<Button> m_buy;

private:
    SeenChanges m_seen;
    std::shared_ptr<MallData> m_data;
    int64_t m_turns = 0;  // how often another offer took its place
};

// The part Offers: a shop's goods as cards, and the chosen one beside them.
//     <Offers name="Goods"/>      Ref<UIGoldNode> m_goods;      m_goods->SetList(offers);
class UIGoldNode : public Component {
public:
    void SetList(const MallList& offers);  // what was chosen stays so while it is on offer
    void OnSelete(SceneObject* node);

    std::vector<Ref<UIMallNode>> m_goods;
    Ref<SceneObject> m_none;
    Ref<UIMallInfo> m_info;

private:
    void Choose(const std::shared_ptr<MallData>& data, bool isTouched);
};

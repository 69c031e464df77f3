#pragma once
#include "features/auction/auction_data.h"
#include "platform/objects/component.h"
#include "player/player_changes.h"

class characterEquipPanel;
class CountPicker;
class InputField;
class Label;
class Prop;
class Sprite;
class Toggle;
struct AuctionDef;

// Puts a thing of the bag up for sale: how many, for how much, and how long.
class ConsignmentPanel : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Frame() override;

    void UpdateTotal();
    void ConsigunitChangeValue();
    void LeavePrice();
    void ChangeTime();
    void ChangeCostType();
    void AuctionUpBtnCallBack();

    Ref<characterEquipPanel> m_bag;
    Ref<SceneObject> m_nothing, m_form;
    Ref<Prop> m_item;
    Ref<Label> m_name, m_limitPrize, m_lowPrice, m_storage, m_total, m_expend;
    Ref<CountPicker> m_number;
    Ref<InputField> m_consigunit;
    Ref<Sprite> m_spriteType, m_leastSpriteType, m_totalType;
    Ref<Toggle> m_selectGold, m_12Time, m_24Time, m_48Time, m_system;

    // What the house keeps of the sum.
    static int64_t ServiceFee(int64_t total);

private:
    void ItemChange(std::shared_ptr<Item> item);
    void Recaver();
    void AskLowPrice();
    void SetLowPrice(int32_t price);
    void ProposePrice();
    bool HoldPrice();
    int32_t CostType() const;
    int32_t Time() const;

    std::shared_ptr<Item> m_chosen;
    int32_t m_owned = 0;  // of it
    SeenChanges m_seen;
    const AuctionDef* m_def = nullptr;  // its rules; null for none
    bool m_isOwnPrice = false;          // the player has typed one
};

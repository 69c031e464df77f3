#pragma once
#include "features/activities/activity_panel_base.h"
#include "features/activities/reward_records.h"

class Button;
class Label;
class Prop;
class ScaleButton;

// Bundles at a discount, each for a VIP level and above, each once. A prize's parameters are its two prices.
class VipDiscountActivityData : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;
    void Look();  // the player's level has changed
    void SetBought(int32_t mask);
    void Open() override {
        TimedActivityData::Open();
        Look();
    }

protected:
    void LookAtPrizes() override {}  // buying is nothing to be reminded of
};

class VipDiscountPrizeItem : public Component {
public:
    void Init(const VipDiscountActivityData& offers, const PrizeData& prize);
    void ButtonOnClick();

    Ref<Label> m_condition, m_price1, m_price2;
    Ref<Button> m_buy;
    Ref<ScaleButton> m_look;  // off below the level; then a touch says so
    Ref<SceneObject> m_prices, m_yetReceive;
    std::vector<Ref<Prop>> m_prop;

private:
    int32_t m_prizeIndex = 0;
};

class VipDiscountActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;

    std::vector<Ref<VipDiscountPrizeItem>> m_prizes;
};

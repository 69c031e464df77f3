#pragma once
#include "features/activities/activity_panel_base.h"
#include "features/activities/reward_records.h"
#include "net/pending_requests.h"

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
    void Init(int32_t activityId, const PrizeData& prize);
    void Normal();  // a refused purchase may be tried again
    void ButtonOnClick();
    int32_t prizeIndex() const { return m_prizeIndex; }

    Ref<Label> m_condition, m_price1, m_price2;
    Ref<Button> m_buy;
    Ref<ScaleButton> m_look;  // off below the level; then a touch says so
    Ref<SceneObject> m_prices, m_yetReceive;
    std::vector<Ref<Prop>> m_prop;

private:
    static std::shared_ptr<PrizeData> Prize(int32_t prizeIndex);
    void Buy(int32_t prizeIndex);

    int32_t m_activityId = 0, m_prizeIndex = 0;
    std::optional<PendingTime> m_asked;
};

class VipDiscountActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void StateChange() override;
    void ReceivePrizeFail(int32_t prizeIndex) override;

    std::vector<Ref<VipDiscountPrizeItem>> m_prizes;
};

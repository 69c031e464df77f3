#pragma once
#include "features/activities/activity_panel_base.h"
#include "framework/core/singletons.h"
#include "framework/time/time_task.h"
#include "ui/prop_data.h"

namespace ProtoNetWorkMessage {
class gs2c_holiday_get_reward;
}
class Button;
class Price;
class Prop;

// Fireworks for gold, some at a time. Each brings something, which is seen once they have burnt down.
class FireworksMgr : public SingleInstance<FireworksMgr> {
public:
    struct Batch {
        int32_t times = 0, currency = 0, cost = 0;
    };
    static std::vector<Batch> Batches();  // as the activity's row has them

    void RequestBuy(const Batch& batch);
    bool IsBusy();  // the last ones are on their way, or still burning
    void ReceiveData(const ProtoNetWorkMessage::gs2c_holiday_get_reward& message);

private:
    void ShowReward();

    PropList m_rewards;  // not seen yet
    TimeTaskManager::Task m_show;
};

class FireworksBuy : public Component {
public:
    void Show(const FireworksMgr::Batch& batch);
    void OnClick() { FireworksMgr::instance().RequestBuy(m_batch); }

    Ref<Button> m_btn;
    Ref<Price> m_price;

private:
    FireworksMgr::Batch m_batch;
};

// What they may bring, and how many to light.
class Fireworks : public ActivityPanelBase {
public:
    void Created() override;
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;

    Ref<Label> m_condition;
    std::vector<Ref<Prop>> m_rewards;
    std::vector<Ref<FireworksBuy>> m_buy;

private:
    void ReceiveTimes();
};

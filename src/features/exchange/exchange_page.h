#pragma once
#include "features/activities/activity_panel_base.h"

class Button;
class Cost;
class ExchangeActivityData;
class ExchangePrizeData;
class PlayerModel;
class Prop;

// What is given, what comes for it, and how many times still.
class ExchangePrizeItem : public Component {
public:
    void Init(const ExchangeActivityData& activity, const ExchangePrizeData& prize);
    void ButtonOnClick();

    std::vector<Ref<Cost>> m_costs;
    std::vector<Ref<Prop>> m_prop;
    Ref<Label> m_label;
    Ref<Button> m_button;
    Ref<SceneObject> m_yetReceive;

private:
    int32_t m_activityId = 0, m_prizeIndex = 0;
};

class ExchangeActivityPanel : public ActivityPanelBase {
public:
    void Refresh() override;
    void ReceivePrizeFail(int32_t prizeIndex) override;

    std::vector<Ref<ExchangePrizeItem>> m_prizes;
};

// With the day's two gifts, and the player in a costume that is to be had.
class LimitExchangeActivityPanel : public ExchangeActivityPanel {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;
    void TakeLogIn();
    void TakeRecharge();

    Ref<Prop> mPropLogIn, mPropRecharge;
    Ref<Button> mObjLogIn, mObjRecharge;
    Ref<SceneObject> m_logInDone, m_rechargeDone;
    Ref<PlayerModel> m_player;
};

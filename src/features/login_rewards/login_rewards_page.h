/*
 * Declares the page of log-in prizes: the panel fills one row per day from the activity, and the
 * row handles its own clicks.
 */
#pragma once
#include "features/activities/activity_panel_base.h"

class Button;
class NewServiceLoginActivityData;
class Price;
class Prop;
class Toggle;

// A day with its prize, and the button that claims or buys it.
class NewServiceLoginPrizeItem : public Component {
public:
    void Init(const NewServiceLoginActivityData& activity, const PrizeData& prize);
    void ButtonOnClick();

    Ref<Label> m_condition;
    std::vector<Ref<Prop>> m_awards;
    Ref<Price> m_cost;
    Ref<Button> m_take, m_buy;
    Ref<SceneObject> m_yetReceive, m_off, m_on, m_later;

private:
    // Set by Init for the day shown; ButtonOnClick finds the prize by them, so Init must have run
    // before a click.
    int32_t m_activityId = 0, m_prizeIndex = 0;
};

class NewServiceLoginActivityPanel : public ActivityPanelBase {
public:
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;

    std::vector<Ref<NewServiceLoginPrizeItem>> m_days;
};

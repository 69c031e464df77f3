#pragma once
#include "features/activities/activity_panel_base.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ChoiceList;
class Condition;
class Price;
class Prop;
class ScaleButton;

// The day's events in a list, and the page of the chosen one.
class DailyActivity : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // an activity's id

    Ref<ChoiceList> m_events;
    Ref<ActivityPages> m_pages;
    Ref<SceneObject> m_none;

private:
    void HasChanged(int32_t) { Later(); }
    void Refresh() override;
    void ShowPage();

    int32_t m_shown = 0;
};
class UIDailyActivity : public UIWindowBase<DailyActivity> {};

// The page of all events: how it goes there, what they give, and the way in.
class DailyNormalActivityPanel : public ActivityPanelBase {
public:
    void Created() override;
    void Init(const std::shared_ptr<ActivityDataBase>& data) override;
    void Refresh() override;
    void ButtonOnClick();

    Ref<Label> m_details;
    Ref<Condition> m_level, m_hours;
    std::vector<Ref<Prop>> m_prop;
    Ref<ScaleButton> m_button;
    Ref<SceneObject> m_stay, m_usedUp;  // of the home of bosses alone, where it has to be bought
    Ref<Label> m_leftCount, m_leftTime;
    Ref<Price> m_cost;

private:
    void ShowStay();
};

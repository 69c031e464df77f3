#pragma once
#include "features/activities/activity_types.h"
#include "game/red_dots.h"
#include "ui/ui_panel.h"

class ActivityDataBase;
class ActivityPages;
class Label;
class Toggle;

// Its dot says that something under it can be claimed.
class RewardActivityTabButton : public Reminder {
public:
    void Created() override { SetKind(XRedDotEnum::RewardActivityReminder); }
    void Show(bool isShown) override;

    ActivityTab_Type m_type{};
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_dot;
};
class RewardActivityButton : public Reminder {
public:
    void Created() override { SetKind(XRedDotEnum::RewardActivityReminder); }
    void Init(const ActivityDataBase& activity);
    void Show(bool isShown) override;

    int32_t id = 0;  // of the activity
    Ref<Label> m_name;
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_dot;
};

// The reward activities by their tabs, and the page of the chosen one.
class RewardActivity : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Enabled() override;
    void SetCommand(const std::string& command) override;  // an activity's id
    void TabButtonOnClick(SceneObject* button);
    void ActivityButtonOnClick(SceneObject* button);

    std::vector<Ref<RewardActivityTabButton>> m_groups;
    std::vector<Ref<RewardActivityButton>> m_activities;
    Ref<ActivityPages> m_pages;
    Ref<SceneObject> m_none;

private:
    void ShowTabs();
    void ShowActivities();
    void SelectTab(ActivityTab_Type tab, int32_t activityId = 0);  // with its first activity unless one is named
    void Select(int32_t activityId);
    void HasOpened(int32_t activityId);
    void HasClosed(int32_t activityId);

    ActivityTab_Type m_tab{};
    int32_t m_current = 0;
};
class UIRewardActivity : public UIWindowBase<RewardActivity> {};

#pragma once
#include "features/open_server/open_server_page.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ActivityPages;
class ChoiceList;
class Label;

// A button of the list. An activity's own record knows its reminder.
class OpenServerLeftBtn : public Reminder {
public:
    void Init(const OpenServerButton& button);
    void Show(bool isShown) override;

    Ref<Label> m_name;
    Ref<SceneObject> m_dot;

private:
    int32_t m_activityId = 0;
};

// What runs in a server's first days, and the page of the chosen one.
class OpenServerActivityPanel : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // an activity's id, or a kind of page

    Ref<ChoiceList> m_events;
    Ref<ActivityPages> m_activities;
    Ref<SceneObject> m_pages, m_none;

private:
    void Refresh() override;
    void ActivityChange(int32_t) { Later(); }
    void ShowPage();
    OpenServerActivity* PageOf(OpenServerActivity_Type type);

    std::vector<OpenServerButton> m_buttons;
    std::unordered_map<std::string, Ref<OpenServerActivity>> m_made;  // by layout
    Ref<OpenServerActivity> m_page;
    int64_t m_wanted = 0, m_shown = 0;  // ids in the list
};
class UIOpenServerActivity : public UIWindowBase<OpenServerActivityPanel> {};

/*
 * The window shows activities by tab, with a page for the chosen one. Its state is m_tab and
 * m_current: SelectTab sets the tab and clears the choice, ShowActivities redraws the list around
 * the choice, and Select changes the choice and its page. The window keeps only ids and asks
 * ActivityManager for the activities each time. When one opens or closes, the tabs and the list
 * are redrawn, and Show starts over if the tab has become empty.
 */
#include "features/activities/reward_window.h"

#include "features/activities/activity_manager.h"
#include "features/activities/activity_panel_base.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "ui/coming_back.h"

SCRIPT(RewardActivityTabButton, (m_type, m_toggle, m_dot), ())
SCRIPT(RewardActivityButton, (m_name, m_toggle, m_dot), ())
SCRIPT(RewardActivity, (m_groups, m_activities, m_pages, m_none), (TabButtonOnClick, ActivityButtonOnClick))
SCRIPT(UIRewardActivity, (), ())

namespace {
// What waits to be claimed comes first, then what runs for the player.
std::vector<std::shared_ptr<ActivityDataBase>> ListOf(ActivityTab_Type tab) {
    auto list = ActivityManager::instance().GetTabActivity(tab);
    // False sorts before true, hence the negations. The reminder weighs more than being shown, and
    // the stable sort keeps the manager's order among equals.
    std::ranges::stable_sort(
        list, {}, [](const auto& activity) { return std::pair(!activity->reminder(), !activity->isShow()); });
    return list;
}
}  // namespace

void RewardActivityTabButton::Show(bool) {
    const auto list = ActivityManager::instance().GetTabActivity(m_type);
    m_dot->SetActive(std::ranges::any_of(list, [](const auto& activity) { return activity->reminder(); }));
}
void RewardActivityButton::Init(const ActivityDataBase& activity) {
    // Must be set before Show, which finds the activity by it.
    id = activity.id();
    m_name->SetText(activity.name());
    Show(activity.reminder());
}
void RewardActivityButton::Show(bool) {
    const auto activity = ActivityManager::instance().GetActivity(id);
    // An activity that is gone has no dot.
    m_dot->SetActive(activity && activity->reminder());
}

void RewardActivity::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::ActivityRewardOpen, this, &RewardActivity::HasOpened);
    Listen(UIEventEnum::ActivityRewardClose, this, &RewardActivity::HasClosed);
}

void RewardActivity::Show() {
    UIPanelControl::Show();
    // The search below relies on this: it takes the first tab that ShowTabs has left active. If
    // there is none, the tab becomes None.
    ShowTabs();
    const auto first = std::ranges::find_if(m_groups, [](const auto& tab) { return tab->Object().IsActiveSelf(); });
    SelectTab(first == m_groups.end() ? ActivityTab_Type::None : (*first)->m_type);
}

// Some may have begun or ended while the window stood aside.
void RewardActivity::Enabled() {
    const auto list = ListOf(m_tab);
    const bool isOpen = std::ranges::any_of(list, [this](const auto& each) { return each->id() == m_current; });
    // Passing 0 has the list redrawn, as no chosen activity has that id. If the chosen one is
    // gone, its own id is passed, and the list stays as it is while the tab has others.
    if (IsComingBack()) HasClosed(isOpen ? 0 : m_current);
}

void RewardActivity::SetCommand(const std::string& command) {
    // A command that is no number is read as 0; if no activity is found, the choice stays.
    const auto activity = ActivityManager::instance().GetActivity(ReadInt(command).value_or(0));
    if (activity) SelectTab(activity->tabType(), activity->id());
}

// ---- The tabs

void RewardActivity::ShowTabs() {
    for (const Ref<RewardActivityTabButton>& tab : m_groups) {
        tab->Object().SetActive(!ActivityManager::instance().GetTabActivity(tab->m_type).empty());
        tab->Show(true);
    }
}

void RewardActivity::TabButtonOnClick(SceneObject* button) {
    SelectTab(button->Get<RewardActivityTabButton>()->m_type);
}

void RewardActivity::SelectTab(ActivityTab_Type tab, int32_t activityId) {
    m_tab = tab;
    // Cleared before the rows are drawn, so that none is marked for the tab that was left.
    m_current = 0;
    for (const Ref<RewardActivityTabButton>& each : m_groups) each->m_toggle->SetQuietly(each->m_type == tab);
    const auto list = ListOf(tab);
    const bool isListed = std::ranges::any_of(list, [&](const auto& each) { return each->id() == activityId; });
    ShowActivities();
    // Needs at least one row in m_activities, even when the tab is empty. It comes before Reveal
    // below, which would otherwise be undone.
    Helpers::ShowFromStart(m_activities[0]->Object());
    const auto first = std::ranges::find_if(
        list, [](const auto& activity) { return ActivityManager::IsSwitchedOn(activity->type()); });
    // An activity that was asked for is chosen even if it is switched off, as long as the tab
    // lists it. Otherwise the first that is switched on is taken, or 0 if there is none.
    Select(isListed ? activityId : first == list.end() ? 0 : (*first)->id());
    const auto row = std::ranges::find(m_activities, m_current, [](const auto& each) { return each->id; });
    // Only a row that was asked for is scrolled to; after a plain change of tab the list stays at
    // its start.
    auto* view = isListed && row != m_activities.end() ? (*row)->Object().GetAbove<ScrollView>() : nullptr;
    if (view) view->Reveal((*row)->Object());
}

// ---- The activities of a tab

void RewardActivity::ShowActivities() {
    const auto list = ListOf(m_tab);
    Helpers::ShowRows(m_activities, list, &ActivityDataBase::id,
                      [this](RewardActivityButton& row, const ActivityDataBase& activity) {
                          row.Init(activity);
                          row.m_toggle->SetQuietly(row.id == m_current);
                      });
    m_none->SetActive(list.empty());
}

void RewardActivity::ActivityButtonOnClick(SceneObject* button) {
    constexpr int32_t kSwitchedOff = 70426;
    const int32_t id = button->Get<RewardActivityButton>()->id;
    const auto activity = ActivityManager::instance().GetActivity(id);
    if (activity && ActivityManager::IsSwitchedOn(activity->type())) return Select(id);
    Helpers::Say(kSwitchedOff);
    // The click may already have moved the toggles, so the former choice is marked again.
    Select(m_current);
}

void RewardActivity::Select(int32_t activityId) {
    m_current = activityId;
    for (const Ref<RewardActivityButton>& row : m_activities) {
        if (row->m_toggle) row->m_toggle->SetQuietly(row->id == activityId);  // absent while there never was one
    }
    m_pages->Show(ActivityManager::instance().GetActivity(activityId));
}

// ---- What opens and closes meanwhile

void RewardActivity::HasOpened(int32_t activityId) {
    const auto activity = ActivityManager::instance().GetActivity(activityId);
    // A window that isn't active ignores the event; Show and Enabled read the lists anew when it
    // returns.
    if (!IsActive() || !activity) return;
    ShowTabs();
    if (m_tab == ActivityTab_Type::None) return Show();  // the first of all
    // An opening in another tab changes only the tabs, not the list in view.
    if (activity->tabType() == m_tab) ShowActivities();
}

// The chosen one stays in view, as closed, until its reader leaves it; unless it was the last of its tab.
void RewardActivity::HasClosed(int32_t activityId) {
    if (!IsActive()) return;
    ShowTabs();
    // Show then picks the first tab that still has activities.
    if (ActivityManager::instance().GetTabActivity(m_tab).empty()) return Show();
    if (activityId != m_current) ShowActivities();
}

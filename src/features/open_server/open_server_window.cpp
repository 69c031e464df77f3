/*
 * Gathers what runs in the open-server window into one list of buttons and shows the page or
 * activity of the chosen one. OpenServerPage objects enter themselves into a fixed row of places
 * before main, and Buttons later asks them in that order. The panel rebuilds its list in Refresh
 * when server data or activities change, and ShowPage switches the view when the choice differs.
 * Two ids steer this: m_wanted is what the opener asked for, m_shown is what is in view. Both use
 * the numbering of IdOf, where 0 means none.
 */
#include "features/open_server/open_server_window.h"

#include "features/activities/activity_manager.h"
#include "features/activities/activity_panel_base.h"
#include "features/open_server/server_competition.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/system_control.h"
#include "platform/assets/assets.h"
#include "platform/widgets/label.h"
#include "ui/choice_list.h"

SCRIPT(OpenServerLeftBtn, (m_name, m_dot), ())
SCRIPT(OpenServerActivityPanel, (m_events, m_activities, m_pages, m_none), ())
SCRIPT(UIOpenServerActivity, (), ())

namespace {
using Type = OpenServerActivity_Type;

// Activities and pages in one list, told apart by their ids.
constexpr int64_t kPages = 100;
// An activity's id is multiplied by 100, a page keeps the number of its kind: activity 57 becomes
// 5700, Type_PeopleBossPk stays 10. The two can't meet as long as the kinds stay below 100.
int64_t IdOf(const OpenServerButton& button) {
    return button.activityId != 0 ? button.activityId * kPages : static_cast<int64_t>(button.type);
}

// ---- What runs now

struct Place {
    // The key under which a page enters and is found again; a page with several buttons has one
    // place, under its first kind.
    Type first;
    const OpenServerPage* page = nullptr;
};
// The order here is the order of the buttons in the window. The list is made at first use because
// pages enter from static constructors in other sources, whose order isn't fixed, and it isn't
// deleted, so it outlasts them all.
std::vector<Place>& Places() {
    static auto* places =
        new std::vector<Place>{{Type::Type_SpecialBundles},         {Type::Type_Level},    {Type::Type_PeopleBossPk},
                               {Type::Type_ServerCompetition_None}, {Type::Type_HeroPlan}, {Type::Type_FinalGoal},
                               {Type::Type_LimitPurchase},          {Type::Type_MergeGoal}};
    return *places;
}

// Several kinds share one switch, such as PeriodSpend and TotalExpend. A kind without a case here
// counts as switched on.
bool IsSwitchedOn(Activity_Type type) {
    switch (type) {
        case Activity_Type::PeriodSpend:
        case Activity_Type::TotalExpend: return SystemControlManager::IsOpen(SystemSwitch::LeiJiXiaoHao);
        case Activity_Type::PeriodTotalPay:
        case Activity_Type::TotalPaycheck: return SystemControlManager::IsOpen(SystemSwitch::LeiJiChongZhi);
        case Activity_Type::DailyExpend: return SystemControlManager::IsOpen(SystemSwitch::MeiRiXiaoHao);
        case Activity_Type::DailyTotalPaycheck: return SystemControlManager::IsOpen(SystemSwitch::MeiRiLeiJiChongZhi);
        case Activity_Type::SinglePaycheck: return SystemControlManager::IsOpen(SystemSwitch::DanCiChongZhi);
        case Activity_Type::Exchange: return SystemControlManager::IsOpen(SystemSwitch::JingCaiDuiHuan);
        default: return true;
    }
}

// The gifts of the log-in have a place of their own.
bool IsListed(const ActivityDataBase& activity) {
    const Activity_Type type = activity.type();
    if (type == Activity_Type::LoginGift || !IsSwitchedOn(type)) return false;
    const auto* rewards = dynamic_cast<const RewardActivityDataBase*>(&activity);
    // The stricter test below is just for the two totals: they must not be closed, and a single
    // prize with id 0 hides the whole activity. Other kinds, and records without rewards, are
    // listed at this point.
    if (!rewards || (type != Activity_Type::TotalPaycheck && type != Activity_Type::TotalExpend)) return true;
    return activity.state() != ActivityState_Type::Close &&
           std::ranges::none_of(rewards->prize(), [](const auto& prize) { return prize->id() == 0; });
}

void AddActivities(std::vector<OpenServerButton>& all) {
    for (const auto& activity : ActivityManager::instance().GetTabActivity(ActivityTab_Type::RankingActivity)) {
        if (!IsListed(*activity)) continue;
        all.push_back(
            {Type::Type_ServerCompetition_None, activity->name(), XRedDotEnum::RewardActivityReminder, activity->id()});
    }
}
}  // namespace

OpenServerPage::OpenServerPage(const char* layout, Type first, std::vector<OpenServerButton> (*buttons)())
    : m_layout(layout), m_buttons(buttons) {
    Enter(first);
}
// Turns a yes-or-no page into a list of one button or none, so Buttons can treat both sorts of
// page alike. The lambda copies the arguments, since it runs long after the constructor, and looks
// the name up at each call rather than before main.
OpenServerPage::OpenServerPage(const char* layout, Type type, int32_t nameId, XRedDotEnum reminder, bool (*isThere)(),
                               void (*request)())
    : m_layout(layout),
      m_buttons([=]() -> std::vector<OpenServerButton> {
          if (!isThere()) return {};
          return {{type, Helpers::Language(nameId), reminder}};
      }),
      m_request(request) {
    Enter(type);
}

// Keeps a bare pointer to the page, so the page must live as long as the program, as a static
// object does. A kind without a place, or a place already taken, is a mistake in the program and
// ends it at start.
void OpenServerPage::Enter(Type first) {
    const auto place = std::ranges::find(Places(), first, &Place::first);
    if (place == Places().end() || place->page) {
        std::fprintf(stderr, "the open-server window has no place for the page %s\n", m_layout);
        std::abort();
    }
    place->page = this;
}

std::vector<OpenServerButton> OpenServerPage::Buttons() {
    std::vector<OpenServerButton> all;
    for (const Place& place : Places()) {
        // Activities fill the place of Type_ServerCompetition_None, so they appear between the
        // people's boss and the hero plan.
        if (place.first == Type::Type_ServerCompetition_None) AddActivities(all);
        if (!place.page) continue;
        for (OpenServerButton& button : place.page->m_buttons()) all.push_back(std::move(button));
    }
    return all;
}
const char* OpenServerPage::LayoutOf(Type type) {
    // The competitions share the place of Type_Level. Type_Dragon, which is 7, lies between 1 and
    // 8 and is therefore looked up as 1. The other kinds are looked up as they are, and an empty
    // text means that there is no page.
    if (type > Type::Type_Level && type <= Type::Type_Strength) type = Type::Type_Level;
    const auto place = std::ranges::find(Places(), type, &Place::first);
    return place == Places().end() || !place->page ? "" : place->page->m_layout;
}

void OpenServerPage::RequestAll() {
    for (const Place& place : Places()) {
        if (place.page && place.page->m_request) place.page->m_request();
    }
}

std::string OpenServerPage::Days(int64_t start, int64_t end) {
    const auto day = [](int64_t moment) {
        const DateTime date = Helpers::GetDateTime(moment);
        // Month and day get two digits, so 5 becomes 05 and 12 stays 12.
        const auto two = [](int32_t number) { return (number < 10 ? "0" : "") + ToText(number); };
        return Format("{0}年{1}月{2}日", date.Year(), two(date.Month()), two(date.Day()));
    };
    return day(start) + " - " + day(end);
}

// ---- The list

void OpenServerLeftBtn::Init(const OpenServerButton& button) {
    m_name->SetText(button.name);
    // Has to be set before Show and SetKind, because Show finds the activity by it.
    m_activityId = button.activityId;
    Show(false);
    SetKind(button.reminder);
}
// All activities share one kind of reminder, so the value passed in can't tell which of them is
// meant. Such a row asks its own activity instead, and has no dot once that is gone.
void OpenServerLeftBtn::Show(bool isShown) {
    if (m_kind == static_cast<int32_t>(XRedDotEnum::RewardActivityReminder)) {
        const auto activity = ActivityManager::instance().GetActivity(m_activityId);
        isShown = activity && activity->reminder();
    }
    m_dot->SetActive(isShown);
}

void OpenServerActivityPanel::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::GetOpenServerData, this, &OpenServerActivityPanel::Later);
    Listen(UIEventEnum::ActivityRewardOpen, this, &OpenServerActivityPanel::ActivityChange);
    Listen(UIEventEnum::ActivityRewardClose, this, &OpenServerActivityPanel::ActivityChange);
    m_events->onChosen = Callback(this, &OpenServerActivityPanel::ShowPage);
}

// The server tells what runs; until then, and if it doesn't answer, what is known is shown.
void OpenServerActivityPanel::Show() {
    UIPanelControl::Show();
    // A window opened again starts afresh: without this the last page would be preferred, or an
    // ended event kept in view.
    m_wanted = m_shown = 0;
    m_events->Forget();
    Refresh();
    ServerCompletitionManager::RequestOpenServerData();
}
void OpenServerActivityPanel::SetCommand(const std::string& command) {
    const int64_t id = ReadInt(command).value_or(0);
    // Numbers up to 15 are kinds of page, larger ones are activities: "10" stays 10, "57" becomes
    // 5700. An unreadable command gives 0, which prefers nothing. A new last kind in the enum
    // moves this border.
    m_wanted = id > static_cast<int64_t>(Type::Type_MergeGoal) ? id * kPages : id;
    Refresh();
}

// What the player has touched stays chosen.
void OpenServerActivityPanel::Refresh() {
    m_buttons = OpenServerPage::Buttons();
    m_events->Show<OpenServerLeftBtn>(m_buttons, &IdOf,
                                      [](OpenServerLeftBtn& row, const OpenServerButton& button) { row.Init(button); });
    const auto isThere = [this](int64_t id) { return std::ranges::find(m_buttons, id, &IdOf) != m_buttons.end(); };
    // Until a touch, the choice follows the opener's wish, then what is in view, then the first
    // button. The wish is tried at each refresh, so it still succeeds when its button comes only
    // with the server's answer.
    if (m_events->WaitsForTouch() && !m_buttons.empty())
        m_events->Prefer(isThere(m_wanted) ? m_wanted : isThere(m_shown) ? m_shown : IdOf(m_buttons[0]));
    m_none->SetActive(m_buttons.empty());
    // An event that ends under the finger stays in view, as closed.
    const bool hasEnded = m_shown != 0 && m_events->HasMovedOn();
    // The page is opened anew just when the choice has changed. Otherwise it is only refilled,
    // which also holds for an event that has ended and is no longer in m_buttons.
    if (m_events->Chosen() != m_shown && !hasEnded) return ShowPage();
    if (m_page) m_page->Later();
}

// ---- The page

OpenServerActivity* OpenServerActivityPanel::PageOf(Type type) {
    const std::string layout = OpenServerPage::LayoutOf(type);
    if (layout.empty()) return nullptr;
    // Kept by layout, so the competitions share one page object. When loading fails the entry
    // stays empty, and the next choice tries again.
    Ref<OpenServerActivity>& page = m_made[layout];
    if (page) return page;
    const auto file = AssetStore::Get().Load<Template>(layout);
    if (!file) return nullptr;
    page = Need(file->Instantiate(m_pages)).GetBelow<OpenServerActivity>();
    return page;
}

void OpenServerActivityPanel::ShowPage() {
    // Noted first, so that the next Refresh finds choice and view equal and doesn't open the page
    // a second time.
    m_shown = m_events->Chosen();
    const auto chosen = std::ranges::find(m_buttons, m_shown, &IdOf);
    const bool isPage = chosen != m_buttons.end() && chosen->activityId == 0;
    if (m_page) m_page->Object().SetActive(false);
    m_page = isPage ? PageOf(chosen->type) : nullptr;
    const bool isActivity = chosen != m_buttons.end() && !isPage;
    m_activities->Show(isActivity ? ActivityManager::instance().GetActivity(chosen->activityId) : nullptr);
    if (!m_page) return;
    // Activating alone fills nothing, since the Enabled of these pages is empty. Open then hands
    // over the kind and fills the page, also when the same object goes from one competition to
    // another.
    m_page->Object().SetActive(true);
    m_page->Open(chosen->type);
}

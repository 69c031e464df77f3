/*
 * Lists the day's events beside the page of the chosen one, and leads into that event from the
 * page's button. When an event opens or closes, a later Refresh is asked for, which fills the list
 * and changes the page only where needed; a new choice goes to ShowPage directly. The page draws
 * the same parts for its events, then lets ShowStay overwrite some of them for BossHome. Its
 * button hands over to LobbyActivityManager, or to BossHomeData for BossHome.
 */
#include "features/activity_lobby/daily_activity_window.h"

#include "config/activity_tables.h"
#include "config/codes.h"
#include "features/activities/activity_manager.h"
#include "features/activities/reward_window.h"
#include "features/activity_lobby/lobby_activity_manager.h"
#include "features/bosses/boss_home.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "platform/widgets/label.h"
#include "ui/button_parts.h"
#include "ui/choice_list.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(DailyActivity, (m_events, m_pages, m_none), ())
SCRIPT(UIDailyActivity, (), ())
SCRIPT(DailyNormalActivityPanel,
       (m_details, m_level, m_hours, m_prop, m_button, m_stay, m_usedUp, m_leftCount, m_leftTime, m_cost),
       (ButtonOnClick))

using enum Activity_Type;
// One page serves all these kinds; what differs between them is switched in Refresh by the event's
// type.
static const ActivityPage s_page{
    "EventPage",
    {HeavenChest, Feast, MonsterSiege, Dreamland, KungFu, ExorciseDemons, BraveTrials, FamTreasure, BossHome,
     CarriageDoubleReward, EatChicken, RuneStoneActivity, FaBaoTrial}};

// ---- The window

void DailyActivity::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::ActivityDailyOpen, this, &DailyActivity::HasChanged);
    Listen(UIEventEnum::ActivityDailyClose, this, &DailyActivity::HasChanged);
    m_events->onChosen = Callback(this, &DailyActivity::ShowPage);
}
void DailyActivity::Show() {
    UIPanelControl::Show();
    m_events->Forget();
    // 0 means that no page has been shown yet, which lets the Refresh below open one for whatever
    // is chosen.
    m_shown = 0;
    Refresh();
}
void DailyActivity::SetCommand(const std::string& command) {
    const auto event = ActivityManager::instance().GetActivity(ReadInt(command).value_or(0));
    // An unknown or unreadable id leaves the choice as it was, and the page is shown for that.
    if (event) m_events->Prefer(event->id());
    ShowPage();
}

void DailyActivity::Refresh() {
    auto list = ActivityManager::instance().GetTabActivity(ActivityTab_Type::DailyActivity);
    std::erase_if(list, [](const auto& event) { return event->type() == NewBastion; });  // has a window of its own
    m_events->Show<RewardActivityButton>(
        list, [](const ActivityDataBase& event) { return event.id(); },
        [](RewardActivityButton& row, const std::shared_ptr<ActivityDataBase>& event) { row.Init(*event); });
    m_none->SetActive(list.empty());
    // Refresh can run while someone is reading, so the page stays if the choice is the same, or if
    // one was already shown and the list reports HasMovedOn.
    if (m_events->Chosen() != m_shown && (m_shown == 0 || !m_events->HasMovedOn())) ShowPage();
}
void DailyActivity::ShowPage() {
    m_shown = static_cast<int32_t>(m_events->Chosen());
    m_pages->Show(ActivityManager::instance().GetActivity(m_shown));
}

// ---- The page

void DailyNormalActivityPanel::Created() {
    ActivityPanelBase::Created();
    Listen(UIEventEnum::CopyMap_RefreshBossHomeTime, this, &DailyNormalActivityPanel::ShowStay);
}

void DailyNormalActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& shown) {
    ActivityPanelBase::Init(shown);
    if (shown->type() != BossHome) return;
    // Asked for here and not in this class's Refresh, so that redrawing doesn't send these
    // requests again.
    BossHomeData::RequestBossHomeInfo();
    BossHomeData::RequestMonsterState();
}
void DailyNormalActivityPanel::Refresh() {
    constexpr int32_t kEnter = 30087;
    ActivityPanelBase::Refresh();
    const auto& event = data<DailyActivityDataBase>();
    const bool mayEnter = Helpers::level() >= event.level();
    SetView("Texture/banner_" + LobbyActivityManager::ViewOf(event.def()->m_mapId));
    m_details->SetText(event.details());
    m_level->Set("等级", ToText(event.level()), mayEnter);
    const bool hasHours = event.isHaveCountdown();  // the others go on all day
    // An event without hours always meets this condition, one with hours only while it is open.
    m_hours->Set("时间", event.activityTime(), !hasHours || event.state() == ActivityState_Type::Open);
    Prop::ShowAll(m_prop, event.props());
    m_button->Show(mayEnter);
    m_button->Object().SetActive(event.type() != HeavenChest);
    m_button->m_text->SetText(Helpers::Language(kEnter));
    m_stay->SetActive(event.type() == BossHome);
    // ShowStay returns early for events other than BossHome, so the mark has to be hidden here or
    // it would remain from an earlier one.
    m_usedUp->SetActive(false);
    // Has to come last: for BossHome it replaces the button's text and may hide the button, and it
    // looks at m_stay, which was set above.
    ShowStay();
}
void DailyNormalActivityPanel::ShowStay() {
    // The boss home's times may change while this page is hidden or shows another event, whose
    // button must not be touched then.
    if (!IsActive() || !m_stay->IsActiveSelf()) return;
    const BossHomeData& home = BossHomeData::instance();
    m_leftCount->SetText(home.CountText());
    m_leftTime->SetText(home.TimeText());
    m_cost->Object().SetActive(home.IsOffered());
    // A missing price is set as 0; whether this part is seen depends on IsOffered alone.
    m_cost->Set(Currency_Type::Shoe_Type, home.Price().value_or(0));
    m_usedUp->SetActive(home.IsTimeUseOut());
    m_button->Object().SetActive(!home.IsTimeUseOut());
    m_button->m_text->SetText(home.GoText());
}

void DailyNormalActivityPanel::ButtonOnClick() {
    const auto close = [] { UIManager::instance().CloseAllUI(); };
    const auto& event = data<DailyActivityDataBase>();
    if (event.type() != BossHome) {
        // A refusal leaves the windows open, so that one can choose something else.
        if (LobbyActivityManager::Enter(event)) close();
    } else if (UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::BossHome_Fun, true)) {
        // BossHome doesn't go through Enter, which would lead to its host by way of GoTo. Go is
        // handed the closing of the windows instead of giving back a result.
        BossHomeData::instance().Go(close);
    }
}

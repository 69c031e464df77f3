/*
 * Shows the day's events as a list with the chosen one beside it. Refresh fetches the list, fills
 * the rows and then the details; choosing a row renews the details alone. Both the details and the
 * button find their event in m_list by the id chosen in the list, so they speak of the state at
 * the last refresh. An event that opens or closes asks for a later refresh.
 */
#include "features/activity_lobby/lobby_window.h"

#include "config/activity_tables.h"
#include "config/map_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/choice_list.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/value_parts.h"

// The names in brackets are those of the members and methods that the scene refers to, so a
// renaming has to be made in both places.
SCRIPT(LobbyItemCell, (m_icon, m_name, m_level, m_state), ())
SCRIPT(LobbyActivity,
       (m_events, m_detail, m_none, m_dot, m_bossBgTex, m_bossTex, m_bossName, m_hours, m_info, m_awards, m_needsLevel,
        m_runs, m_go),
       (ButtonOnClick))
SCRIPT(UILobbyActivity, (), ())

using LobbyActivityManager::DailyActInfo;
using LobbyActivityManager::State;

namespace {
std::string StateText(const DailyActInfo& event) {
    // The day is asked first, because an event of another day is in the state Later and would
    // otherwise read as one still to begin today.
    if (!event.isToday) return "今日未开放";
    constexpr const char* kTexts[] = {"未开启", "进行中", "已结束"};
    // The state is the index, so the texts must stand in the order of State: Later, Running, Over.
    return kTexts[static_cast<int32_t>(event.state)];
}
}  // namespace

void LobbyItemCell::Set(const DailyActInfo& event) {
    const bool isRunning = event.state == State::Running;
    m_icon->SetSprite(TimingTasks::PictureOf(event.activity->type()));
    m_name->SetText(event.activity->name());
    // A passing info with just the shown hours borrows HoursText, so the row reads "19:30-21:00"
    // where the details list all the hours of the day.
    m_level->SetText(DailyActInfo{.hours = {event.shown}}.HoursText());
    m_state->SetText(Format("[{0}]{1}[-]", isRunning ? "#better" : "#mute", StateText(event)));
}

void LobbyActivity::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::ActivityDailyOpen, this, &LobbyActivity::HasChanged);
    Listen(UIEventEnum::ActivityDailyClose, this, &LobbyActivity::HasChanged);
    m_events->onChosen = Callback(this, &LobbyActivity::ShowChosen);
}
void LobbyActivity::Show() {
    UIPanelControl::Show();
    AudioPlayHelper::PlaySFX("ButtonNormal");
    // The old choice is dropped before Refresh, which asks the list for its choice when it fills
    // the details.
    m_events->Forget();
    Refresh();
}

void LobbyActivity::Refresh() {
    m_list = LobbyActivityManager::PlayActInfoList();
    m_events->Show<LobbyItemCell>(
        m_list, [](const DailyActInfo& event) { return event.activity->id(); },
        [](LobbyItemCell& row, const DailyActInfo& event) { row.Set(event); });
    // The details are filled again after the rows, since the chosen event may have a new state or
    // be gone from the list.
    ShowChosen();
}
// Points into m_list and so holds only until the next Refresh replaces it. Null if the chosen id
// is not in the list, as when the list is empty.
const DailyActInfo* LobbyActivity::Chosen() const {
    const auto found =
        std::ranges::find(m_list, m_events->Chosen(), [](const DailyActInfo& event) { return event.activity->id(); });
    return found == m_list.end() ? nullptr : &*found;
}

void LobbyActivity::ShowChosen() {
    const DailyActInfo* event = Chosen();
    m_detail->SetActive(event != nullptr);
    m_none->SetActive(event == nullptr);
    if (!event) return;
    const DailyActivityDataBase& activity = *event->activity;
    // Level and state are told apart in the two conditions below, so he sees which of them fails;
    // the button and its dot need both.
    const bool isRunning = event->state == State::Running, mayEnter = Helpers::level() >= activity.level();
    m_bossBgTex->SetPicture("Texture/boss_" + LobbyActivityManager::ViewOf(activity.def()->m_mapId));
    // For an event that nobody leads HostOf gives 0, and a missing row is met by the null check
    // below.
    const NpcDef* host = NpcDefManager::instance().GetDataByID(LobbyActivityManager::HostOf(activity));
    m_bossTex->Show(host ? host->m_body_id : "");
    m_bossName->SetText(activity.name());
    m_hours->SetText(event->HoursText());
    m_info->SetText(activity.content());
    Prop::ShowAll(m_awards, activity.props());
    m_needsLevel->Set("等级", ToText(activity.level()), mayEnter);
    m_runs->Set("今日", StateText(*event), isRunning);
    m_go->Show(isRunning && mayEnter);
    m_dot->SetActive(isRunning && mayEnter);
}

void LobbyActivity::ButtonOnClick() {
    const DailyActInfo* event = Chosen();
    if (!event) return;
    constexpr int32_t kNotOpen = 70352, kIsOver = 900200;
    // Says which side of its hours the event is on. An event of another day is Later and so gets
    // the words for not yet open.
    if (event->state != State::Running) return Helpers::Say(event->state == State::Over ? kIsOver : kNotOpen);
    // The window closes only if he is really on his way; where GoTo refuses, it stays open behind
    // the reason he is told.
    if (LobbyActivityManager::GoTo(*event->activity)) Close();
}

/*
 * Drives the team window: its pages, the three settings, the list of applicants, the target list
 * and the buttons for founding, joining, leaving and recruiting. What is shown is read from
 * TeamManager, and clicks go back to it; the window itself keeps the current page, the count of
 * repeated touches and the pause of the join button. SelectPage serves a choice of page and may
 * ask the server, while ShowPage just draws. Events from elsewhere lead to Refresh, ShowMyTeam or
 * the list of applicants. A page wished for before the window is ready waits in selectedType until
 * Show takes it.
 */
#include "features/team/team_window.h"

#include "config/guild_tables.h"
#include "features/chat/sms_data.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_invitation.h"
#include "features/team/team_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/button_parts.h"
#include "ui/ui_button_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(TeamController,
       (m_pages, m_settings, m_myTeam, m_nearTeam, m_quickTeam, m_invitationTeam, m_requestList, m_targetList, m_inTeam,
        m_inNoTeam, m_requestDot, m_title, m_targetName, m_target, m_requestBtn, m_onKeyJoin),
       (PageOnClick, OnClickToggle, CreateTeamCallBack, OneKeyJoinCallBack, OutCallBack, ShowRecruitChannelListCallBack,
        OpenRequestList, CloseRequestList, OpenTeamTargetList, CloseTeamTargetListCallBack))
SCRIPT(UITeam, (), ())

namespace {
using Setting = TeamManager::TeamSetType;
// In the order of the toggles in m_settings: a place in one list is used as the place in the
// other.
constexpr Setting kSettings[] = {Setting::autoTeam, Setting::autoAllow, Setting::autoJoin};
constexpr int32_t kTooOften = 21125000, kHaveTeam = 21136000;

TeamManager& Team() { return TeamManager::instance(); }

// Gives the size of the list when the object is not in it. The callers use the result as an index
// without a check, so they must pass an object from that list.
template <class T>
std::size_t PlaceOf(const std::vector<Ref<T>>& all, const SceneObject* object) {
    const auto found =
        std::find_if(all.begin(), all.end(), [&](const auto& each) { return &each->Object() == object; });
    return static_cast<std::size_t>(found - all.begin());
}
}  // namespace

// A window that is loaded and visible changes its page at once. Otherwise the page is noted first
// and the window opened afterwards, since Show reads the note.
void UITeam::Open(TeamPage page) {
    const Ref<UITeam> window = UIManager::instance().GetUI<UITeam>();
    if (window && window->IsActive() && window->IsLoaded()) return window->MeshController()->SelectPage(page);
    Team().selectedType = page;
    UIManager::instance().OpenAlone("UITeam");
}

void TeamController::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Show_MyTeam, this, &TeamController::ShowMyTeam);
    Listen(UIEventEnum::Show_RequestList, this, &TeamController::RequestListCallBack);
    Listen(UIEventEnum::Refresh_TeamInfo, this, &TeamController::Refresh);
}

void TeamController::Show() {
    UIPanelControl::Show();
    m_requestList->SetActive(false);
    m_targetList->SetActive(false);
    // The exchange puts MyTeam back, so a page asked for once does not come up again at the next
    // opening.
    SelectPage(std::exchange(Team().selectedType, TeamPage::MyTeam));
    if (Team().isRequestListAsked) OpenRequestList();
    ShowWait();
}

// The target holds, however the window was left.
void TeamController::Hide() {
    Team().TellTeamTarget();
    UIPanelControl::Hide();
}

// ---- Pages

void TeamController::PageOnClick(SceneObject* tab) { SelectPage(static_cast<TeamPage>(PlaceOf(m_pages, tab))); }

// Asks the server for the player's team whenever his own page is chosen. ShowMyTeam goes through
// ShowPage instead, so that news of the team does not set off another request.
void TeamController::SelectPage(TeamPage page) {
    ShowPage(page);
    if (page == TeamPage::MyTeam) TeamRequests::OwnTeam();
}

// To whoever has found a team or left it. Nobody else is led away from what he looks at, nor he who invites others.
void TeamController::ShowMyTeam() {
    // m_inTeam still shows what Refresh drew last, and the manager already knows better. The
    // comparison works as long as this runs before the next Refresh.
    const bool isNews = Team().HaveTeam() != m_inTeam->IsActive();
    if (isNews && m_page < TeamPage::NearPlayer) ShowPage(TeamPage::MyTeam);
}

void TeamController::ShowPage(TeamPage page) {
    // One title for each TeamPage, in the order of the enum. The 0 marks the page whose title is
    // the fixed text below.
    constexpr int32_t kTitles[] = {21145000, 21146000, 0, 21147000, 21149002, 21149003};
    m_page = page;
    const auto place = static_cast<std::size_t>(page);
    for (std::size_t i = 0; i < m_pages.size(); ++i) m_pages[i]->SetQuietly(i == place);
    m_title->SetText(kTitles[place] != 0 ? Helpers::Language(kTitles[place]) : "全部队伍");
    m_myTeam->SetActive(page == TeamPage::MyTeam);
    m_nearTeam->SetActive(page == TeamPage::NearTeam);
    m_quickTeam->SetActive(page == TeamPage::QuickTeam);
    // NearPlayer and the pages behind it share one panel, which is told whose players to list.
    // Their place at the end of the enum matters here and in ShowMyTeam.
    const bool isInvitation = page >= TeamPage::NearPlayer;
    m_invitationTeam->SetActive(isInvitation);
    if (isInvitation) m_invitationTeam->Get<UIInvitationTeam>()->ShowSource(page);
    Refresh();
}

void TeamController::Refresh() {
    const bool isIn = Team().HaveTeam(), leads = Team().IsTeamLeader();
    m_inTeam->SetActive(isIn);
    m_inNoTeam->SetActive(!isIn);
    m_requestBtn->Object().SetActive(leads);
    m_requestDot->SetActive(!Team().GetRequestList().empty());
    // A target without a row in the table gives null and is shown as 不限.
    const TeamTargetDef* target = TeamTargetDefManager::instance().GetDataByID(Team().GetTeamTarget());
    m_targetName->SetText(target ? target->m_name : "不限");
    m_target->Object().SetActive(isIn);
    ShowSettings();
}

// ---- Settings

void TeamController::ShowSettings() {
    for (std::size_t i = 0; i < m_settings.size(); ++i)
        m_settings[i]->SetQuietly(Team().check2BinaryPosition(At(kSettings, i)));
}

// Applies the touch and counts touches of the same toggle in a row. The first gives 0, the fourth
// gives 3, which is above kPatience and brings the notice; another toggle starts again at 0. The
// setting is still changed on that fourth touch. Closing the notice with its button sets the count
// to 0.
void TeamController::OnClickToggle(SceneObject* toggle) {
    constexpr int32_t kPatience = 2;
    const std::size_t place = PlaceOf(m_settings, toggle);
    m_count = std::exchange(m_lastSetting, place) == place ? m_count + 1 : 0;
    const bool isOn = m_settings[place]->Value();
    // Only switching autoTeam on needs consent. Switching it off goes straight to the manager.
    if (kSettings[place] == Setting::autoTeam && isOn) {
        ShowSettings();  // off until he has agreed
        AskForAutoTeam();
    } else {
        Team().ChangeTeamSet(kSettings[place], isOn);
    }
    if (m_count <= kPatience) return;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(kTooOften),
                                                          Helpers::Language(10070), {this, [this] {
                                                                                         m_count = 0;
                                                                                         UICommonHint::Close();
                                                                                     }});
}

void TeamController::AskForAutoTeam() {
    constexpr int32_t kQuestion = 21144000;
    UIHelper::Ask(Helpers::Language(kQuestion), {this, [this] {
                                                     // The setting is changed first, since ShowSettings
                                                     // reads it back from the manager. A no needs no
                                                     // step, as the toggle was put back before the
                                                     // question.
                                                     Team().ChangeTeamSet(Setting::autoTeam, true);
                                                     ShowSettings();
                                                 }});
}

// ---- What can be done

void TeamController::CreateTeamCallBack() {
    if (Team().HaveTeam()) return Helpers::Say(kHaveTeam);
    Team().CreateMyTeam();
}

// Refusals come before the pause is set, so a try that sends nothing does not cost the player ten
// seconds.
void TeamController::OneKeyJoinCallBack() {
    constexpr int32_t kNobody = 300500008;
    constexpr double kPause = 10;
    if (m_joinsAgain >= Clock::RealTime()) return Helpers::Say(kTooOften);
    if (Team().HaveTeam()) return Helpers::Say(kHaveTeam);
    if (Team().GetNearTeamList().empty()) return Helpers::Say(kNobody);
    m_joinsAgain = Clock::RealTime() + kPause;
    Team().JoinAll(Team().GetNearTeamList());
    ShowWait();
}
// The button counts the seconds until it serves again.
void TeamController::ShowWait() {
    constexpr const char* kWaits = "waits";
    constexpr int32_t kJoin = 21142000;
    const double left = m_joinsAgain - Clock::RealTime();
    m_onKeyJoin->Show(left <= 0);
    m_onKeyJoin->m_text->SetText(left > 0 ? Format("{0}S", ToInt(left)) : Helpers::Language(kJoin));
    // Show and the join button both call this while a countdown may be running. Stopping the
    // waiting call first keeps it to one chain, which ends by itself when no time is left.
    StopCall(kWaits);
    if (left > 0) CallLater(0.2f, Callback(this, &TeamController::ShowWait), 0, kWaits);
}

void TeamController::OutCallBack() {
    if (Team().HaveTeam()) Team().LeaveTeam();
}

void TeamController::ShowRecruitChannelListCallBack() {
    constexpr int32_t kOnlyTheLeader = 70188;
    if (!Team().IsTeamLeader()) return Helpers::Say(kOnlyTheLeader);
    // The inner function keeps its own copy of the channel, because it runs on a later click, when
    // this method has long returned.
    const auto call = [](ChatChannel_Type channel) { return [channel] { Team().ShouPlayer(channel); }; };
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons({{"招募频道", call(ChatChannel_Type::Recruit)},
                                                              {"附近频道", call(ChatChannel_Type::Current)},
                                                              {"帮会频道", call(ChatChannel_Type::Faction)},
                                                              {"世界频道", call(ChatChannel_Type::World)}},
                                                             {430, 46, 0});
}

// For a window already on screen. One that is opened for the list finds isRequestListAsked in Show
// instead.
void TeamController::RequestListCallBack() {
    if (IsActive()) OpenRequestList();
}
void TeamController::OpenRequestList() {
    // Cleared on opening, or the list would come up again with each later Show.
    Team().isRequestListAsked = false;
    m_requestList->SetActive(true);
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_Team);
}
void TeamController::CloseRequestList() { m_requestList->SetActive(false); }

void TeamController::OpenTeamTargetList() {
    constexpr int32_t kOnlyTheLeader = 300500007;
    if (!Team().IsTeamLeader()) return Helpers::Say(kOnlyTheLeader);
    m_targetList->SetActive(true);
}
void TeamController::CloseTeamTargetListCallBack() {
    m_targetList->SetActive(false);
    // Tells the choice when the list closes. Hide does the same for a window that is closed with
    // the list still open.
    Team().TellTeamTarget();
    Refresh();
}

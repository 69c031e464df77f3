/*
 * Shows the server that will be entered and the list from which to choose another. Both panels
 * work on ServerDataManager and are driven by LoginBroadcast events. A clicked area or server row
 * sends itself along with its event; ChoiceServer reads the row's data, stores the choice and goes
 * back to the recent server. From there, entering either returns straight to the role or asks the
 * log-in server for the chosen one, and RecentServer_Login opens the connection to the game
 * server.
 */
#include "features/login/server_panels.h"

#include "features/login/login_messages.h"
#include "features/login/notice_data.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/system_control.h"
#include "net/action_list.h"
#include "net/network_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr float kHintTime = 3;

bool IsNoticeOn() { return SystemControlManager::IsOpen(SystemSwitch::DengLuGongGao); }
}  // namespace

// ---- The recent server

void RecentServer::Created() {
    UIPanelControl::Created();
    UILBE::instance().AddEvent(LoginBroadcast::RecentServer_Init, this, &RecentServer::Init);
    UILBE::instance().AddEvent(LoginBroadcast::RecentServer_Login, this, &RecentServer::Connect);
    UILBE::instance().AddEvent(LoginBroadcast::NewServer_Hint, this, &RecentServer::ShowNewServerHint);
    m_NewServerHint->SetActive(false);
    m_note->SetActive(IsNoticeOn());
}

void RecentServer::Enabled() {
    m_burstParticle->SetActive(false);
    if (NoticeDataManager::instance().m_first) StartRoutine(PlayLoginAnimation());
}

// With both delays at 1 the burst starts after 1.05 seconds and is put out a second later, at the
// moment the announcement may open.
Routine RecentServer::PlayLoginAnimation() {
    co_await Seconds(0.05f + m_scaleDelay);
    m_burstParticle->SetActive(true);
    co_await Seconds(m_noticeDelay);
    // The m_note object depends on the switch alone; opening unasked also needs a text to show.
    if (IsNoticeOn() && !NoticeDataManager::instance().notice.empty()) NoticeOnClick();
    m_burstParticle->SetActive(false);
    NoticeDataManager::instance().m_first = false;  // whoever looked elsewhere meanwhile begins anew
}

// Without a chosen server both labels keep what they showed, and the hint is hidden by
// ShowNewServerHint.
void RecentServer::Init() {
    if (const auto& server = ServerDataManager::instance().choiceServer()) {
        m_name->SetText(Helpers::Language(760022, server->name));
        m_serverStateLabel->SetText(UIHelper::GetServerState(server->state, server->isNew));
    }
    ShowNewServerHint();
}

void RecentServer::ShowNewServerHint() {
    // The timer of an earlier hint has to go first, or it would cut the new one short: shown at
    // second 0 and again at 2, the hint must last until 5, not 3.
    TimeTaskManager::instance().RemoveTask(disableTask);
    const ServerDataManager& servers = ServerDataManager::instance();
    const auto& chosen = servers.choiceServer();
    // The hint is meant for someone about to enter an older server. In the other cases a hint that
    // is still up is taken down as well.
    if (!chosen || chosen->isNew || servers.NewServerList().empty()) return SetDisableHint();
    m_NewServerHint->SetActive(true);
    // The first new server in the list's order, the same one that ServerDataManager::Init falls
    // back to.
    m_NewServerLabel->SetText(Helpers::Language(20034, servers.NewServerList().front()->name));
    disableTask = TimeTaskManager::instance().AddTask(Callback(this, &RecentServer::SetDisableHint), kHintTime);
}

void RecentServer::SetDisableHint() {
    TimeTaskManager::instance().RemoveTask(disableTask);
    m_NewServerHint->SetActive(false);
}

void RecentServer::BackOnClick() { GoTo(GameStateEnum::Login); }
void RecentServer::NoticeOnClick() { UIManager::instance().OpenUI("UINotice"); }
void RecentServer::ChangeOnClick() { GoTo(GameStateEnum::Choice_Server); }
void RecentServer::EnterGameOnClick() { CallLater(0, Callback(this, &RecentServer::EnterGameInvoke)); }

// Ends in one of three ways: without a choice, an error and a message that leads back to the
// log-in; for a recent visitor, the role at once; otherwise a request to the log-in server for the
// chosen id.
void RecentServer::EnterGameInvoke() {
    const ServerDataManager& servers = ServerDataManager::instance();
    const auto& chosen = servers.choiceServer();
    if (!chosen) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, "the choice gameserver is null");
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::TouchNotice, Helpers::Language(70805),
                                                              UIHelper::GetOkWord(), [] {
                                                                  GoTo(GameStateEnum::Login);
                                                                  UICommonHint::Close();
                                                              });
        return;
    }
    // Who was there within the hour goes straight back to the role.
    const LocallySaveFile& save = LocallySaveFile::instance();
    const auto& last = servers.LastServer();
    const bool isRecent = DateTime::Now() - save.ClientTime() < std::chrono::hours(1);
    // All of it must hold: a last server, the same id as the chosen one, a saved time less than an
    // hour old (59 minutes pass, 60 don't) and a stored player id.
    if (last && last->id == chosen->id && isRecent && save.LastPlayerId() != 0)
        return GoTo(GameStateEnum::AutoSelectRole);
    LoginMessages::ChooseServer(chosen->id);
}

// Runs on RecentServer_Login. Without an address there is nothing to connect to and it returns
// silently. The log-in to the game server isn't sent from here but handed to ActionList as a
// callback.
void RecentServer::Connect() {
    const LinkTargets::Server& game = NetworkHelper::Targets().game;
    if (game.ip.empty()) return;
    NetworkHelper::GameServiceConnection(game.ip, game.port);
    ActionList::instance().SetGameServer([] { LoginMessages::LoginGameServer(); });
}

SCRIPT(RecentServer,
       (m_name, m_serverStateLabel, m_NewServerLabel, m_note, m_NewServerHint, m_burstParticle, m_scaleDelay,
        m_noticeDelay),
       (BackOnClick, NoticeOnClick, ChangeOnClick, EnterGameOnClick))
SCRIPT(UIRecentServer, (), ())

// ---- The choice

void ServerAreaItem::Init(const std::string& name, const ServerDataManager::Servers& servers) {
    // The row keeps its own list of shared records, so they stay valid for it even after
    // ServerDataManager::Init has cleared its lists.
    data = servers;
    m_name->SetText(name);
    Object().SetActive(true);
}
void ServerAreaItem::ButtonOnClick() { UILBE::instance().OnEvent(LoginBroadcast::ChoiceServer_Area, Ref(this)); }

// The server must not be null, as its state is read at once.
void ServerItem::Init(ServerDataManager::Server server) {
    data = std::move(server);
    const bool isClosed = data->state == 100 || data->state == 1000;
    m_name->SetText(data->name);
    m_level->SetText(data->level > 0 ? Helpers::Language(10113, data->level) : "");
    m_code->SetText(UIHelper::GetServerState(data->state, data->isNew));
    // Closed outranks new, and new outranks crowded: a new server in state 10 gets server_2, a new
    // one in state 100 gets server_1.
    m_state->SetSprite(isClosed ? "server_1" : data->isNew ? "server_2" : data->state == 10 ? "server_3" : "");
    const auto& chosen = ServerDataManager::instance().choiceServer();
    // Compared by id, since a fresh list brings new records for the same servers.
    m_Select->SetActive(chosen && chosen->id == data->id);
    Object().SetName(Format("Server{0}", data->id));
    Object().SetActive(true);
}
void ServerItem::ButtonOnClick() { UILBE::instance().OnEvent(LoginBroadcast::ChoiceServer_Server, Ref(this)); }

void ChoiceServer::Created() {
    UIPanelControl::Created();
    UILBE::instance().AddEvent(LoginBroadcast::ChoiceServer_Init, this, &ChoiceServer::Init);
    UILBE::instance().AddEvent(LoginBroadcast::ChoiceServer_Area, this, &ChoiceServer::ChoiceBigArea);
    UILBE::instance().AddEvent(LoginBroadcast::ChoiceServer_Server, this, &ChoiceServer::ChoiceSmallServer);
}
void ChoiceServer::Init() {
    const ServerDataManager& servers = ServerDataManager::instance();
    std::vector<std::pair<std::string, ServerDataManager::Servers>> areas;
    // The servers with a role come first under a heading of their own. They stay in their areas
    // too, so such a server can be found in two places.
    if (!servers.yetRoleServers().empty()) areas.emplace_back(Helpers::Language(10114), servers.yetRoleServers());
    areas.insert(areas.end(), servers.servers().begin(), servers.servers().end());
    Helpers::ShowRows(m_area, areas, [](ServerAreaItem& row, const auto& area) { row.Init(area.first, area.second); });
    // front() is read even when there are no areas, so m_area must hold at least one row by now.
    Helpers::ShowFromStart(m_area.front()->Object());
    m_serverGrid->SetActive(!areas.empty());
    m_none->SetActive(areas.empty());
    // Opens the first entry, which is the one with the player's roles if he has any.
    if (!areas.empty()) ChoiceBigArea(m_area.front());
}

void ChoiceServer::ChoiceBigArea(Ref<ServerAreaItem> area) {
    // Init comes here without a click, so the toggle has to be switched on by code. A row without
    // a Toggle is accepted.
    if (auto* toggle = area->Object().Get<Toggle>()) toggle->SetQuietly(true);
    Helpers::ShowRows(m_server, area->data, [](ServerItem& row, const auto& server) { row.Init(server); });
    Helpers::ShowFromStart(m_server.front()->Object());
}

// The choice is stored before anything else because ShowNewServerHint reads it: the hint must be
// judged by the new server, not by the one chosen before.
void ChoiceServer::ChoiceSmallServer(Ref<ServerItem> row) {
    ServerDataManager::instance().SetChoiceServer(row->data);
    GoTo(GameStateEnum::Recent_Server);
    UILBE::instance().OnEvent(LoginBroadcast::NewServer_Hint);
}

// Leaves the choice as it was.
void ChoiceServer::BackOnClick() { GoTo(GameStateEnum::Recent_Server); }

SCRIPT(ServerAreaItem, (m_name), (ButtonOnClick))
SCRIPT(ServerItem, (m_name, m_level, m_code, m_state, m_Select), (ButtonOnClick))
SCRIPT(ChoiceServer, (m_area, m_server, m_serverGrid, m_none), (BackOnClick))
SCRIPT(UIChoiceServer, (), ())

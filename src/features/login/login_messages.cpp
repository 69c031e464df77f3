/*
 * Sends the requests that lead from an account to a role in the game, and handles the log-in
 * server's answers. A successful log-in stores the user id and asks for the server list at once;
 * the list opens one of two server screens; the answer to the player's choice stores the address
 * and the sign for the game server. Requests other than EnterGame open the hold-on, and the
 * handlers of the log-in server's replies close it before they do anything else.
 */
#include "features/login/login_messages.h"

#include "features/channel/sdk_manager.h"
#include "features/login/choice_role_data.h"
#include "features/login/login_mgr.h"
#include "features/login/notice_data.h"
#include "features/login/server_data.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/game_states.h"
#include "game/local_save.h"
#include "game/user_data.h"
#include "net/network_helper.h"
#include "net/processers.h"
#include "net/servers.h"
#include "platform/device/host.h"
#include "proto/login.pb.h"
#include "proto/role.pb.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kOwnAccounts = 300;  // the platform number of accounts that the game keeps itself
constexpr int32_t kSystem = 2;

// Shows a notice with a single button. The actions given to it close the hint themselves, so a new
// one should do the same.
void Ask(const std::string& text, UICommonHint::Action answer) {
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, text, UIHelper::GetOkWord(),
                                                          std::move(answer));
}

// Filled for the game's own accounts; LoginByChannel overwrites the platform and the channel
// afterwards.
c2ls_login_test LoginRequest(const std::string& account, const std::string& sign) {
    c2ls_login_test request;
    request.set_account(account);
    request.set_platform_id(kOwnAccounts);
    request.set_sign(sign);
    request.set_device_imei(Host::DeviceId());
    request.set_screen_size(Host::kAdvertisingId);
    request.set_channel_id(0);
    return request;
}
}  // namespace

// ---- Requests

void LoginMessages::Login(const std::string& account, const std::string& sign, bool isTyped) {
    c2ls_login_test request = LoginRequest(account, sign);
    if (isTyped) request.set_systemtype(kSystem);
    // The request is captured by value, since the connection may be ready only after this function
    // has returned. The hold-on opens with the sending, not while the connection is still being
    // made.
    LoginServerMgr::instance().WhenConnected([request] {
        GlobalServer::instance().Send(request);
        NetworkHelper::OpenHoldOn();
    });
}

void LoginMessages::LoginByChannel(const SDKLoginInfo& info, int32_t platform, int32_t channel) {
    c2ls_login_test request = LoginRequest(info.userId, info.token);
    request.set_platform_id(platform);
    request.set_channel_id(channel);
    request.set_game_id(info.gameId);
    request.set_systemtype(kSystem);
    LoginServerMgr::instance().WhenConnected([request] {
        GlobalServer::instance().Send(request);
        NetworkHelper::OpenHoldOn();  // without an answer the channel's button would do nothing more
    });
}

void LoginMessages::Register(const std::string& account, const std::string& sign, bool isQuick) {
    c2ls_register_test request;
    request.set_account(account);
    request.set_sign(sign);
    // The answer brings this type back, and OnRegister decides by it whether the player is logged
    // in right away.
    request.set_type(isQuick ? 1 : 0);
    request.set_device_imei(Host::DeviceId());
    request.set_idfa(Host::kAdvertisingId);
    LoginServerMgr::instance().WhenConnected([request] {
        GlobalServer::instance().Send(request);
        NetworkHelper::OpenHoldOn();
    });
}

// Does not wait for a connection as the log-in does: it goes over the one on which the log-in was
// answered.
void LoginMessages::RequestGameServerList() {
    if (!GlobalServer::instance().IsConnected()) return NetworkHelper::OpenCommonHint();  // lost with the last answer
    c2ls_request_game_server_list request;
    request.set_version_data(Host::kVersionName);
    GlobalServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

void LoginMessages::ChooseServer(int32_t serverId) {
    c2ls_request_sel_gameserver request;
    request.set_server_id(serverId);
    GlobalServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

// Needs the user id from OnLogin and the sign from OnServerChosen, so both answers must have been
// handled before.
void LoginMessages::LoginGameServer() {
    c2gs_login request;
    request.set_account_id(GameGlobalData::instance().userData().userId());
    request.set_sign(ServerDataManager::instance().entrySign);
    request.set_version(Define::ClientVersion);
    MapServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

void LoginMessages::CreatePlayer(const std::string& name, int32_t career, int32_t sex) {
    c2gs_create_player request;
    request.set_name(name);
    request.set_career(career);
    request.set_sex(sex);
    MapServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

void LoginMessages::DeletePlayer(int64_t playerId) {
    c2gs_delete_player request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
    NetworkHelper::OpenHoldOn();
}

void LoginMessages::EnterGame(int64_t playerId) {
    c2gs_enter_game request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
}

// ---- The log-in server's answers

namespace {
void OnLogin(const ls2c_login_ret& reply) {
    NetworkHelper::CloseHoldOn();
    // This code is taken out before the texts below: it shows the common hint and neither cuts the
    // connection nor changes the state here.
    if (reply.result() == -3) return NetworkHelper::OpenCommonHint();
    if (reply.result() != 0) {
        // The codes from -1 to -16 have texts of their own, counted up from 20014: -5 gives 20014
        // + 5 = 20019. Other codes are put as a number into the general text 760024.
        const bool isKnown = reply.result() >= -16 && reply.result() < 0;
        std::string text =
            isKnown ? Helpers::Language(20014 - reply.result()) : Helpers::Language(760024, reply.result());
        // During an automatic log-in one text replaces whatever the code has chosen.
        if (GSM::instance().IsIn(GameStateEnum::AutoLogin)) text = Helpers::Language(404025);
        // The way back waits for the player's answer. The connection is cut before the log-in
        // state is entered, so that the next attempt begins with a new one.
        return Ask(text, [] {
            UICommonHint::Close();
            GlobalServer::instance().DisConnect();
            GoTo(GameStateEnum::Login);
        });
    }
    // Stored before the broadcast, so that its listeners already find the id; LoginGameServer
    // sends it later as well.
    GameGlobalData::instance().userData().SetUserId(reply.user_id());
    UILBE::instance().OnEvent(LoginBroadcast::Login_Success);
    // Without a current server there is no address to remember, and the log-in goes on all the
    // same.
    if (const ServerInfo* server = LoginServerMgr::instance().CurrentServer()) {
        LocallySaveFile::instance().SetLastLoginUrl(server->Url);
    }
    LoginMessages::RequestGameServerList();
}

void OnRegister(const ls2c_register_ret& reply) {
    NetworkHelper::CloseHoldOn();
    if (reply.result() != 0) return UIHelper::ShowHintOnlyOK(Helpers::Language(730014));
    LoginData& form = LoginData::instance();
    // Set before RegisterOver is raised, so that a listener can read the new account from the
    // form.
    form.m_registerAccount = reply.account();
    const bool isQuick = reply.type() == 1;
    if (isQuick) {
        // Only a quick registration saves its account here. The password is taken from the form,
        // so it must have been put there before the answer arrives.
        LocallySaveFile::instance().SetLoginData(reply.account(),
                                                 LocallySaveFile::PasswordSign(form.m_registerPassword));
    }
    Raise(UIEventEnum::RegisterOver);
    if (!isQuick) {
        // By the time the player answers, the registration panel may be gone already, so it is
        // looked up then and closed only if found.
        return Ask(Helpers::Language(730013), [] {
            UICommonHint::Close();
            if (IUIPanel* panel = UIManager::instance().GetUI("UIRegister")) UIManager::instance().CloseUI(*panel);
        });
    }
    // Shows the player the new account with its password and logs in once he answers. Account and
    // sign are copied into the action, because the reply no longer exists at that time.
    Ask(Helpers::Language(901126, reply.account(), form.m_registerPassword),
        [account = reply.account(), sign = reply.sign()] {
            UICommonHint::Close();
            LoginMessages::Login(account, sign);
        });
}

void OnServerList(const ls2c_gameserverlist_ret& reply) {
    NetworkHelper::CloseHoldOn();
    std::vector<ServerData> list;
    for (const gameserverinfo& info : reply.game_servers()) {
        // The values are matched to the members of ServerData by position alone, so a member added
        // or moved there needs the same change here. is_exist and is_new are numbers that count as
        // true above 0.
        list.push_back({info.id(), info.name(), info.status(), info.desc(), info.is_exist() > 0, info.career(),
                        info.sex(), info.level(), info.player_name(), info.is_new() > 0, info.region_name()});
    }
    ServerDataManager& servers = ServerDataManager::instance();
    servers.Init(list, reply.last_game_server());
    // Asked only after Init has taken in the list and the last server. If that leaves a chosen
    // server, the player sees the recent one, otherwise the choice of all.
    GoTo(servers.choiceServer() ? GameStateEnum::Recent_Server : GameStateEnum::Choice_Server);
}

void OnServerChosen(const ls2c_sel_gameserver_ret& reply) {
    NetworkHelper::CloseHoldOn();
    switch (reply.ret_code()) {
        case 0:
            // Address and sign are both in place before the broadcast, so a listener can go on to
            // the game server at once.
            NetworkHelper::Targets().game = {reply.ip(), reply.port()};
            ServerDataManager::instance().entrySign = reply.sign();
            return UILBE::instance().OnEvent(LoginBroadcast::RecentServer_Login);
        case 1:
            // A place in the queue stores no address and changes no state; after closing the hint
            // the player is still where he was.
            return Ask(Helpers::Language(70601, reply.queue_rank(), reply.queue_time() / 60),
                       [] { UICommonHint::Close(); });
        default: return NetworkHelper::OpenCommonHint();
    }
}

void OnAnnouncement(const ls2c_announcement& message) {
    auto& notices = NoticeDataManager::instance().notice;
    // A message replaces the whole list, so notices that it no longer contains disappear, and an
    // empty one leaves none.
    notices.clear();
    for (const announcement_info& info : message.announcement_list()) {
        notices.push_back({info.title(), info.announcement(), static_cast<NoticeState_Type>(info.type())});
    }
}

const Processers kLogin{
    {GameCode::CMD_LS2C_Login_Ret, OnLogin},
    {GameCode::CMD_LS2C_Register_Ret, OnRegister},
    {GameCode::CMD_LS2C_GameServerList_Ret, OnServerList},
    {GameCode::CMD_LS2C_SelGameServer_Ret, OnServerChosen},
    {GameCode::CMD_LS2C_Announcement, OnAnnouncement},
    {GameCode::CMD_LS2C_Hide,
     [](const ls2c_hide& message) {
         // Kept as well as broadcast: a screen that opens later can read the value, and one that
         // is already listening hears of the change.
         LoginData::instance().tourist = message.hide() == 1;
         UILBE::instance().OnEvent(LoginBroadcast::Login_Tourist, message.hide() == 1);
     }},
};
}  // namespace

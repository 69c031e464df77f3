/*
 * Keeps the game's idea of the channel account in step with the host. Host notices come in through
 * Hear and go to a listener, whose handlers set m_isLogin, m_isLogout and m_loginInfo, raise game
 * events or open a hint. In the other direction, Login, Logout and Exit are passed on to the
 * platform interface, and role events make Report send it the player's details. Login and Logout
 * only ask: the flags change when the answer comes back through a handler. Init has to run first,
 * since notices are dropped while there is no listener.
 */
#include "features/channel/sdk_manager.h"

#include "features/analytics/report_manager.h"
#include "features/channel/platform_interface.h"
#include "features/channel/platform_listener.h"
#include "features/login/login_mgr.h"
#include "features/login/server_data.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "game/game_state.h"
#include "game/local_save.h"
#include "platform/device/host.h"
#include "platform/objects/loop.h"
#include "player/player_data.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kSure = 70001;
// The lambda looks up the manager only when a notice arrives, so setting up this static object
// does not create the manager.
const HostListener s_host{"SDKHandler", [](const std::string& notice, const std::string& text) {
                              XSDKManager::instance().Hear(notice, text);
                          }};
}  // namespace

void AppConst::Init() {
    BundleName = Host::kPackageName;
    LoginVerify = Define::Setting("loginVerify");
    LoginVerifyKey = Define::Setting("loginVerifyKey");
    GameId = Define::Setting("loginVerifyGame");
}

// An interface exists from construction on, so Platform, channelType and the like can be asked
// before Init. The listener stays null until Init.
XSDKManager::XSDKManager() : m_plaInterface(XPlatformInterface::Create()) {}
// Defaulted here because the header only forward-declares the types that the two unique_ptr
// members delete.
XSDKManager::~XSDKManager() = default;

void XSDKManager::Init() {
    Listen(GameEventEnum::Enter_Game, this, &XSDKManager::RoleEntered);
    Listen(GameEventEnum::Create_Role, this, &XSDKManager::RoleCreated);
    Listen(GameEventEnum::Level_Up, this, &XSDKManager::RoleRose);
    Listen(GameEventEnum::Game_Logout, this, &XSDKManager::LoggedOut);
    // The listener built below keeps a reference to this interface, so the interface must be
    // replaced first. Replacing it later without a new listener would leave that reference
    // dangling.
    m_plaInterface = XPlatformInterface::Create();
    if (dynamic_cast<XChannelSDKInterface*>(m_plaInterface.get()))
        m_listener = std::make_unique<ChannelSDKListenerEx>(*m_plaInterface);
    else
        m_listener = std::make_unique<XPlatformListener>(*m_plaInterface);
    m_listener->LoginSuccessHandler = {this, [this](const XPlatformLoginInfo& account) { EvLoginSuccess(account); }};
    m_listener->LoginFailedHandler = {this, [this](const std::string& message) { EvLoginFaild(message); }};
    // The new account is not taken over here. The player is sent out as on a log-out and has to
    // log in again.
    m_listener->SwitchAccountHandler = {this, [this](const XPlatformLoginInfo&) { LeaveAccount(); }};
    m_listener->SwitchAccountFailHandler = {this, [this](const std::string& message) {
                                                UIManager::instance().OpenUI<UICommonHint>()->SetHint(
                                                    HintType::Notice, message, Helpers::Language(kSure),
                                                    &UICommonHint::Close);
                                                Refused();
                                            }};
    m_listener->LogoutSuccessHandler = {this, [this] { LeaveAccount(); }};
    // A failed log-out means that the account still stands, so both flags go back to the logged-in
    // state.
    m_listener->LogoutFaildHandler = {this, [this](const std::string&) {
                                          m_isLogin = true;
                                          m_isLogout = false;
                                      }};
    m_listener->ExitSuccessHandler = {this, [this](const std::string&) {
                                          RequestExitRelease();
                                          Loop::Get().Quit();
                                      }};
    // Must follow the creation of the interface above, which channelType asks.
    ReportManager::instance().GAInit(Define::Setting("analyticsId"), ToText(channelType()));
    CrashReport::Start(GameMain::instance()->CrashReportAppId);
}

// A setting that cannot be read as a bool counts as false.
bool XSDKManager::UseSdk() { return ReadBool(Define::Setting("useChannelSdk")).value_or(false); }

void XSDKManager::Hear(const std::string& notice, const std::string& text) {
    if (m_listener) m_listener->Hear(notice, text);
}

void XSDKManager::Login() {
    // The state logged below is the one before the channel answers, so a first log-in is still
    // written as false.
    if (!m_isLogin) m_plaInterface->Login();
    DebugHelper::Log(DebugTypeEnum::RunningLog,
                     Format("SDK Platform{0} Login State is {1}", m_plaInterface->Name(), m_isLogin));
}
void XSDKManager::Logout() {
    m_plaInterface->Logout();
    DebugHelper::Log(DebugTypeEnum::RunningLog, Format("SDK Logout State is {0}", m_isLogin));
}

int32_t XSDKManager::Platform() const { return m_plaInterface->Platform(); }
int32_t XSDKManager::channelType() const { return m_plaInterface->channelType(); }
bool XSDKManager::IsChannelHasExitDialog() const { return m_plaInterface->IsChannelHasExitDialog(); }
void XSDKManager::Exit() { m_plaInterface->Exit(); }
void XSDKManager::RequestExitRelease() { m_plaInterface->RequestExitRelease(); }

void XSDKManager::SendException(const std::exception& error, const std::string& message) {
    CrashReport::Send(message + error.what());
}

// ---- What the channel tells

void XSDKManager::EvLoginSuccess(const XPlatformLoginInfo& account) {
    m_isLogin = true;
    m_isLogout = false;
    // The id carries its origin, so equal UIDs of two channels stay apart. With channelType 12,
    // UID 345 becomes "12_@345"; for a shared UID with SDKTypeId 3 it becomes "3_S@345".
    const bool isShared = m_plaInterface->IsMultiplePackUID();
    // Must be read before m_loginInfo is overwritten, or the comparison below could never see a
    // change of account.
    const std::string before = m_loginInfo.userId;
    m_loginInfo = {Format(isShared ? "{0}_S@{1}" : "{0}_@{1}",
                          isShared ? m_plaInterface->SDKTypeId() : m_plaInterface->channelType(), account.UID),
                   account.Token, m_plaInterface->AppGameId()};
    if (GSM::instance().IsIn(GameStateEnum::Game_Play)) {  // told again: the role plays on
        // The same id merely renews the token and play goes on. Another id ends the session, and
        // LeaveAccount then takes back the flags set above.
        if (m_loginInfo.userId != before) LeaveAccount();
        return;
    }
    // From the log-in screen the only server is logged in to by itself, once it has let the player in.
    const bool isOnlyOne = LoginServerMgr::instance().ServerCount() < 2;
    // In this case VerifyLogin is not raised here. A server count of 0 is treated like 1, and
    // AutoLogin is asked only when the first two conditions hold.
    if (isOnlyOne && GSM::instance().IsIn(GameStateEnum::Login) && LocallySaveFile::instance().AutoLogin()) return;
    Raise(GameEventEnum::VerifyLogin, m_loginInfo, Platform(), channelType());
}

void XSDKManager::EvLoginFaild(const std::string& message) {
    // Comes before the check for an empty message, so a silent failure changes the flags too.
    Refused();
    if (message.empty()) return;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, message, Helpers::Language(kSure),
                                                          {this, [this] {
                                                               UICommonHint::Close();
                                                               // Login does something here only because Refused has
                                                               // cleared m_isLogin; with the flag still set it
                                                               // would skip the call.
                                                               Login();
                                                           }});
}

void XSDKManager::LeaveAccount() {
    Refused();
    // LoggedOut listens to this event as well and clears both flags, so the m_isLogout set by
    // Refused lasts only until that handler has run.
    Raise(GameEventEnum::Game_Logout);
}

// ---- What the channel is told

void XSDKManager::Report(ESendGameInfo occasion) const {
    // The role is read afresh at each report, while the account id is the one from the last
    // successful log-in. Without a chosen server its id and name go out as empty texts.
    const GamePlayerInfo& role = Helpers::playerInfo();
    const auto& server = ServerDataManager::instance().choiceServer();
    m_plaInterface->SendRoleInfo(occasion, {.AccountID = m_loginInfo.userId,
                                            .RoleID = ToText(role.m_ID),
                                            .RoleName = role.m_name,
                                            .GuildName = role.m_leagueName,
                                            .ServerID = server ? ToText(server->id) : "",
                                            .ServerName = server ? server->name : "",
                                            .RoleVip = ToText(role.m_vipLevel),
                                            .RoleCreateTime = ToText(Helpers::playerData().RoleCreateTime),
                                            .RoleLevel = role.m_level,
                                            .RoleGameMoney = role.m_totalGold});
}
void XSDKManager::RoleEntered() { Report(ESendGameInfo::EnterGame); }
void XSDKManager::RoleCreated() { Report(ESendGameInfo::CreateRole); }
// The character that comes with the event is ignored; the level reported is the one in the
// player's own record.
void XSDKManager::RoleRose(Ref<CharacterBase>) { Report(ESendGameInfo::LevelUp); }

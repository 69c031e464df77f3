/*
 * Gets the list of log-in servers, keeps the one to connect to, and passes channel accounts on to
 * the log-in. PServere stores what is to follow, and ParseServerList either asks the web or builds
 * a list of one entry. Both ways lead through UpdateServerList, which picks the current server, to
 * the stored action. A failed request, an unreadable answer or an empty list ends in AskAgain,
 * whose button starts the fetch over. WhenConnected compares the link's target with the current
 * server, so a newly picked server takes effect with the next request that goes through it.
 */
#include "features/login/login_mgr.h"

#include "features/channel/sdk_manager.h"
#include "features/login/login_messages.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/helpers/json.h"
#include "game/game_main.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "net/action_list.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "net/web_requests.h"
#include "platform/device/host.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

static const Step s_start{StartUp::LoginMgr, [] { LoginMgr::instance().Init(); }};

JSON_FIELDS(ServerInfo, Id, Info, Url)
JSON_FIELDS(ServerGroup, Name, Servers)
JSON_FIELDS(ServerListResponse, Groups)

namespace {
constexpr const char* kProduct = "青岚志";
constexpr int32_t ID_Sure = 70001;
}  // namespace

// ---- The log-in servers

std::pair<std::string, int32_t> ServerInfo::SpitUrl() const {
    // "h:7000" gives {"h", 7000}; "h" alone, or a port that can't be read as a number, is logged
    // and gives {"h", 0}.
    const auto parts = Split(Url, ':');
    const auto port = parts.size() > 1 ? ReadInt(parts[1]) : std::nullopt;
    if (!port) DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "Url Split Failed,Port == 0");
    return {parts[0], port.value_or(0)};
}

std::string LoginServerMgr::Url() {
    const std::string host = Define::Setting("serverListHost");
    if (!XSDKManager::UseSdk()) return host + "/zrserver/serverlist.txt";
    return Format("{0}/lglistserver/getLoginServerList?channel={1}&ver={2}", host,
                  XSDKManager::instance().channelType(), Define::ClientVersion);
}

void LoginServerMgr::UpdateServerList(ServerListResponse response) {
    m_list = std::move(response);
    std::vector<int32_t> ids;
    for (const ServerGroup& group : m_list.Groups) {
        for (const ServerInfo& server : group.Servers) {
            // A server may stand in several groups, so ids are counted once: groups with the ids
            // 1, 2 and 2 make a count of 2.
            if (std::find(ids.begin(), ids.end(), server.Id) == ids.end()) ids.push_back(server.Id);
        }
    }
    m_count = ids.size();
    // Reset first, so that an empty list leaves no current server; OnGetListOk recognises the
    // empty list by that.
    m_current.reset();
    if (const auto server = FindDefault()) SetCurrentServer(*server);
}

std::optional<ServerInfo> LoginServerMgr::FindDefault() const {
    const std::string& last = LocallySaveFile::instance().LastLoginUrl();
    // With a single server and nothing saved there is no choice to make, so its address is saved
    // at once.
    if (last.empty() && m_list.Groups.size() == 1 && m_list.Groups[0].Servers.size() == 1) {
        LocallySaveFile::instance().SetLastLoginUrl(m_list.Groups[0].Servers[0].Url);
    }
    std::optional<ServerInfo> first;
    for (const ServerGroup& group : m_list.Groups) {
        for (const ServerInfo& server : group.Servers) {
            if (!first) first = server;
            // Compared by address, because the same id can stand in two groups with different
            // addresses. A saved address that has left the list falls back to the first server.
            if (server.Url == last) return server;
        }
    }
    return first;
}

void LoginServerMgr::SetCurrentServer(const ServerInfo& server) {
    m_current = server;
    OnChangeServer(server);
}

void LoginServerMgr::ConnectServer() {
    if (!m_current) return;
    const auto [ip, port] = m_current->SpitUrl();
    // The target has to be set before the link is opened; WhenConnected later reads it to tell
    // where the link leads.
    NetworkHelper::Targets().login = {ip, port};
    NetworkHelper::LoginServiceConnection();
}

void LoginServerMgr::WhenConnected(std::function<void()> request) {
    const LinkTargets::Server& target = NetworkHelper::Targets().login;
    // Without a chosen server there is nothing to compare with, so a link that is already up will
    // do.
    const bool leadsThere = !m_current || m_current->SpitUrl() == std::pair(target.ip, target.port);
    if (leadsThere && GlobalServer::instance().IsConnected()) return request();
    // Stored before ConnectServer is called, so the request is in place by the time the link is
    // up.
    ActionList::instance().SetLoginServer([request = std::move(request)] {
        ActionList::instance().SetLoginServer({});  // a later link must not ask again
        request();
    });
    ConnectServer();
}

// ---- The form

std::string LoginData::Sign() const {
    // A remembered sign goes before the typed password, which is why the form clears it as soon as
    // either field is edited.
    if (!m_passwordSign.empty()) return m_passwordSign;
    return password.empty() ? "" : LocallySaveFile::PasswordSign(password);
}

std::string LoginData::QuickPassword() { return LocallySaveFile::PasswordSign(Host::DeviceSecret()).substr(0, 12); }

// ---- The list

void LoginMgr::OnInit() {
    Listen(GameEventEnum::VerifyLogin, this, &LoginMgr::VerifyLogin);
    Listen(GameEventEnum::InitLoginServer, this, &LoginMgr::PServere);
}
void LoginMgr::OnDeInit() {
    StopListening(GameEventEnum::VerifyLogin, this, &LoginMgr::VerifyLogin);
    StopListening(GameEventEnum::InitLoginServer, this, &LoginMgr::PServere);
}

void LoginMgr::PServere(Callback<void()> action) {
    // Kept as a member rather than passed along, because a retry from AskAgain runs
    // ParseServerList again and must end in the same action.
    m_ParseServereAction = std::move(action);
    ParseServerList();
}

void LoginMgr::ParseServerList() {
    if (GameMain::instance()->ServerIP == EServerIp::ReleaseAndPublish) {
        WebRequestMgr::WebRequestGet(
            this, {LoginServerMgr::Url(), Callback(this, &LoginMgr::OnGetListOk),
                   Callback(this, &LoginMgr::OnGetListErr), Callback(this, &LoginMgr::OnGetListFail)});
        NetworkHelper::OpenHoldOn();
        return;
    }
    const LinkTargets::Server& login = NetworkHelper::Targets().login;
    // The target's own address and port are written as "ip:port", so SpitUrl later gives back the
    // same pair and the rest works as with a fetched list.
    LoginServerMgr::instance().UpdateServerList(
        {{{kProduct, {{1, kProduct, Format("{0}:{1}", login.ip, login.port)}}}}});
    m_ParseServereAction();
}

void LoginMgr::OnGetListOk(WebRequestResponseData data) {
    NetworkHelper::CloseHoldOn();
    ServerListResponse list;
    try {
        list = Helpers::JsonToObject<ServerListResponse>(data.ResponseTxt);
    } catch (const std::exception& error) {
        // The exception stops here and becomes a retry; the list held so far stays as it was,
        // since UpdateServerList comes later.
        DebugHelper::LogError(DebugTypeEnum::NetWorkLog, std::string("服务器列表解析错误 ") + error.what());
        return AskAgain("服务器列表解析错误：JsonException,请重试");
    }
    LoginServerMgr::instance().UpdateServerList(std::move(list));
    if (!LoginServerMgr::instance().CurrentServer()) return AskAgain("服务器列表为空,请重试");
    m_ParseServereAction();
}

void LoginMgr::OnGetListFail(WebRequestResponseData data) {
    DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "获取服务器列表失败");
    static const std::map<int32_t, const char*> kNames = {
        {400, "BadRequest"},          {401, "Unauthorized"}, {403, "Forbidden"},          {404, "NotFound"},
        {500, "InternalServerError"}, {502, "BadGateway"},   {503, "ServiceUnavailable"}, {504, "GatewayTimeout"}};
    // A known code is shown by name, 404 as "NotFound"; one that isn't in the table, such as 418,
    // is shown as its number.
    const auto known = kNames.find(data.responseCode);
    AskAgain(
        Format("获取服务器列表失败：{0},请重试", known == kNames.end() ? ToText(data.responseCode) : known->second));
}

void LoginMgr::OnGetListErr(WebRequestResponseData data) {
    DebugHelper::LogError(DebugTypeEnum::NetWorkLog, "获取服务器列表错误");
    AskAgain(Format("获取服务器列表出错：{0},请重试", data.error));
}

void LoginMgr::AskAgain(const std::string& text) {
    // Failed requests come here with the wait screen still open, so it is closed before the dialog
    // appears.
    NetworkHelper::CloseHoldOn();
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, text, Helpers::Language(ID_Sure),
                                                          {this, [this] {
                                                               UICommonHint::Close();
                                                               ParseServerList();
                                                           }});
}

// ---- Channel accounts

void LoginMgr::VerifyLogin(SDKLoginInfo info, int32_t platform, int32_t channel) {
    // Without a user id nothing is saved and nothing is sent.
    if (info.userId.empty()) return;
    // The empty sign replaces that of an earlier account, so the form can't pair an old password
    // with this name.
    LocallySaveFile::instance().SetLoginData(info.userId, "");
    LoginMessages::LoginByChannel(info, platform, channel);
}

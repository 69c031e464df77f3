/*
 * Turns the notices of a channel's host into calls of the log-in, switch, log-out and exit
 * handlers. Hear evens out the notice's name, and the virtual Take chooses what follows. An
 * account first goes to a server through Verify or VerifyUID, and the reply ends in Confirm or
 * Refuse. The steps share m_notices, the number of the newest notice about an account, by which
 * late replies are told apart and dropped.
 */
#include "features/channel/platform_listener.h"

#include <nlohmann/json.hpp>

#include "features/channel/platform_interface.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"

namespace {
// Only a 200 will do: any other status counts as a failure even when no error is given.
bool IsAnswered(const HttpReply& reply) { return reply.error.empty() && reply.status == 200; }
}  // namespace

XPlatformListener::XPlatformListener(const XPlatformInterface& platform) : mInterface(platform) { m_settings.Init(); }

std::string XPlatformListener::FieldOf(const std::string& text, const char* name) {
    // The false keeps the parser from throwing: unreadable text gives a value that isn't an
    // object, and so an empty field.
    const auto json = nlohmann::json::parse(text, nullptr, false);
    const auto found = json.is_object() ? json.find(name) : json.end();
    if (!json.is_object() || found == json.end()) return "";
    // Values other than strings come back as their JSON text, so a Status of 1 and one of "1" both
    // read as 1.
    return found->is_string() ? found->get<std::string>() : found->dump();
}

// The texts hold log-in tokens: the log names the notice alone.
void XPlatformListener::Hear(const std::string& notice, const std::string& text) {
    DebugHelper::Log(DebugTypeEnum::RunningLog, "the host tells " + notice);
    // Some notices come with a prefix: MsgOnLoginSuccess loses its first four letters and becomes
    // onLoginSuccess.
    Take(notice.starts_with("MsgOn") ? "o" + notice.substr(4) : notice, text);
}

void XPlatformListener::Take(const std::string& notice, const std::string& text) {
    if (notice == "onLoginSuccess") return Verify(text, false);
    if (notice == "onSwitchAccount") return Verify(text, true);
    // The raised number makes a reply that is still under way fail the comparison in Newest.
    if (notice == "onLoginFailed" || notice == "onLogoutSuccess") ++m_notices;  // an account in question is out of it
    if (notice == "onLoginFailed") {
        const std::string told = FieldOf(text, "Data");  // some hosts wrap what the player shall read
        return LoginFailedHandler(told.empty() ? text : told);
    }
    if (notice == "onLogoutSuccess") return LogoutSuccessHandler();
    // The number stays as it is here, so a check under way may still finish.
    if (notice == "onLogoutFailed") return LogoutFaildHandler(text);
    if (notice == "onExitSuccess") return ExitSuccessHandler("ExitSuccess");
    // The rest changes nothing: the start and the entry of the host's own service, and exits that didn't happen.
}

Http::Answer XPlatformListener::Newest(std::function<void(const HttpReply&)> take) {
    // The number is taken when the question goes out: if m_notices was 3, this reply holds 4, and
    // another notice that makes it 5 silences it.
    return {this, [this, take = std::move(take), notice = ++m_notices](HttpReply reply) {
                if (notice == m_notices) take(reply);
            }};
}
void XPlatformListener::Refuse(bool isSwitch, const std::string& why) {
    (isSwitch ? SwitchAccountFailHandler : LoginFailedHandler)(why);
}
void XPlatformListener::Confirm(bool isSwitch, const XPlatformLoginInfo& account) {
    (isSwitch ? SwitchAccountHandler : LoginSuccessHandler)(account);
}

void XPlatformListener::Verify(const std::string& data, bool isSwitch) {
    const XPlatformLoginInfo account{FieldOf(data, "UserName"), FieldOf(data, "UID"), FieldOf(data, "Token"),
                                     FieldOf(data, "Msg")};
    auto question = nlohmann::json::parse(data, nullptr, false);
    std::string body;
    // Text that isn't an object is still sent, as an empty body, so the outcome reaches the
    // handlers by the usual way.
    if (question.is_object()) {
        question["ChannelId"] = ToText(mInterface.channelType());
        question["GameId"] = mInterface.AppGameId();
        // The host's fields go along unchanged except for these three, which overwrite any of the
        // same name.
        question["Sign"] = Helpers::GetMD5(account.UID + account.Token + m_settings.LoginVerifyKey);
        // Bytes that aren't valid UTF-8 are replaced; the default handler would throw on them.
        body = question.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }
    // The account is captured by value, because the reply comes after this method has returned.
    Http::PostText(m_settings.LoginVerify, body, Newest([this, account, isSwitch](const HttpReply& reply) {
                       if (!IsAnswered(reply))
                           return Refuse(isSwitch, isSwitch ? "切换账号验证失败，请重新登录游戏" : "验证登陆信息错误");
                       const std::string status = FieldOf(reply.body, "Status"), uid = FieldOf(reply.body, "UID");
                       if (status != "1") return Refuse(isSwitch, "验证登陆信息错误Code:" + status);
                       XPlatformLoginInfo confirmed = account;
                       // The server's UID outranks the host's, but an empty one must not wipe it
                       // out.
                       if (!uid.empty()) confirmed.UID = uid;
                       Confirm(isSwitch, confirmed);
                   }));
}

// ---- The channel's own

void ChannelSDKListenerEx::Take(const std::string& notice, const std::string& text) {
    // The channel has its own name for a switch and wraps a failure's text in msg. That is
    // unwrapped before the base class looks for Data in it; if there is none, the msg itself is
    // passed on.
    if (notice == "onLoginSuccess") return VerifyUID(text, false);
    if (notice == "onSwitchAccountSuccess") return VerifyUID(text, true);
    XPlatformListener::Take(notice, notice == "onLoginFailed" ? FieldOf(text, "msg") : text);
}

void ChannelSDKListenerEx::VerifyUID(const std::string& notice, bool isSwitch) {
    constexpr int32_t kBigChannel = 300000;
    const std::string token = FieldOf(notice, "userToken");
    // The log-in server knows a log-in by its moment; the channel's own token goes only into the question.
    const XPlatformLoginInfo account{FieldOf(notice, "userName"), FieldOf(notice, "userId"),
                                     isSwitch ? token : ToText(DateTime::Now().Ticks()), FieldOf(notice, "msg")};
    // An id of 0 or less is replaced by 300000 in the question.
    const int32_t bigChannel = GameMain::instance()->BigChannelID;
    std::string address = Define::Setting("quickLogin");
    const std::pair<const char*, std::string> values[] = {
        {"gameid", m_settings.GameId},
        {"uid", account.UID},
        {"token", token},
        {"channelid", ToText(mInterface.channelType())},
        {"bigchannelid", ToText(bigChannel > 0 ? bigChannel : kBigChannel)}};
    // The configured address may already hold a query. If it does, gameid is joined with &,
    // otherwise with ?, and the later ones always with &. The values are escaped, since a token
    // may hold signs that would split the query.
    for (const auto& [name, value] : values) {
        address +=
            (address.find('?') == std::string::npos ? "?" : "&") + std::string(name) + "=" + Http::Escaped(value);
    }
    Http::Get(address, Newest([this, account, isSwitch](const HttpReply& reply) {
                  if (!IsAnswered(reply))
                      return Refuse(isSwitch, isSwitch ? "切换账号失败" : "无法连接登录验证服务器，请重试");
                  const std::string status = FieldOf(reply.body, "status");
                  // Unlike in Verify, the account is confirmed just as the notice gave it; the
                  // reply's body adds nothing.
                  if (status == "success") return Confirm(isSwitch, account);
                  // Only a refused log-in with status 105 shows the server's own text. A switch,
                  // another status or an empty text gets the general message.
                  const std::string why = status == "105" && !isSwitch ? FieldOf(reply.body, "slotErrorMsg") : "";
                  Refuse(isSwitch, why.empty() ? "SDK验证登陆信息错误" : why);
              }),
              nullptr, s_patience);
}

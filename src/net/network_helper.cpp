/*
 * Connects to the log-in and game servers and decides what the player sees when a link fails. A
 * lost game link is retried on timers that live in NetworkCheck under the name kAttempt, using the
 * role's key from Targets(); without a key, or when time runs out, the way leads back to the
 * log-in. Notices with a single answer go through Ask(), which stays silent while the reason for
 * being thrown out is on show. CloseHoldOn() does more than hide the indicator: it can also take
 * back a dialog and start the beats again.
 */
#include "net/network_helper.h"

#include "features/login/login_mgr.h"
#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_state.h"
#include "net/action_list.h"
#include "net/link_messages.h"
#include "net/network_check.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "ui/hold_on.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr float kAttemptEvery = 3, kAttemptsEnd = 31, kAnswerWithin = 12;
constexpr int32_t ID_Sure = 70001;

constexpr const char* kAttempt = "attempt";  // to get the lost link back
int32_t g_givenUp = 0;                       // the dialog that took the place of the waiting
int32_t g_thrownOut = 0;                     // the one that tells why the server ended it

void LogLine(std::string_view text) {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::NetWorkLog, text);
}

void Ask(int32_t button, const std::string& text, void (*answer)()) {
    if (UICommonHint::IsSaid(g_thrownOut)) return;  // he knows why there is no link
    NetworkHelper::CloseHoldOn();                   // it keeps touches away
    CommonHint::m_isUrgent = true;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, text, Helpers::Language(button), answer);
}

// The key serves once: the server changes it as it answers, so an answer that is on its way is waited for.
int64_t g_askedOn = 0, g_askedAt = 0;  // a connection, a time
// True while the connection that carried the request still stands and less than 12 seconds have
// passed: asked at second 100, the answer is due at 111 but no longer at 112.
bool IsAnswerDue() {
    const MapServer& server = MapServer::instance();
    return server.IsConnected() && server.ConnectionCount() == g_askedOn &&
           static_cast<float>(Clock::NowMicroseconds() - g_askedAt) < kAnswerWithin * 1'000'000;
}

// Drops the old link, connects anew and leaves the request for the role to ActionList, which runs
// it once the connection stands. With keepsKey false the key is good for this one try.
void Resume(bool keepsKey) {
    MapServer::instance().DisConnect();
    const LinkTargets::Server& server = NetworkHelper::Targets().game;
    if (server.ip.empty()) return;
    NetworkHelper::GameServiceConnection(server.ip, server.port);
    ActionList::instance().SetGameServer([keepsKey] {
        LinkTargets& targets = NetworkHelper::Targets();
        LinkMessages::ResumeRole(targets.playerId, targets.key);
        g_askedOn = MapServer::instance().ConnectionCount();
        g_askedAt = Clock::NowMicroseconds();
        // With the key gone, another loss leads to the dialog whose answer is the log-in, not to
        // new attempts.
        if (!keepsKey) targets.key = -1;
    });
}
}  // namespace

LinkTargets& NetworkHelper::Targets() {
    // Never deleted, so it stays valid even while other static objects are destroyed at exit.
    static auto* targets = new LinkTargets;
    return *targets;
}

void NetworkHelper::LoginServiceConnection() {
    NetworkCheck::instance();  // hears what becomes of it
    const LinkTargets::Server& server = Targets().login;
    GlobalServer::instance().ConnectionServer(server.ip, server.port);
    OpenHoldOn();
    LogLine(Format("LoginServiceConnection, connection ip:{0},port:{1}", server.ip, server.port));
}

void NetworkHelper::LoginServiceConnectionSuccessful() {
    CloseHoldOn();
    ActionList::instance().ExeLoginServer();
    LogLine("LoginServiceConnectionSuccessful");
}

void NetworkHelper::LoginServiceConnectionFailed() {
    NotReachable();
    LogLine("LoginServiceConnectionFailed");
}

void NetworkHelper::LoginServiceException() {
    CloseHoldOn();
    // From the roles on nothing needs this link any longer.
    for (const auto state : {GameStateEnum::Choice_Role, GameStateEnum::Create_Role, GameStateEnum::Game_Play}) {
        if (GSM::instance().IsIn(state)) return;
    }
    OpenCommonHint(Helpers::Language(404023));
}

void NetworkHelper::GameServiceConnection(const std::string& ip, int32_t port) {
    NetworkCheck::instance();  // hears what becomes of it
    MapServer::instance().ConnectionServer(ip, port);
    OpenHoldOn();
    LogLine("GameServiceConnection");
}

void NetworkHelper::GameServiceConnectionSuccessful() {
    CloseHoldOn();
    ActionList::instance().ExeGameServer();
    LogLine("GameServiceConnectionSuccessful");
}

void NetworkHelper::GameServiceConnectionFailed() {
    // During the attempts a single failure is no news: the next tick or the final timer decides.
    if (!IsReconnected()) OpenCommonHint();
    LogLine("GameServiceConnectionFailed");
}

void NetworkHelper::NetworkException() {
    NetworkCheck& check = *NetworkCheck::instance();
    check.EndSendHearttime();
    // A link made by one of the attempts can be lost too; the timers already running go on, and
    // their end isn't put off.
    if (IsReconnected()) return;
    if (Targets().key == -1) return OpenCommonHint();  // no role that could come back
    // Ticks come at 3, 6 and so on up to 30 seconds, and the end at 31. Both timers share one
    // name, so CloseTimeTask() stops them together.
    check.CallLater(
        kAttemptEvery,
        [] {
            // A new attempt would drop the connection that the answer is coming on. The key is
            // kept, since later ticks may need it.
            if (!IsAnswerDue()) Resume(true);
        },
        kAttemptEvery, kAttempt);
    check.CallLater(kAttemptsEnd, &NotResumed, 0, kAttempt);
}

bool NetworkHelper::IsReconnected() { return NetworkCheck::instance()->IsCallWaiting(kAttempt); }

void NetworkHelper::CloseTimeTask() {
    NetworkCheck::instance()->StopCall(kAttempt);
    CloseHoldOn();
}

void NetworkHelper::RepeatLogin() { Raise(GameEventEnum::Return_Login); }

void NetworkHelper::NotResumed() {
    // Set before the event, whose listener in NetworkCheck calls LoggedOut(). That clears the key
    // and stops the attempts but leaves this flag for TellLoss().
    Targets().isLost = true;
    RepeatLogin();
}
void NetworkHelper::TellLoss() {
    if (std::exchange(Targets().isLost, false)) Ask(ID_Sure, Helpers::Language(404023), &UICommonHint::Close);
}

void NetworkHelper::LoggedOut() {
    // Has to come before the beats are ended: through CloseHoldOn() it may start them again when
    // it takes a dialog back during play.
    CloseTimeTask();
    NetworkCheck::instance()->EndSendHearttime();
    Targets().key = -1;
}

void NetworkHelper::ThrownOut(const std::string& why) {
    LoggedOut();  // no role that could come back
    Ask(ID_Sure, why, &RepeatLogin);
    // The number is known only once the dialog is open. From here on Ask() drops other notices
    // while this one is being said.
    g_thrownOut = UICommonHint::Number();
}

void NetworkHelper::OpenTimeout() { Ask(902413, Helpers::Language(902411), &RepeatLogin); }

void NetworkHelper::NotReachable() {
    CloseHoldOn();
    // In this state the answer goes back to the log-in, with no retry offered.
    if (GSM::instance().IsIn(GameStateEnum::AutoLogin)) return Ask(ID_Sure, Helpers::Language(404025), &RepeatLogin);
    const bool hasOthers = LoginServerMgr::instance().ServerCount() > 1;
    UIHelper::ShowQuitOrRetry(
        Helpers::Language(902412),
        [] {
            UICommonHint::Close();
            if (!Targets().login.ip.empty()) LoginServiceConnection();  // what waits for the link still does
        },
        hasOthers ? "换服务器" : "");
}

void NetworkHelper::OpenCommonHint(const std::string& text) {
    NetworkCheck::instance()->EndSendHearttime();
    const bool canResume = Targets().key != -1;
    // The text is chosen now, but the key is looked at again on the answer, as it may have changed
    // while the dialog stood.
    Ask(ID_Sure, !text.empty() ? text : Helpers::Language(canResume ? 404024 : 404023), [] {
        // The player has answered, so a later CloseHoldOn() must not take this dialog back.
        g_givenUp = 0;
        if (Targets().key == -1)
            RepeatLogin();
        else
            Resume(false);
    });
}

void NetworkHelper::OpenHoldOn() { UIManager::instance().OpenUI<UIHoldOn>(); }
void NetworkHelper::CloseHoldOn() {
    if (IsHoldOnShown()) UIManager::instance().CloseUI<UIHoldOn>();
    // The exchange makes this happen once per dialog. Going on means that an answer came after
    // all, and the beats, which OpenCommonHint() had ended, are started again during play.
    if (!UICommonHint::TakeBack(std::exchange(g_givenUp, 0))) return;
    if (GSM::instance().IsIn(GameStateEnum::Game_Play)) NetworkCheck::instance()->StartSendHearttime();
}
void NetworkHelper::GiveUpWaiting() {
    OpenCommonHint();
    // Stored after the dialog is open, because opening it runs CloseHoldOn(), which sets the
    // number to 0.
    g_givenUp = UICommonHint::Number();
}
bool NetworkHelper::IsHoldOnShown() {
    const UIHoldOn* panel = UIManager::instance().GetUI<UIHoldOn>();
    return panel && panel->IsShow();
}

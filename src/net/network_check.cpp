/*
 * A repeating timer sends a beat, counts it as unanswered and starts an eight-second wait for the
 * answer. ReceiveHeartbeat() resets the count, stops the wait and measures the delay. When answers
 * stay out, OverTime() first brings up the waiting indicator, and later SendHeartBast() ends the
 * beats and opens the timeout dialog. The beats and the watch over them are separate:
 * CloseHeartbeat() stops the counting while beats still go out.
 */
#include "net/network_check.h"

#include "framework/core/debug_helper.h"
#include "framework/core/game_events.h"
#include "net/action_list.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/device/host.h"
#include "platform/objects/clock.h"

namespace {
constexpr float kFirstBeat = 0.1f, kBeatEvery = 10, kAnswerWithin = 8;
constexpr int32_t m_targetHeartbeatCount = 4;  // so many may stay unanswered
constexpr const char *kBeat = "beat", *kOverTime = "overtime";
}  // namespace

void NetworkCheck::Created() {
    SceneSingleInstanceDontDestroy::Created();
    Listen(GameEventEnum::Return_Login, this, &NetworkCheck::LoggedOut);
    Listen(GameEventEnum::Game_Logout, this, &NetworkCheck::LoggedOut);
}

void NetworkCheck::LoggedOut() { NetworkHelper::LoggedOut(); }

void NetworkCheck::StartSendHearttime() {
    // Clears the old timer, delay and send time, so a second start doesn't leave two series of
    // beats.
    EndSendHearttime();
    CallLater(kFirstBeat, Callback(this, &NetworkCheck::SendHeartBast), kBeatEvery, kBeat);
    OpenHeartbeat();
}

void NetworkCheck::EndSendHearttime() {
    StopCall(kBeat);
    CloseHeartbeat();
    m_delay.reset();
    m_sentAt = 0;
}

void NetworkCheck::SendHeartBast() {
    // A send time that is still set means the previous beat got no answer.
    if (m_sentAt != 0) m_delay = kUnanswered;
    m_sentAt = Clock::NowMicroseconds();
    MapServer::instance().SendHeart();
    CallLater(kAnswerWithin, Callback(this, &NetworkCheck::OverTime), 0, kOverTime);
    // Beats 1 to 4 without an answer return here, and the fifth goes on to the dialog. With the
    // watch off the beat isn't even counted.
    if (!m_isOpenHeartbeat || ++m_currentCount <= m_targetHeartbeatCount) return;
    EndSendHearttime();
    NetworkHelper::OpenTimeout();
}

void NetworkCheck::OpenHeartbeat() {
    m_isOpenHeartbeat = true;
    m_currentCount = 0;
}

void NetworkCheck::CloseHeartbeat() {
    m_isOpenHeartbeat = false;
    Clear();
}

void NetworkCheck::ReceiveHeartbeat() {
    // Taking the send time out makes a second answer leave the delay alone. Sent at 5,000,000 and
    // answered at 5,120,000 gives 120 ms.
    if (m_sentAt != 0) m_delay = static_cast<int32_t>((Clock::NowMicroseconds() - std::exchange(m_sentAt, 0)) / 1000);
    NetworkHelper::CloseHoldOn();  // the link lives, whether or not the watch is on
    if (!m_isOpenHeartbeat) return;
    m_currentCount = 0;
    Clear();
    if (DebugHelper::ShowWarn()) {
        DebugHelper::LogWarning(DebugTypeEnum::NetWorkLog, "Network Check, ReceiveHeartbeat");
    }
}

void NetworkCheck::Clear() { StopCall(kOverTime); }

void NetworkCheck::OverTime() {
    if (!m_isOpenHeartbeat) return;
    MapServer::instance().SendHeart();
    // The first late answer only brings the extra beat above, which isn't counted. From the second
    // on the player sees the indicator.
    if (m_currentCount > 1) NetworkHelper::OpenHoldOn();
}

void NetworkCheck::InternetReachability() const {
    if (Host::Network() == NetworkKind::None) NetworkHelper::NotReachable();
}

void NetworkCheck::Frame() { ActionList::instance().Update(); }

/*
 * Feeds the labels of a small diagnostic layout and looks up the machine's address. The frame rate
 * comes from frames counted against the real clock. The ping is the time a fresh connection to the
 * log-in server takes to open: its callbacks store the result, which PingTime polls in its fixed
 * step before it asks again.
 */
#include "ui/diagnostics.h"

#include <arpa/inet.h>
#include <ifaddrs.h>

#include "net/connection.h"
#include "net/network_helper.h"
#include "platform/assets/assets.h"
#include "platform/device/window.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "ui/ui_root.h"

SCRIPT(ShowFPS, (), ())
SCRIPT(PingTime, (), ())

// How long a connection to the server takes. Nothing is said on it.
class Ping : public SocketClientConnection {
public:
    // Both are negative, so no measured time can be mistaken for them.
    static constexpr int32_t kNoAnswer = -1, kUnderWay = -2;

    using SocketClientConnection::SocketClientConnection;
    int32_t Time() const { return m_time; }

private:
    using Clock = std::chrono::steady_clock;

    void ConnectSucceed() override {
        m_time = ToInt(std::chrono::duration<double, std::milli>(Clock::now() - m_start).count());
    }
    void ConnectFail() override { m_time = kNoAnswer; }
    // An error after connecting leaves the measured time as it is.
    void NetworkException(const std::string&) override {}

    // Taken at construction, so Start should follow without delay.
    const Clock::time_point m_start = Clock::now();
    std::atomic<int32_t> m_time = kUnderWay;
};

void ShowDiagnostics() {
    const auto layout = AssetStore::Get().Load<Template>("UI/Diagnostics");
    Need(layout).Instantiate(UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
}

void ShowFPS::Created() { Window::SetFrameRate(100); }
void ShowFPS::Started() {
    m_LastUpdateShowTime = Clock::RealTime();
    Show(0);
}
void ShowFPS::Show(float rate) const { Need(Object().Get<Label>()).SetText("FPS: " + ToText(rate)); }
void ShowFPS::Frame() {
    constexpr double kShortest = 0.01;
    const double now = Clock::RealTime(), lasted = now - m_LastUpdateShowTime;
    ++m_FrameUpdate;
    // Very short frames are gathered into one sample: at 4 ms each, the third ends it at 12 ms,
    // which gives a rate of 250.
    if (lasted < kShortest) return;
    m_sinceShown += Clock::Delta();
    if (m_sinceShown >= 1) {
        Show(static_cast<float>(m_FrameUpdate / lasted));
        m_sinceShown = 0;
    }
    m_FrameUpdate = 0;
    m_LastUpdateShowTime = now;
}

void PingTime::Started() {
    Show(0);
    Ask();
}
void PingTime::Ask() {
    const LinkTargets::Server& server = NetworkHelper::Targets().login;
    m_p = std::make_shared<Ping>(server.ip, server.port);
    m_p->Start();
    m_timeCounter.ResetCounter();
}
void PingTime::FixedStep() {
    constexpr float kEvery = 3;
    const int32_t time = m_p->Time();
    // Needs both an outcome and more than three seconds since the last question, so a slow
    // connection delays the next one.
    if (time == Ping::kUnderWay || m_timeCounter.GetPassTime() <= kEvery) return;
    m_p->Stop();
    Show(time);
    Ask();
}
void PingTime::Destroyed() {
    // Null if the component goes before it has started.
    if (m_p) m_p->Stop();
}
void PingTime::Show(int32_t milliseconds) const {
    const bool isAnswered = milliseconds != Ping::kNoAnswer;
    Label& label = Need(Object().Get<Label>());
    label.SetColor(Look::Named(isAnswered ? "better" : "worse"));
    label.SetText(isAnswered ? "ping :" + ToText(milliseconds) : "ping : 9999");
}

const std::string& SystemHardInfo::GetClientIP() {
    static std::string address;
    ifaddrs* all = nullptr;
    // Once found, the address is kept; after a failure or an empty result the next call looks
    // again.
    if (!address.empty() || getifaddrs(&all) != 0) return address;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        // An interface may come without an address, and other families don't fit the cast below.
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET) continue;
        char text[INET_ADDRSTRLEN];
        address =
            inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof(text));
    }
    // The list belongs to the caller of getifaddrs.
    freeifaddrs(all);
    return address;
}

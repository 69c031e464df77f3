/*
 * Keeps what was asked of the game server, so that the same request doesn't go out twice while it
 * waits. Send notes a request in SentOnce before sending it; HearAnswer takes it out when a listed
 * reply comes, and Forget when its time is over or its effect is seen. Each new PendingTime also
 * leaves a copy in g_waits, by which the frame hook decides when to ask for a beat and when to
 * tell PlayerChanges that a wait has ended.
 */
#include "net/pending_requests.h"

#include <google/protobuf/message.h>

#include "framework/core/singletons.h"
#include "framework/helpers/helpers.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "player/player_changes.h"

namespace {
constexpr double kPatience = 5, kWhileSilent = 40;
std::vector<PendingTime> g_waits;

struct SentOnce : SingleInstance<SentOnce> {
    struct Request {
        GameCode kind;
        std::string content;
        std::vector<GameCode> answers;
        std::function<bool()> hasHappened;
        PendingTime time;
    };
    std::vector<Request> requests;
    double beat = 0, answeredBeat = 0;  // when it was sent

    void Forget() {
        std::erase_if(requests, [](const Request& each) {
            return each.time.IsOver() || (each.hasHappened && each.hasHappened());
        });
    }
};

// The server answers in order: once it has answered a beat, what was asked before has no answer any more. Until then the
// link may just stand still.
void AskForBeat() {
    const double now = Clock::RealTime();
    double& beat = SentOnce::instance().beat;
    const bool isLate = std::ranges::any_of(g_waits, [](const PendingTime& wait) { return wait.IsLate(); });
    // At most one beat a second goes out, and none while no wait is older than kPatience.
    if (!isLate || now - beat < 1 || !MapServer::instance().IsConnected()) return;
    beat = now;
    MapServer::instance().SendHeart();
}

const FrameHook s_lookAgain{FrameMoment::Answers, [] {
                                SentOnce::instance().Forget();
                                AskForBeat();
                                const auto isOver = [](const PendingTime& wait) { return wait.IsOver(); };
                                if (std::erase_if(g_waits, isOver) > 0) PlayerChanges::Note();
                            }};
}  // namespace

PendingTime::PendingTime() : m_asked(Clock::RealTime()), m_connection(MapServer::instance().ConnectionCount()) {
    // The implicit copy constructor adds nothing to g_waits, so a wait is entered once however
    // often it is copied later.
    g_waits.push_back(*this);
}

bool PendingTime::IsLate() const { return Clock::RealTime() - m_asked > kPatience; }
bool PendingTime::IsOver() const {
    const MapServer& server = MapServer::instance();
    if (m_connection != server.ConnectionCount()) return true;
    // Asked at 10, a wait is late after 15. If a beat sent at 15.1 is then answered, 15.1 > 10
    // ends it; with the link up and no answer it lasts until 50.
    const bool isAnswered = SentOnce::instance().answeredBeat > m_asked || !server.IsConnected();
    return IsLate() && (isAnswered || Clock::RealTime() - m_asked > kWhileSilent);
}

void SayTooFast() {
    constexpr int32_t kTooFast = 70602;
    Helpers::Say(kTooFast);
}

static bool Send(const google::protobuf::Message& request, std::initializer_list<GameCode> answers,
                 std::function<bool()> hasHappened) {
    // Comes before the search, or a request already given up would still block its repetition.
    SentOnce::instance().Forget();
    auto& requests = SentOnce::instance().requests;
    const GameCode kind = CodeOf(request);
    std::string content = EncodeMessage(request);
    const auto isSame = [&](const auto& each) { return each.kind == kind && each.content == content; };
    if (std::ranges::any_of(requests, isSame)) return SayTooFast(), false;
    // The empty braces build the PendingTime, which takes the present time and connection.
    requests.push_back({kind, std::move(content), answers, std::move(hasHappened), {}});
    MapServer::instance().Send(request);
    return true;
}
bool SendOnce(const google::protobuf::Message& request, std::initializer_list<GameCode> answers) {
    return Send(request, answers, nullptr);
}
bool SendOnceUntil(std::function<bool()> hasHappened, const google::protobuf::Message& request) {
    return Send(request, {}, std::move(hasHappened));
}

void HearAnswer(GameCode message) {
    SentOnce& sent = SentOnce::instance();
    if (message == GameCode::cmd_gs2c_servertime) sent.answeredBeat = sent.beat;
    auto& requests = sent.requests;
    const auto first = std::ranges::find_if(
        requests, [=](const auto& each) { return std::ranges::find(each.answers, message) != each.answers.end(); });
    // Only the oldest match goes, as one reply answers one request; a later one waits for its own.
    if (first != requests.end()) requests.erase(first);
}

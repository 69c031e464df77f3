/*
 * Runs the client's game and the practice server in turns on one thread and carries the bytes
 * between them without a network. What the client sends waits in a queue until an exchange hands
 * it to the server's answers and feeds the replies to a MessageCreater. Each step runs the loop,
 * then a server tick when one is due, then the exchange, so a request gets its answer only while
 * time is being advanced.
 */
#include "support/practice_world.h"

#include "features/activity_lobby/lobby_activity_manager.h"
#include "features/guide/guide_practice.h"
#include "framework/core/game_events.h"
#include "game/game.h"
#include "game/local_save.h"
#include "net/link_messages.h"
#include "net/message_codec.h"
#include "net/message_creater.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "proto/role.pb.h"
#include "scene/scene_helper.h"
#include "ui/ui_root.h"

// In the place of the link to the game server.
class PracticeWorld::Link : public MapServerConnection {
public:
    explicit Link(PracticeLink& link)
        : MapServerConnection("", 0), m_link(link), m_creater(std::make_shared<MessageLink>()) {}
    // True through LoseLink as well, since there is no socket here that could drop.
    bool IsConnected() const override { return true; }
    void Send(const google::protobuf::Message& message, GameCode id) override {
        m_requests.emplace_back(id, EncodeMessage(message));
    }
    void ImmediatelySend(const google::protobuf::Message& message, GameCode id) override { Send(message, id); }

    void Forget() { m_requests.clear(); }
    void Exchange() {
        // The queue is emptied before the first answer runs, so a request added meanwhile waits
        // for the next exchange instead of disturbing this loop.
        for (const auto& [id, body] : std::exchange(m_requests, {}))
            PracticeAnswers::Answer(m_link, static_cast<int32_t>(id), body);
        std::string bytes = m_link.TakeReplies();
        for (std::string_view left = bytes; !left.empty();) {
            const std::span<char> room = m_creater.Room();
            // Replies go in as large as the room allows: with room for 4096 bytes, 10000 would
            // take pieces of 4096, 4096 and 1808. The loop needs some room in each round to come
            // to an end.
            const std::size_t count = std::min(room.size(), left.size());
            std::copy_n(left.begin(), count, room.begin());
            if (!m_creater.Added(count)) throw std::logic_error("the practice server sends nonsense");
            left.remove_prefix(count);
        }
    }

private:
    PracticeLink& m_link;
    MessageCreater m_creater;
    std::vector<std::pair<GameCode, std::string>> m_requests;
};

// Runs the game's phases without its start-up.
class PracticeWorld::Driver : public Component {
public:
    void Frame() override { m_game.Update(); }
    void FixedStep() override { m_game.FixedUpdate(); }

private:
    Game m_game;
};

// Members are built in the order of the header: the server, the link it hands out, then the
// connection that refers to this link.
PracticeWorld::PracticeWorld(Who who, int32_t career)
    : link(server.AddLocalLink()), m_connection(std::make_shared<Link>(link)) {
    constexpr int32_t kRichLevel = 80;
    std::srand(1);
    LobbyActivityManager::firstShow = false;  // an invitation would cover what the tests touch
    LocallySaveFile::instance().GetAcc("practice");
    UIRootInstrance::instance()->Object().Add<Driver>();
    MapServer::instance().UseConnection(m_connection);

    PracticeRole role;
    role.name = "沈青舟";
    role.isRich = who == Who::Rich;
    role.level = role.isRich ? kRichLevel : 1;
    role.career = career;
    role.sex = role.server = link.gameServer = 1;
    // No log-in takes place, so the account that the answers look for is set by hand.
    link.account = &server.AddAccount("practice", "");
    if (who != Who::FirstTimer) ShowAround(role);
    Enter(server.AddRole(*link.account, std::move(role)).id);
}

void PracticeWorld::Enter(int64_t role) {
    ProtoNetWorkMessage::c2gs_enter_game enter;
    enter.set_player_id(role);
    MapServer::instance().Send(enter);
    // Waits at least a second, because the scene may not be changing yet while the request is
    // still queued, and gives up silently after about 30.
    for (float waited = 0; waited < 30 && (waited < 1 || SceneHelper::IsChanging()); waited += 0.1f) Advance(0.1f);
    Advance(3);  // the first requests of an entry are answered
}
PracticeWorld::~PracticeWorld() { MapServer::instance().DisConnect(); }

void PracticeWorld::ClickUnheard(std::string_view button, GameCode answer) {
    constexpr float kGivenUp = 6;
    server.Treat(answer, {.times = 0});
    Click(button);
    Advance(kGivenUp);
    server.Untreat(answer);
}
void PracticeWorld::LoseLink() {
    MapServer::instance().UseConnection(m_connection);  // another one to whoever counts them
    m_connection->Forget();
    server.Forget(link);
    // Comes last, as the Forget above would also clear a request made here.
    LinkMessages::ResumeRole(link.role->id, link.role->key);
}
void PracticeWorld::LogOut() {
    // Taken before the role leaves the game, since link.role is only set while it is in there.
    const int64_t role = link.role->id;
    MapServer::instance().Send(ProtoNetWorkMessage::c2gs_return_select_role());
    Advance(1);
    Enter(role);
}
void PracticeWorld::Restart() {
    link.role->Remember(link.role->Texts());
    LogOut();
}

void PracticeWorld::Step(float seconds) {
    Loop::Get().Step(seconds);
    m_sinceTick += seconds;
    // With frames of 1/30 s a tick comes about every third one. A single long step gives one tick
    // with the whole time, not several.
    if (m_sinceTick * 1000 >= PracticeTick::kEvery) server.TickLocal(std::exchange(m_sinceTick, 0));
    m_connection->Exchange();
}
void PracticeWorld::PassDays(int32_t days) {
    constexpr int64_t kDay = 86'400'000'000;
    for (; days > 0; --days) {
        Clock::SetNow(Clock::NowMicroseconds() + kDay);
        ProtoNetWorkMessage::gs2c_servertime time;
        // Now follows the client's clock here, so it already contains the day just added.
        time.set_servertime(PracticeServer::Now());
        link.Send(time);
        Advance(0.5f);
    }
}
void PracticeWorld::Advance(float seconds) {
    constexpr float kFrame = 1.0f / 30.0f;
    // The small tolerance keeps a rounding remainder from becoming a frame of its own. 0.05 s
    // gives one full frame and one of about 0.017 s.
    for (float left = seconds; left > 1e-4f; left -= kFrame) Step(std::min(left, kFrame));
}

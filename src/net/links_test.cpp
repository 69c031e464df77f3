/*
 * Exercises the client's link to the game server against a practice server, from raw frames up to
 * the bookkeeping of unanswered requests. Frames carry a number in an unknown field; handlers on
 * both sides collect these numbers in two globals, and the tests compare the lists with what was
 * sent. Messages are handled on the test's own thread when it calls Update, mostly inside the
 * waiting helper, so nothing is handled while a test merely sleeps. The fixture cuts the link and
 * waits for its threads before the servers go away. Later tests speak to the practice server over
 * a plain socket or use a test client with a clock that they advance.
 */
#include <gmock/gmock.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>
#include <thread>

#include "framework/time/server_clock.h"
#include "net/action_list.h"
#include "net/frame.h"
#include "net/message_codec.h"
#include "net/message_creater.h"
#include "net/next_price.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "platform/device/files.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/login.pb.h"
#include "proto/role.pb.h"
#include "proto/shop.pb.h"
#include "proto/unused.pb.h"
#include "support/heard_log.h"
#include "support/practice_server.h"
#include "support/practice_world.h"
#include "support/test_client.h"

using namespace ProtoNetWorkMessage;
using namespace std::chrono_literals;

namespace {
// A message that no feature handles stands for all; what it carries is its number.
std::vector<uint64_t> g_handled;
// Throws on an empty body, so the streams below also show that a failing handler does not keep the
// following messages from being handled.
const Processers kTest{{GameCode::cmd_gs2c_stop_skill, [](const gs2c_stop_skill& message) {
                            const auto& fields = message.unknown_fields();
                            if (fields.field_count() == 0) throw std::runtime_error("a handler fails");
                            g_handled.push_back(fields.field(0).varint());
                        }}};

// What the game server heard, by number. It writes on its own thread; look once the link is gone.
std::vector<uint64_t> g_heard;
const PracticeAnswers kHeard{{GameCode::cmd_c2gs_tower_sweep, [](PracticeLink&, const c2gs_tower_sweep& request) {
                                  g_heard.push_back(request.unknown_fields().field(0).varint());
                              }}};
// EncodeMessage copies unknown fields along, so the number and the padding reach the wire though
// the class does not declare them. Size 0 leaves the padding field out altogether.
c2gs_tower_sweep Numbered(uint64_t number, std::size_t size = 0) {
    c2gs_tower_sweep request;
    request.mutable_unknown_fields()->AddVarint(1, number);
    if (size > 0) request.mutable_unknown_fields()->AddLengthDelimited(2)->assign(size, 'x');
    return request;
}

// So many frames, every kind of broken ones among them; tells the numbers of the good ones.
std::string MixedStream(int count, std::mt19937& random, std::vector<uint64_t>& good) {
    constexpr auto kId = static_cast<int32_t>(GameCode::cmd_gs2c_stop_skill);
    std::string stream;
    for (int i = 0; i < count; ++i) {
        gs2c_stop_skill message;
        switch (random() % 10) {
            case 0: Frame::Append(stream, 9999, "nobody knows this id"); break;
            // Field 1 announces 127 bytes but fewer follow, so the frame is whole while its body
            // cannot be decoded.
            case 1: Frame::Append(stream, kId, "\x0a\x7f this body ends too early"); break;
            case 2: Frame::Append(stream, kId, ""); break;
            // The length counts its own two bytes: this is one frame of length 2 with nothing
            // behind it and one of length 3 with a single byte. The explicit 5 keeps the zero
            // bytes in the string.
            case 3: stream += std::string("\2\0\3\0x", 5); break;  // too short for an id
            default:
                // emplace_back returns the new element, so the number is noted as good and written
                // into the message in one go. Six of ten draws end up here.
                message.mutable_unknown_fields()->AddVarint(1, good.emplace_back(i));
                // About one good frame in fifty may be large. With at most 31,999 bytes of padding
                // it still stays below the longest body a frame can take.
                const std::size_t size = random() % 50 == 0 ? random() % 32'000 : random() % 100;
                message.mutable_unknown_fields()->AddLengthDelimited(2)->assign(size, 'x');
                Frame::Append(stream, kId, EncodeMessage(message));
        }
    }
    return stream;
}

// Runs the two queues on the calling thread until the condition holds or ten seconds have passed.
// The condition is checked before each Update, so messages that arrive just as it turns true may
// still be waiting afterwards.
template <class Condition>
bool Until(Condition isReached) {
    const auto end = std::chrono::steady_clock::now() + 10s;
    while (!isReached() && std::chrono::steady_clock::now() < end) {
        ActionList::instance().Update();
        MessageProcesser::instance().Update();
        std::this_thread::sleep_for(1ms);
    }
    return isReached();
}

// Members are destroyed in reverse order, so the server goes before the client, and both outlive
// the destructor's body, which ends the link first.
struct Links : testing::Test {
    TestClient client;
    PracticeServer server;
    int connections = 0;

    Links() { g_handled.clear(); }
    ~Links() override {
        MapServer::instance().DisConnect();
        EXPECT_TRUE(SocketClientConnection::WaitForThreads(5s)) << "a thread is left behind";
    }
    void Connect() {
        ActionList::instance().SetGameServer([this] { ++connections; });
        MapServer::instance().ConnectionServer(PracticeServer::kAddress, server.GamePort());
    }
    // Asks for exactly one new connection and exactly one link at the server, so a link left over
    // from an earlier round makes it fail after the wait.
    bool IsUp() {
        const int before = connections;
        Connect();
        return Until([&] { return connections == before + 1 && server.LinkCount() == 1; });
    }
};

// Asks a server in its own words and waits for the reply.
class Wire {
public:
    explicit Wire(int32_t port) : m_socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(static_cast<uint16_t>(port));
        if (connect(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof(address)) != 0)
            throw std::runtime_error("");
    }
    ~Wire() { close(m_socket); }

    template <class Reply>
    Reply Ask(const google::protobuf::Message& request, GameCode id, GameCode replyId) {
        std::string bytes;
        Frame::Append(bytes, static_cast<int32_t>(id), EncodeMessage(request));
        // MSG_NOSIGNAL keeps a link closed by the server from raising SIGPIPE, which would end the
        // whole test program.
        send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        return Read<Reply>(replyId);
    }
    template <class Reply>
    Reply Read(GameCode id) {
        // Handles the frames already received before it reads more, since one recv may bring
        // several frames or only part of one. Frames with another id are dropped, so replies have
        // to be read in the order in which they arrive.
        for (;;) {
            std::string_view left = m_received;
            Frame frame;
            if (Frame::Take(left, frame) == Frame::Next::Found) {
                Reply reply;
                const bool isWanted = frame.id == static_cast<int32_t>(id);
                if (isWanted && !DecodeMessage(reply, frame.body)) throw std::runtime_error("the reply is broken");
                // Take moves the view past the frame, so the difference in size is what it used
                // up: with 20 bytes held and a frame of 6, left has 14 and 6 are erased. The rest
                // stays for the next call.
                m_received.erase(0, m_received.size() - left.size());
                if (isWanted) return reply;
                continue;
            }
            char bytes[4096];
            const ssize_t count = recv(m_socket, bytes, sizeof(bytes), 0);
            // recv gives 0 when the other end closed in order and a negative count on an error;
            // both end the wait.
            if (count <= 0) throw std::runtime_error("the server closed the link");
            m_received.append(bytes, static_cast<std::size_t>(count));
        }
    }

private:
    int m_socket;
    std::string m_received;
};
}  // namespace

TEST(Processers, TakeTheMessageThatTheirIdNames) {
    // The class name of each example has to lead back to the id of its builder, so a handler
    // registered under another message's id shows up here.
    for (const MessageBuilder* each : MessageBuilder::All()) {
        EXPECT_EQ(CodeOf(each->Example()), each->Id()) << ToText(each->Id());
    }
}

TEST(MessageCreater, HandlesEveryGoodFrameOnceAndInOrder) {
    // The fixed seed makes the same stream on each run, so a failure can be repeated.
    std::mt19937 random(7);
    std::vector<uint64_t> good;
    const std::string stream = MixedStream(10'000, random, good);
    g_handled.clear();
    MessageProcesser::instance();  // has to be there before the worker
    std::thread worker([&] {
        MessageCreater creater(std::make_shared<MessageLink>());
        for (std::size_t at = 0; at < stream.size();) {
            // Two of three pieces are at most 200 bytes and the third may reach 100,000, so some
            // cut a frame apart and others bring many at once. The minimum below keeps a piece
            // within the stream and within the room offered.
            const std::size_t limit = random() % 3 ? 200 : 100'000;
            const auto room = creater.Room();
            const std::size_t size = std::min({1 + random() % limit, stream.size() - at, room.size()});
            std::memcpy(room.data(), &stream[at], size);
            // A failed ASSERT_TRUE returns from the lambda alone; the main thread then waits out
            // its ten seconds and fails as well.
            ASSERT_TRUE(creater.Added(size));
            at += size;
        }
    });
    EXPECT_TRUE(Until([&] { return g_handled.size() >= good.size(); }));
    worker.join();
    // Until stops at the expected count. This last Update, after the worker has ended, brings out
    // surplus messages, which would make the lists differ.
    MessageProcesser::instance().Update();
    EXPECT_EQ(g_handled, good);
}

TEST(MessageCreater, TrustsNothingBehindALengthThatCannotBe) {
    // Read with the low byte first these are 0, 1, 32768 and 65535: two are shorter than the
    // length field itself, two are above 32767, the longest frame.
    for (const char* length : {"\0\0", "\1\0", "\0\x80", "\xff\xff"}) {
        std::mt19937 random(7);
        // Both streams number their messages from 0, and lost is not compared with anything: a
        // frame handled from behind the bad length would make g_handled longer than good.
        std::vector<uint64_t> good, lost;
        std::string stream = MixedStream(20, random, good) + std::string(length, 2);
        stream += MixedStream(20, random, lost);
        g_handled.clear();
        MessageCreater creater(std::make_shared<MessageLink>());
        std::memcpy(creater.Room().data(), stream.data(), stream.size());
        EXPECT_FALSE(creater.Added(stream.size()));
        MessageProcesser::instance().Update();
        // Added reports the failure, yet the good frames ahead of the bad length have been passed
        // on and are handled.
        EXPECT_EQ(g_handled, good);
    }
}

TEST_F(Links, CarryAStreamThatIsCutAnywhere) {
    ASSERT_TRUE(IsUp());
    std::mt19937 random(8);
    std::vector<uint64_t> good;
    server.Behave({.pieceSize = 997});
    server.SendBytes(MixedStream(5'000, random, good));
    EXPECT_TRUE(Until([&] { return g_handled.size() >= good.size(); }));
    EXPECT_EQ(g_handled, good);
}

TEST_F(Links, HandleWhatCameWholeBeforeTheServerClosed) {
    std::string stream;
    for (char i = 0; i < 100; ++i) {
        // Six bytes a frame: two of length, two of id and a body of tag 0x08 and the number, which
        // fits one byte as it stays below 128.
        Frame::Append(stream, static_cast<int32_t>(GameCode::cmd_gs2c_stop_skill), std::string{'\x08', i});
    }
    // Whole frames before the cut are cut / 6: none for 5, one for 6 and 7, and 99 for 599, where
    // only the last of the 600 bytes is missing.
    for (const int64_t cut : {1, 3, 5, 6, 7, 599}) {
        g_handled.clear();
        // Lifts the limit of the previous round, so that the new link can come up before the next
        // cut is set.
        server.Behave({});
        ASSERT_TRUE(IsUp());
        server.Behave({.closeAfter = cut});
        server.SendBytes(stream);
        EXPECT_TRUE(Until([&] { return !MapServer::instance().IsConnected(); }));
        // The link can be seen as down while its last messages still wait in the queue, so they
        // get one more Update before the count.
        MessageProcesser::instance().Update();
        EXPECT_EQ(g_handled.size(), static_cast<std::size_t>(cut / 6)) << "cut after " << cut << " bytes";
    }
}

TEST_F(Links, StopIsFinal) {
    std::mt19937 random(9);
    for (int i = 0; i < 100; ++i) {
        Connect();
        // A pause of 0 to 299 microseconds lets DisConnect strike at different stages of
        // connecting.
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 300));
        MapServer::instance().DisConnect();
    }
    EXPECT_TRUE(SocketClientConnection::WaitForThreads(5s));
    EXPECT_TRUE(Until([&] { return server.LinkCount() == 0; }));
    // Until has run the ActionList by now, so a report from an abandoned attempt would already
    // have been counted.
    EXPECT_EQ(connections, 0);

    // What came before the link was left on purpose is not handled after it.
    ASSERT_TRUE(IsUp());
    std::vector<uint64_t> good;
    server.SendBytes(MixedStream(100, random, good));
    // Nothing is updated during this sleep, so what arrives can only be queued. DisConnect has to
    // drop it, or the Update after it would handle it.
    std::this_thread::sleep_for(20ms);
    MapServer::instance().DisConnect();
    MessageProcesser::instance().Update();
    EXPECT_TRUE(g_handled.empty());
}

TEST_F(Links, WriteTheLastWordBeforeTheyEnd) {
    g_heard.clear();
    for (uint64_t i = 1; i <= 20; ++i) {
        ASSERT_TRUE(IsUp());
        // Read as frames, these bytes have a length of 0x0202, which is 514, so the stream is not
        // refused for its lengths. Input left unread matters because closing a TCP socket over it
        // sends a reset, which can destroy the last message before the server reads it.
        server.SendBytes(std::string(300'000, '\2'));  // still on its way when the link ends
        MapServer::instance().ImmediatelySend(Numbered(i));
        MapServer::instance().DisConnect();
        EXPECT_TRUE(Until([&] { return server.LinkCount() == 0; }));
        ASSERT_EQ(g_heard.size(), i);
        EXPECT_EQ(g_heard.back(), i);
    }
}

TEST_F(Links, SendWhatFitsAFrameAndNothingOfTheRest) {
    g_heard.clear();
    ASSERT_TRUE(IsUp());
    uint64_t number = 0;
    // Numbered adds 2 bytes for a number below 128 and 4 for the tag and length of padding this
    // long: 32,757 makes a body of 32,763, which fits, and 32,758 makes one too many.
    for (const std::size_t size : {32'757, 32'758, 100'000, 10}) {  // a body of 32763 bytes is the longest
        MapServer::instance().Send(Numbered(++number, size));
    }
    MapServer::instance().ImmediatelySend(Numbered(++number));
    MapServer::instance().DisConnect();
    EXPECT_TRUE(Until([&] { return server.LinkCount() == 0; }));
    // Numbers 2 and 3 were used up by the messages that did not fit. That 4 and 5 arrive shows
    // that an oversized message leaves neither a partial frame nor a broken link.
    EXPECT_EQ(g_heard, std::vector<uint64_t>({1, 4, 5}));
}

TEST_F(Links, WriteNothingMoreOnceAWriteFailed) {
    g_heard.clear();
    ASSERT_TRUE(IsUp());
    // With a server that does not read, the buffers between the two fill up until a write fails
    // and the client gives up the link.
    server.Behave({.isReading = false});
    uint64_t sent = 0;
    const auto end = std::chrono::steady_clock::now() + 10s;
    while (MapServer::instance().IsConnected() && std::chrono::steady_clock::now() < end) {
        MapServer::instance().Send(Numbered(++sent, 30'000));
        std::this_thread::sleep_for(1ms);
    }
    // Number 0 must not arrive: the loop at the end expects 1 in the first place and would stop at
    // it.
    MapServer::instance().ImmediatelySend(Numbered(0));
    MapServer::instance().DisConnect();
    // The server reads again, so it can take in what was written before the failure and then
    // notice the end of the link.
    server.Behave({});
    EXPECT_TRUE(Until([&] { return server.LinkCount() == 0; }));
    ASSERT_LT(g_heard.size(), sent);
    // What was heard has to run 1, 2, 3 and so on without a gap; a message written after a lost
    // one would break the row.
    for (std::size_t i = 0; i < g_heard.size(); ++i) ASSERT_EQ(g_heard[i], i + 1);
}

TEST_F(Links, BeatByThemselvesWhileTheGamePauses) {
    ASSERT_TRUE(IsUp());
    const int64_t before = ServerClock::Milliseconds();
    MapServer::instance().SetSendHeart(true);
    // The answer brings the server's own clock, years ahead of the test's.
    EXPECT_TRUE(Until([&] { return ServerClock::Milliseconds() > before + 1'000'000'000; }));
}

TEST_F(Links, PracticeServerKeepsItsWorldForTheNextRun) {
    const std::string file = Files::PersistentFolder() + "/practice/world.json";  // in a folder yet to be made
    {
        // The block destroys the first server before the second opens the same file.
        PracticeServer first(file);
        PracticeRole role;
        role.server = 1;
        role.name = "青舟";
        first.AddRole(first.AddAccount("abc", "sign"), std::move(role));
    }
    PracticeServer next(file);
    EXPECT_TRUE(next.FindAccount("abc"));
    EXPECT_TRUE(next.FindRole("青舟", 1));
}

TEST_F(Links, PracticeServerSetsADamagedWorldAside) {
    const std::string file = Files::PersistentFolder() + "/world.json";
    // An empty file, JSON that breaks off, and JSON that is well formed but has an account without
    // its fields.
    for (const char* damaged : {"", "{\"lastId\": 10", "{\"lastId\": 10, \"accounts\": [{}]}"}) {
        Files::Write(file, damaged);
        const HeardLog log;
        PracticeServer next(file);
        EXPECT_THAT(HeardLog::Lines(), testing::Contains(testing::HasSubstr("a new world begins")));
        EXPECT_EQ(Files::Read(file + ".damaged"), damaged);
        next.AddAccount("\xE9\x9D", "sign");  // half a character
        // Opened while the other server still lives, so the account has to be on disk as soon as
        // it is added. The two stray bytes come back as one replacement character, since JSON text
        // has to be valid UTF-8.
        EXPECT_TRUE(PracticeServer(file).FindAccount("\uFFFD"));
    }
}

TEST_F(Links, PracticeServerChecksWhatItIsSent) {
    Wire login(server.LoginPort());
    c2ls_register_test registration;
    registration.set_account("abc");
    registration.set_sign(std::string(32, 'a'));
    const auto registered = [&] {
        return login
            .Ask<ls2c_register_ret>(registration, GameCode::CMD_C2LS_Register_Test, GameCode::CMD_LS2C_Register_Ret)
            .result();
    };
    EXPECT_EQ(registered(), 0);
    EXPECT_EQ(registered(), 1);

    c2ls_login_test account;
    const auto logIn = [&](const std::string& name, char sign) {
        account.set_account(name);
        account.set_sign(std::string(32, sign));
        return login.Ask<ls2c_login_ret>(account, GameCode::CMD_C2LS_Login_Test, GameCode::CMD_LS2C_Login_Ret);
    };
    // An account nobody registered and a wrong sign get different codes, and the link stays usable
    // after both.
    EXPECT_EQ(logIn("abd", 'a').result(), -2);
    EXPECT_EQ(logIn("abc", 'b').result(), -4);
    const int64_t user = logIn("abc", 'a').user_id();

    c2ls_request_sel_gameserver choice;
    const auto choose = [&](int32_t server) {
        choice.set_server_id(server);
        return login.Ask<ls2c_sel_gameserver_ret>(choice, GameCode::CMD_C2LS_RequestSelGameServer,
                                                  GameCode::CMD_LS2C_SelGameServer_Ret);
    };
    EXPECT_EQ(choose(2).ret_code(), 1);
    EXPECT_EQ(choose(4).ret_code(), 2);
    const auto chosen = choose(1);

    Wire game(chosen.port());
    c2gs_login entry;
    entry.set_account_id(user);
    const auto enterServer = [&](const std::string& sign) {
        entry.set_sign(sign);
        return game.Ask<gs2c_login_ret>(entry, GameCode::cmd_c2gs_login, GameCode::cmd_gs2c_login_ret).ret_code();
    };
    // The sign handed out with the choice of server is what lets a player in; an invented one is
    // refused, and the same link may try again.
    EXPECT_EQ(enterServer("guessed"), 4);
    EXPECT_EQ(enterServer(chosen.sign()), 0);

    c2gs_create_player role;
    role.set_career(1);
    const auto create = [&](const std::string& name) {
        role.set_name(name);
        return game.Ask<gs2c_create_player_ret>(role, GameCode::cmd_c2gs_create_player,
                                                GameCode::cmd_gs2c_create_player_ret);
    };
    const int64_t player = create("阿青").player().player_id();
    EXPECT_EQ(create("阿青").ret_code(), 3);
    EXPECT_EQ(create("").ret_code(), 2);
    // Together with the first role these make four, the most an account holds here, so the fifth
    // below is refused with 1.
    for (const char* name : {"b", "c", "d"}) EXPECT_EQ(create(name).ret_code(), 0);
    EXPECT_EQ(create("e").ret_code(), 1);

    c2gs_enter_game enter;
    enter.set_player_id(player);
    const int64_t key =
        game.Ask<gs2c_reconnect_key>(enter, GameCode::cmd_c2gs_enter_game, GameCode::cmd_gs2c_reconnect_key).key();
    // The key is read first because it comes first: waiting for this reply at once would have
    // dropped the key on the way.
    EXPECT_EQ(game.Read<gs2c_enter_game_ret>(GameCode::cmd_gs2c_enter_game_ret).map_data_id(), 1003);

    Wire again(chosen.port());
    c2gs_reconnect resume;
    resume.set_player_id(player);
    // The wrong key goes first, which shows that a refusal does not use up the right one.
    for (const int64_t each : {key + 1, key}) {
        resume.set_key(each);
        EXPECT_EQ(
            again.Ask<gs2c_reconnect>(resume, GameCode::cmd_c2gs_reconnect, GameCode::cmd_gs2c_reconnect).ret_code(),
            each == key ? 0 : 1);
    }
}

TEST(HeartBeat, ServerTimeRunsOnAndGoesBackWithTheHeartBeat) {
    TestClient client;
    gs2c_servertime time;
    time.set_servertime(1'700'000'000'999);
    client.Receive(time);
    client.Advance(10);
    MapServer::instance().SendHeart();
    // The clock stands at 1,700,000,010,999 milliseconds after ten seconds; the heart beat carries
    // whole seconds, cut off and not rounded up to 11.
    EXPECT_EQ(client.Sent<c2gs_heart_beat>()->servertime(), 1'700'000'010);
    // The call above took the one heart beat away, so a second one would be found here.
    EXPECT_FALSE(client.Sent<c2gs_heart_beat>());
}

TEST(PendingRequests, BelongToTheRepliesInOrderAndAreGivenUp) {
    TestClient client;
    PendingRequests<int64_t> sold;
    EXPECT_TRUE(sold.AskOnce(7));
    EXPECT_FALSE(sold.AskOnce(7));
    EXPECT_TRUE(sold.AskOnce(8));
    // Replies do not say what they belong to, so the oldest request, 7, is taken as answered. It
    // may then be asked again and queues up behind 8.
    EXPECT_EQ(sold.Answered(), 7);
    EXPECT_TRUE(sold.AskOnce(7));
    client.Advance(6);
    // Time alone gives nothing up; a message from the server has to show that the link is alive.
    client.Receive(gs2c_servertime());
    EXPECT_EQ(sold.Answered(), std::nullopt);
    EXPECT_EQ(sold.AnsweredAtLast(), 7);
    EXPECT_TRUE(sold.AskOnce(7));
    MapServer::instance().DisConnect();
    EXPECT_FALSE(sold.IsWaiting());
}

TEST(PendingRequests, WaitForALinkThatStandsStill) {
    PracticeWorld world;
    PendingRequests<int64_t> sold;
    // With the server's time held back the link looks frozen, so even 20 seconds do not release
    // the request; 6 seconds with the messages flowing again do.
    world.server.Treat(GameCode::cmd_gs2c_servertime, {.times = 0});
    EXPECT_TRUE(sold.AskOnce(7));
    world.Advance(20);
    EXPECT_FALSE(sold.AskOnce(7));
    world.server.Untreat(GameCode::cmd_gs2c_servertime);
    world.Advance(6);
    EXPECT_TRUE(sold.AskOnce(7));
}

TEST(NextPrice, IsPaidOnceItIsToldAlsoAfterALostLink) {
    TestClient client;
    NextPrice next([] {});
    EXPECT_TRUE(next.Pay(10));
    EXPECT_FALSE(next.Pay(10));
    MapServer::instance().DisConnect();
    next.WasTold();
    EXPECT_TRUE(next.Pay(20));
    // Tells 20 and not 10: the payment that was open when the link was lost no longer waits for an
    // answer.
    EXPECT_EQ(next.Answered(true), 20);
    EXPECT_TRUE(next.Pay(30));
}

TEST(SendOnce, HoldsBackTheSameUntilItsAnswer) {
    TestClient client;
    const auto sell = [](int32_t slot) {
        c2gs_bag_sell_items request;
        request.add_sell_infos()->set_index(slot);
        return SendOnce(request, {GameCode::cmd_gs2c_bag_sell_items});
    };
    EXPECT_TRUE(sell(3));
    EXPECT_FALSE(sell(3));
    EXPECT_TRUE(sell(4));
    // Only the reply named in SendOnce releases a request; another message in between changes
    // nothing.
    client.Receive(gs2c_money_changed());
    EXPECT_FALSE(sell(3));
    client.Receive(gs2c_bag_sell_items());
    EXPECT_TRUE(sell(3));
    // One answer releases one request, the oldest. Slot 3 was sent first, so slot 4 is still held
    // back.
    EXPECT_FALSE(sell(4));
}

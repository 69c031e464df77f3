#pragma once
#include <google/protobuf/message.h>

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "net/game_code.h"
#include "support/practice_role.h"

struct PracticeAccount {
    int64_t id = 0;
    std::string name, sign;
    int32_t lastServer = 0;
    std::vector<std::unique_ptr<PracticeRole>> roles;  // of all game servers
};

class PracticeServer;

// One client's link to one of the two servers, as the answers see it.
class PracticeLink {
public:
    void Send(const google::protobuf::Message& message);
    std::string TakeReplies() { return std::exchange(m_toSend, {}); }  // of a link without a network

    PracticeServer& server;
    PracticeAccount* account = nullptr;  // after the log-in
    PracticeRole* role = nullptr;        // while it is in the game
    int32_t gameServer = 0;              // the one that was chosen

private:
    friend class PracticeServer;
    PracticeLink(PracticeServer& owner, int socket) : server(owner), m_socket(socket) {}
    int m_socket;
    std::string m_received, m_toSend;
    int64_t m_sentCount = 0;
    bool m_isGame = false;
    bool m_isClosed = false;
};

// A feature's answers to its requests, one line each, in its …_practice.cpp. Requests without one are ignored.
//     static const PracticeAnswers kArena{
//         {GameCode::cmd_c2gs_open_arena, [](PracticeLink& link, const c2gs_open_arena& request) { … }},
//     };
class PracticeAnswers {
public:
    class Line {
    public:
        template <class T>
        Line(GameCode id, void (*answer)(PracticeLink&, const T&))
            : m_id(id), m_answer([answer](PracticeLink& link, std::string_view body) {
                  T request;
                  if (Decode(request, body)) answer(link, request);
              }) {}
        template <class F>
        requires requires(F closure) { +closure; }
        Line(GameCode id, F closure) : Line(id, +closure) {}

    private:
        friend class PracticeAnswers;
        static bool Decode(google::protobuf::Message& request, std::string_view body);
        GameCode m_id;
        std::function<void(PracticeLink&, std::string_view)> m_answer;
    };
    PracticeAnswers(std::initializer_list<Line> lines);

    static void Answer(PracticeLink& link, int32_t id, std::string_view body);
};

// What a feature tells a role that has just entered the game, the role itself (place 0) before what it owns. Place -1
// goes out before the entry is answered: the figure is made from it.
//     static const PracticeWelcome kBag{1, [](PracticeLink& link) { … }};
class PracticeWelcome {
public:
    enum class When : int8_t { BeforeEntry, Entry, AfterLostLink };
    PracticeWelcome(int32_t place, void (*tell)(PracticeLink&), bool alsoAfterLostLink = false);
    static void Tell(PracticeLink& link, When when);
};

// What goes on by itself around a role that is in the game: ten times a second.
//     static const PracticeTick kMap{[](PracticeLink& link, float seconds) { … }};
class PracticeTick {
public:
    explicit PracticeTick(void (*tick)(PracticeLink&, float seconds));
    static void Run(PracticeLink& link, float seconds);
    static constexpr int32_t kEvery = 100;  // milliseconds
};

// Both servers, over real TCP on the loopback and on a thread of their own. A test double with no feature of its own;
// what it answers stands beside the features.
class PracticeServer {
public:
    // Accounts and roles live in memory, or in this file from one run to the next.
    explicit PracticeServer(std::string file = {});
    // Without a network and a thread: its owner brings the requests, takes the replies and lets the time pass.
    struct Local {};
    explicit PracticeServer(Local);
    PracticeLink& AddLocalLink();
    void TickLocal(float seconds);
    ~PracticeServer();

    static constexpr const char* kAddress = "127.0.0.1";
    int32_t LoginPort() const { return m_loginPort; }
    int32_t GamePort() const { return m_gamePort; }

    // How it treats its clients.
    struct Manners {
        std::size_t pieceSize = 0;  // bytes in one packet, to cut frames anywhere; 0: all that wait, merged
        int64_t closeAfter = -1;    // closes each link after so many bytes
        bool isReading = true;
    };
    void Behave(Manners manners);
    // Of one kind of answer: comes late, several times, or never; or the link is lost just there.
    //     server.Treat(GameCode::cmd_gs2c_change_map, {.delay = 5});
    struct Treatment {
        float delay = 0;
        int32_t times = 1;
        float apart = 0;
        bool cuts = false;
    };
    void Treat(GameCode answer, Treatment treatment);
    void Untreat(GameCode answer);
    void Forget(const PracticeLink& link);  // what is on its way there
    // Any bytes to all clients of the game server: unknown ids, broken bodies, wrong lengths.
    void SendBytes(std::string_view bytes);
    void CloseLinks();
    std::size_t LinkCount();

    // For the answers; called on the server's thread.
    PracticeAccount* FindAccount(const std::string& name);
    PracticeAccount* FindAccount(int64_t id);
    PracticeAccount& AddAccount(const std::string& name, const std::string& sign);
    PracticeRole* FindRole(const std::string& name, int32_t gameServer);
    std::pair<PracticeAccount*, PracticeRole*> FindRole(int64_t id);
    PracticeRole& AddRole(PracticeAccount& account, PracticeRole role);
    int64_t NewId() { return ++m_lastId; }
    void Save();           // also by itself, every now and then and at the end
    static int64_t Now();  // milliseconds since 1970, by the client's clock where there is no network

    std::map<std::string, std::pair<int64_t, int32_t>> entries;  // one-time signs: account and chosen game server

private:
    friend class PracticeLink;
    struct Delayed {
        PracticeLink* link;
        int64_t due;
        std::string frame;
    };
    void SendDelayed();
    int Listen(int32_t& port) const;
    void Run();
    void Accept(int listener);
    bool Serve(PracticeLink& link, short events);
    bool Write(PracticeLink& link) const;
    void Tick();
    void Load();
    void Wake() const;

    const std::string m_file;
    std::recursive_mutex m_lock;
    std::vector<std::unique_ptr<PracticeAccount>> m_accounts;
    int64_t m_lastId = 10'000;
    std::vector<std::unique_ptr<PracticeLink>> m_links;
    Manners m_manners;
    int32_t m_loginPort = 0, m_gamePort = 0;
    int m_loginListener = -1, m_gameListener = -1, m_wake = -1;  // -1 without a network
    int64_t m_lastTick = 0, m_lastSave = 0;
    std::map<int32_t, Treatment> m_treatments;
    std::vector<Delayed> m_delayed;
    bool m_isOver = false;
    std::thread m_thread;
};

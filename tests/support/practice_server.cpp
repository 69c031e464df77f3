/*
 * A small game server for tests and play, with accounts and roles kept in a JSON file. Static
 * objects elsewhere register answers, welcomes and ticks in the tables here. With sockets, one
 * thread runs everything: Run polls, Serve cuts the received bytes into frames, Answer calls the
 * handler for each, and what it sends waits in the link's m_toSend until Write passes it to the
 * socket. Other threads reach in through methods that take m_lock. A local server has neither
 * thread nor sockets; its owner adds the link and calls TickLocal.
 */
#include "support/practice_server.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "net/frame.h"
#include "net/message_codec.h"
#include "platform/device/files.h"
#include "platform/objects/clock.h"

namespace {
using AnswerTable = std::map<int32_t, std::function<void(PracticeLink&, std::string_view)>>;
// A static inside a function exists as soon as the first registration needs it, whichever source
// file is initialised first.
AnswerTable& Answers() {
    static AnswerTable table;
    return table;
}
}  // namespace

PracticeAnswers::PracticeAnswers(std::initializer_list<Line> lines) {
    for (const Line& line : lines) {
        // emplace keeps the first entry and refuses the second, which would otherwise go
        // unnoticed.
        if (!Answers().emplace(static_cast<int32_t>(line.m_id), line.m_answer).second) {
            PlatformLog(LogKind::Error, ToText(line.m_id) + " has two practice answers");
            std::abort();
        }
    }
}

bool PracticeAnswers::Line::Decode(google::protobuf::Message& request, std::string_view body) {
    return DecodeMessage(request, body) && request.IsInitialized();  // clients write every required field
}

// A request with an id that nobody registered is passed over in silence.
void PracticeAnswers::Answer(PracticeLink& link, int32_t id, std::string_view body) {
    const auto found = Answers().find(id);
    if (found != Answers().end()) Guard("practice server", [&] { found->second(link, body); });
}

namespace {
struct Welcome {
    void (*tell)(PracticeLink&);
    bool alsoAfterLostLink;
};
auto& Welcomes() {
    // Sorted by place; welcomes of the same place keep the order in which they were registered.
    static std::multimap<int32_t, Welcome> welcomes;
    return welcomes;
}
}  // namespace
PracticeWelcome::PracticeWelcome(int32_t place, void (*tell)(PracticeLink&), bool alsoAfterLostLink) {
    Welcomes().emplace(place, Welcome{tell, alsoAfterLostLink});
}
void PracticeWelcome::Tell(PracticeLink& link, When when) {
    for (const auto& [place, welcome] : Welcomes()) {
        // After a lost link the flag alone decides. Otherwise the sign of the place does: -1 is
        // told before entry, 0 and 5 at the other time.
        const bool isMeant =
            when == When::AfterLostLink ? welcome.alsoAfterLostLink : (place < 0) == (when == When::BeforeEntry);
        if (isMeant) welcome.tell(link);
    }
}

namespace {
auto& Ticks() {
    static std::vector<void (*)(PracticeLink&, float)> ticks;
    return ticks;
}
}  // namespace
PracticeTick::PracticeTick(void (*tick)(PracticeLink&, float)) { Ticks().push_back(tick); }
void PracticeTick::Run(PracticeLink& link, float seconds) {
    // Guarded one by one, so that a tick that fails doesn't keep the next from running.
    for (const auto tick : Ticks()) Guard("practice server", [&] { tick(link, seconds); });
}

// Puts the message in a queue and leaves the socket alone. Without a treatment its frame joins
// m_toSend at once, and may so overtake earlier frames that are still delayed.
void PracticeLink::Send(const google::protobuf::Message& message) {
    const auto id = static_cast<int32_t>(CodeOf(message));
    std::string frame;
    Frame::Append(frame, id, EncodeMessage(message));
    const auto found = server.m_treatments.find(id);
    if (found == server.m_treatments.end()) {
        m_toSend += frame;
        return;
    }
    const PracticeServer::Treatment& treatment = found->second;
    m_isClosed = m_isClosed || treatment.cuts;
    // With a delay of 4, 2 times and 1 apart, copies fall due after 4000 and 5000 ms. With 0 times
    // the answer is lost.
    for (int32_t i = 0; i < treatment.times; ++i) {
        const float wait = treatment.delay + treatment.apart * static_cast<float>(i);
        server.m_delayed.push_back({this, PracticeServer::Now() + static_cast<int64_t>(wait * 1000), frame});
    }
    // Copies without a wait are due already and go out now, not at the next tick.
    server.SendDelayed();
}

PracticeServer::PracticeServer(std::string file)
    : m_file(std::move(file)),
      m_loginListener(Listen(m_loginPort)),
      m_gameListener(Listen(m_gamePort)),
      m_wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    // Takes no lock, so it has to be done before the thread starts.
    Load();
    m_thread = std::thread([this] { Run(); });
}

namespace {
// Makes Now() follow the program's Clock instead of the system's. It holds for the whole process,
// not for one server.
std::atomic<bool> g_isLocal = false;
}
PracticeServer::PracticeServer(Local) { g_isLocal = true; }
PracticeLink& PracticeServer::AddLocalLink() {
    // There is no socket behind -1: what is sent stays in m_toSend for the owner to fetch.
    m_links.push_back(std::unique_ptr<PracticeLink>(new PracticeLink(*this, -1)));
    m_links.back()->m_isGame = true;
    return *m_links.back();
}
void PracticeServer::TickLocal(float seconds) {
    SendDelayed();
    for (const auto& link : m_links) {
        if (link->role) PracticeTick::Run(*link, seconds);
    }
}

PracticeServer::~PracticeServer() {
    // Without a thread this is a local server, which has nothing to save or close.
    if (!m_thread.joinable()) {
        g_isLocal = false;
        return;
    }
    {
        const std::lock_guard lock(m_lock);
        m_isOver = true;
    }
    // Ends the wait in poll, so that the thread sees m_isOver at once. After the join nobody else
    // touches the members, and saving and closing need no lock.
    Wake();
    m_thread.join();
    Save();
    for (const auto& link : m_links) close(link->m_socket);
    for (const int each : {m_loginListener, m_gameListener, m_wake}) close(each);
}

// Leaves the address's port at 0, so that the system picks a free one, and reports the choice
// through port.
int PracticeServer::Listen(int32_t& port) const {
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener, plain, size) != 0 || listen(listener, 16) != 0 || getsockname(listener, plain, &size) != 0) {
        throw std::runtime_error("the practice server finds no port");
    }
    port = ntohs(address.sin_port);
    return listener;
}

// Holds m_lock except while it waits in poll. Answers and ticks therefore run under the lock, and
// calls from other threads get their turn between rounds.
void PracticeServer::Run() {
    std::unique_lock lock(m_lock);
    while (!m_isOver) {
        // Three fixed entries come first, so link i is found at i + 3: link 1 at waits[4].
        std::vector<pollfd> waits{{m_wake, POLLIN, 0}, {m_loginListener, POLLIN, 0}, {m_gameListener, POLLIN, 0}};
        for (const auto& link : m_links) {
            // Room for writing is asked for only when something waits to be sent; an idle socket
            // nearly always has room, and poll would return without pause.
            const int events = (m_manners.isReading ? POLLIN : 0) | (link->m_toSend.empty() ? 0 : POLLOUT);
            waits.push_back({link->m_socket, static_cast<short>(events), 0});
        }
        lock.unlock();
        // The time limit keeps the ticks going when no bytes arrive.
        poll(waits.data(), waits.size(), PracticeTick::kEvery);
        lock.lock();
        // Comes before the links are served, so that what a tick sends can leave in the same
        // round.
        Tick();
        eventfd_t count;
        eventfd_read(m_wake, &count);
        // Goes backwards, since taking out a link moves those after it, which have been served by
        // then.
        for (std::size_t i = m_links.size(); i-- > 0;) {
            // Links are only taken away here and only added below, so the places still agree.
            if (Serve(*m_links[i], waits[i + 3].revents)) continue;
            // Delayed frames point at their link and have to go before it does.
            std::erase_if(m_delayed, [&](const Delayed& each) { return each.link == m_links[i].get(); });
            close(m_links[i]->m_socket);
            m_links.erase(m_links.begin() + static_cast<std::ptrdiff_t>(i));
        }
        if (waits[1].revents) Accept(m_loginListener);
        if (waits[2].revents) Accept(m_gameListener);
    }
}

// Moves the frames that are due to their links, in the order in which they were queued.
void PracticeServer::SendDelayed() {
    const int64_t now = Now();
    std::erase_if(m_delayed, [now](const Delayed& each) {
        if (each.due > now) return false;
        each.link->m_toSend += each.frame;
        return true;
    });
}

// Counts for answers sent from now on. Frames already delayed keep their times, after Untreat as
// well.
void PracticeServer::Treat(GameCode answer, Treatment treatment) {
    const std::lock_guard lock(m_lock);
    m_treatments[static_cast<int32_t>(answer)] = treatment;
}
void PracticeServer::Untreat(GameCode answer) {
    const std::lock_guard lock(m_lock);
    m_treatments.erase(static_cast<int32_t>(answer));
}

// Drops what still waits for this link, both the frames ready to go and the delayed ones.
void PracticeServer::Forget(const PracticeLink& link) {
    for (const auto& each : m_links) {
        if (each.get() == &link) each->m_toSend.clear();
    }
    std::erase_if(m_delayed, [&](const Delayed& each) { return each.link == &link; });
}

void PracticeServer::Tick() {
    SendDelayed();
    constexpr int64_t kSaves = 10'000;
    const int64_t now = Now();
    if (now - m_lastSave > kSaves) Save();
    const int64_t passed = now - m_lastTick;
    if (passed < PracticeTick::kEvery) return;
    m_lastTick = now;
    // After a long pause at most one second is made up for: 5000 ms passed count as 1, 200 ms as
    // 0.2.
    const float seconds = static_cast<float>(std::min<int64_t>(passed, 1000)) / 1000;
    for (const auto& link : m_links) {
        if (link->role) PracticeTick::Run(*link, seconds);
    }
}

void PracticeServer::Accept(int listener) {
    const int socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    const int on = 1;
    // Small frames leave at once instead of being gathered into larger packets.
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    m_links.push_back(std::unique_ptr<PracticeLink>(new PracticeLink(*this, socket)));
    m_links.back()->m_isGame = listener == m_gameListener;
}

// False tells Run to close the link and take it away.
bool PracticeServer::Serve(PracticeLink& link, short events) {
    if (link.m_isClosed) return false;
    // A hang-up or an error is found out by reading too, so a server told not to read doesn't
    // notice it here.
    if (events & (POLLIN | POLLHUP | POLLERR) && m_manners.isReading) {
        char bytes[65'536];
        const ssize_t count = recv(link.m_socket, bytes, sizeof(bytes), 0);
        // 0 means that the other side has closed; EAGAIN only that there is nothing to read just
        // now.
        if (count == 0 || (count < 0 && errno != EAGAIN)) return false;
        if (count > 0) link.m_received.append(bytes, static_cast<std::size_t>(count));
        std::string_view left = link.m_received;
        Frame frame;
        Frame::Next next;
        while ((next = Frame::Take(left, frame)) == Frame::Next::Found) {
            PracticeAnswers::Answer(link, frame.id, frame.body);
        }
        if (next == Frame::Next::Broken) return false;
        // What is left is the beginning of a frame whose rest is yet to come. Of 100 bytes with 30
        // left, the first 70 go. The view points into m_received, so nothing may be erased before
        // the loop ends.
        link.m_received.erase(0, link.m_received.size() - left.size());
    }
    return Write(link);
}

bool PracticeServer::Write(PracticeLink& link) const {
    while (!link.m_toSend.empty()) {
        std::size_t size = link.m_toSend.size();
        if (m_manners.pieceSize > 0) size = std::min(size, m_manners.pieceSize);
        // closeAfter counts the bytes over the link's whole life. At 100, with 90 sent and 50
        // waiting, 10 more go out and then the link ends. A negative value sets no limit.
        if (m_manners.closeAfter >= 0) {
            size =
                std::min(size, static_cast<std::size_t>(std::max<int64_t>(m_manners.closeAfter - link.m_sentCount, 0)));
            if (size == 0) return false;
        }
        // Without MSG_NOSIGNAL, writing to a link that the client has closed would raise SIGPIPE
        // and could end the program.
        const ssize_t count = send(link.m_socket, link.m_toSend.data(), size, MSG_NOSIGNAL);
        // A full buffer is no failure: the rest stays in m_toSend, and Run waits for room.
        if (count < 0) return errno == EAGAIN;
        link.m_toSend.erase(0, static_cast<std::size_t>(count));
        link.m_sentCount += count;
    }
    return m_manners.closeAfter < 0 || link.m_sentCount < m_manners.closeAfter;
}

void PracticeServer::Wake() const {
    if (m_wake >= 0) eventfd_write(m_wake, 1);
}

void PracticeServer::Behave(Manners manners) {
    const std::lock_guard lock(m_lock);
    m_manners = manners;
    // The running poll still waits by the old manners.
    Wake();
}

// The bytes go out as they are, without a frame around them and past the treatments, so that
// broken input can be sent as well.
void PracticeServer::SendBytes(std::string_view bytes) {
    const std::lock_guard lock(m_lock);
    for (const auto& link : m_links) {
        if (link->m_isGame) link->m_toSend += bytes;
    }
    Wake();
}

void PracticeServer::CloseLinks() {
    const std::lock_guard lock(m_lock);
    // Only marks them; the sockets are closed by the server's own thread in its next round.
    for (const auto& link : m_links) link->m_isClosed = true;
    Wake();
}

std::size_t PracticeServer::LinkCount() {
    const std::lock_guard lock(m_lock);
    return m_links.size();
}

PracticeAccount* PracticeServer::FindAccount(const std::string& name) {
    for (const auto& account : m_accounts) {
        if (account->name == name) return account.get();
    }
    return nullptr;
}

PracticeAccount* PracticeServer::FindAccount(int64_t id) {
    for (const auto& account : m_accounts) {
        if (account->id == id) return account.get();
    }
    return nullptr;
}

// The reference stays good when more accounts are added, as the list holds pointers. A name
// already taken isn't refused here, and FindAccount would go on finding the older account.
PracticeAccount& PracticeServer::AddAccount(const std::string& name, const std::string& sign) {
    m_accounts.push_back(std::make_unique<PracticeAccount>());
    PracticeAccount& account = *m_accounts.back();
    account.id = NewId();
    account.name = name;
    account.sign = sign;
    Save();
    return account;
}

// Names count per game server: the same name on two of them means two roles.
PracticeRole* PracticeServer::FindRole(const std::string& name, int32_t gameServer) {
    for (const auto& account : m_accounts) {
        for (const auto& role : account->roles) {
            if (role->server == gameServer && role->name == name) return role.get();
        }
    }
    return nullptr;
}

std::pair<PracticeAccount*, PracticeRole*> PracticeServer::FindRole(int64_t id) {
    for (const auto& account : m_accounts) {
        for (const auto& role : account->roles) {
            if (role->id == id) return {account.get(), role.get()};
        }
    }
    return {};
}

PracticeRole& PracticeServer::AddRole(PracticeAccount& account, PracticeRole role) {
    // Id and creation time are set here, whatever the given role holds.
    role.id = NewId();
    role.created = Now() / 1000;
    account.roles.push_back(std::make_unique<PracticeRole>(std::move(role)));
    Save();
    return *account.roles.back();
}

int64_t PracticeServer::Now() {
    if (g_isLocal) return Clock::NowMicroseconds() / 1000;
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

void PracticeServer::Save() {
    // Set even without a file, or Tick would call Save in each round once ten seconds have passed.
    m_lastSave = Now();
    if (m_file.empty()) return;
    nlohmann::json all = {{"lastId", m_lastId}, {"accounts", nlohmann::json::array()}};
    for (const auto& account : m_accounts) {
        nlohmann::json roles = nlohmann::json::array();
        for (const auto& role : account->roles) {
            // The key and isRich are not written, so a loaded role has their defaults.
            roles.push_back({{"id", role->id},
                             {"server", role->server},
                             {"name", role->name},
                             {"level", role->level},
                             {"career", role->career},
                             {"sex", role->sex},
                             {"created", role->created},
                             {"seen", role->seen},
                             {"owns", role->Texts()}});
        }
        all["accounts"].push_back({{"id", account->id},
                                   {"name", account->name},
                                   {"sign", account->sign},
                                   {"lastServer", account->lastServer},
                                   {"roles", roles}});
    }
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(m_file).parent_path(), error);
    // Text that isn't valid UTF-8 gets replacement characters; by default dump would throw.
    if (!Files::Write(m_file, all.dump(1, ' ', false, nlohmann::json::error_handler_t::replace))) {
        PlatformLog(LogKind::Error, m_file + " can't be written");
    }
}

namespace {
// at() throws when a field is missing, which makes Load treat the file as damaged.
std::vector<std::unique_ptr<PracticeAccount>> ReadAccounts(const nlohmann::json& all) {
    std::vector<std::unique_ptr<PracticeAccount>> accounts;
    for (const auto& saved : all) {
        auto account = std::make_unique<PracticeAccount>();
        account->id = saved.at("id");
        account->name = saved.at("name");
        account->sign = saved.at("sign");
        account->lastServer = saved.at("lastServer");
        for (const auto& each : saved.at("roles")) {
            auto role = std::make_unique<PracticeRole>();
            role->id = each.at("id");
            role->server = each.at("server");
            role->name = each.at("name");
            role->level = each.at("level");
            role->career = each.at("career");
            role->sex = each.at("sex");
            role->created = each.at("created");
            // Files without this field or "owns" can still be read.
            role->seen = each.value("seen", role->seen);
            role->Remember(each.value("owns", std::map<std::string, std::string>()));
            account->roles.push_back(std::move(role));
        }
        accounts.push_back(std::move(account));
    }
    return accounts;
}
}  // namespace

void PracticeServer::Load() {
    const auto text = Files::Read(m_file);
    const auto read = [&] {
        const nlohmann::json all = nlohmann::json::parse(*text);
        const int64_t lastId = all.at("lastId");
        // Assigned only when everything has been read, so a damaged file leaves neither accounts
        // nor lastId half changed.
        m_accounts = ReadAccounts(all.at("accounts"));
        m_lastId = lastId;
    };
    // With no file to read, the server simply begins empty.
    if (!text || Guard(m_file, read)) return;
    const std::string aside = m_file + ".damaged";
    std::error_code error;
    // Moved out of the way, because the next Save writes to the same name.
    std::filesystem::rename(m_file, aside, error);
    PlatformLog(LogKind::Error, "a new world begins; the damaged one now lies in " + aside);
}

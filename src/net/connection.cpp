/*
 * Each connection runs on a worker thread that connects and then repeats a cycle of reading,
 * writing and waiting until the link is lost or Stop is called. Other threads only append encoded
 * frames to m_sendData under m_lock and wake the worker through an eventfd; the worker swaps the
 * buffer out and writes it without holding the lock. Results travel the other way as actions on
 * ActionList, which are skipped once the connection is stopped. Start relies on shared_from_this,
 * so the object has to be owned by a shared_ptr before it is called.
 */
#include "net/connection.h"

#include <fcntl.h>
#include <google/protobuf/message.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <thread>

#include "framework/core/debug_helper.h"
#include "framework/time/server_clock.h"
#include "net/action_list.h"
#include "net/frame.h"
#include "net/link_messages.h"
#include "net/message_codec.h"
#include "net/message_creater.h"
#include "net/network_helper.h"

namespace {
using namespace std::chrono;
using namespace std::chrono_literals;

constexpr auto kConnectTime = 10s;
constexpr auto kWriteTime = 1s;  // a server that takes nothing for so long is lost
constexpr auto kLongestCycle = 1s;
constexpr milliseconds kGoodbyeTime = 500ms;
constexpr auto kBackgroundBeat = 10s;
constexpr int kReadsPerCycle = 8;  // then it is the requests' turn again

struct Threads {
    std::mutex lock;
    std::condition_variable ended;
    int count = 0;
};
Threads& RunningThreads() {
    static auto* threads = new Threads;  // a thread may outlive main's statics
    return *threads;
}

void LogLine(std::string_view text) {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::NetWorkLog, text);
}
void LogProblem(std::string_view text) {
    if (DebugHelper::ShowError()) DebugHelper::LogError(DebugTypeEnum::NetWorkLog, text);
}
void LogMessage(const google::protobuf::Message& message) {
    if (DebugHelper::ShowLog()) DebugHelper::Log(DebugTypeEnum::MsgLog, MessageText(message));
}

// The last IPv4 address of the name.
bool Resolve(const std::string& name, int32_t port, sockaddr_in& address) {
    addrinfo hints{};
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(name.c_str(), nullptr, &hints, &found) != 0) return false;
    for (const addrinfo* each = found; each; each = each->ai_next) {
        // The AF_INET hint makes each result a sockaddr_in, so this size fits. Each pass
        // overwrites the one before.
        std::memcpy(&address, each->ai_addr, sizeof(address));
    }
    // Set after the copy, which would overwrite it: the lookup was given no service and knows no
    // port.
    address.sin_port = htons(static_cast<uint16_t>(port));
    freeaddrinfo(found);
    return true;
}
}  // namespace

SocketClientConnection::SocketClientConnection(std::string ip, int32_t port)
    : m_ip(std::move(ip)),
      m_port(port),
      m_wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)),
      m_messages(std::make_shared<MessageLink>()) {
    // The worker uses both: they have to be there before it.
    ActionList::instance();
    MessageProcesser::instance();
}

SocketClientConnection::~SocketClientConnection() { close(m_wake); }

void SocketClientConnection::Start() {
    {
        const std::lock_guard lock(RunningThreads().lock);
        // Counted before the thread exists, so WaitForThreads can't see zero while one is about to
        // start.
        ++RunningThreads().count;
    }
    std::thread([self = shared_from_this()]() mutable {
        self->Run();
        // If this is the last reference, the destructor runs here, before the count falls.
        // WaitForThreads therefore covers it too.
        self.reset();
        std::unique_lock lock(RunningThreads().lock);
        --RunningThreads().count;
        // The lock is held until the thread has really ended, its thread-local objects included;
        // only then can a waiter see the new count.
        std::notify_all_at_thread_exit(RunningThreads().ended, std::move(lock));
    }).detach();
}

void SocketClientConnection::Stop() {
    // The flag comes before the wake, so a worker that wakes up finds it set.
    m_messages->isLeft = true;
    Wake();
}

bool SocketClientConnection::WaitForThreads(milliseconds atMost) {
    std::unique_lock lock(RunningThreads().lock);
    return RunningThreads().ended.wait_for(lock, atMost, [] { return RunningThreads().count == 0; });
}

bool SocketClientConnection::IsStopped() const { return m_messages->isLeft; }

// After a server's close m_isConnect stays true while m_isClosed is set. That gap lets the next
// Send report the loss through Drop, once.
bool SocketClientConnection::IsConnected() const { return m_isConnect && !m_isClosed; }

void SocketClientConnection::Send(const google::protobuf::Message& message, GameCode codeID) {
    if (!IsConnected()) {
        LogProblem("Connected is false");
        Drop("与服务器的连接断开了");
        return;
    }
    // Encoded before locking, so that the worker and other senders don't wait for it.
    const std::string body = EncodeMessage(message);
    const std::lock_guard lock(m_lock);
    // Only the first frame in an empty queue needs a wake, since SendData repeats until the queue
    // is empty. Waking before the append does no harm: TakeQueued needs the same lock.
    if (m_sendData.empty()) Wake();
    if (!Frame::Append(m_sendData, static_cast<int32_t>(codeID), body)) {
        LogProblem(Format("{0} is too long to be sent: {1} bytes", message.GetTypeName(), body.size()));
    }
}

void SocketClientConnection::ImmediatelySend(const google::protobuf::Message& message, GameCode codeID) {
    LogMessage(message);
    // The qualified call passes by the override in GlobalServerConnection, which would log the
    // message a second time.
    SocketClientConnection::Send(message, codeID);
    std::unique_lock lock(m_lock);
    // An empty queue is not enough, because TakeQueued empties it before the bytes are written;
    // m_isSending covers that time. A lost link ends the wait as well.
    m_written.wait_for(lock, kWriteTime, [&] { return !m_isConnect || (m_sendData.empty() && !m_isSending); });
}

void SocketClientConnection::Run() {
    const bool isServed = Guard("SocketClientConnection", [&] {
        if (!Connect()) return;
        while (m_isConnect && !IsStopped()) Work();
    });
    if (!isServed) Drop("网络错误");
    // Reached on each way out, so that waiters are released and the socket is closed.
    UnInit();
}

bool SocketClientConnection::Connect() {
    sockaddr_in address{};
    bool isUp = false;
    if (Resolve(m_ip, m_port, address)) {
        m_socket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        isUp = connect(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0;
        // A non-blocking connect normally reports EINPROGRESS. Being writable then only means that
        // the attempt is over; SO_ERROR tells whether it succeeded.
        if (!isUp && errno == EINPROGRESS && WaitFor(POLLOUT, kConnectTime)) {
            int error = 0;
            socklen_t size = sizeof(error);
            isUp = getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
        }
    }
    // Comes before both reports, so a connection stopped meanwhile ends without either.
    if (IsStopped()) return false;
    if (!isUp) {
        ConnectFail();
        return false;
    }
    const int on = 1;
    // Small frames leave at once instead of being held back to be joined with later ones.
    setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    m_creater = std::make_unique<MessageCreater>(m_messages);
    // Has to be set before ConnectSucceed, which may already send: GlobalServerConnection asks for
    // the announcements there, and Send refuses while this is false.
    m_isConnect = true;
    ConnectSucceed();
    return true;
}

void SocketClientConnection::Work() {
    BeforeWork();
    receiveData();
    SendData();
    // A socket closed by the server stays readable, and polling it would make this loop spin. With
    // 0 events only a wake or the time limit ends the wait. Bytes left after the last permitted
    // read make the poll return at once.
    if (m_isConnect) Poll(m_isClosed ? 0 : POLLIN, kLongestCycle);
}

void SocketClientConnection::receiveData() {
    for (int i = 0; i < kReadsPerCycle && !m_isClosed; ++i) {
        const std::span<char> room = m_creater->Room();
        const ssize_t count = recv(m_socket, room.data(), room.size(), 0);
        if (count > 0) {
            if (!m_creater->Added(static_cast<std::size_t>(count))) return Drop("网络错误");
        } else if (count == 0) {
            LogProblem("receive Data length is 0");
            // No Drop here: the link still counts as up until something is to be sent.
            m_isClosed = true;
        } else if (errno == EAGAIN || errno == EWOULDBLOCK) {
            return;
        } else if (errno != EINTR) {
            LogProblem(std::string("socket receive data catch Exception : ") + std::strerror(errno));
            m_isClosed = true;
        }
    }
}

void SocketClientConnection::SendData() {
    std::string sending;
    while (TakeQueued(sending)) {
        for (std::string_view left = sending; !left.empty();) {
            if (m_isClosed) return Drop("网络连接断开");
            // Without MSG_NOSIGNAL, writing to a link the other side has closed would raise
            // SIGPIPE and by default end the process.
            const ssize_t count = send(m_socket, left.data(), left.size(), MSG_NOSIGNAL);
            if (count >= 0) {
                // The socket may take only a part; the rest stays in the view for the next round.
                left.remove_prefix(static_cast<std::size_t>(count));
            } else if (errno == EAGAIN || errno == EWOULDBLOCK) {
                if (WaitFor(POLLOUT, kWriteTime)) continue;
                // WaitFor fails both when time runs out and after Stop; only the former is a lost
                // link.
                if (IsStopped()) return;
                LogProblem("socket Send data catch Exception, the server takes nothing");
                return Drop("网络错误");
            } else if (errno != EINTR) {
                LogProblem(Format("socket Send data catch Exception, code is {0} {1}", errno, std::strerror(errno)));
                return Drop("网络错误");
            }
        }
    }
}

// False when all is written.
bool SocketClientConnection::TakeQueued(std::string& frames) {
    // This buffer becomes the new m_sendData, so frames already written must be gone from it or
    // they would be sent twice.
    frames.clear();
    const std::lock_guard lock(m_lock);
    frames.swap(m_sendData);
    m_isSending = !frames.empty();
    if (!m_isSending) m_written.notify_all();
    return m_isSending;
}

void SocketClientConnection::UnInit() {
    bool wasUp;
    {
        const std::lock_guard lock(m_lock);
        // Changed under the lock, so that ImmediatelySend can't check its condition just before
        // the change and then miss the notification. Still true here means that Stop ended the
        // loop and not Drop, and only then is a goodbye due.
        wasUp = m_isConnect.exchange(false);
    }
    m_written.notify_all();
    // Still -1 when the name could not be resolved.
    if (m_socket < 0) return;
    if (wasUp) SayGoodbye();
    close(m_socket);
}

// Closing over bytes that are unread or still to come resets the link, and the server might lose our last request:
// let it read that and close first.
void SocketClientConnection::SayGoodbye() const {
    shutdown(m_socket, SHUT_WR);
    char rest[16 * 1024];
    const auto end = steady_clock::now() + kGoodbyeTime;
    // The limit holds for the whole farewell, not for each read: if the first data comes after 120
    // ms, about 380 ms remain for the rest.
    for (auto left = kGoodbyeTime; left > 0ms; left = duration_cast<milliseconds>(end - steady_clock::now())) {
        pollfd wait{m_socket, POLLIN, 0};
        if (poll(&wait, 1, static_cast<int>(left.count())) <= 0 || recv(m_socket, rest, sizeof(rest), 0) <= 0) return;
    }
}

// May be called by a sender or by the worker. The first caller to clear m_isConnect reports the
// loss and later ones return, so NetworkException is queued once. The text is kept as a bare
// pointer until the main thread runs the action, so it has to be a literal or live as long.
void SocketClientConnection::Drop(const char* text) {
    {
        const std::lock_guard lock(m_lock);
        if (!m_isConnect.exchange(false)) return;
    }
    m_written.notify_all();
    Wake();
    Tell([this, text] { NetworkException(text); });
}

void SocketClientConnection::Tell(std::function<void()> call) {
    ActionList::instance().Add([self = shared_from_this(), call = std::move(call)] {
        // Asked when the action runs, not when it is queued. Stop belongs to the same thread, so
        // no call can follow it. The captured self keeps the object alive until then, which also
        // covers the bare this in Drop.
        if (!self->IsStopped()) call();
    });
}

short SocketClientConnection::Poll(short events, milliseconds atMost) {
    // poll skips a negative descriptor and reports nothing for it.
    pollfd waits[] = {{m_wake, POLLIN, 0}, {events ? m_socket : -1, events, 0}};
    poll(waits, 2, static_cast<int>(atMost.count()));
    if (waits[0].revents) {
        eventfd_t count;
        // Reading resets the counter, so several wakes count as one. Left unread, it would end
        // every later poll at once.
        eventfd_read(m_wake, &count);
    }
    return waits[1].revents;
}

bool SocketClientConnection::WaitFor(short events, milliseconds atMost) {
    const auto end = steady_clock::now() + atMost;
    while (!IsStopped()) {
        // Rounded up, so that the last 0.4 ms become a wait of 1 ms and not a timeout of 0. A wake
        // from Send merely starts another round with the time that is left.
        const auto left = ceil<milliseconds>(end - steady_clock::now());
        if (left <= 0ms) return false;
        if (Poll(events, left)) return true;
    }
    return false;
}

void SocketClientConnection::Wake() const { eventfd_write(m_wake, 1); }

void MapServerConnection::BeforeWork() {
    const auto now = steady_clock::now();
    if (!m_startHeartBeatByBackgroud || now - m_currentTime <= kBackgroundBeat) return;
    m_currentTime = now;
    // Only queued here; SendData writes it later in the same cycle. As a cycle waits a second at
    // most, a beat normally follows the last after 10 to 11 seconds.
    LinkMessages::SendHeartBeat(*this, ServerClock::Milliseconds());
}

void MapServerConnection::ConnectSucceed() {
    LogLine("游戏服务器连接成功");
    Tell(&NetworkHelper::GameServiceConnectionSuccessful);
}

void MapServerConnection::ConnectFail() {
    LogLine("游戏服务器连接失败");
    Tell(&NetworkHelper::GameServiceConnectionFailed);
}

void MapServerConnection::NetworkException(const std::string& text) {
    LogProblem(text);
    NetworkHelper::NetworkException();
}

void GlobalServerConnection::Send(const google::protobuf::Message& message, GameCode codeID) {
    LogMessage(message);
    SocketClientConnection::Send(message, codeID);
}

void GlobalServerConnection::ConnectSucceed() {
    LogLine("全局服务器连接成功");
    // The game's part runs on the main thread, while the request below is queued directly from the
    // worker.
    Tell(&NetworkHelper::LoginServiceConnectionSuccessful);
    LinkMessages::AskForAnnouncements(*this);
}

void GlobalServerConnection::ConnectFail() {
    LogLine("全局服务器连接失败");
    Tell(&NetworkHelper::LoginServiceConnectionFailed);
}

void GlobalServerConnection::NetworkException(const std::string& text) {
    LogProblem(text);
    NetworkHelper::LoginServiceException();
}

/*
 * Queues log records under a lock and sends them over one TCP connection from a worker thread.
 * LogWarning and LogError go through Add into m_message; Run takes the whole queue at a time and
 * writes it out. Records made before Start wait there, and Stop lets a connected worker send what
 * is left before joining it. Nothing reconnects after a failure.
 */
#include "framework/core/remote_log.h"

#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "framework/time/date_time.h"

namespace {
constexpr const char* kPort = "9600";
constexpr std::size_t kMost = 1000;  // waiting ones; the oldest go

// For a host that doesn't answer the client's end waits a second.
int Connect(const std::string& host, const std::string& port, const std::atomic<bool>& ends) {
    // Once the end is asked for, 20 looks of 50 ms make up the second; before that left stays at
    // 20 and the waiting goes on.
    constexpr int kLook = 50, kLooksAtEnd = 20;  // milliseconds
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(host.c_str(), port.c_str(), &wanted, &found) != 0) return -1;
    const int link = socket(found->ai_family, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    bool isOpen = link >= 0 && connect(link, found->ai_addr, found->ai_addrlen) == 0;
    // errno is read before freeaddrinfo, which could change it.
    const bool isComing = link >= 0 && !isOpen && errno == EINPROGRESS;
    freeaddrinfo(found);
    pollfd waits{link, POLLOUT, 0};
    for (int left = kLooksAtEnd; isComing && poll(&waits, 1, kLook) == 0 && (!ends || --left > 0);) {
    }
    int error = 0;
    socklen_t size = sizeof(error);
    // A socket that poll reports may also have failed to connect, so SO_ERROR decides.
    if (isComing && waits.revents != 0)
        isOpen = getsockopt(link, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
    if (isOpen) {
        const timeval patience{1, 0};  // with one that reads no more
        // Blocking again, so that send waits for room, yet one second at most.
        fcntl(link, F_SETFL, fcntl(link, F_GETFL) & ~O_NONBLOCK);
        setsockopt(link, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof(patience));
        return link;
    }
    if (link >= 0) close(link);
    return -1;
}
// "MinMap" for a call in MinMap::Started; the file's name where there is no class.
std::string CallerOf(const std::source_location& place) {
    std::string_view name = place.function_name();
    // "void MinMap::Started(int)" becomes "void MinMap::Started", then "void MinMap", then
    // "MinMap".
    name = name.substr(0, name.find('('));
    if (const std::size_t end = name.rfind("::"); end != std::string_view::npos) {
        name = name.substr(0, end);
        name = name.substr(name.find_last_of(" :*&") + 1);
        if (!name.starts_with('{')) return std::string(name);  // no unnamed namespace
    }
    name = place.file_name();
    name = name.substr(name.rfind('/') + 1);
    return std::string(name.substr(0, name.find('.')));
}
// Keeps ASCII as it is. A UTF-8 lead byte becomes '?' and the bytes after it are dropped, so the
// three bytes of 开 give one '?'.
std::string Plain(const std::string& text) {
    std::string plain;
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        if (byte < 0x80) plain += c;
        if (byte >= 0xC0) plain += '?';  // once for each character
    }
    return plain;
}
}  // namespace

Debuger& Debuger::instance() {
    static Debuger logger;
    return logger;
}

void Debuger::Start(const std::string& host) {
    // A worker whose connection failed stays joinable, so a new Start takes effect only after
    // Stop.
    if (host.empty() || m_thread.joinable()) return;
    m_ends = false;
    const std::vector<std::string> parts = Split(host, ':');
    m_thread = std::thread([this, parts] { Run(parts[0], parts.size() > 1 ? parts[1] : kPort); });
}
void Debuger::Stop() {
    {
        // Without the lock the flag could change between the worker's check and its sleep, and the
        // wake-up would be lost.
        const std::lock_guard lock(m_lock);
        m_ends = true;
    }
    m_isWanted.notify_all();
    if (m_thread.joinable()) m_thread.join();
}

void Debuger::LogWarning(const std::string& message, std::source_location place) {
    instance().Add("LogWarning", message, place);
}
void Debuger::LogError(const std::string& message, std::source_location place) {
    instance().Add("LogError", message, place);
}
void Debuger::Add(const char* kind, const std::string& message, const std::source_location& place) {
    const DateTime now = DateTime::Now();
    const std::string record =
        Format("[{0}/{1}/{2} {3}:{4}:{5},{6},{7},{8}],{9}", now.Month(), now.Day(), now.Year(), now.Hour(),
               now.Minute(), now.Second(), CallerOf(place), place.line(), kind, message);
    const std::lock_guard lock(m_lock);
    m_message.push_back(Plain(record));
    // Also bounds the queue while no worker runs.
    if (m_message.size() > kMost) m_message.pop_front();
    m_isWanted.notify_all();
}

void Debuger::Run(const std::string& host, const std::string& port) {
    const int link = Connect(host, port, m_ends);
    while (link >= 0) {
        std::unique_lock lock(m_lock);
        m_isWanted.wait(lock, [this] { return m_ends || !m_message.empty(); });
        std::string all;
        for (const std::string& record : std::exchange(m_message, {})) all += record;
        // Read under the same lock as the queue, so records added before Stop are still sent.
        const bool ends = m_ends;
        lock.unlock();
        const char* at = all.data();
        for (std::size_t left = all.size(); left > 0;) {
            // May take only a part. MSG_NOSIGNAL turns a closed peer into an error instead of a
            // signal that ends the process.
            const ssize_t sent = send(link, at, left, MSG_NOSIGNAL);
            if (sent <= 0) return void(close(link));
            at += sent;
            left -= static_cast<std::size_t>(sent);
        }
        if (ends) return void(close(link));
    }
}

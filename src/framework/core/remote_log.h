#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <source_location>
#include <string>
#include <thread>

// Sends warnings and errors to a developer's console on another machine. Off unless the setting "debugHost" names one,
// as "host" or "host:port".
class Debuger {
public:
    static Debuger& instance();
    ~Debuger() { Stop(); }

    void Start(const std::string& host);  // empty: stays off
    void Stop();
    static void LogWarning(const std::string& message, std::source_location place = std::source_location::current());
    static void LogError(const std::string& message, std::source_location place = std::source_location::current());

private:
    void Add(const char* kind, const std::string& message, const std::source_location& place);
    void Run(const std::string& host, const std::string& port);

    std::mutex m_lock;
    std::condition_variable m_isWanted;
    std::deque<std::string> m_message;
    std::thread m_thread;
    std::atomic<bool> m_ends = false;
};

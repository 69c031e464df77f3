#pragma once
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on the loopback that gives canned answers; anything else is 404.
class WebServer {
public:
    WebServer();
    ~WebServer();

    std::string Url(const std::string& path) const;  // "/list.txt"
    void Answer(const std::string& path, std::string body, int32_t status = 200);
    // Answers with half of the announced body and closes.
    void BreakOff(const std::string& path, std::string half);

    struct Request {
        std::string method, path, body;
    };
    std::vector<Request> Requests();  // in order

private:
    void Run();
    void Serve(int socket);

    int m_listener;
    int32_t m_port = 0;
    std::mutex m_lock;
    std::map<std::string, std::string> m_replies;
    std::vector<Request> m_requests;
    std::thread m_thread;
};

#pragma once
#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on the loopback that gives canned answers, whatever the query; anything else is 404.
class WebServer {
public:
    // With a file of certificate and key, as TestAuthority signs them, it speaks https.
    explicit WebServer(const std::string& certificate = {});
    ~WebServer();

    std::string Url(const std::string& path) const;  // "/list.txt"
    void Answer(const std::string& path, std::string body, int32_t status = 200);
    void Redirect(const std::string& path, const std::string& url);
    // Answers with half of the announced body and closes.
    void BreakOff(const std::string& path, std::string half);
    // Whatever is asked there from now on is answered later; the others don't wait for it.
    void Delay(const std::string& path, float seconds);

    struct Request {
        std::string method, path, body;  // the path with its query
    };
    std::vector<Request> Requests();  // in order

private:
    struct Link;
    void Run();
    void Serve(Link& link);
    void Set(const std::string& path, std::string reply);

    int m_listener;
    int32_t m_port = 0;
    std::shared_ptr<void> m_tls;  // none for http
    std::mutex m_lock;
    std::condition_variable m_wake;
    bool m_isOver = false;
    std::map<std::string, std::string> m_replies;
    std::map<std::string, float> m_delays;
    std::vector<Request> m_requests;
    std::thread m_thread;
};

// A certificate authority of the test's own, made anew in a folder.
class TestAuthority {
public:
    explicit TestAuthority(std::string folder);
    std::string File() const { return m_folder + "/authority.pem"; }  // what clients trust
    std::string Sign(const std::string& address) const;               // certificate and key of a server

private:
    const std::string m_folder;
};

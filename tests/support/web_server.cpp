#include "support/web_server.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace {
std::string Reply(int32_t status, std::size_t announced, const std::string& body) {
    return "HTTP/1.1 " + std::to_string(status) +
           " -\r\nConnection: close\r\nContent-Length: " + std::to_string(announced) + "\r\n\r\n" + body;
}
}  // namespace

WebServer::WebServer() : m_listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(m_listener, plain, size) != 0 || listen(m_listener, 16) != 0 ||
        getsockname(m_listener, plain, &size) != 0) {
        throw std::runtime_error("the web server finds no port");
    }
    m_port = ntohs(address.sin_port);
    m_thread = std::thread([this] { Run(); });
}

WebServer::~WebServer() {
    shutdown(m_listener, SHUT_RDWR);  // ends the accept
    m_thread.join();
    close(m_listener);
}

std::string WebServer::Url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(m_port) + path;
}

void WebServer::Answer(const std::string& path, std::string body, int32_t status) {
    const std::lock_guard lock(m_lock);
    m_replies[path] = Reply(status, body.size(), body);
}

void WebServer::BreakOff(const std::string& path, std::string half) {
    const std::lock_guard lock(m_lock);
    m_replies[path] = Reply(200, half.size() * 2, half);
}

std::vector<WebServer::Request> WebServer::Requests() {
    const std::lock_guard lock(m_lock);
    return m_requests;
}

void WebServer::Run() {
    for (;;) {
        const int socket = accept(m_listener, nullptr, nullptr);
        if (socket < 0) return;
        Serve(socket);
        close(socket);
    }
}

void WebServer::Serve(int socket) {
    std::string text;
    std::size_t head = std::string::npos, length = 0;
    while (head == std::string::npos || text.size() < head + 4 + length) {
        char bytes[4096];
        const ssize_t count = recv(socket, bytes, sizeof(bytes), 0);
        if (count <= 0) return;
        text.append(bytes, static_cast<std::size_t>(count));
        head = text.find("\r\n\r\n");
        const std::size_t field = text.find("Content-Length: ");
        if (field < head) length = std::stoul(text.substr(field + 16));
    }
    Request request;
    const std::size_t first = text.find(' '), second = text.find(' ', first + 1);
    request.method = text.substr(0, first);
    request.path = text.substr(first + 1, second - first - 1);
    request.body = text.substr(head + 4);
    std::string reply = Reply(404, 0, "");
    {
        const std::lock_guard lock(m_lock);
        if (const auto found = m_replies.find(request.path); found != m_replies.end()) reply = found->second;
        m_requests.push_back(std::move(request));
    }
    send(socket, reply.data(), reply.size(), MSG_NOSIGNAL);
}

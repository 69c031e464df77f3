/*
 * Answers HTTP requests on the loopback address with prepared replies, plain or over TLS, and has
 * the openssl program make certificates for that. One thread accepts clients and gives each a
 * thread of its own, which reads one request, records it and writes the reply for its path. The
 * test and these threads share replies, delays, requests and the end flag, all under m_lock. At
 * the end the flag is set and waiting replies are woken before the threads are joined.
 */
#include "support/web_server.h"

#include <netinet/in.h>
#include <openssl/ssl.h>
#include <signal.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace {
// The announced length is separate from the body, so that BreakOff() can promise more than it
// sends. An extra field has to bring its own line end.
std::string Reply(int32_t status, std::size_t announced, const std::string& body, const std::string& field = {}) {
    return "HTTP/1.1 " + std::to_string(status) +
           " -\r\nConnection: close\r\nContent-Length: " + std::to_string(announced) + "\r\n" + field + "\r\n" + body;
}

std::shared_ptr<void> Tls(const std::string& certificate) {
    // Null stands for plain HTTP from here on: Link makes no TLS session without a context.
    if (certificate.empty()) return nullptr;
    const std::shared_ptr<SSL_CTX> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    // Chain and key are read from the same file, which is how Certify() writes them.
    if (SSL_CTX_use_certificate_chain_file(context.get(), certificate.c_str()) != 1 ||
        SSL_CTX_use_PrivateKey_file(context.get(), certificate.c_str(), SSL_FILETYPE_PEM) != 1) {
        throw std::runtime_error("the web server can't use " + certificate);
    }
    return context;
}
}  // namespace

// One client, encrypted or not.
struct WebServer::Link {
    Link(int accepted, void* context) : socket(accepted) {
        // A client that stays silent is given up after five seconds without data; otherwise its
        // thread would never end, and the destructor waits for it.
        const timeval patience{5, 0};
        setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        if (!context) return;
        tls = SSL_new(static_cast<SSL_CTX*>(context));
        SSL_set_fd(tls, socket);
    }
    Link(const Link&) = delete;
    ~Link() {
        // The farewell still needs the socket, so that is closed last.
        if (tls) SSL_shutdown(tls);
        SSL_free(tls);
        close(socket);
    }
    bool Greet() const { return !tls || SSL_accept(tls) == 1; }
    ssize_t Read(char* bytes, std::size_t size) const {
        return tls ? SSL_read(tls, bytes, static_cast<int>(size)) : recv(socket, bytes, size, 0);
    }
    void Write(const std::string& bytes) const {
        if (tls)
            SSL_write(tls, bytes.data(), static_cast<int>(bytes.size()));
        else
            send(socket, bytes.data(), bytes.size(), 0);
    }

    const int socket;
    SSL* tls = nullptr;
};

WebServer::WebServer(const std::string& certificate)
    : m_listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)), m_tls(Tls(certificate)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // The port was left at zero, so the system picks a free one and getsockname() tells which.
    // Servers can thus run side by side.
    if (bind(m_listener, plain, size) != 0 || listen(m_listener, 16) != 0 ||
        getsockname(m_listener, plain, &size) != 0) {
        throw std::runtime_error("the web server finds no port");
    }
    m_port = ntohs(address.sin_port);
    // Started last, when the listener and the port are ready.
    m_thread = std::thread([this] { Run(); });
}

WebServer::~WebServer() {
    {
        const std::lock_guard lock(m_lock);
        m_isOver = true;
    }
    m_wake.notify_all();
    shutdown(m_listener, SHUT_RDWR);  // ends the accept
    // Run() joins its clients before it returns, so afterwards no thread uses this object. Only
    // then is the listener closed, so its number can't pass to another file while the accept still
    // uses it.
    m_thread.join();
    close(m_listener);
}

std::string WebServer::Url(const std::string& path) const {
    return (m_tls ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(m_port) + path;
}

void WebServer::Set(const std::string& path, std::string reply) {
    const std::lock_guard lock(m_lock);
    m_replies[path] = std::move(reply);
}
void WebServer::Answer(const std::string& path, std::string body, int32_t status) {
    Set(path, Reply(status, body.size(), body));
}
void WebServer::Redirect(const std::string& path, const std::string& url) {
    Set(path, Reply(302, 0, "", "Location: " + url + "\r\n"));
}
// Half a body of 10 bytes is announced as 20; the connection then closes, and the client finds the
// download cut short.
void WebServer::BreakOff(const std::string& path, std::string half) { Set(path, Reply(200, half.size() * 2, half)); }

void WebServer::Delay(const std::string& path, float seconds) {
    const std::lock_guard lock(m_lock);
    m_delays[path] = seconds;
}

std::vector<WebServer::Request> WebServer::Requests() {
    const std::lock_guard lock(m_lock);
    // Returns a copy, as other threads may add requests as soon as the lock is released.
    return m_requests;
}

void WebServer::Run() {
    sigset_t brokenPipe;  // a client may hang up at any time
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    // New threads inherit this mask, so it is set before the first client's thread starts. Writing
    // to a closed connection then returns an error instead of ending the process.
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    std::vector<std::thread> links;
    // Ends when accept4() fails, which the destructor brings about by shutting the listener down.
    for (int socket = 0; (socket = accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        links.emplace_back([this, socket] {
            Link link(socket, m_tls.get());
            if (link.Greet()) Serve(link);
        });
    }
    for (std::thread& link : links) link.join();
}

void WebServer::Serve(Link& link) {
    std::string text;
    std::size_t head = std::string::npos, length = 0;
    // Reads until the head and the announced body are complete: with the blank line found at 100
    // and a length of 20, that takes 124 bytes.
    while (head == std::string::npos || text.size() < head + 4 + length) {
        char bytes[4096];
        const ssize_t count = link.Read(bytes, sizeof(bytes));
        if (count <= 0) return;
        text.append(bytes, static_cast<std::size_t>(count));
        head = text.find("\r\n\r\n");
        const std::size_t field = text.find("Content-Length: ");
        // Only a field within the head counts; without one the length stays 0 and the request ends
        // with its head.
        if (field < head) length = std::stoul(text.substr(field + 16));
    }
    Request request;
    // In "GET /a?b=1 HTTP/1.1" the spaces are at 3 and 10, which gives the method GET and the path
    // /a?b=1.
    const std::size_t first = text.find(' '), second = text.find(' ', first + 1);
    request.method = text.substr(0, first);
    request.path = text.substr(first + 1, second - first - 1);
    request.body = text.substr(head + 4);
    // Replies are found without the query, while the recorded request keeps it. Taken before the
    // request is moved away below.
    const std::string path = request.path.substr(0, request.path.find('?'));
    std::string reply = Reply(404, 0, "");
    {
        std::unique_lock lock(m_lock);
        // Recorded before any delay, so a test can see the request while its reply is still held
        // back.
        m_requests.push_back(std::move(request));
        if (const auto found = m_replies.find(path); found != m_replies.end()) reply = found->second;
        // The wait releases the lock, so other clients are served meanwhile, and the server's end
        // cuts it short. The reply was copied before, so a new one set now only reaches later
        // requests.
        if (const auto found = m_delays.find(path); found != m_delays.end())
            m_wake.wait_for(lock, std::chrono::duration<float>(found->second), [this] { return m_isOver; });
    }
    link.Write(reply);
}

// ---- Certificates

namespace {
// A new key with a certificate that its own key signs, or another's.
void Certify(const std::string& file, const std::string& options) {
    // The key has no passphrase, as nobody is there to type one, and shares its file with the
    // certificate.
    const std::string command =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -days 2 -keyout '" + file + "' -out '" +
        file + "' " + options + " 2>/dev/null";
    if (std::system(command.c_str()) != 0) throw std::runtime_error("openssl made no " + file);
}
}  // namespace

TestAuthority::TestAuthority(std::string folder) : m_folder(std::move(folder)) {
    std::filesystem::create_directories(m_folder);
    // Without CA:TRUE, clients would not accept certificates signed by this one.
    Certify(File(), "-subj /CN=Tests -addext basicConstraints=critical,CA:TRUE");
}

std::string TestAuthority::Sign(const std::string& address) const {
    const std::string file = m_folder + "/" + address + ".pem";
    // The address is also given as subjectAltName, because that is where TLS clients compare it.
    Certify(file, "-CA '" + File() + "' -CAkey '" + File() + "' -subj /CN=" + address +
                      " -addext subjectAltName=IP:" + address);
    return file;
}

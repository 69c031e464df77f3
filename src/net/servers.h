#pragma once
#include "framework/core/singletons.h"
#include "net/connection.h"
#include "net/message_codec.h"

// Holds the connection to one server.
template <class T>
class ThreadBase {
public:
    void ConnectionServer(const std::string& ip, int32_t port) {
        UseConnection(std::make_shared<T>(ip, port));
        m_worker->Start();
    }
    void DisConnect() { UseConnection(nullptr); }
    bool IsConnected() const { return m_worker && m_worker->IsConnected(); }
    // Dropped, with a line in the log, while there is no connection.
    void Send(const google::protobuf::Message& message) {
        if (m_worker) m_worker->Send(message, CodeOf(message));
    }
    void ImmediatelySend(const google::protobuf::Message& message) {
        if (m_worker) m_worker->ImmediatelySend(message, CodeOf(message));
    }
    // At the application's end.
    void Over() {
        DisConnect();
        SocketClientConnection::WaitForThreads(std::chrono::seconds(1));
    }

    // The one held until now is stopped.
    void UseConnection(std::shared_ptr<T> connection) {
        if (m_worker) m_worker->Stop();
        m_worker = std::move(connection);
        ++m_count;
    }
    // Grows with every connection, so that others can tell whether theirs is still the same.
    int64_t ConnectionCount() const { return m_count; }

protected:
    std::shared_ptr<T> m_worker;
    static inline int64_t m_count = 0;  // also after a new start
};

// The game server:
//     MapServer::instance().Send(request);
class MapServer : public SingleInstance<MapServer>, public ThreadBase<MapServerConnection> {
public:
    void SendHeart();
    void SetSendHeart(bool state) {
        if (m_worker) m_worker->SetSendHeart(state);
    }
};

// The log-in server.
class GlobalServer : public SingleInstance<GlobalServer>, public ThreadBase<GlobalServerConnection> {};

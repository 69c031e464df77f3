#pragma once
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "net/game_code.h"

namespace google::protobuf {
class Message;
}
class MessageCreater;
struct MessageLink;

// One connection to a server, from its connecting to its end, on a worker thread of its own that alone touches the
// socket. It is never connected twice: the next attempt is a new object.
class SocketClientConnection : public std::enable_shared_from_this<SocketClientConnection> {
public:
    SocketClientConnection(std::string ip, int32_t port);
    virtual ~SocketClientConnection();

    void Start();
    // Final, from any moment on: a late connect closes silently, and nothing that this connection still has to tell
    // reaches the game. Main thread.
    void Stop();

    virtual bool IsConnected() const;
    // Queues one frame, from any thread. A server's close is noticed here, not earlier: the game may still be showing
    // why it was thrown out.
    virtual void Send(const google::protobuf::Message& message, GameCode codeID);
    // The same, and returns once everything is written, for a last word before Stop. Waits a second at most.
    virtual void ImmediatelySend(const google::protobuf::Message& message, GameCode codeID);

    // Waits until the threads of all connections are gone; false when some are not in time.
    static bool WaitForThreads(std::chrono::milliseconds atMost);

protected:
    virtual void BeforeWork() {}                                 // on the worker thread, in every cycle
    virtual void ConnectFail() = 0;                              // on the worker thread
    virtual void ConnectSucceed() = 0;                           // on the worker thread
    virtual void NetworkException(const std::string& text) = 0;  // on the main thread: the link was lost
    // Runs the call on the main thread, unless the connection is stopped by then.
    void Tell(std::function<void()> call);

private:
    bool IsStopped() const;
    void Run();
    bool Connect();
    void Work();
    void receiveData();
    void SendData();
    bool TakeQueued(std::string& frames);
    void UnInit();
    void SayGoodbye() const;
    void Drop(const char* text);
    short Poll(short events, std::chrono::milliseconds atMost);    // what came; nothing when woken or in vain
    bool WaitFor(short events, std::chrono::milliseconds atMost);  // not ended by Wake, only by Stop
    void Wake() const;

    const std::string m_ip;
    const int32_t m_port;
    int m_socket = -1;
    const int m_wake;  // written to end the worker's waiting
    const std::shared_ptr<MessageLink> m_messages;
    std::unique_ptr<MessageCreater> m_creater;

    std::atomic<bool> m_isConnect = false;  // the link is up, as far as is known
    std::atomic<bool> m_isClosed = false;   // the server closed it

    std::mutex m_lock;
    std::condition_variable m_written;
    std::string m_sendData;  // whole frames only
    bool m_isSending = false;
};

class MapServerConnection : public SocketClientConnection {
public:
    using SocketClientConnection::SocketClientConnection;

    // While the game is paused its main thread does not run, and the worker sends the heart beats.
    void SetSendHeart(bool state) { m_startHeartBeatByBackgroud = state; }

protected:
    void ConnectFail() override;
    void ConnectSucceed() override;
    void NetworkException(const std::string& text) override;
    void BeforeWork() override;

private:
    std::atomic<bool> m_startHeartBeatByBackgroud = false;
    std::chrono::steady_clock::time_point m_currentTime{};  // of the last background heart beat
};

class GlobalServerConnection : public SocketClientConnection {
public:
    using SocketClientConnection::SocketClientConnection;
    void Send(const google::protobuf::Message& message, GameCode codeID) override;

protected:
    void ConnectFail() override;
    void ConnectSucceed() override;
    void NetworkException(const std::string& text) override;
};

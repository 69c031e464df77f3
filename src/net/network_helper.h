#pragma once
#include <cstdint>
#include <string>

// Connects to the two servers and deals with what becomes of the links. Main thread.
class NetworkHelper {
public:
    static void GameServiceConnection(const std::string& ip, int32_t port);

    // What the links report.
    static void LoginServiceConnectionSuccessful();
    static void LoginServiceConnectionFailed();
    static void LoginServiceException();
    static void GameServiceConnectionSuccessful();
    static void GameServiceConnectionFailed();
    static void NetworkException();  // the link to the game server was lost
};

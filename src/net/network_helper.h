#pragma once
#include <cstdint>
#include <string>

// Where the links lead, and what resumes the role on a fresh one. The log-in fills it in.
struct LinkTargets {
    struct Server {
        std::string ip;
        int32_t port = 0;
    };
    Server login;
    Server game;           // granted by the log-in server; no address: none was
    int64_t playerId = 0;  // the role in use
    int64_t key = -1;      // lets it come back without a log-in; -1: there is none
    bool isLost = false;   // for good, and the player doesn't know yet
};

// Connects to the two servers and deals with what becomes of the links. Main thread.
class NetworkHelper {
public:
    static LinkTargets& Targets();

    // Both drop the link that there was and show the waiting indicator. ActionList tells what follows the connection.
    static void LoginServiceConnection();
    static void GameServiceConnection(const std::string& ip, int32_t port);

    // Back to the log-in screen.
    static void RepeatLogin();
    static void LoggedOut();                        // on every way there: nothing of the role may come back
    static void NotResumed();                       // the same way, for whom the lost link doesn't come back
    static void TellLoss();                         // once he is there
    static void ThrownOut(const std::string& why);  // by the server: told until he answers, and then that way

    static void OpenHoldOn();  // again: its time starts anew
    static void CloseHoldOn();
    static bool IsHoldOnShown();

    // The connection is lost, or the text says what is wrong: the answer resumes the role, or goes back to the log-in.
    static void OpenCommonHint(const std::string& text = {});
    static void GiveUpWaiting();  // the same, until an answer comes after all
    static void OpenTimeout();
    static void NotReachable();

    // Ends the attempts to get the lost link back; the game server's answer to one of them does.
    static void CloseTimeTask();
    static bool IsReconnected();  // attempts are under way

    // What the links report.
    static void LoginServiceConnectionSuccessful();
    static void LoginServiceConnectionFailed();
    static void LoginServiceException();  // the link was lost
    static void GameServiceConnectionSuccessful();
    static void GameServiceConnectionFailed();
    static void NetworkException();  // the link to the game server was lost
};

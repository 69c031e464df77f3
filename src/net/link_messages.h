#pragma once
#include <cstdint>

class SocketClientConnection;

// What the links themselves say to the servers.
namespace LinkMessages {
void AskForAnnouncements(SocketClientConnection& link);
void SendHeartBeat(SocketClientConnection& link, int64_t serverTime);  // milliseconds
void ResumeRole(int64_t playerId, int64_t key);                        // on a fresh link to the game server
}  // namespace LinkMessages

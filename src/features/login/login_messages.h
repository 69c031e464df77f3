#pragma once
#include <cstdint>
#include <string>

struct SDKLoginInfo;

// What the log-in road asks of the two servers. The answers change the managers and raise the log-in's events.
namespace LoginMessages {
// To the log-in server; the first three connect to it when they must.
void Login(const std::string& account, const std::string& sign, bool isTyped = false);
void LoginByChannel(const SDKLoginInfo& info, int32_t platform, int32_t channel);
void Register(const std::string& account, const std::string& sign, bool isQuick);
void RequestGameServerList();
void ChooseServer(int32_t serverId);

// To the game server.
void LoginGameServer();
void CreatePlayer(const std::string& name, int32_t career, int32_t sex);
void DeletePlayer(int64_t playerId);
void EnterGame(int64_t playerId);
}  // namespace LoginMessages

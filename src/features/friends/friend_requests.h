#pragma once
#include <cstdint>
#include <string>

enum class Friend_Apply_Respond_Type : int32_t { Refuse, Agree };

namespace FriendRequests {
void List();    // friends, applications and enemies
void Nearby();  // whom a team could take in
void Add(int64_t playerId);
void AddByName(const std::string& name);
void Respond(int64_t playerId, Friend_Apply_Respond_Type answer);
void Delete(int64_t playerId);
void DeleteEnemy(int64_t playerId);
void Revenge(int64_t playerId);  // leads to where the enemy is
}  // namespace FriendRequests

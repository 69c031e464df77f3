#pragma once
#include <cstdint>

// What the server can be asked about teams. TeamManager knows what is allowed.
namespace TeamRequests {
void Create();
void OwnTeam();
void AllTeams();
void NearTeams();
void Apply(int64_t teamId);
void Leave(int64_t teamId);
void Kick(int64_t playerId);
void Invite(int64_t playerId);
void AnswerInvitation(int64_t playerId, bool agrees);
void AnswerApplicant(int64_t playerId, bool agrees);
void MakeLeader(int64_t playerId);
void Set(int32_t setting, bool isOn);
void SetTarget(int32_t targetId);
}  // namespace TeamRequests

#pragma once
#include <cstdint>
#include <string>

// What the player asks of the server about his guild.
namespace GuildRequests {
// For members; others ask nothing.
void Info();
void Members();
void Applicants();

void Invite(int64_t playerId);
enum class Application : int32_t { Accept = 1, AcceptAll, Refuse, RefuseAll };
void Answer(Application answer, int64_t playerId = 0);
void SetAutoAgree(bool isOn);

void Appoint(int64_t playerId, int32_t role);
void HandOver(int64_t playerId);  // the lead
void Remove(int64_t playerId);
void Leave();
void Dissolve();

void Announce(const std::string& text);
void Donate(int32_t kind);  // once until it is answered
void LevelUp();

void BastionWar();
void BastionApplicants();
void TakeBastionAward(int32_t type);
}  // namespace GuildRequests

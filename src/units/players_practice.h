#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>

#include "platform/base/math.h"

class PracticeLink;
struct PracticeRole;

// The other players: ten people, the same for everybody. They decide nothing; whom one asks says yes a moment later.
struct PracticePlayer {
    int64_t id;
    const char *name, *guild;  // "" for none
    int32_t level, career, sex, coat, weapon, wings, vip, fight, camp;
    bool startsOnline;
    Vector3 walksAt;  // in town; zero for who is elsewhere

    int32_t costume = 0;  // clothes

    bool IsInTown() const { return walksAt != Vector3(); }
};
std::span<const PracticePlayer> PracticePlayers();
const PracticePlayer* FindPracticePlayer(int64_t id);
const PracticePlayer* FindPracticePlayer(std::string_view name);
// Beside the ten, every other guild has people of its own. The first one leads it.
const PracticePlayer& GuildsmanOf(int64_t guild, int32_t number);

// As this role sees them.
bool IsOnline(PracticeRole& role, const PracticePlayer& player);
void SetOnline(PracticeRole& role, const PracticePlayer& player, bool isOnline);

// After so many seconds of the server's time; not at all when the role has left the game by then.
void Later(PracticeLink& link, float seconds, std::function<void(PracticeLink&)> what);

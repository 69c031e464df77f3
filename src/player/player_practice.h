#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "support/practice_role.h"

class PracticeLink;

// The role as a fighter.
struct PracticeFighter {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    int32_t attackBottom = 0, attackTop = 0, defence = 0, mostHp = 0, mostMp = 0;
    int32_t fight = 0;
    int32_t hp = -1, mp = -1;        // -1: not hurt yet
    int32_t level = 0;               // that the values are of; 0 after a change of what he wears
    std::map<int32_t, float> buffs;  // with the seconds that are left
};
PracticeFighter& FighterOf(PracticeRole& role);
int32_t FightingPowerOf(PracticeRole& role);
void TellLife(PracticeLink& link);                        // and its mana
void HealRole(PracticeLink& link, bool life, bool mana);  // by a third
void StrengthenRole(PracticeLink& link, int32_t buff);
void EndSalve(PracticeLink& link);  // that eases his arrival

// Whom the role belongs to.
struct PracticeStanding {
    int32_t camp = 0;  // 0 before the choice
    int32_t rank = 0, feats = 0;
    int64_t guild = 0;  // 0 for none
    std::string guildName;
    int32_t sublimation = 0;
};

struct PracticeRebirth {
    int32_t level = 0;
    int64_t experience = 0;
    int32_t atLevel = 0, total = 0;  // exchanges for it
    bool isNew = true;
};
PracticeRebirth& RebirthOf(PracticeRole& role);

// Experience for the role; with enough of it the next level.
void GiveExperience(PracticeLink& link, int64_t amount);
void TellFight(PracticeLink& link);  // and its life, after a change of what the role wears

// Whoever counts what a role does hears of it: a monster killed, a thing used, a plant gathered, a word on a channel, a
// task of the day, a dungeon or an event, treasures hunted, a skill practised. Ids are those of their rows.
//     const PracticeDeed kKills{PracticeDeed::Kill, [](PracticeLink& link, int32_t monster, int32_t count) { … }};
struct PracticeDeed {
    enum Kind : int32_t { Kill, Use, Gather, Speak, DailyTask, Dungeon, Event, Hunt, Practise };
    using Hear = void (*)(PracticeLink& link, int32_t id, int32_t count);
    PracticeDeed(Kind kind, Hear hear);
    static void Tell(Kind kind, PracticeLink& link, int32_t id, int32_t count);
};

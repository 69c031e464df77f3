/*
 * Plays the server's part for three items with consecutive ids whose use costs coins and gives as
 * much experience. Uses are added up by item in the role's state, and the counts go to the client
 * after a use and on a new day.
 */
#include "config/item_tables.h"
#include "features/activities/activities_practice.h"
#include "items/items_practice.h"
#include "player/money_practice.h"
#include "player/player_practice.h"
#include "support/practice_server.h"

// Beads give experience for coins, and are counted by the day.
namespace {
constexpr int32_t kFirst = 47100006, kKinds = 3;

struct PracticeBeads {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    std::map<int32_t, int32_t> used;  // by item
};

void Tell(PracticeLink& link) {
    std::map<int32_t, int32_t>& used = link.role->Of<PracticeBeads>().used;
    // Indexing the map adds a zero for a bead not used yet, so the three counts are sent together
    // each time.
    TellOfRole(link, {{7, used[kFirst]}, {8, used[kFirst + 1]}, {9, used[kFirst + 2]}});
}

const PracticeUse kBeads{[](const ItemDef& def) { return def.m_id >= kFirst && def.m_id < kFirst + kKinds; },
                         [](PracticeLink& link, const PracticeUse::Used& used) {
                             link.role->Of<PracticeBeads>().used[used.def.m_id] += used.count;
                             GiveExperience(link, int64_t{used.def.m_param3} * used.count);
                             Tell(link);
                         },
                         [](PracticeLink& link, const PracticeUse::Used& used) {
                             // Pay gives false when it fails, so true here means a refusal. The
                             // product is widened first to keep it from overflowing 32 bits.
                             return !Pay(link, PriceType::Coin, int64_t{used.def.m_param3} * used.count);
                         }};
const PracticeNewDay kNewDay{[](PracticeLink& link, bool) { Tell(link); }};
}  // namespace

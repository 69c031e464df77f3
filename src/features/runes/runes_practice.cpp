/*
 * Plays the server for runes in practice. Each role's runes are made on first use by RunesOf and
 * then shared by the answers and by WorthOf, so an upgrade shows in the next list and in the
 * role's attributes. Costs and bonuses come from RuneStoneManager, which keeps both sides to the
 * same reckoning. The objects at the end tie these functions to their commands and to the role's
 * worth.
 */
#include "config/codes.h"
#include "config/gem_tables.h"
#include "features/runes/rune_stone_manager.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/rune.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Four slots of five runes. Of the attack runes a role has that of its class.
namespace {
// By slot, then by type, the id of the row that the rune has reached.
struct PracticeRunes {
    std::map<int32_t, std::map<int32_t, int32_t>> bySlot;
    bool isNew = true;
};
PracticeRunes& RunesOf(PracticeRole& role) {
    PracticeRunes& runes = role.Of<PracticeRunes>();
    // The exchange clears isNew in the first call, so the runes are filled once and later upgrades
    // aren't overwritten.
    if (!std::exchange(runes.isNew, false)) return runes;
    constexpr int32_t kSlots = 4, kEachKind = 1000;
    const int32_t kinds[] = {1, 2, 3, 3 + role.career, 7};
    for (int32_t slot = 1; slot <= kSlots; ++slot) {
        for (int32_t type = 1; type <= 5; ++type) {
            // For a rich role slot 1 gets 12 - 3 + 1 = 10 for type 1 and 9 for type 2. In slot 4
            // type 2 would come to 0 and is lifted to 1.
            const int32_t level = role.isRich ? std::max(12 - slot * 3 + type % 2, 1) : 1;
            // A row id is the kind times 1000 plus the level: kind 3 at level 9 is 3009.
            runes.bySlot[slot][type] = kinds[type - 1] * kEachKind + level;
        }
    }
    if (role.isRich) runes.bySlot[1][5] = kinds[4] * kEachKind + 20;  // at its end
    return runes;
}

bool IsOpen(PracticeRole& role, const Soul_unlockDef& slot) {
    return role.level >= slot.m_level && RebirthOf(role).level >= slot.m_zhuansheng;
}

void TellAll(PracticeLink& link, const c2gs_get_all_runes&) {
    if (!link.role) return;
    gs2c_get_all_runes reply;
    for (const auto& [slot, runes] : RunesOf(*link.role).bySlot) {
        runes_slot_info& info = *reply.add_runes();
        info.set_slot(slot);
        for (const auto& [type, id] : runes) {
            rune_info& rune = *info.add_data();
            rune.set_type(type);
            rune.set_runeid(id);
        }
    }
    link.Send(reply);
}

void Upgrade(PracticeLink& link, const c2gs_upgrade_rune& request) {
    enum : int32_t { kDone, kNoSuperior, kNoNormal, kNoCoins, kClosed, kHighest = 6 };
    if (!link.role) return;
    // A reference, so that the new row assigned below lands in the role's own runes.
    int32_t& id = RunesOf(*link.role).bySlot[request.slot()][request.type()];
    const Soul_infoDef* rune = Soul_infoDefManager::instance().GetDataByID(id);
    const Soul_unlockDef* slot = Soul_unlockDefManager::instance().GetDataByID(request.slot());
    // An unknown rune gets an empty cost, which is never used, because work answers kClosed first.
    const StepCost cost = rune ? RuneStoneManager::CostOf(*rune) : StepCost();
    const auto lacks = [&](int32_t item, Currency_Type money) {
        return MoneyOf(*link.role, money) < cost.NumberOf(item);
    };
    const auto work = [&]() -> int32_t {
        if (!rune || !slot || !IsOpen(*link.role, *slot)) return kClosed;
        if (rune->m_next_id == 0) return kHighest;
        // Each essence is tested on its own to give its own code; whatever Pay still refuses after
        // that is answered as a lack of coins.
        if (lacks(RuneStoneManager::kSuperiorEssence, Currency_Type::SuperiorEssence)) return kNoSuperior;
        if (lacks(RuneStoneManager::kNormalEssence, Currency_Type::NormalEssence)) return kNoNormal;
        return Pay(link, cost) ? kDone : kNoCoins;
    };
    gs2c_upgrade_rune reply;
    reply.set_errorcode(work());
    // The row moves on only once Pay has succeeded. The rune can't be null here, since work gives
    // kDone only with one.
    if (reply.errorcode() == kDone) id = rune->m_next_id;
    link.Send(reply);
    TellFight(link);
}

AttributeValues WorthOf(PracticeRole& role) {
    AttributeValues sum;
    const auto add = [&](const AttributeValues& values) {
        for (const auto& [attribute, value] : values) sum[attribute] += value;
    };
    for (const auto& [id, runes] : RunesOf(role).bySlot) {
        const Soul_unlockDef* slot = Soul_unlockDefManager::instance().GetDataByID(id);
        // A closed slot adds neither its runes nor its bonuses.
        if (!slot || !IsOpen(role, *slot)) continue;
        int32_t lowest = std::numeric_limits<int32_t>::max();
        for (const auto& [type, row] : runes) {
            const Soul_infoDef* rune = Soul_infoDefManager::instance().GetDataByID(row);
            // A rune without a row counts as level 0 and so holds back every bonus above that.
            lowest = std::min(lowest, rune ? rune->m_level : 0);
            if (rune) add(AttributesOf(*rune));
        }
        for (const auto& [level, gives] : RuneStoneManager::BonusesOf(*slot, role.career)) {
            // Bonuses add up: with levels 10, 9, 10, 9 and 20 the lowest is 9, and each bonus for
            // level 9 or below is given.
            if (lowest >= level) add(gives);
        }
    }
    return sum;
}

const PracticeWorth kWorth{&WorthOf};
const PracticeAnswers kRunes{
    {GameCode::cmd_c2gs_get_all_runes, TellAll},
    {GameCode::cmd_c2gs_upgrade_rune, Upgrade},
};
}  // namespace

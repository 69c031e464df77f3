/*
 * Plays the server's part for missed runs, for one role at a time. One answer tells how many runs
 * were done and what was fetched; the other takes payment, gives the awards and remembers the ids.
 * Both count finished runs through DoneOf, so the price charged agrees with the runs that were
 * told.
 */
#include "config/activity_tables.h"
#include "config/codes.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/welfare.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Yesterday the role did the first half of it.
namespace {
// Lasts for the day, so what was fetched can be had again on the next one.
struct PracticeMissed {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    std::set<int32_t> fetched;
};
// Even ids have nothing done. Odd ids have half, rounded down: of 5 runs 2 are done and 3 are left
// to buy.
int32_t DoneOf(const Back_rewardDef& def) { return def.m_id % 2 == 0 ? 0 : def.m_times / 2; }

void Tell(PracticeLink& link, const c2gs_back_reward_infos&) {
    if (!link.role) return;
    gs2c_back_reward_infos all;
    for (const Back_rewardDef& def : Back_rewardDefManager::instance().data()) {
        back_reward& each = *all.add_back_reward_infos();
        each.set_id(def.m_id);
        each.set_finish_count(DoneOf(def));
        // The bool becomes 0 or 1, which the client reads as None or Have.
        each.set_state(link.role->Of<PracticeMissed>().fetched.contains(def.m_id));
    }
    link.Send(all);
}

void Fetch(PracticeLink& link, const c2gs_back_reward_get& request) {
    // Two sets of numbers share this enum: the first five are result codes, the last three are
    // kinds of request.
    enum : int32_t { kDone, kCannot, kHas, kNoBindGold, kNoGold, kOne = 1, kOneHalf = 3, kAllHalf };
    if (!link.role) return;
    auto& fetched = link.role->Of<PracticeMissed>().fetched;
    const bool isHalf = request.type() == kOneHalf || request.type() == kAllHalf;
    const bool isOne = request.type() == kOne || request.type() == kOneHalf;
    std::vector<const Back_rewardDef*> wanted;
    int32_t price = 0;
    for (const Back_rewardDef& def : Back_rewardDefManager::instance().data()) {
        // The id matters only for single requests; what was fetched is left out in either case.
        if ((isOne && def.m_id != request.id()) || fetched.contains(def.m_id)) continue;
        wanted.push_back(&def);
        price += (def.m_times - DoneOf(def)) * (isHalf ? def.m_cost_treasure_bind : def.m_cost_treasure);
    }
    gs2c_back_reward_get reply;
    // An empty list is answered before Pay is reached, so nothing is charged when nothing is
    // wanted.
    reply.set_ret_code(wanted.empty()                                                     ? kHas
                       : Pay(link, isHalf ? PriceType::BindGold : PriceType::Gold, price) ? kDone
                       : isHalf                                                           ? kNoBindGold
                                                                                          : kNoGold);
    for (const Back_rewardDef* def : wanted) {
        if (reply.ret_code() != kDone) break;
        fetched.insert(def->m_id);
        const int32_t times = def->m_times - DoneOf(*def);
        // Widened before the multiplication, so that a large award times the runs doesn't overflow
        // 32 bits.
        GiveExperience(link, int64_t{def->m_rewardexp} * times);
        for (const auto& pair : TableHelper::GetListIntArray(def->m_rewards))
            GiveRewards(link, Format("{0},{1},1", pair[0], pair[1] * times));
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_back_reward_infos, Tell},
    {GameCode::cmd_c2gs_back_reward_get, Fetch},
};
}  // namespace

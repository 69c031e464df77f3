/*
 * Plays the server's side of the guild's purgatory: it answers the info and promote requests and
 * runs the waves tick by tick while the player is on a purgatory map. The progress sits in the
 * role's PracticePurgatory. Strengthen raises its strength, Call weakens a wave's monsters by it
 * and lists them as foes, Bury strikes out the dead, and Tick rewards a beaten wave and calls the
 * next once no foe is left.
 */
#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "features/dungeons/dungeons_practice.h"
#include "features/guild_boss/purgatory.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/guild_activity.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The guild's purgatory, wave after wave. Who has paid for strength meets weaker monsters.
namespace {
struct PracticePurgatory {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    int32_t strength = 0;       // purchases for the next run, or this one
    int32_t wave = 0;           // 0 for who is elsewhere
    float seconds = 0;          // since the first one
    std::vector<int64_t> foes;  // that stand
};

void Tell(PracticeLink& link, const c2gs_league_guild_purgatory_info& request) {
    if (!link.role) return;
    gs2c_league_guild_purgatory_info reply;
    reply.set_purgatory_count(EntriesLeft(link, request.copy_id()));
    reply.set_promote_num(link.role->Of<PracticePurgatory>().strength);
    link.Send(reply);
}

void Strengthen(PracticeLink& link, const c2gs_league_guild_purgatory_promote&) {
    enum : int32_t { kBought, kRefused };
    if (!link.role) return;
    int32_t& strength = link.role->Of<PracticePurgatory>().strength;
    const int32_t cost = GuildPurgatoryManager::GetSpend(strength + 1).cost;
    // The cost is checked before Pay, so a step with no price is refused and cannot be had for
    // nothing.
    const bool isBought = cost > 0 && Pay(link, Currency_Type::Shoe_Type, cost);
    strength += isBought;
    gs2c_league_guild_purgatory_promote reply;
    reply.set_ret_code(isBought ? kBought : kRefused);
    link.Send(reply);
}

// In a circle.
void Call(PracticeLink& link, PracticePurgatory& run, const Guild_purgatoryDef& wave) {
    constexpr Vector3 kMiddle{30, 0, 24.5f}, kRadius{0, 0, 3};
    constexpr float kApart = 30;  // degrees
    const int32_t bonus = GuildPurgatoryManager::GetSpend(run.strength).plus;
    for (const auto& group : TableHelper::GetListIntArray(wave.m_monster)) {
        for (int32_t i = 0; i < group[1]; ++i) {
            // The foes called so far give the angle: the first stands at 0 degrees, the fourth at
            // 90, and twelve fill the circle.
            const Quaternion turn = Quaternion::AngleAxis(kApart * static_cast<float>(run.foes.size()), {0, 1, 0});
            PracticeUnit& foe = PracticeTravel::Put(link, group[0], kMiddle + turn * kRadius);
            // Strength cuts the foe's life and not its blows. With a bonus of 25, 1000 becomes
            // 1000 * 100 / 125 = 800.
            foe.hp = foe.hp * 100 / (100 + bonus);
            run.foes.push_back(foe.id);
        }
    }
    gs2c_league_guild_purgatory_copy_wave news;
    news.set_wave(wave.m_id);
    news.set_type(1);
    link.Send(news);
}

void Bury(PracticeLink& link, std::vector<int64_t>& foes) {
    constexpr float kForGood = 1e6f;
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        // std::erase tells whether the dead one was on the list, so the long return is set once
        // for each foe of the wave. Other dead units keep their own time.
        if (unit.IsDead() && std::erase(foes, unit.id) != 0) unit.returns = kForGood;
    }
}

void Tick(PracticeLink& link, float seconds) {
    auto& run = link.role->Of<PracticePurgatory>();
    const MapDef* map = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    if (!map || static_cast<Map_Type>(map->m_type) != Map_Type::GuildPurgatory) {
        // Only a run that has begun is wiped. Strength bought beforehand, while wave is still 0,
        // must last until the player enters.
        if (run.wave > 0) run = {};
        return;
    }
    run.seconds += seconds;
    Bury(link, run.foes);
    // Beating the last wave leaves wave at maxWave() + 1, and this check then keeps later ticks
    // from giving the final award again.
    if (!run.foes.empty() || run.wave > GuildPurgatoryManager::maxWave()) return;
    if (const Guild_purgatoryDef* beaten = GuildPurgatoryManager::Get(run.wave)) {
        GiveRewards(link, beaten->m_items);
        GiveRewards(link, beaten->m_award);
    }
    // The step comes after the rewards, which belong to the old number: beating wave 3 pays for
    // row 3, then calls row 4. With no further row, the run is won.
    if (const Guild_purgatoryDef* next = GuildPurgatoryManager::Get(++run.wave)) return Call(link, run, *next);
    const auto* special = GuildPurgatoryManager::GetSpecialAwardWithEndTime(static_cast<int32_t>(run.seconds));
    if (special) GiveRewards(link, special->m_specialReward);
    gs2c_league_guild_purgatory_copy_award won;
    won.set_type(1);
    link.Send(won);
}

const PracticeTick kTick{&Tick};
const PracticeAnswers kPurgatory{
    {GameCode::cmd_c2gs_league_guild_purgatory_info, Tell},
    {GameCode::cmd_c2gs_league_guild_purgatory_promote, Strengthen},
};
}  // namespace

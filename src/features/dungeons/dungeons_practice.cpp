/*
 * Plays the server's part for dungeons in practice. A visit goes through Invite, which checks and
 * charges and then stores a PracticeRun on the role, through Enter, which completes the travel and
 * counts the entry, and through Tick, which notes the dead, decides the victory and runs the
 * clock. Winning gives nothing by itself: the reward comes from ClaimTwice, or from Leave once the
 * run is closed. All state hangs on the role rather than on the link, so a run outlasts a lost
 * connection. Entries can also be bought, or used up at once without any run.
 */
#include "features/dungeons/dungeons_practice.h"

#include "combat/fight_practice.h"
#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/tower/tower_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/boss.pb.h"
#include "proto/chat.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/scene.pb.h"
#include "proto/tower.pb.h"
#include "proto/transmigrate.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Dungeons: entries and their price, the way in, what falls there, the time, the reward on the way out; finishing one
// at once; and the experience that the guarded goddess keeps.
namespace {
constexpr int32_t kBoundGold = 80000011;

struct PracticeEntries {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    // A key that was never used counts as zero, because operator[] creates it on first reading.
    std::map<int32_t, int32_t> made, bought;  // by what they are counted for
};
struct PracticeDungeons {
    // In seconds, as PracticeServer::Now() / 1000, while m_refresh_time in the table is in
    // milliseconds.
    std::map<int32_t, int64_t> fell;  // bosses of one's own, by map
    // A negative value marks a role that Welcome hasn't furnished yet. Claiming sets it to 0, not
    // back to -1, so the first gifts aren't handed out again.
    int64_t kept = -1;                // experience, by the goddess
};
// The dungeon that the role is in.
struct PracticeRun {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    // Null means that there is no run. This field and the next must stay first, since Invite fills
    // them by position.
    const Copy_infoDef* dungeon = nullptr;
    float left = 0;                     // seconds
    // The row is kept as it was at death, so that kills can still be counted when the unit itself
    // is gone from the map.
    std::map<int64_t, int32_t> fallen;  // units, with their rows: others come in their place
    // Enter sets isThere, and until then Tick leaves the run alone. isWon implies that dungeon is
    // set. isPaid keeps Leave from giving a reward that ClaimTwice has already given.
    bool isThere = false, isWon = false, isPaid = false;
    int64_t visit = 0;
};
PracticeEntries& EntriesOf(PracticeLink& link) { return link.role->Of<PracticeEntries>(); }
PracticeDungeons& DungeonsOf(PracticeLink& link) { return link.role->Of<PracticeDungeons>(); }

bool IsOfKind(const Copy_infoDef& dungeon, Map_Type kind) {
    const MapDef* map = MapDefManager::instance().GetDataByID(dungeon.m_mapID);
    return map && static_cast<Map_Type>(map->m_type) == kind;
}
bool IsCounted(const Copy_infoDef& dungeon) {
    return dungeon.m_type == 1 || IsOfKind(dungeon, Map_Type::GuildPurgatory);
}
// Some dungeons share their entries.
int32_t CountedFor(const Copy_infoDef& dungeon) { return dungeon.m_cd_Id != 0 ? dungeon.m_cd_Id : dungeon.m_id; }
// With 2 free entries, 1 bought and 3 made, 2 + 1 - 3 leaves 0.
int32_t Left(PracticeLink& link, const Copy_infoDef& dungeon) {
    PracticeEntries& entries = EntriesOf(link);
    const int32_t key = CountedFor(dungeon);
    return dungeon.m_free_cd + entries.bought[key] - entries.made[key];
}

// The id sent is the shared key, not the dungeon's own id, so one message speaks for the whole
// group.
void FillEntries(PracticeLink& link, const Copy_infoDef& dungeon, player_copy_cd_info& info) {
    PracticeEntries& entries = EntriesOf(link);
    info.set_copy_id(CountedFor(dungeon));
    info.set_enter_cnt(entries.made[CountedFor(dungeon)]);
    info.set_remain_cnt(Left(link, dungeon));
    info.set_bought_cd_cnt(entries.bought[CountedFor(dungeon)]);
}
void TellEntries(PracticeLink& link, const Copy_infoDef& dungeon) {
    gs2c_updat_player_copy_cd_info entries;
    FillEntries(link, dungeon, *entries.mutable_copy_cd_info());
    link.Send(entries);
}
void TellBosses(PracticeLink& link) {
    gs2c_get_privateboss_cd times;
    // What is sent is the moment of the fall, not the rest that remains.
    for (const auto& [map, fell] : DungeonsOf(link).fell) {
        privateboss_cd& each = *times.add_cd_list();
        each.set_mapid(map);
        each.set_time(fell);
    }
    link.Send(times);
}
void TellKept(PracticeLink& link) {
    gs2c_guard_exp kept;
    kept.set_exp(DungeonsOf(link).kept);
    link.Send(kept);
}

void TellAllEntries(PracticeLink& link) {
    gs2c_all_copy_cd_info all;
    for (const Copy_infoDef& dungeon : Copy_infoDefManager::instance().data()) {
        if (dungeon.m_type == 1) FillEntries(link, dungeon, *all.add_copy_cd_infos());
    }
    link.Send(all);
}

void Welcome(PracticeLink& link) {
    constexpr int64_t kOfRich = 36000, kAgo = 4 * 60;
    auto& dungeons = DungeonsOf(link);
    // Welcome also runs after a change of day, but this part only works the first time, while kept
    // is still negative.
    if (dungeons.kept < 0) {
        dungeons.kept = link.role->isRich ? kOfRich : 0;
        for (const Copy_infoDef& dungeon : Copy_infoDefManager::instance().data()) {
            if (!link.role->isRich || !IsOfKind(dungeon, Map_Type::PersonBoss)) continue;
            // A rich role starts with these bosses beaten four minutes ago and one entry used.
            // With an m_refresh_time of 600000, such a boss would be back in 600 - 240 = 360
            // seconds.
            dungeons.fell[dungeon.m_mapID] = PracticeServer::Now() / 1000 - kAgo;
            EntriesOf(link).made[dungeon.m_id] = 1;
        }
    }
    TellAllEntries(link);
    TellKept(link);
}

// Whoever leaves takes what a won dungeon gives.
void Leave(PracticeLink& link) {
    // Called by Tick when the role is found on another map, and by Invite before a new run
    // replaces this one. Clearing the run comes last: the reward needs its dungeon, and the
    // cleared isWon and isThere keep a second call or a later Tick from acting on it again.
    PracticeRun& run = link.role->Of<PracticeRun>();
    if (run.dungeon && FighterOf(*link.role).hp == 0) ReviveRole(link);
    if (run.isWon && !run.isPaid) GiveRewards(link, run.dungeon->m_items, 1);
    run = {};
}

// ---- In

void Invite(PracticeLink& link, const c2gs_pre_enter_copy_map& request) {
    if (!link.role) return;
    gs2c_pre_enter_copy_map reply;
    // This stays the answer unless every check below passes, so a refusal is told as well.
    reply.set_ret(0);
    const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(request.copy_id());
    const MapDef* map = dungeon ? MapDefManager::instance().GetDataByID(dungeon->m_mapID) : nullptr;
    const bool isCounted = dungeon && IsCounted(*dungeon);
    const auto isBack = [&] {
        const auto& fell = DungeonsOf(link).fell;
        const auto found = fell.find(dungeon->m_mapID);
        // A boss that never fell is there. One that fell at second 1000 with an m_refresh_time of
        // 600000 is there again from second 1600.
        return found == fell.end() || found->second + dungeon->m_refresh_time / 1000 <= PracticeServer::Now() / 1000;
    };
    // This takes the items, it doesn't just look. A cost with fewer than two numbers is free.
    const auto pays = [&] {
        const std::vector<int32_t> cost = TableHelper::GetIntArray(dungeon->m_cost, ",");
        return cost.size() < 2 || PayItems(link, cost[0], cost[1]);
    };
    // The order matters: pays() stands last, so nothing is taken when the level, the entries or
    // the boss already forbid the way in. Dungeons that aren't counted skip entries, rest and
    // price alike.
    if (map && link.role->level >= dungeon->m_enterLevel &&
        (!isCounted || (Left(link, *dungeon) > 0 && isBack() && pays()))) {
        // The map's Y is the depth of the scene, so it goes into the third coordinate.
        const Vector3 place{static_cast<float>(map->m_bornX), 0, static_cast<float>(map->m_bornY)};
        PracticeTravel::Prepare(link, map->m_id, place);
        // The old run has to be paid and cleared before the new one is written over it. A duration
        // of 600000 becomes 600 seconds, and isThere stays false until Enter.
        Leave(link);
        link.role->Of<PracticeRun>() = {dungeon, static_cast<float>(dungeon->m_duration) / 1000};
        reply.set_ret(1);
        reply.set_copy_id(dungeon->m_id);
        PracticeTravel::SetPlace(reply, place);
    }
    link.Send(reply);
}

// Several dungeons take place on one map: who isn't asked for there gives way to the dungeon's own boss, whom the map
// doesn't have.
void Cast(PracticeLink& link) {
    const Copy_infoDef* dungeon = link.role->Of<PracticeRun>().dungeon;
    const auto targets = TableHelper::GetListIntArray(dungeon ? dungeon->m_boss_id : "");
    auto& units = PracticeTravel::Units(link);
    // Looks for the first target whose row no unit on the map has. With targets 501 and 502 and
    // units of rows 501, 600 and 700, that is 502, and both 600 and 700 are recast as 502.
    const auto own = std::ranges::find_if(targets, [&](const auto& target) {
        return std::ranges::find(units, target[0], &PracticeUnit::row) == units.end();
    });
    const auto* boss = MonsterPropertyDefManager::instance().GetDataByID(own == targets.end() ? 0 : (*own)[0]);
    if (!boss) return;
    for (PracticeUnit& unit : units) {
        if (std::ranges::any_of(targets, [&](const auto& target) { return target[0] == unit.row; })) continue;
        unit.row = boss->m_id;
        // The health must follow the row, or the boss would keep that of the unit it replaces.
        unit.hp = boss->m_hp;
    }
}

void Enter(PracticeLink& link, const c2gs_enter_copy_map&) {
    if (!link.role) return;
    // Cast is handed over so that the units are changed as part of the travel. The result is false
    // when the role was already let in, and then the entry below isn't counted twice.
    const bool isNew = PracticeTravel::Go(link, Cast);
    PracticeRun& run = link.role->Of<PracticeRun>();
    // Travel to ordinary maps passes here too and has no run to update.
    if (!run.dungeon) return;
    run.isThere = true;
    if (IsCounted(*run.dungeon)) {
        EntriesOf(link).made[CountedFor(*run.dungeon)] += isNew;
        TellEntries(link, *run.dungeon);
    }
    if (!IsOfKind(*run.dungeon, Map_Type::Dreamland_Map)) return;
    gs2c_copy_left_time time;
    time.set_copy_id(run.dungeon->m_id);
    time.set_time(static_cast<int32_t>(run.left));
    link.Send(time);
}

// ---- There

constexpr int32_t kAll = 0;

// Tells those of one row, or all. True once all is done that the dungeon asks for.
bool CountKills(PracticeLink& link, const PracticeRun& run, int32_t row) {
    bool isWon = true;
    int32_t place = -1;
    for (const auto& target : TableHelper::GetListIntArray(run.dungeon->m_boss_id)) {
        // Raised before the check of the size, so that the number sent remains the position in the
        // table's list even when an entry is skipped.
        ++place;
        if (target.size() != 2) continue;
        const auto count = static_cast<int32_t>(
            std::ranges::count_if(run.fallen, [&](const auto& unit) { return unit.second == target[0]; }));
        // Judged before the filter by row: victory depends on every target, while only the
        // matching ones are told. With 16 asked for and 15 fallen this fails, and with 17 fallen
        // it holds but 16 is told.
        isWon &= count >= target[1];
        if (row != kAll && target[0] != row) continue;
        gs2c_copy_monster_count kills;
        kills.set_type(place);
        kills.set_count(std::min(count, target[1]));
        link.Send(kills);
    }
    // An empty list of targets can't be won by killing.
    return isWon && place >= 0;
}

// Tick calls this once per run, guarded by isWon. Only a personal boss with a rest time has its
// fall noted, which is what Invite later checks.
void Win(PracticeLink& link, PracticeRun& run) {
    run.isWon = true;
    link.Send(gs2c_copy_complete());
    PracticeDeed::Tell(PracticeDeed::Dungeon, link, run.dungeon->m_id, 1);
    if (IsOfKind(*run.dungeon, Map_Type::Tower)) ClearTowerFloor(link, run.dungeon->m_id);
    // The time is known by the map, which is also the lair of bosses who don't rest.
    if (!IsOfKind(*run.dungeon, Map_Type::PersonBoss) || run.dungeon->m_refresh_time == 0) return;
    DungeonsOf(link).fell[run.dungeon->m_mapID] = PracticeServer::Now() / 1000;
    TellBosses(link);
}

void TellLost(PracticeLink& link) {
    constexpr int32_t kInDialog = 5;
    gs2c_chat_system notice;
    notice.set_display_type(kInDialog);
    // Says that the time is up and the run wasn't finished.
    notice.add_args()->set_common_str("时间到了，这一趟没能打完。");
    link.Send(notice);
}

void Tick(PracticeLink& link, float seconds) {
    PracticeRun& run = link.role->Of<PracticeRun>();
    if (!run.isThere) return;
    const bool isTower = IsOfKind(*run.dungeon, Map_Type::Tower);
    // Being on another map is what closes a run, whether the role walked out or was led out. It
    // returns before the units are read, since those now belong to the other map.
    if (PracticeTravel::Map(link) != run.dungeon->m_mapID) {
        // A dungeon without a time limit has left at 0 from the start, so the duration is needed
        // to tell a run that timed out from one left early.
        const bool isOver = run.dungeon->m_duration > 0 && run.left <= 0;
        if (isOver && !run.isWon && !isTower && !run.dungeon->m_boss_id.empty()) TellLost(link);
        return Leave(link);
    }
    // Whoever comes back on another link may have missed it.
    if (const int64_t visit = PracticeTravel::Visit(link); std::exchange(run.visit, visit) != visit) {
        CountKills(link, run, kAll);
        if (run.isWon && !isTower) link.Send(gs2c_copy_complete());  // the tower is asked for it
    }
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        // emplace refuses an id that is already there, so a unit lying dead over many ticks counts
        // once. IsDead must be asked first, or the living would be entered too.
        if (!unit.IsDead() || !run.fallen.emplace(unit.id, unit.row).second) continue;
        // CountKills stands first because it also sends the counts. The other way round, kills
        // after the victory would no longer be told.
        if (CountKills(link, run, unit.row) && !run.isWon) Win(link, run);
    }
    // Leaves exactly one tick of time, so the next line brings it to 0 and the failure is told
    // now. Asking for left > 0 keeps that from repeating on later ticks.
    if (isTower && !run.isWon && run.left > 0 && FighterOf(*link.role).hp == 0) run.left = seconds;  // has lost
    // Passes only on the tick in which the time runs out, as when 0.05 - 0.1 gives -0.05. Later
    // ticks, and dungeons without a limit, return at the first test.
    if (run.left <= 0 || (run.left -= seconds) > 0) return;
    if (isTower && !run.isWon) return link.Send(gs2c_tower_fail());
    // The reward isn't given here. A later tick sees the other map and calls Leave.
    PracticeTravel::LeadOut(link);
}

void ClaimTwice(PracticeLink& link, const c2gs_get_single_boss_award&) {
    if (!link.role) return;
    PracticeRun& run = link.role->Of<PracticeRun>();
    // Pay comes last, so no gold is taken when there is nothing to double. The test of isWon also
    // guards the use of run.dungeon.
    if (!run.isWon || run.isPaid || !Pay(link, PriceType::Gold, run.dungeon->m_double_reward_cost)) return;
    run.isPaid = true;
    GiveRewards(link, run.dungeon->m_items, 2);
}

// ---- Without going there

void BuyEntry(PracticeLink& link, const c2gs_buy_copy_map_cd& request) {
    constexpr int32_t kTicket = 20000203;
    const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(request.copy_id());
    if (!link.role || !dungeon) return;
    int32_t& bought = EntriesOf(link).bought[CountedFor(*dungeon)];
    const auto prices = TableHelper::GetListIntArray(dungeon->m_buy_price);
    // The number already bought is the index of the next price, so the first purchase costs
    // prices[0].
    const auto next = static_cast<std::size_t>(bought);
    // A ticket is tried first, and gold only without one. After one purchase a second price of 50
    // with kBoundGold takes 50 bound gold. Past the end of the list only tickets help. A ticket
    // also raises bought, and so moves the next gold price on by one.
    const bool isPaid =
        PayItems(link, kTicket, 1) ||
        (next < prices.size() && prices[next].size() == 2 &&
         Pay(link, prices[next][1] == kBoundGold ? PriceType::BindGold : PriceType::Gold, prices[next][0]));
    gs2c_buy_copy_map_cd reply;
    // Zero means success here, unlike in Invite, where 1 does.
    reply.set_ret_code(!isPaid);
    link.Send(reply);
    if (!isPaid) return;
    ++bought;
    TellEntries(link, *dungeon);
}

void FinishAtOnce(PracticeLink& link, const c2gs_onekey_finish_single_copy& request) {
    enum : int32_t { kDone = 1, kRefused, kNoCharm };
    constexpr int32_t kTwice = 2;
    if (!link.role) return;
    const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(request.copy_id());
    const std::vector<int32_t> charm = TableHelper::GetIntArray(dungeon ? dungeon->m_fuzi : "", ",");
    gs2c_onekey_finish_single_copy reply;
    reply.set_code(kRefused);
    // Two numbers can only come from a dungeon that was found, so it may be dereferenced from here
    // on.
    if (charm.size() == 2 && Left(link, *dungeon) > 0) {
        const bool isPaid = PayItems(link, charm[0], charm[1]);
        reply.set_code(isPaid ? kDone : kNoCharm);
        if (isPaid) {
            // There is no run here, so neither Tick nor Leave takes part: the entry, the deed and
            // the reward are all settled on the spot.
            ++EntriesOf(link).made[CountedFor(*dungeon)];
            PracticeDeed::Tell(PracticeDeed::Dungeon, link, dungeon->m_id, 1);
            GiveRewards(link, dungeon->m_items, request.type() == kTwice ? 2 : 1);
            TellEntries(link, *dungeon);
        }
    }
    link.Send(reply);
}

void ClaimKept(PracticeLink& link, const c2gs_receive_guard_exp& request) {
    if (!link.role) return;
    const auto ways = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::GuardExpCost);
    // Type 1, and anything below it, becomes way 0, the plain claim. Type 2 becomes way 1 and
    // reads ways[0], which is why way may equal ways.size() but not exceed it.
    const auto way = static_cast<std::size_t>(std::max(request.type(), 1)) - 1;
    if (way > ways.size()) return;
    // exchange empties the store in the same step, so a second claim gives nothing. With 36000
    // kept and a factor of 2, the role gets 72000.
    GiveExperience(link, std::exchange(DungeonsOf(link).kept, 0) * (way == 0 ? 1 : ways[way - 1][0]));
    TellKept(link);
}

const PracticeWelcome kWelcome{4, Welcome};
const PracticeNewDay kNewEntries{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    EntriesOf(link).made.clear();
    EntriesOf(link).bought.clear();
    // Sends the fresh counts. A role that was welcomed before has kept at 0 or more, so the
    // entries just cleared aren't marked as used again.
    Welcome(link);
}};
const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_pre_enter_copy_map, Invite},
    {GameCode::cmd_c2gs_enter_copy_map, Enter},
    {GameCode::cmd_c2gs_get_single_boss_award, ClaimTwice},
    {GameCode::cmd_c2gs_buy_copy_map_cd, BuyEntry},
    {GameCode::cmd_c2gs_get_privateboss_cd,
     [](PracticeLink& link, const c2gs_get_privateboss_cd&) {
         if (link.role) TellBosses(link);
     }},
    {GameCode::cmd_c2gs_onekey_finish_single_copy, FinishAtOnce},
    {GameCode::cmd_c2gs_receive_guard_exp, ClaimKept},
};
}  // namespace

// The id must be in the table, since its row is dereferenced.
int32_t EntriesLeft(PracticeLink& link, int32_t dungeon) {
    return Left(link, *Copy_infoDefManager::instance().GetDataByID(dungeon));
}

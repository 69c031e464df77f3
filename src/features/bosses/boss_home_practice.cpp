/*
 * Plays the server for the home of bosses, the ancient bosses and the elite monsters. PracticeHome
 * ties the home's part together: Sell adds to the stay that TellStatus reports and Tick uses up,
 * and Tick writes the return times that both TellInfo and TellStatus read. The other ticks put the
 * ancient boss in his place, announce falls and call a boss from time to time, while Welcome sends
 * the first state of the ancient and elite ones.
 */
#include "config/boss_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "items/items_practice.h"
#include "proto/boss.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The home of bosses, where a stay runs out, and the ancient bosses: the first one is there, the others wait for the
// fall of their followers.
namespace {
struct PracticeHome {
    std::map<int32_t, int64_t> back;  // Unix seconds, of those who fell
    float left = 0;                   // of the stay, in seconds
    int32_t bought = 0;
    int64_t day = 0;     // on which that was
    int64_t ledOut = 0;  // the visit that has ended
};
struct PracticeFalls {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    std::set<int64_t> told;
};
struct PracticeCall {
    static constexpr Lasts kLasts = Lasts::ForTheRun;
    float next = 0;
};
PracticeHome& HomeOf(PracticeLink& link) { return link.role->Of<PracticeHome>(); }
// Whole seconds, so that moments can be compared with the return times and sent as they are.
int64_t Now() { return PracticeServer::Now() / 1000; }
bool IsOn(PracticeLink& link, Map_Type kind) {
    const MapDef* map = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    return map && static_cast<Map_Type>(map->m_type) == kind;
}

void TellInfo(PracticeLink& link, const c2gs_boss_home_info&) {
    if (!link.role) return;
    gs2c_boss_home_info info;
    for (const BossHomeShowDef& def : BossHomeShowDefManager::instance().data()) {
        bosshome_time& each = *info.add_refresh_time();
        each.set_id(def.m_monster);
        // A boss who never fell gets an entry of 0 here, which lies in the past and is sent as 0,
        // alive. Without the lower bound a past return would be negative, and UpdateData ignores
        // those.
        each.set_time(static_cast<int32_t>(std::max<int64_t>(HomeOf(link).back[def.m_monster] - Now(), 0)));
    }
    link.Send(info);
}
void TellStatus(PracticeLink& link, const c2gs_boss_home_status&) {
    if (!link.role) return;
    gs2c_boss_home_status status;
    status.set_rest_time(static_cast<int32_t>(HomeOf(link).left));
    for (const BossHomeShowDef& def : BossHomeShowDefManager::instance().data()) {
        // The return time decides here as in TellInfo, so the two answers agree on who lives.
        if (HomeOf(link).back[def.m_monster] <= Now()) status.add_live_ids(def.m_monster);
    }
    link.Send(status);
}

void Sell(PracticeLink& link, const c2gs_buy_boss_home&) {
    if (!link.role) return;
    const GlobalVariableDef& settings = *GlobalVariableDefManager::instance().GetDataByID(1);
    PracticeHome& home = HomeOf(link);
    constexpr int64_t kDay = 86400;
    // The exchange stores today's number and yields the one before, so the first purchase of a new
    // day starts at 0. Second 172799 still belongs to day 1, and 172800 begins day 2.
    if (std::exchange(home.day, Now() / kDay) != Now() / kDay) home.bought = 0;
    const auto prices = Cells::Places(settings.m_bosshome_cost, ';');
    const auto next = static_cast<std::size_t>(home.bought);
    // Past the last price this is 0, which isn't a gift: the sale is refused below.
    const int64_t price = next < prices.size() ? prices[next] : 0;
    // Bound gold is used up first: a price of 80 with 50 bound takes 50 bound and 30 plain.
    const int64_t bound = std::min(MoneyOf(*link.role, PriceType::BindGold), price);
    // Plain gold is taken first because it alone can fall short, as the bound part is capped at
    // what the role has. If it fails, the bound gold isn't touched.
    const bool isPaid = price > 0 && Pay(link, PriceType::Gold, price - bound) && Pay(link, PriceType::BindGold, bound);
    if (isPaid) {
        ++home.bought;
        // Minutes become seconds and are added to the rest: 120 seconds left and 60 minutes bought
        // make 3720.
        home.left += static_cast<float>(settings.m_bosshome_per_time) * 60;
    }
    gs2c_buy_boss_home reply;
    // True becomes 0, the code that the client takes for a sale.
    reply.set_ret_code(!isPaid);
    link.Send(reply);
}

void Tick(PracticeLink& link, float seconds) {
    if (!IsOn(link, Map_Type::BossHome)) return;
    PracticeHome& home = HomeOf(link);
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        // The dead may stay in the list for many ticks. Once the return time lies ahead they are
        // passed over, so a fall is noted and told once.
        if (!unit.IsDead() || home.back[unit.row] > Now()) continue;
        home.back[unit.row] = Now() + static_cast<int64_t>(unit.returns);
        gs2c_boss_home_dead_notice notice;
        notice.set_monster_id(unit.row);
        link.Send(notice);
    }
    // The first test keeps a used-up stay from sinking further, the second takes off this tick.
    // With 0.5 left and a tick of 1 second it falls to -0.5, and he is led out.
    if (home.left > 0 && (home.left -= seconds) > 0) return;
    // This is reached at each tick until he is gone. Storing the visit's number yields the one
    // before, so LeadOut is called once for a visit.
    if (std::exchange(home.ledOut, PracticeTravel::Visit(link)) != PracticeTravel::Visit(link))
        PracticeTravel::LeadOut(link);  // also who came in without a stay
}

// ---- Ancient bosses and elite monsters

void Describe(const WorldBossoldDef& def, bool isThere, old_boss_info& info) {
    constexpr int32_t kPercent = 40;
    info.set_monster_data_id(def.m_id);
    info.set_line_id(1);
    info.set_state(isThere);
    info.set_finish_percent(isThere ? 100 : kPercent);
    info.set_mapidxid(isThere ? 1 : 2);
}
void Welcome(PracticeLink& link) {
    constexpr int32_t kAway = 2180, kForSeconds = 900;
    gs2c_all_old_boss_info all;
    for (const WorldBossoldDef& def : WorldBossoldDefManager::instance().data()) {
        // Has to be read before the new entry is added, while the size is still 0 for the first
        // boss.
        const bool isFirst = all.old_boss_infos_size() == 0;
        Describe(def, isFirst, *all.add_old_boss_infos());
    }
    link.Send(all);
    gs2c_get_essence_refresh_info elite;
    refresh_essence_boss_info& away = *elite.add_essence_boss_infos();
    away.set_monster_data_id(kAway);
    // The field carries a moment, now plus 900 seconds, and not the seconds left; TellFalls fills
    // it the same way.
    away.set_remain_time(static_cast<int32_t>(Now() + kForSeconds));
    link.Send(elite);
}

// He stands where he was announced.
void PlaceAncient(PracticeLink& link, float) {
    const auto places =
        ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::OldBossRandomRefreshPosition);
    const auto& bosses = WorldBossoldDefManager::instance().data();
    // The first place is read as map, x and z: its first number is compared with the player's map,
    // the other two become the spot on the ground.
    if (places.empty() || std::ranges::empty(bosses) || PracticeTravel::Map(link) != places[0][0]) return;
    const int32_t row = std::ranges::begin(bosses)->m_id;
    auto& units = PracticeTravel::Units(link);
    // Runs at each tick, so a unit of this row that is already in the list, even a dead one,
    // prevents a second.
    if (std::ranges::any_of(units, [&](const PracticeUnit& unit) { return unit.row == row; })) return;
    PracticeTravel::Put(link, row, {static_cast<float>(places[0][1]), 0, static_cast<float>(places[0][2])});
}

// Who falls in the open is told to all: an ancient boss waits for his followers again, an elite monster for its time.
void TellFalls(PracticeLink& link, float) {
    auto& told = link.role->Of<PracticeFalls>().told;
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        // Inserting fails for a unit already told, so one that lies dead for many ticks is
        // announced once. The unit's id is used and not its row, so two of the same kind are told
        // separately.
        if (!unit.IsDead() || !told.insert(unit.id).second) continue;
        const auto* monster = MonsterPropertyDefManager::instance().GetDataByID(unit.row);
        if (const auto* ancient = WorldBossoldDefManager::instance().GetDataByID(unit.row)) {
            gs2c_old_boss_info_update update;
            Describe(*ancient, false, *update.mutable_old_boss_info());
            link.Send(update);
        } else if (monster && static_cast<Monster_Type>(monster->m_monster_type) == Monster_Type::BTMonster) {
            gs2c_update_essence_refresh_info update;
            update.mutable_essence_boss_info()->set_monster_data_id(unit.row);
            update.mutable_essence_boss_info()->set_remain_time(
                static_cast<int32_t>(Now() + static_cast<int64_t>(unit.returns)));
            link.Send(update);
        }
    }
}

// Somebody calls a boss onto the hills, for five minutes in each hour.
void CallBoss(PracticeLink& link, float seconds) {
    constexpr int32_t kBoss = 2179, kMap = 1130, kForAll = 1, kLasts = 300;
    constexpr float kEvery = 3600, kFirst = 120;
    auto& next = link.role->Of<PracticeCall>().next;
    // For a role that isn't rich the time isn't even added up. Otherwise the first call comes
    // after 120 seconds.
    if (!link.role->isRich || (next += seconds) < kFirst) return;
    // From 120 this falls to -3480, so the next call is 3600 seconds away. Subtracting keeps what
    // a long tick went over.
    next -= kEvery;
    gs2c_call_boss_info call;
    call.set_monster_id(kBoss);
    call.set_type(kForAll);
    call.set_left_time(kLasts);
    call.set_map_data_id(kMap);
    call.set_line_id(1);
    PracticeTravel::SetPlace(call, {46.9f, 0, 25.3f});
    link.Send(call);
}

const PracticeWelcome kWelcome{22, Welcome};
const PracticeTick kHome{&Tick};
const PracticeTick kAncient{&PlaceAncient};
const PracticeTick kCall{&CallBoss};
const PracticeTick kFalls{&TellFalls};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_boss_home_info, TellInfo},
    {GameCode::cmd_c2gs_boss_home_status, TellStatus},
    {GameCode::cmd_c2gs_buy_boss_home, Sell},
};
}  // namespace

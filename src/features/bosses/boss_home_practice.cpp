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
};
PracticeHome& HomeOf(PracticeLink& link) { return link.role->Of<PracticeHome>(); }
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
        each.set_time(static_cast<int32_t>(std::max<int64_t>(HomeOf(link).back[def.m_monster] - Now(), 0)));
    }
    link.Send(info);
}
void TellStatus(PracticeLink& link, const c2gs_boss_home_status&) {
    if (!link.role) return;
    gs2c_boss_home_status status;
    status.set_rest_time(static_cast<int32_t>(HomeOf(link).left));
    for (const BossHomeShowDef& def : BossHomeShowDefManager::instance().data()) {
        if (HomeOf(link).back[def.m_monster] <= Now()) status.add_live_ids(def.m_monster);
    }
    link.Send(status);
}

void Sell(PracticeLink& link, const c2gs_buy_boss_home&) {
    if (!link.role) return;
    const GlobalVariableDef& settings = *GlobalVariableDefManager::instance().GetDataByID(1);
    PracticeHome& home = HomeOf(link);
    const auto prices = Cells::Places(settings.m_bosshome_cost, ';');
    const auto next = static_cast<std::size_t>(home.bought);
    const bool isPaid = next < prices.size() &&
                        (Pay(link, PriceType::BindGold, prices[next]) || Pay(link, PriceType::Gold, prices[next]));
    if (isPaid) {
        ++home.bought;
        home.left += static_cast<float>(settings.m_bosshome_per_time) * 60;
    }
    gs2c_buy_boss_home reply;
    reply.set_ret_code(!isPaid);
    link.Send(reply);
}

void Tick(PracticeLink& link, float seconds) {
    if (!IsOn(link, Map_Type::BossHome)) return;
    PracticeHome& home = HomeOf(link);
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (!unit.IsDead() || home.back[unit.row] > Now()) continue;
        home.back[unit.row] = Now() + static_cast<int64_t>(unit.returns);
        gs2c_boss_home_dead_notice notice;
        notice.set_monster_id(unit.row);
        link.Send(notice);
    }
    if (home.left <= 0) return;
    home.left -= seconds;
    if (home.left <= 0) PracticeTravel::LeadOut(link);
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
        const bool isFirst = all.old_boss_infos_size() == 0;
        Describe(def, isFirst, *all.add_old_boss_infos());
    }
    link.Send(all);
    gs2c_get_essence_refresh_info elite;
    refresh_essence_boss_info& away = *elite.add_essence_boss_infos();
    away.set_monster_data_id(kAway);
    away.set_remain_time(static_cast<int32_t>(Now() + kForSeconds));
    link.Send(elite);
}

// He stands where he was announced.
void PlaceAncient(PracticeLink& link, float) {
    const auto places =
        ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::OldBossRandomRefreshPosition);
    const auto& bosses = WorldBossoldDefManager::instance().data();
    if (places.empty() || std::ranges::empty(bosses) || PracticeTravel::Map(link) != places[0][0]) return;
    const int32_t row = std::ranges::begin(bosses)->m_id;
    auto& units = PracticeTravel::Units(link);
    if (std::ranges::any_of(units, [&](const PracticeUnit& unit) { return unit.row == row; })) return;
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(row);
    const Vector3 at{static_cast<float>(places[0][1]), 0, static_cast<float>(places[0][2])};
    PracticeUnit boss{link.server.NewId(), PracticeUnit::Kind::Monster, row, at, at, at};
    boss.speed = static_cast<float>(def->m_speed);
    boss.hp = def->m_hp;
    units.push_back(boss);
}

const PracticeWelcome kWelcome{22, Welcome};
const PracticeTick kHome{&Tick};
const PracticeTick kAncient{&PlaceAncient};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_boss_home_info, TellInfo},
    {GameCode::cmd_c2gs_boss_home_status, TellStatus},
    {GameCode::cmd_c2gs_buy_boss_home, Sell},
};
}  // namespace

#include "config/activity_tables.h"
#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "proto/activity_map.pb.h"
#include "proto/character.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/transmigrate.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Maps with a goal: each lasts half an hour from the role's arrival, and what falls there counts.
namespace {
constexpr int64_t kGoddess = 300000;

struct PracticeGoal {
    int64_t visit = 0;
    std::set<int64_t> fallen;
    int32_t round = -1;  // of the trial; -1 before it and after
    float untilRound = 0;
    int32_t times = 0;  // bought at the feast
};

Map_Type KindOf(PracticeLink& link) {
    const MapDef* def = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    return static_cast<Map_Type>(def ? def->m_type : 0);
}
const ActivityDef* EventOf(Activity_Type type) {
    for (const ActivityDef& def : ActivityDefManager::instance().data()) {
        if (def.m_detailType == static_cast<int32_t>(type)) return &def;
    }
    return nullptr;
}

void Open(PracticeLink& link, Activity_Type type) {
    constexpr int32_t kOpens = 1, kLasts = 1800;
    const ActivityDef* event = EventOf(type);
    if (!event) return;
    const auto now = static_cast<int32_t>(PracticeServer::Now() / 1000);
    gs2c_active_info window;
    window.set_type(kOpens);
    active_info& each = *window.add_ids();
    each.set_id(event->m_iD);
    each.set_start_time(now);
    each.set_end_time(now + kLasts);
    link.Send(window);
}

template <class Message>
void TellCount(PracticeLink& link, int32_t value) {
    Message message;
    message.set_type(1);
    message.set_value(value);
    link.Send(message);
}
template <class Message>
void TellTreasures(PracticeLink& link, int32_t found) {
    const ActivityDef* event = EventOf(Activity_Type::FamTreasure);
    const ActivityPrizeDef* prize =
        event ? ActivityPrizeDefManager::instance().GetDataByID(ReadInt(event->m_reward).value_or(0)) : nullptr;
    if (!prize) return;
    Message message;
    message.set_activity_id(event->m_iD);
    for (const std::string& cell : Split(prize->m_awardItems, ';')) {
        activity_map_award& item = *message.add_items();
        item.set_item_id(ReadInt(Split(cell, ',').front()).value_or(0));
        item.set_item_number((found + 2 - message.items_size() + 1) / 3);  // one kind after the other
    }
    link.Send(message);
}
void TellContest(PracticeLink& link, int32_t kills) {
    gs2c_contest_field_info info;
    info.set_kill_score(kills * 10);
    info.set_kill_num(kills);
    info.set_kill_rank(kills == 0 ? 0 : std::max(10 - kills, 1));
    link.Send(info);
}

void Arrive(PracticeLink& link, const PracticeGoal& goal) {
    switch (KindOf(link)) {
        case Map_Type::Feast: {
            Open(link, Activity_Type::Feast);
            gs2c_enter_map_activity feast;
            feast.set_exp(0);
            feast.set_coin(0);
            feast.set_times(goal.times);
            return link.Send(feast);
        }
        case Map_Type::KungFu: Open(link, Activity_Type::KungFu); return TellContest(link, 0);
        case Map_Type::FaBaoTrial: return Open(link, Activity_Type::FaBaoTrial);
        case Map_Type::ExorciseDemons:
            Open(link, Activity_Type::ExorciseDemons);
            return TellCount<gs2c_exp_coin_map>(link, 0);
        case Map_Type::FamTreasure:
            Open(link, Activity_Type::FamTreasure);
            return TellTreasures<gs2c_activity_map_award>(link, 0);
        default: return;
    }
}

void Fell(PracticeLink& link, const PracticeGoal& goal, const PracticeUnit& victim) {
    const auto count = static_cast<int32_t>(goal.fallen.size());
    switch (KindOf(link)) {
        case Map_Type::KungFu: return TellContest(link, count);
        case Map_Type::ExorciseDemons: return TellCount<gs2c_update_exp_coin_map>(link, count * 50);
        case Map_Type::FamTreasure: return TellTreasures<gs2c_activity_map_award_update>(link, count);
        case Map_Type::Tower: {
            // The floor's own list says which of its targets that was.
            for (const Copy_infoDef& def : Copy_infoDefManager::instance().data()) {
                if (def.m_mapID != PracticeTravel::Map(link)) continue;
                const std::vector<std::string> targets = Split(def.m_boss_id, ';');
                for (std::size_t i = 0; i < targets.size(); ++i) {
                    if (ReadInt(Split(targets[i], ',').front()) != victim.row) continue;
                    gs2c_copy_monster_count kills;
                    kills.set_type(static_cast<int32_t>(i));
                    kills.set_count(static_cast<int32_t>(
                        std::ranges::count_if(PracticeTravel::Units(link), [&](const PracticeUnit& unit) {
                            return unit.row == victim.row && goal.fallen.contains(unit.id);
                        })));
                    link.Send(kills);
                }
            }
            return;
        }
        default: return;
    }
}

// Five rounds of ten seconds; each costs the goddess some health.
void Try(PracticeLink& link, PracticeGoal& goal, float seconds) {
    constexpr int32_t kRounds = 5, kWon = 1, kHp = 6;
    constexpr float kLasts = 10;
    if (goal.round < 0 || (goal.untilRound -= seconds) > 0) return;
    goal.untilRound = kLasts;
    if (++goal.round > kRounds) {
        goal.round = -1;
        gs2c_transmigrate_result result;
        result.set_ret_code(kWon);
        return link.Send(result);
    }
    gs2c_transmigrate_progress progress;
    progress.set_round(goal.round);
    link.Send(progress);
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.row != kGoddess) continue;
        unit.hp = unit.hp * 9 / 10;
        gs2c_player_single_property_sync life;
        life.set_player_id(unit.id);
        life.set_type(kHp);
        life.set_value(unit.hp);
        link.Send(life);
    }
}

void Tick(PracticeLink& link, float seconds) {
    auto& goal = link.role->Of<PracticeGoal>();
    if (const int64_t visit = PracticeTravel::Visit(link); goal.visit != visit) {
        goal = {.visit = visit};
        Arrive(link, goal);
    }
    if (KindOf(link) == Map_Type::World_Map) return;  // nothing counts there, for hours
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (unit.IsDead() && goal.fallen.insert(unit.id).second) Fell(link, goal, unit);
    }
    Try(link, goal, seconds);
}

void Buy(PracticeLink& link, const c2gs_buy_map_exp& request) {
    constexpr int32_t kPrice = 20;
    if (!link.role) return;
    auto& goal = link.role->Of<PracticeGoal>();
    gs2c_buy_map_exp reply;
    reply.set_ret_code(goal.times != 0 || !Pay(link, PriceType::Gold, kPrice * request.times()));
    if (reply.ret_code() == 0) goal.times = request.times();
    reply.set_times(goal.times);
    link.Send(reply);
}

const PracticeTick kTick{&Tick};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_buy_map_exp, Buy},
    {GameCode::cmd_c2gs_start_to_transmigrate,
     [](PracticeLink& link, const c2gs_start_to_transmigrate&) {
         if (!link.role || KindOf(link) != Map_Type::Transmigration_Map) return;
         auto& goal = link.role->Of<PracticeGoal>();
         goal.round = 0;
         goal.untilRound = 0;
         g2cs_start_to_transmigrate reply;
         reply.set_ret_code(0);
         link.Send(reply);
     }},
};
}  // namespace

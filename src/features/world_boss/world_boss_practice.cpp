/*
 * Plays the server's part for field bosses in practice. Welcome sends the schedule and all states,
 * and Tick then keeps each role's list of absent bosses in step with the units on the map. The
 * list is the one source of truth: a boss is alive exactly when his id is not in it, and Describe
 * builds each report from that.
 */
#include "features/world_boss/world_boss_practice.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "config/map_tables.h"
#include "framework/time/date_time.h"
#include "proto/boss.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The field bosses come every four hours, beginning at ten. All live when the role first comes, but for kAway; who
// falls is back after his time.
namespace {
constexpr int32_t kHours[] = {10, 14, 18, 22};
constexpr int32_t kAway = 2132;

// Takes the first hour strictly later than now: at 14:00 sharp it gives 18:00, and from 22:00 on
// it gives 10:00 tomorrow.
int64_t NextTime() {
    const DateTime now = DateTime::FromUnixMilliseconds(PracticeServer::Now());
    for (const int32_t hour : kHours) {
        const DateTime at = now.Date().AddSeconds(hour * 3600);
        if (at > now) return at.ToUnixSeconds();
    }
    return now.Date().AddDays(1).AddSeconds(kHours[0] * 3600).ToUnixSeconds();
}

struct PracticeBosses {
    std::map<int32_t, int64_t> back{{kAway, NextTime()}};  // Unix seconds, of those who are away
};

void Describe(const PracticeBosses& bosses, int32_t id, boss_info& info) {
    const auto away = bosses.back.find(id);
    info.set_monster_data_id(id);
    info.set_line_id(1);
    info.set_state(away == bosses.back.end() ? 1 : 0);
    info.set_next_time(away == bosses.back.end() ? 0 : static_cast<int32_t>(away->second));
}
void TellChange(PracticeLink& link, int32_t id) {
    gs2c_boss_info_update update;
    Describe(link.role->Of<PracticeBosses>(), id, *update.mutable_boss_info());
    link.Send(update);
}

void Welcome(PracticeLink& link) {
    const auto& bosses = link.role->Of<PracticeBosses>();
    gs2c_get_boss_config_list times;
    gs2c_all_boss_info all;
    for (const WorldBossDef& def : WorldBossDefManager::instance().data()) {
        boss_config& each = *times.add_boss_config_list();
        each.set_monster_data_id(def.m_id);
        // Ten o'clock goes out as 36000 seconds after midnight. The hours ascend, as the manager's
        // search needs.
        for (const int32_t hour : kHours) each.add_refresh_time_list(hour * 3600);
        Describe(bosses, def.m_id, *all.add_boss_infos());
    }
    link.Send(times);
    link.Send(all);
}

void Tick(PracticeLink& link, float) {
    auto& back = link.role->Of<PracticeBosses>().back;
    const int64_t now = PracticeServer::Now() / 1000;
    // Walks over a copy, because erasing from the map being walked would invalidate the iterator.
    for (const auto& [id, time] : std::map(back)) {
        // Erased before the report, since Describe reads the same map and would still call him
        // away.
        if (time <= now && back.erase(id) != 0) TellChange(link, id);
    }
    gs2c_actor_disapearlist gone;
    for (PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (!IsWorldBoss(link, unit.row)) continue;
        if (const auto away = back.find(unit.row); away != back.end()) {
            if (unit.IsDead()) continue;
            // A living unit of an absent boss gets the seconds still left: back at 5000 with now
            // at 4400 gives 600.
            unit.returns = static_cast<float>(away->second - now);  // whoever comes here later doesn't meet him
            if (unit.isSeen) gone.add_id_list(unit.id);
        } else if (unit.IsDead()) {
            // A fresh fall: he is entered with his unit's own return time, cut to whole seconds,
            // and then reported. Later ticks find the entry and don't report the fall again.
            back[unit.row] = now + static_cast<int64_t>(unit.returns);
            TellChange(link, unit.row);
        }
    }
    if (gone.id_list_size() > 0) link.Send(gone);
}
const PracticeWelcome kWelcome{21, Welcome};
const PracticeTick kTick{&Tick};
}  // namespace

bool IsWorldBoss(PracticeLink& link, int32_t monster) {
    // Both tests are needed, as the same monster id can also stand in a dungeon, where his fall
    // must not touch the field boss.
    const MapDef* map = MapDefManager::instance().GetDataByID(PracticeTravel::Map(link));
    return map && map->m_type == static_cast<int32_t>(Map_Type::World_Map) &&
           WorldBossDefManager::instance().GetDataByID(monster);
}

#include "config/boss_tables.h"
#include "framework/time/date_time.h"
#include "proto/boss.pb.h"
#include "scene/map_practice.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The field bosses come every four hours, beginning at ten. All live when the role comes, but for those of kAway; who
// falls is back with the others.
namespace {
constexpr int32_t kHours[] = {10, 14, 18, 22};
constexpr int32_t kAway[] = {2107, 2132};

struct PracticeBosses {
    std::map<int32_t, int64_t> back;  // Unix seconds, of those who are away
};

int64_t NextTime() {
    const DateTime now = DateTime::FromUnixMilliseconds(PracticeServer::Now());
    for (const int32_t hour : kHours) {
        const DateTime at = now.Date().AddSeconds(hour * 3600);
        if (at > now) return at.ToUnixSeconds();
    }
    return now.Date().AddDays(1).AddSeconds(kHours[0] * 3600).ToUnixSeconds();
}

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
    auto& bosses = link.role->Of<PracticeBosses>();
    for (const int32_t id : kAway) bosses.back.emplace(id, NextTime());
    gs2c_get_boss_config_list times;
    gs2c_all_boss_info all;
    for (const WorldBossDef& def : WorldBossDefManager::instance().data()) {
        boss_config& each = *times.add_boss_config_list();
        each.set_monster_data_id(def.m_id);
        for (const int32_t hour : kHours) each.add_refresh_time_list(hour * 3600);
        Describe(bosses, def.m_id, *all.add_boss_infos());
    }
    link.Send(times);
    link.Send(all);
}

void Tick(PracticeLink& link, float) {
    auto& back = link.role->Of<PracticeBosses>().back;
    const int64_t now = PracticeServer::Now() / 1000;
    for (const auto& [id, time] : std::map(back)) {
        if (time <= now && back.erase(id) != 0) TellChange(link, id);
    }
    for (const PracticeUnit& unit : PracticeTravel::Units(link)) {
        if (!unit.IsDead() || back.contains(unit.row) || !WorldBossDefManager::instance().GetDataByID(unit.row))
            continue;
        back[unit.row] = now + static_cast<int64_t>(unit.returns);
        TellChange(link, unit.row);
    }
}
const PracticeWelcome kWelcome{21, Welcome};
const PracticeTick kTick{&Tick};
}  // namespace

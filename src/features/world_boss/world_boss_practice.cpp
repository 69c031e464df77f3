#include "config/boss_tables.h"
#include "framework/time/date_time.h"
#include "proto/boss.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The field bosses come every four hours, beginning at ten.
namespace {
constexpr int32_t kHours[] = {10, 14, 18, 22};

int64_t NextTime() {
    const DateTime now = DateTime::FromUnixMilliseconds(PracticeServer::Now());
    for (const int32_t hour : kHours) {
        const DateTime at = now.Date().AddSeconds(hour * 3600);
        if (at > now) return at.ToUnixSeconds();
    }
    return now.Date().AddDays(1).AddSeconds(kHours[0] * 3600).ToUnixSeconds();
}

void Welcome(PracticeLink& link) {
    gs2c_get_boss_config_list times;
    gs2c_all_boss_info bosses;
    for (const WorldBossDef& def : WorldBossDefManager::instance().data()) {
        boss_config& each = *times.add_boss_config_list();
        each.set_monster_data_id(def.m_id);
        for (const int32_t hour : kHours) each.add_refresh_time_list(hour * 3600);
        boss_info& boss = *bosses.add_boss_infos();
        boss.set_monster_data_id(def.m_id);
        boss.set_line_id(1);
        boss.set_state(0);
        boss.set_next_time(static_cast<int32_t>(NextTime()));
    }
    link.Send(times);
    link.Send(bosses);
}
const PracticeWelcome kWelcome{21, Welcome};
}  // namespace

/*
 * Passes the server's boss messages on to WorldBossManager. The small helpers turn one record each
 * into a manager call, so full lists and single updates take the same path. After a change to
 * field or ancient bosses an event tells open windows to draw again; elite monsters and schedules
 * are stored without one.
 */
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "proto/boss.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
void Change(const boss_info& info) {
    // Only state 1 means alive; every other value counts as away, and next_time is then his
    // revival moment.
    WorldBossManager::instance().ChangeBossState(info.monster_data_id(), info.line_id(), info.state() == 1,
                                                 info.next_time());
}

void ChangeOld(const old_boss_info& info) {
    WorldBossManager::instance().ChangeOldBossState(info.monster_data_id(), info.line_id(), info.state() == 1,
                                                    info.finish_percent(), info.mapidxid());
}
void ChangeElite(const refresh_essence_boss_info& info) {
    WorldBossManager::instance().m_EssenceBossInfo[info.monster_data_id()] = info.remain_time();
}

const Processers kBosses{
    {GameCode::cmd_gs2c_all_old_boss_info,
     [](const gs2c_all_old_boss_info& message) {
         for (const old_boss_info& info : message.old_boss_infos()) ChangeOld(info);
         // Raised once after the whole list is stored, so listeners see it complete.
         Raise(UIEventEnum::Ref_OldBoss);
     }},
    {GameCode::cmd_gs2c_old_boss_info_update,
     [](const gs2c_old_boss_info_update& message) {
         ChangeOld(message.old_boss_info());
         Raise(UIEventEnum::Ref_OldBoss);
     }},
    {GameCode::cmd_gs2c_get_essence_refresh_info,
     [](const gs2c_get_essence_refresh_info& message) {
         // The full list replaces the old one, so ids it no longer names vanish. The single update
         // below leaves the others alone.
         WorldBossManager::instance().m_EssenceBossInfo.clear();
         for (const refresh_essence_boss_info& info : message.essence_boss_infos()) ChangeElite(info);
     }},
    {GameCode::cmd_gs2c_update_essence_refresh_info,
     [](const gs2c_update_essence_refresh_info& message) { ChangeElite(message.essence_boss_info()); }},
    {GameCode::cmd_gs2c_all_boss_info,
     [](const gs2c_all_boss_info& message) {
         // Nothing is cleared here: a boss the message doesn't name keeps his former state.
         for (const boss_info& info : message.boss_infos()) Change(info);
         Raise(UIEventEnum::Ref_WorldRef);
     }},
    {GameCode::cmd_gs2c_boss_info_update,
     [](const gs2c_boss_info_update& message) {
         Change(message.boss_info());
         Raise(UIEventEnum::Ref_WorldRef);
     }},
    {GameCode::cmd_gs2c_get_boss_config_list,
     [](const gs2c_get_boss_config_list& message) {
         for (const boss_config& boss : message.boss_config_list()) {
             const auto& times = boss.refresh_time_list();
             // Replaces all times of this boss. They are kept in the order sent, which MinutesTo
             // relies on being ascending.
             WorldBossManager::instance().SetOpenTime(boss.monster_data_id(), {times.begin(), times.end()});
         }
     }},
};
}  // namespace

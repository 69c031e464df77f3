/*
 * Takes in two messages about the guild warehouse's limits: one tells the player that his new
 * level is saved, the other passes a changed limit for a class on to the pages as
 * Guild_SetEquipLevel.
 */
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/processers.h"
#include "proto/guild_activity.pb.h"

using namespace ProtoNetWorkMessage;

// Who may take what out of the guild's warehouse.
static const Processers s_limits{
    {GameCode::cmd_gs2c_change_exchange_equip_level,
     [](const gs2c_change_exchange_equip_level& message) {
         constexpr int32_t kSaved = 901702;
         if (message.ret_code() == 1) Helpers::Say(kSaved);
     }},
    {GameCode::cmd_gs2c_update_exchange_equip_info,
     [](const gs2c_update_exchange_equip_info& message) {
         const guild_exchange_limit& limit = message.update_exchange_limit();
         Raise(UIEventEnum::Guild_SetEquipLevel, limit.role_class(), limit.equip_zhuansheng_lv());
     }},
};

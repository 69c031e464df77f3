#include "features/arena/arena_data.h"

#include "config/settings.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "framework/time/time_task.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "net/processers.h"
#include "proto/arena.pb.h"
#include "units/npc_service.h"

using namespace ProtoNetWorkMessage;

static const Step s_leave{LeaveRole::UArenaData, &UArenaData::Renew};
static const NpcService s_people{NpcServices_Type::Npc_Arena, "UIArena", Function_Type::Fight_Fun};

PropList UArenaData::Rewards() const {
    const GlobalVariableDef* global = Helpers::globalVariable();
    PropList rewards;
    for (const int32_t item : TableHelper::GetIntArray(global ? global->m_arenaReward : "")) {
        rewards.push_back(std::make_shared<PropData>(item));
    }
    return rewards;
}

namespace {
UArenaData& Arena() { return UArenaData::instance(); }

void OnBegin(const gs2c_start_arena& message) {
    Arena().m_curPlayerId = message.mirror_id();
    Arena().m_currentValue = false;
    Raise(UIEventEnum::CopyMap_RefreshNumber);
}

void OnEnd(const gs2c_end_arena& message) {
    constexpr float kSeen = 2;
    Arena().m_currentValue = message.msg().win() >= 1;
    Arena().MsgReward.clear();
    const std::pair<int32_t, int32_t> gains[] = {{message.coin_id(), message.coin()},
                                                 {message.exp_id(), message.exp()}};
    for (const auto& [item, count] : gains) {
        if (count > 0) Arena().MsgReward.push_back(std::make_shared<PropData>(item, count));
    }
    Raise(UIEventEnum::CopyMap_RefreshNumber);
    TimeTaskManager::instance().AddTask({&Arena(), [] { Raise(UIEventEnum::CopyMap_Over); }}, kSeen);
}

const Processers kFight{
    {GameCode::cmd_gs2c_start_arena, OnBegin},
    {GameCode::cmd_gs2c_end_arena, OnEnd},
};
}  // namespace

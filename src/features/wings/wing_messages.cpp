#include "config/appearance_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
#include "items/step_cost.h"
#include "net/processers.h"
#include "player/player_data.h"
#include "proto/wing.pb.h"
#include "units/main_character.h"

using namespace ProtoNetWorkMessage;

namespace {
void OnTrained(const gs2c_wing_train& message) {
    constexpr int32_t kProgress = 300003020;
    if (message.ret_code() == 1) return Helpers::Say("进阶失败！！");
    if (message.ret_code() != 0) return;
    PlayerData& player = Helpers::playerData();
    if (message.wing() == player.m_info->m_wings)
        Helpers::Say(kProgress);
    else
        Raise(UIEventEnum::Wing_LevelUp);
    player.m_info->m_wings = message.wing();
    if (const MainCharacter* self = MainCharacter::instance(); self && self->m_control) self->m_control->CreateWing();
    player.m_wingLevelValue = message.value();
    Raise(UIEventEnum::Refresh_Wing);
    Raise(UIEventEnum::WingReminder);
    Raise(UIEventEnum::MainPlayerPanelModelChange);
}

// The next training can be paid.
bool CanTrain() {
    const PlayerData& player = Helpers::playerData();
    const WingDef* wing = WingDefManager::instance().GetDataByID(player.m_info->m_wings);
    if (!wing || wing->m_next_id == 0) return false;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Wing_Fun, false)) return false;
    return (StepCost::Read(wing->m_cost_item) + StepCost::Of(Currency_Type::BindGold_Type, wing->m_cost_coin))
        .IsCovered();
}

const RedDotRule kReminder{XRedDotEnum::Wing, &CanTrain};
const Processers kWings{{GameCode::cmd_gs2c_wing_train, OnTrained}};
}  // namespace

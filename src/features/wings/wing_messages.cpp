#include "config/appearance_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "items/item_manager.h"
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
    if (!wing || wing->m_next_id == 0 || player.m_bindCoin < wing->m_cost_coin) return false;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Wing_Fun, false)) return false;
    const auto cost = TableHelper::GetListIntArray(wing->m_cost_item);
    return std::all_of(cost.begin(), cost.end(), [&](const std::vector<int32_t>& item) {
        return item.size() < 2 || player.m_items->GetPackageIDItemNum(item[0]) >= item[1];
    });
}

const RedDotRule kReminder{XRedDotEnum::Wing, &CanTrain};
const Processers kWings{{GameCode::cmd_gs2c_wing_train, OnTrained}};
}  // namespace

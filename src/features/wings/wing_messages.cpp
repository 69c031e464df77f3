#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/processers.h"
#include "proto/wing.pb.h"
#include "units/main_character.h"
#include "units/player_data.h"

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

const Processers kWings{{GameCode::cmd_gs2c_wing_train, OnTrained}};
}  // namespace

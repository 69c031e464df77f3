#include "features/tasks/way_there.h"

#include "combat/auto_realize.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/guild/guild_info.h"
#include "features/tasks/task_auto_route.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "game/unlock_functions.h"
#include "scene/map_data.h"
#include "scene/scene_requests.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/main_character_controller.h"
#include "units/player_data.h"
#include "units/unit_records.h"

namespace {
void Open(const std::string& window, const std::string& command) {
    if (!UIManager::instance().OpenAlone(window, command))
        DebugHelper::LogError(DebugTypeEnum::RunningLog, "策划UI名字配置错误");
}
bool OpenGuild(const std::string& command) {
    if (!GuildInfo::instance().GetIsUnLock(true)) return false;
    Open("UIGuild", command);
    return true;
}
}  // namespace

bool WayThere::Go() const {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(feature), true)) return false;
    switch (kind) {
        case kWindow:
            if (window == "UIGuild") return OpenGuild(command);
            Open(window, command);
            return true;
        case kJump: return Jump(map, x, y, ShoesUse_Type::MapPos, 0);
        case kWalk: {
            UIManager::instance().CloseAllUI();
            AutoRealize::instance().m_useType = ShoesUse_Type::NPC;
            AutoRealize::instance().m_useId = npc;
            const Vector3 place{static_cast<float>(x), 0, static_cast<float>(y)};
            TaskAutoRoute::AutoRouteBreak(TaskPath(map, place),
                                          [opens = window, with = command] { Open(opens, with); });
            return true;
        }
        case kNpc: Helpers::GotoNPC(map); return true;
        default: return false;
    }
}

bool WayThere::Jump(int32_t map, int32_t x, int32_t y, ShoesUse_Type use, int32_t useId) {
    constexpr int32_t kFlight = 4032;
    const GamePlayerInfo& player = Helpers::playerInfo();
    MapData& here = GameGlobalData::instance().mapData();
    if (!Flight::MayLeave() || !Flight::HasRing()) return false;
    if (here.m_isChangingMap()) return false;
    AutoRealize::instance().StopFindWay();
    if (const MainCharacter* self = MainCharacter::instance(); self && self->m_control) self->m_control->Stop();
    if (!Helpers::CanTransferToMap(map, player.m_level, Helpers::playerData().m_zsLevel)) return false;
    here.SetChangingMap(true);
    SceneRequests::TransferShoes(map, {static_cast<float>(x), 0, static_cast<float>(y)}, use, useId);
    AudioPlayHelper::PlaySFX(kFlight);
    return true;
}

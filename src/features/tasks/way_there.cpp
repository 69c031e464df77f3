/*
 * Carries out a destination taken from a table row: it opens a window, travels at once, walks, or
 * goes to a person. The lock on the feature is tested before the kind is looked at. A walk takes
 * its window along as a callback, to be opened later.
 */
#include "features/tasks/way_there.h"

#include "combat/auto_realize.h"
#include "config/task_tables.h"
#include "features/function_bar/flight.h"
#include "features/guild/guild_info.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "ui/ui_manager.h"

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
    const Vector3 place{static_cast<float>(x), 0, static_cast<float>(y)};
    switch (kind) {
        case kWindow:
            // The guild window has a lock of its own, so this case can still end in false after
            // the first test passed.
            if (window == "UIGuild") return OpenGuild(command);
            Open(window, command);
            return true;
        case kJump: return Flight::To({.place = {map, place}, .use = ShoesUse_Type::MapPos});
        case kWalk: {
            UIManager::instance().CloseAllUI();
            // Takes copies of both strings. The members are only references, and the callback can
            // run after this object and its row are gone.
            const auto open = [opens = window, with = command] {
                if (!opens.empty()) Open(opens, with);
            };
            AutoRealize::instance().Send(
                {.place = {map, place}, .then = open, .use = ShoesUse_Type::NPC, .useId = npc, .isPatient = true});
            return true;
        }
        case kNpc: return Flight::ToNpc(map);
        default: return false;
    }
}

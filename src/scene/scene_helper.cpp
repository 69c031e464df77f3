/*
 * Starts changes of map and tells how far the running one has come. The named functions pass their
 * type to ChangeScene, which hands it to ChangeMap::Begin unless an earlier change still waits for
 * confirmation. The state of the running change lives in ChangeMap; only the last type is kept
 * here.
 */
#include "scene/scene_helper.h"

#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "scene/change_map.h"
#include "ui/ui_common_hint.h"

SceneHelper::State& SceneHelper::Current() { return SingleInstance<State>::instance(); }

void SceneHelper::ChangeScene(ChangeMapTypeEnum type) {
    if (IsPreLoadingMap()) {
        return DebugHelper::LogError(DebugTypeEnum::RunningLog, "a change of map is under way already");
    }
    ChangeMap::Begin(type);
    // Reached only when the change was let through, so a refused call leaves the earlier type in
    // place.
    Current().currentMapType = type;
}

void SceneHelper::ChangeSceneByPort() { ChangeScene(ChangeMapTypeEnum::Port_Map); }
void SceneHelper::ChangeSceneByEnterCopyMap() { ChangeScene(ChangeMapTypeEnum::Copy_Map); }
void SceneHelper::ChangeSceneByEnterNpc() { ChangeScene(ChangeMapTypeEnum::Npc_Map); }
void SceneHelper::ChangeSceneByShoes() { ChangeScene(ChangeMapTypeEnum::Shoes_Map); }
void SceneHelper::ChangeSceneByReel() { ChangeScene(ChangeMapTypeEnum::Reel_Map); }
void SceneHelper::ChangeSceneByLeaveCopy() {
    UICommonHint::Close();
    Raise(ChatBroadcast::ShowChat);
    ChangeScene(ChangeMapTypeEnum::LeaveCopy_Map);
}
void SceneHelper::ChangeSceneByArena() { ChangeScene(ChangeMapTypeEnum::Arena_Map); }
void SceneHelper::ChangeSceneByEnterActivityMap() { ChangeScene(ChangeMapTypeEnum::Activity_Map); }
void SceneHelper::ChangeSceneByGuillCopy() { ChangeScene(ChangeMapTypeEnum::Guild_Copy_Map); }

bool SceneHelper::IsPreLoadingMap() {
    const ChangeMap* running = ChangeMap::Running();
    // A confirmed change may still be running. Then this is false while IsChanging is true, and
    // ChangeScene accepts a new change.
    return running && !running->IsConfirmed();
}
bool SceneHelper::IsChanging() { return ChangeMap::Running() != nullptr; }

/*
 * Leaves the dungeon and enters a chosen one once the change of map is over. GoAgain stores the
 * wish and asks to leave, SceneChange drops it if the request's time has run out, and
 * SceneChangeOver spends it.
 */
#include "features/dungeons/pve_boss_again_data.h"

#include "features/dungeons/dungeon_requests.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"

PveBossAgainData::PveBossAgainData() {
    Listen(SceneEventEnum::SceneChange, this, &PveBossAgainData::SetOut);
    Listen(SceneEventEnum::SceneChangeOver, this, &PveBossAgainData::PreGoAgain);
}
void PveBossAgainData::GoAgain(int32_t dungeon, int32_t enterType) {
    isAgain = true;
    againMapID = dungeon;
    againMapType = enterType;
    m_asked.emplace();
    DungeonRequests::Leave();
}
// m_asked is empty until the first GoAgain, so isAgain has to be tested first: the short circuit
// keeps the empty optional from being read.
void PveBossAgainData::SetOut() { isAgain = isAgain && !m_asked->IsOver(); }

// The wish lasts for one change: what is refused now must not come true at the next dungeon's end.
void PveBossAgainData::PreGoAgain() {
    if (!std::exchange(isAgain, false) || SceneHelper::CurrentMapType() != ChangeMapTypeEnum::LeaveCopy_Map) return;
    if (Helpers::CanTransferToCopyMap(againMapID, Helpers::level(), Helpers::playerData().m_zsLevel, true)) {
        DungeonRequests::Enter(againMapID, againMapType);
    }
}

#pragma once
#include "config/codes.h"

// What brings the player to another map. The server is told so once the map stands.
enum class ChangeMapTypeEnum : int32_t {
    None,
    Enter_Game,
    Port_Map,
    Line_Map,
    Copy_Map,
    Npc_Map,
    Shoes_Map,
    Reel_Map,
    LeaveCopy_Map,
    Arena_Map,
    Activity_Map,
    Guild_Copy_Map
};

// The way from map to map. MapData names the target before one of these is called; while a change waits for the
// server's word, others are refused.
namespace SceneHelper {
void ChangeScene(ChangeMapTypeEnum type = ChangeMapTypeEnum::Enter_Game);
void ChangeSceneByPort();
void ChangeSceneByEnterCopyMap();
void ChangeSceneByEnterNpc();
void ChangeSceneByShoes();
void ChangeSceneByReel();
void ChangeSceneByLeaveCopy();
void ChangeSceneByArena();
void ChangeSceneByEnterActivityMap();
void ChangeSceneByGuillCopy();

// From the first moment of a change until the server has confirmed it.
bool IsPreLoadingMap();
// From the first moment until the new map can be played.
bool IsChanging();

struct State {
    ChangeMapTypeEnum currentMapType{};
    Map_Type mapType = Map_Type::Map_Type_None;
    bool isFinishDemon = true;
};
State& Current();  // one for each run of the client, so that tests begin anew
inline ChangeMapTypeEnum CurrentMapType() { return Current().currentMapType; }  // the last change
inline Map_Type s_currentMapType() { return Current().mapType; }                // of the map that the player is on
}  // namespace SceneHelper

/*
 * Sets up the screen, sound and fighting of a map in two steps. Enter prepares what the loading
 * screen hides: panels, music, focus and fight resources. Close then ends the change, lifts that
 * screen, puts the character back into its state and lets TellKindOfMap raise the events that fit
 * the kind of map. Both take the map's id from the MapData in GameGlobalData, so it must be set
 * before Enter.
 */
#include "scene/map_arrival.h"

#include "combat/auto_realize.h"
#include "combat/fight_resources.h"
#include "combat/focus_manager.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "features/map_goals/target_manager.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "scene/click_check.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/main_character.h"

namespace {
constexpr float kJumpSettles = 0.5f, kFightRange = 15;

MapData& Map() { return GameGlobalData::instance().mapData(); }
void OpenMainScreen() {
    if (ScriptClass::Find("UIMain")) UIManager::instance().OpenUI("UIMain");
}

// What the map is about, and the way out of it.
void TellKindOfMap() {
    using enum Map_Type;
    const Map_Type map = SceneHelper::s_currentMapType();
    const auto isOne = [&](std::initializer_list<Map_Type> kinds) {
        return std::ranges::find(kinds, map) != kinds.end();
    };
    const bool isDungeon = isOne({Copy_Map, Guild_Copy_Map, Dreamland_Map, FightLand, PersonBoss, GuildPurgatory});
    // A kind in neither list raises nothing here, so the line button and the timer keep whatever
    // they had.
    if (isDungeon || isOne({Map_Type_None, World_Map, EX_Copy_Map, Fam, Demonstration, Activity})) {
        Raise(UIEventEnum::EnableSeleteLineButton, !isDungeon);
        Raise(UIEventEnum::ArenaTopRightTimeOut, !isDungeon, map == FightLand);
    }
    Raise(TargetManager::HasGoal(map) ? UIEventEnum::OpenTarget : UIEventEnum::CloseTarget);
    // This has to follow the block above: Fam and Demonstration are in both lists and were just
    // sent ArenaTopRightTimeOut with true, which the false below overrides.
    if (isOne({BossHome, BloodBoss, Fam, RuneStone, Demonstration})) {  // no panel of theirs brings the way out
        Raise(UIEventEnum::OpenActivityMapCloseBtn);
        Raise(UIEventEnum::ArenaTopRightTimeOut, false, false);  // whose place that button takes
    }
    if (map == Transmigration_Map) Raise(UIEventEnum::Transmigrate_Start);
}
}  // namespace

void MapArrival::Enter() {
    ClickCheck::instance();
    if (MainCharacter::IsDead()) Raise(SceneEventEnum::Camera_Gray, true);
    Raise(SceneEventEnum::SeleteCharacterChange, nullptr);
    OpenMainScreen();
    UIManager::instance().OpenUI<UIMessage>();
    UIManager::instance().OpenUI<UIPopup>();
    Raise(UIEventEnum::CloseActivityMapCloseBtn);
    if (const MapconfigDef* map = MapconfigDefManager::instance().GetDataByID(Map().m_mapID)) {
        AudioPlayHelper::PlayMusic(map->m_musicID);
    }
    FocusManager::instance().Check(Map().m_mapID);
    LoadFightResources(Map().m_mapID);
    AutoRealize::instance().SetWork(true);
}

void MapArrival::Close() {
    // The mark is taken off first, so that whatever the calls below start finds the change of map
    // finished.
    Map().SetChangingMap(false);
    AutoRealize::instance().Meet(Pursuit::Change::Place);
    UIManager::instance().CloseUI<UILoading>();
    Raise(SceneEventEnum::SceneChangeOver);
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control) {
        self->m_control->SwitchStateWhenStart(Helpers::playerInfo().m_state);
        self->m_control->FindNextWay();
    }
    if (SceneHelper::CurrentMapType() == ChangeMapTypeEnum::Shoes_Map) AutoRealize::instance().FinishJump(kJumpSettles);
    Raise(UIEventEnum::MinMapChange, Map().m_mapID, SceneGroup::instance().Get(Map().m_mapID));
    OpenMainScreen();
    // Reading the flag also clears it, so one request opens UIArena at one arrival only.
    if (std::exchange(Helpers::instance().IsBeginFight, false)) UIManager::instance().OpenUI("UIArena");
    TellKindOfMap();
    Raise(UIEventEnum::ShowMapName);
    const bool isDungeon = SceneHelper::CurrentMapType() == ChangeMapTypeEnum::Copy_Map;
    // An arrival by Copy_Map starts the fight by itself with a range of 15, except on a Devilcave
    // map.
    if (isDungeon && SceneHelper::s_currentMapType() != Map_Type::Devilcave) {
        AutoRealize::instance().BeginAutoFight(true, kFightRange);
    }
}

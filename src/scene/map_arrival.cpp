#include "scene/map_arrival.h"

#include "combat/auto_realize.h"
#include "combat/fight_resources.h"
#include "combat/focus_manager.h"
#include "config/map_config.h"
#include "config/map_tables.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "scene/click_check.h"
#include "scene/map_data.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"
#include "units/main_character.h"

namespace {
MapData& Map() { return GameGlobalData::instance().mapData(); }
void OpenMainScreen() {
    if (ScriptClass::Find("UIMain")) UIManager::instance().OpenUI("UIMain");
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
    Map().SetChangingMap(false);
    UIManager::instance().CloseUI<UILoading>();
    Raise(SceneEventEnum::SceneChangeOver);
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control) {
        self->m_control->SwitchStateWhenStart(Helpers::playerInfo().m_state);
        self->m_control->FindNextWay();
    }
    Raise(UIEventEnum::MinMapChange, Map().m_mapID, SceneGroup::instance().Get(Map().m_mapID));
    OpenMainScreen();
    Raise(UIEventEnum::ShowMapName);
}

#include "scene/scene_helper.h"

#include "config/map_config.h"
#include "config/map_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/core/scene_events.h"
#include "game/game_global_data.h"
#include "platform/world/scene.h"
#include "scene/map_data.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"

namespace {
constexpr const char* kUnknownMap = "XSC-1001";

// Watches one change; it outlives the scene that goes.
class ChangeMap : public Component {
public:
    void Begin() {
        Object().SurviveSceneChange();
        UIManager::instance().OpenUI<UILoading>()->SetPer(0.1f);
        MapData& map = GameGlobalData::instance().mapData();
        std::string scene = SceneGroup::instance().Get(map.m_mapID);
        if (scene.empty()) scene = kUnknownMap;
        map.m_mapData = XmlConfigMapData::instance().GetMapXml(map.m_mapID);
        if (const MapconfigDef* size = MapconfigDefManager::instance().GetDataByID(map.m_mapID)) {
            map.SceneHeight = ToInt(size->m_mapHight);
            map.SceneWidth = ToInt(size->m_mapWidth);
        }
        m_load = LoadScene(scene);
    }
    void Frame() override {
        if (!m_load || !m_load->IsDone()) return;
        m_load = nullptr;
        Raise(SceneEventEnum::LoadMapOver);
        UIManager::instance().CloseUI<UILoading>();
        UIManager::instance().OpenUI<UIMessage>();
        UIManager::instance().OpenUI<UIPopup>();
        GameGlobalData::instance().mapData().SetChangingMap(false);
        Raise(SceneEventEnum::SceneChangeOver);
        Object().Destroy();
    }

private:
    std::shared_ptr<SceneLoad> m_load;
};
}  // namespace

void SceneHelper::ChangeScene() {
    Raise(SceneEventEnum::SceneChange);
    SceneObject::Create("ChangeMap")->Add<ChangeMap>()->Begin();
}

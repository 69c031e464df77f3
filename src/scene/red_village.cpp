/*
 * Tells whether a position lies in an area of type RedVillage, by searching the safe areas in the
 * current map's configuration.
 */
#include "scene/red_village.h"

#include "config/map_config.h"
#include "framework/core/debug_helper.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"

bool RedVillageHelper::IsInRedVillage(const Vector3& position) {
    const XmlConfigMap* map = GameGlobalData::instance().mapData().m_mapData;
    if (!map) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, "GameGlobalData.instance.mapData.m_mapData  is null");
        return false;
    }
    // A map without this section has no such village, which is no error, unlike a missing map.
    const auto* section = map->Get<SafeAreaXmlConfig>();
    return section && std::any_of(section->m_data.begin(), section->m_data.end(), [&](const SafeAreaInfo& area) {
               // Areas are flat: the rectangle's second axis is the world's z, and height plays no
               // part.
               return area.m_areaType == AreaInfo_Type::RedVillage && area.m_rect.Contains({position.x, position.z});
           });
}

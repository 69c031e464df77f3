/*
 * Lists the fields of the map, NPC, portal, icon and sound records, and turns two text cells of an
 * NPC into numbers. OnLoaded has to run before getNpcByFunc, which compares m_customProp and not
 * the cell.
 */
#include "config/map_tables.h"

#include "config/cells.h"

FIELDS(MapDef, m_id, m_type, m_activeHighCopyId, m_bornX, m_bornY, m_extendPos, m_maxPlayer, m_minLevel, m_maxLevel,
       m_maxshowLevel, m_minZhuansheng, m_maxshowZhuansheng, m_music, m_mapName, m_homeMapId, m_major, m_partof,
       m_level, m_ringReach, m_jishafanwei, m_extension, m_actureMainCityId, m_bossLevel, m_needLight, m_needLightParam,
       m_copy_transdoor, m_mandatory_PK_Pattern)
FIELDS(MapconfigDef, m_id, m_mapName, m_mapWidth, m_mapHight, m_minMapWidth, m_minMapHight, m_musicID)
FIELDS(MapiconConfigureDef, m_id, m_target_id, m_icon_name, m_scale_x, m_scale_y, m_pos_x, m_pos_y, m_front)
FIELDS(NpcDef, m_id, m_name, m_body_icon, m_body_id, m_npchead, m_talk, m_function, m_sell, m_map, m_des, m_uiname,
       m_nameOffset, m_type, m_talk1, m_description, m_notshowinminmap)
FIELDS(TransdoorsDef, m_id, m_srcMapId, m_desMapId, m_desId, m_desLanguage)
FIELDS(SpriteDef, m_id, m_spriteName)
FIELDS(MusicDef, m_id, m_name)

void NpcDef::OnLoaded() {
    // Only the first value counts: "12,3" gives 12.
    m_customProp = Cells::Place(m_function, 0);
    // The index in the cell is the index in mapData, so "3,10,0,20" means map 3 at x 10, y 0, z
    // 20.
    for (std::size_t i = 0; i < mapData.size(); ++i) mapData[i] = Cells::Place(m_des, i);
}

int32_t NpcDefManager::getNpcByFunc(int32_t function) const {
    for (const NpcDef& def : data()) {
        if (def.m_customProp == function) return def.m_id;
    }
    return 0;
}

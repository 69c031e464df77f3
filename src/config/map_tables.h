#pragma once
#include "config/table.h"

// Maps, the people in them, portals, icons and sounds.

// One map of the world.
struct MapDef {
    int32_t m_id = 0;
    int32_t m_type = 0;  // kind of map, a Map_Type value; it becomes the current map type when the map is entered
    int32_t m_activeHighCopyId = 0, m_bornX = 0, m_bornY = 0;
    std::string m_extendPos;
    int32_t m_maxPlayer = 0;
    int32_t m_minLevel = 0;  // lowest character level that may teleport to the map
    int32_t m_maxLevel = 0;
    int32_t m_maxshowLevel = 0;       // upper level shown for the map on the world map
    int32_t m_minZhuansheng = 0;      // lowest rebirth level that may teleport to the map
    int32_t m_maxshowZhuansheng = 0;  // upper rebirth level shown on the world map
    std::string m_music;
    int32_t m_mapName = 0;  // text id
    int32_t m_homeMapId = 0, m_major = 0, m_partof = 0, m_level = 0, m_ringReach = 0, m_jishafanwei = 0,
            m_extension = 0, m_actureMainCityId = 0, m_bossLevel = 0, m_needLight = 0;
    std::string m_needLightParam;
    int32_t m_copy_transdoor = 0;
    int32_t m_mandatory_PK_Pattern = 0;  // other than 0: nobody switches his player-killing mode there

    static const RecordType kType;
};
class MapDefManager : public TableManager<MapDefManager, MapDef> {};

// Size and music of a map's scene.
struct MapconfigDef {
    int32_t m_id = 0;
    int32_t m_mapName = 0;  // text id of the map name shown on the mini-map and map window
    float m_mapWidth = 0;   // width of the scene in world units
    float m_mapHight = 0;   // depth of the scene in world units, kept likewise as the scene height
    int32_t m_minMapWidth = 0, m_minMapHight = 0;
    int32_t m_musicID = 0;  // MusicDef id of the background music, started when the map has finished loading

    static const RecordType kType;
};
class MapconfigDefManager : public TableManager<MapconfigDefManager, MapconfigDef> {};

// One icon on the world map.
struct MapiconConfigureDef {
    int32_t m_id = 0;
    int32_t m_target_id = 0;  // MapDef id of the map that the icon stands for
    std::string m_icon_name;
    int32_t m_scale_x = 0, m_scale_y = 0;
    int32_t m_pos_x = 0;  // x of the icon on the world map, in interface units
    int32_t m_pos_y = 0;  // y of the icon on the world map
    std::string m_front;  // sprite name drawn in front of the icon

    static const RecordType kType;
};
class MapiconConfigureDefManager : public TableManager<MapiconConfigureDefManager, MapiconConfigureDef> {};

// One NPC.
struct NpcDef {
    int32_t m_id = 0;
    std::string m_name;
    std::string m_body_icon;  // model shown in the dialogue window
    std::string m_body_id;    // resource name of the NPC's model in the scene; preloaded when a map loads
    int32_t m_npchead = 0;
    std::string m_talk;      // greeting shown when the NPC is clicked
    std::string m_function;  // function cell; its first value (before the first ",") is the NPC's function number
    std::string m_sell;      // integers separated by ";": the goods or entries that the NPC offers
    int32_t m_map = 0;       // map id that the NPC's transfer leads to
    std::string m_des;       // up to four integers separated by ",": map id, x, y, z of the place where the NPC stands
    std::string m_uiname;
    float m_nameOffset = 0;         // height of the name plate above the model
    int32_t m_type = 0;             // kind of NPC
    std::string m_talk1;            // second dialogue text
    std::string m_description;      // description, also used as a text id by tasks
    int32_t m_notshowinminmap = 0;  // 1: not listed on the mini-map and world map

    int32_t m_customProp = 0;          // function number
    std::array<int32_t, 4> mapData{};  // of m_des: map, x, y, z
    void OnLoaded();

    static const RecordType kType;
};
class NpcDefManager : public TableManager<NpcDefManager, NpcDef> {
public:
    // The first NPC with the function; 0 when there is none.
    int32_t getNpcByFunc(int32_t function) const;
};

// One portal between maps.
struct TransdoorsDef {
    int32_t m_id = 0, m_srcMapId = 0;
    int32_t m_desMapId = 0;  // map id of the destination
    int32_t m_desId = 0;
    int32_t m_desLanguage = 0;  // text id of the destination's name shown at the portal and in map lists

    static const RecordType kType;
};
class TransdoorsDefManager : public TableManager<TransdoorsDefManager, TransdoorsDef> {};

// An icon name by id.
struct SpriteDef {
    int32_t m_id = 0;  // icon id used by other tables
    std::string m_spriteName;

    static const RecordType kType;
};
class SpriteDefManager : public TableManager<SpriteDefManager, SpriteDef> {};

// A sound or music clip by id.
struct MusicDef {
    int32_t m_id = 0;    // sound id used by other tables and by the interface
    std::string m_name;  // resource name of the clip

    static const RecordType kType;
};
class MusicDefManager : public TableManager<MusicDefManager, MusicDef> {};

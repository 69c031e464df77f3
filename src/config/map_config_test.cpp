/*
 * Feeds small XML strings to the map and scene readers and checks what they keep, drop or default.
 * Map adds the two outer elements that XmlConfigMap::Load steps through, so a test writes only the
 * sections. The last test also goes through the shared GameGlobalData, which it has to restore.
 */
#include "config/map_config.h"

#include <gmock/gmock.h>

#include "game/game_global_data.h"
#include "scene/map_data.h"
#include "scene/red_village.h"

using testing::ElementsAre;

namespace {
XmlConfigMap Map(const std::string& sections) {
    XmlConfigMap map;
    map.Load("<map><sections>" + sections + "</sections></map>", "Xml/1");
    return map;
}
}  // namespace

TEST(MapConfig, CommentsChangeNothing) {
    const auto map = Map(R"(<!-- people --><npcdef class="NpcDef">
        <npc><id value="7"/><position><x value="1.5"/><!-- y is 0 --><z value="x"/></position></npc>
        <!-- the same again --><npc><id value="7"/><position><x value="9"/></position></npc></npcdef>
        <!-- monsters --><monsterdef class="MonsterDef"><m><id value="3"/><radius value="2.5"/><number value=""/></m></monsterdef>
        <safeareadef class="SafeAreaDef"><area areainfotype="2"><!-- corners -->
          <position><x value="10"/><z value="5"/></position><position><x value="20"/><z value="5"/></position>
          <position><x value="20"/><z value="9"/></position><position><x value="10"/><z value="9"/></position>
        </area></safeareadef>)");
    ASSERT_EQ(map.Get<NpcXmlConfig>()->m_data.size(), 1u);
    // The second record with id 7 must not replace the first, so x stays 1.5; the missing y and
    // the unreadable z become 0.
    EXPECT_EQ(map.Get<NpcXmlConfig>()->Get(7)->position, Vector3(1.5f, 0, 0));
    EXPECT_EQ(map.Get<NpcXmlConfig>()->Get(8), nullptr);
    ASSERT_EQ(map.Get<MonsterXmlConfig>()->m_data.size(), 1u);
    EXPECT_EQ(map.Get<MonsterXmlConfig>()->m_data[0].radius, 2.5f);
    // x runs from 10 to 20 and z from 5 to 9, which gives width 10 and height 4.
    EXPECT_EQ(map.Get<SafeAreaXmlConfig>()->m_data[0].m_rect, Rect(10, 5, 10, 4));
    EXPECT_EQ(map.Get<PortalXmlConfig>(), nullptr);
}

TEST(MapConfig, ABreakLeavesWhatStandsBeforeIt) {
    const std::string npcs = R"(<npcdef class="NpcDef"><npc><id value="7"/></npc></npcdef>)";
    const std::string portals = R"(<p class="PortalDef"><portal><id value="5"/></portal></p>)";
    // The second NPC section throws, so the monsters after it are never reached.
    const auto doubled = Map(portals + npcs + npcs + R"(<monsterdef class="MonsterDef"/>)");
    EXPECT_TRUE(doubled.Get<PortalXmlConfig>()->Get(5));
    EXPECT_TRUE(doubled.Get<NpcXmlConfig>()->Get(7));
    EXPECT_FALSE(doubled.Get<MonsterXmlConfig>());

    // The area needs its other attribute to cause the break; without any, only its section would
    // end and the portals would still be read.
    const auto untyped = Map(npcs + R"(<safeareadef class="SafeAreaDef"><area other="1"/></safeareadef>)" + portals);
    EXPECT_TRUE(untyped.Get<NpcXmlConfig>());
    EXPECT_FALSE(untyped.Get<PortalXmlConfig>());

    // Malformed XML fails in Parse, before any section is stored, so even the complete NPC section
    // is absent.
    EXPECT_FALSE(Map(npcs + "<torn").Get<NpcXmlConfig>());
    const auto renamed = Map(R"(<people class="NpcDef"><npc><id value="7"/></npc></people><x/>)" + portals);
    EXPECT_TRUE(renamed.Get<NpcXmlConfig>()->m_data.empty());
    EXPECT_TRUE(renamed.Get<PortalXmlConfig>());
}

TEST(MapConfig, ScenesByMap) {
    SceneGroup scenes;
    // Map 1 takes over "town" from the element before. The second map 3 and the element without a
    // mapID are left out.
    scenes.Load(R"(<scenes><a mapID="3" sceneName="town"/><a mapID="1" sceneName=""/><a mapID="3" sceneName="x"/>
                   <a sceneName="y"/><a mapID="2" sceneName="wood"/></scenes>)",
                "Xml/Scenes");
    EXPECT_THAT(scenes.GetSceneMapList(), ElementsAre(3, 1, 2));
    EXPECT_EQ(scenes.Get(1), "town");
    EXPECT_EQ(scenes.Get(2), "wood");
    EXPECT_EQ(scenes.Get(4), "");
}

TEST(MapConfig, RedVillageEndsBeforeItsFarEdges) {
    // The first area reaches to 99 but has type 0, so it must not make the points at 10 and 5
    // count as red village.
    const auto map = Map(R"(<safeareadef class="SafeAreaDef">
        <area areainfotype="0"><position/><position><x value="99"/><z value="99"/></position></area>
        <area areainfotype="2"><position/><position><x value="10"/><z value="5"/></position></area></safeareadef>)");
    MapData& current = GameGlobalData::instance().mapData();
    EXPECT_FALSE(RedVillageHelper::IsInRedVillage({0, 0, 0}));
    current.m_mapData = &map;
    // The height of 50 must play no part, since areas lie over x and z.
    EXPECT_TRUE(RedVillageHelper::IsInRedVillage({0, 50, 0}));
    EXPECT_FALSE(RedVillageHelper::IsInRedVillage({10, 0, 0}));
    EXPECT_FALSE(RedVillageHelper::IsInRedVillage({0, 0, 5}));
    // The map is local to this test; the shared pointer would otherwise outlive it.
    current.m_mapData = nullptr;
}

/*
 * Checks the map window and the small map in the corner against a practice world that plays the
 * server and the link. Open puts a map's data in place directly, reopens the window and lets time
 * pass, so that the tests read rows, road and captions from a page that has already named its
 * pins. Touches go in through Pointer and are judged by the errand they start.
 */
#include <gtest/gtest.h>

#include "config/map_config.h"
#include "features/dungeons/trans_manager.h"
#include "features/maps/map_window.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "platform/world/camera.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "scene/scene_requests.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/main_character.h"

namespace {
struct MapWindowTest : testing::Test {
    MapWindowTest() { world.Advance(0.5f); }
    // The window's picture of any map, without the journey.
    MapCurrent& Open(int32_t mapID, Map_Type type = Map_Type::World_Map) {
        MapData& map = GameGlobalData::instance().mapData();
        map.m_mapID = mapID;
        map.m_mapData = XmlConfigMapData::instance().GetMapXml(mapID);
        SceneHelper::Current().mapType = type;
        // Closed first, so that the opening runs Enabled for the new map. Data and map type must
        // be set by then, since Collect reads them there.
        UIManager::instance().CloseUI<UIMap>();
        UIManager::instance().OpenUI<UIMap>();
        // NamePins runs from FixedStep, so the captions are not there until some time has passed.
        world.Advance(0.5f);
        return Need(world.Find("UIMap/MapPage")->Get<MapCurrent>());
    }
    static std::string Captions(const MapCurrent& map) {
        std::string all;
        for (const Ref<MapPin>& pin : map.m_pins) {
            // Counts each row in use, even if its m_pin or its name is hidden for want of room.
            if (pin->Object().IsActiveSelf()) all += pin->m_name->Text() + ";";
        }
        return all;
    }
    PracticeWorld world;
};

TEST_F(MapWindowTest, TheCornerTellsNoDelayBeforeThisLinkHasAnswered) {
    const auto delay = [&] { return world.Text("Map/PingMs"); };
    EXPECT_TRUE(delay().ends_with("ms") && delay() != ">999ms") << delay();
    // With the time answers replaced and the link lost, the old figure has to go: blank after 3
    // seconds, over the limit after 13, and a number again once answers come.
    world.server.Treat(GameCode::cmd_gs2c_servertime, {.times = 0});
    world.LoseLink();
    world.Advance(3);
    EXPECT_EQ(delay(), "");
    world.Advance(10);
    EXPECT_EQ(delay(), ">999ms");
    world.server.Untreat(GameCode::cmd_gs2c_servertime);
    world.Advance(10);
    EXPECT_TRUE(delay().ends_with("ms") && delay() != ">999ms") << delay();
}

TEST_F(MapWindowTest, TheCornerEndsWithTheMapAndHeWalksOutOfItsMiddle) {
    constexpr int32_t kTown = 1003;
    const auto arrow = [&] { return world.Find("Map/Self")->LocalPosition(); };
    struct Place {
        float x, z, right, up;
    };
    // -1 means that the arrow stands more than 20 units left of or below the middle. At (1, 25)
    // the picture ends on the left, so the arrow moves there instead; at (1, 1) it moves both
    // ways.
    for (const auto& [x, z, right, up] : {Place{34, 31, 0, 0}, {1, 25, -1, 0}, {1, 1, -1, -1}}) {
        SceneRequests::TransferShoes(kTown, {x, 0, z}, ShoesUse_Type::MapPos, 0);
        world.Advance(8);
        const Vector4 part = world.Find("Map/Picture")->Get<TextureWidget>()->m_part;
        // The part is measured in fractions of the whole picture; the 0.001 allows for rounding.
        EXPECT_TRUE(part.x >= 0 && part.y >= 0 && part.x + part.z <= 1.001f && part.y + part.w <= 1.001f);
        EXPECT_EQ(arrow().x < -20 ? -1 : 0, right) << x;
        EXPECT_EQ(arrow().y < -20 ? -1 : 0, up) << z;
        EXPECT_LT(arrow().Length(), 90);  // the disc's
    }
}

TEST_F(MapWindowTest, LeadsAlongTheEscortsRoadToItsStart) {
    constexpr int32_t kTown = 1003, kMaster = 103201;
    const MapCurrent& map = Open(kTown);
    // Three stretches come from four points of the road.
    EXPECT_EQ(std::ranges::count_if(map.m_road, [](const auto& line) { return line->Object().IsActiveSelf(); }), 3);
    EXPECT_TRUE(world.IsShown("UIMap/RoadName"));
    for (const Ref<MapPlaceRow>& row : map.m_places) {
        if (row->place.id == kMaster) row->Go();
    }
    const Vector3 aim = AutoRealize::instance().NavPath().back();
    // Height is left out of the comparison, as only x and z come from the setting.
    EXPECT_LT(Distance({aim.x, 0, aim.z}, {18, 0, 32}), 0.5f);

    constexpr int32_t kHuntingGround = 1004;
    Open(kHuntingGround);
    EXPECT_FALSE(world.IsShown("UIMap/RoadName"));
}

TEST_F(MapWindowTest, ATouchLeadsToAPinOrToTheGround) {
    constexpr int32_t kTown = 1003, kSmith = 100102;
    const MapCurrent& map = Open(kTown);
    const auto touch = [&](const SceneObject& near, const Vector3& besides) {
        const Vector3 at = UIRootInstrance::instance()->UICamera->WorldToScreen(near.World().Point(besides));
        for (const bool isDown : {true, false}) Pointer::Touch(0, {at.x, at.y}, isDown);
        world.Advance(0.1f);
        return AutoRealize::instance().CurrentErrand().value_or(Errand{});
    };
    for (const Ref<MapPin>& pin : map.m_pins) {
        if (pin->place.id != kSmith) continue;
        // 20 above the pin's foot is 2 from its middle at 22, well within the finger's 40.
        EXPECT_EQ(touch(pin->Object(), {0, 20, 0}).useId, kSmith);
    }
    const Vector3 self = MainCharacter::instance()->m_control->Object().Position();
    const Errand walk = touch(*map.m_self, {0, 45, 0});
    // Id 0 marks a walk to bare ground, since the plain MapPlace in GoThere names nobody.
    EXPECT_EQ(walk.useId, 0);
    EXPECT_NEAR(walk.place.targetPos.x, self.x, 3);  // he goes on meanwhile
    EXPECT_GT(walk.place.targetPos.z, self.z + 1);
}

TEST_F(MapWindowTest, TellsWhenABossRevives) {
    constexpr int32_t kHuntingGround = 1004, kKing = 2107, kHour = 3600;
    const auto caption = [&](bool isAlive, int64_t left) {
        WorldBossManager::instance().ChangeBossState(kKing, 1, isAlive, Helpers::serverTime() + left);
        const std::string all = Captions(Open(kHuntingGround));
        const std::size_t at = all.find("赤角兽王");
        // If the name is missing, the whole text comes back, so that a failure shows what was
        // there.
        return at == std::string::npos ? all : all.substr(at, all.find(';', at) - at);
    };
    // 190 seconds make 3 minutes, the rest being dropped, yet 30 seconds still tell 1 minute and
    // not 0. A time already past tells none.
    EXPECT_EQ(caption(false, 25 * kHour + 190), "赤角兽王（25 小时 3 分钟）");
    EXPECT_EQ(caption(false, 30), "赤角兽王（1 分钟）");
    EXPECT_EQ(caption(false, -5), "赤角兽王");
    EXPECT_EQ(caption(true, 0), "赤角兽王");
}

TEST_F(MapWindowTest, ATrialsPortalOpensWithItsSuccess) {
    constexpr int32_t kTrial = 1117;
    EXPECT_EQ(Captions(Open(kTrial, Map_Type::Transmigration_Map)).find("青岚镇"), std::string::npos);
    TransManager::instance().IsSuccess = true;
    // Opened anew, because IsOpen is asked only while Collect runs.
    EXPECT_NE(Captions(Open(kTrial, Map_Type::Transmigration_Map)).find("青岚镇"), std::string::npos);
}
}  // namespace

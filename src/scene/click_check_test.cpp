/*
 * Probes the edges of several maps and checks that a touch near an edge sends the character close
 * to the touched spot. Travel brings him to a map by way of the practice server; then he is put
 * beside a spot, and Touch presses the screen where that spot appears and reads the end of the
 * path.
 */
#include "scene/click_check.h"

#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/map_tables.h"
#include "framework/core/define.h"
#include "game/game_global_data.h"
#include "platform/device/input.h"
#include "platform/widgets/touch.h"
#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "platform/world/navigation.h"
#include "proto/scene.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "support/practice_world.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"

namespace {
struct ClickCheckTest : testing::Test {
    // The place is prepared before the message that starts the change, and 6 s let it finish. The
    // table's m_bornY is the world's z.
    void Travel(const MapDef& map) {
        const Vector3 born{static_cast<float>(map.m_bornX), 0, static_cast<float>(map.m_bornY)};
        PracticeTravel::Prepare(world.link, map.m_id, born);
        ProtoNetWorkMessage::gs2c_pre_leave_copy_map way;
        way.set_copy_id(map.m_id);
        PracticeTravel::SetPlace(way, born);
        world.link.Send(way);
        world.Advance(6);
        ASSERT_EQ(GameGlobalData::instance().mapData().m_mapID, map.m_id);
        // Whoever is touched there is meant himself.
        for (PracticeUnit& unit : PracticeTravel::Units(world.link)) unit.returns = 1e6f;
        world.Advance(1);
    }
    // Where a touch on the ground leads; none where a widget or somebody is in the way.
    std::optional<Vector3> Touch(const Vector3& spot) {
        constexpr float kReach = 500;
        const Vector3 pixel = Camera::Main()->WorldToScreen(spot);
        const SceneObject* widget = Pointer::Find({pixel.x, pixel.y});
        // The same checks as in ClickCheck, so that spots from which it would not start a walk are
        // skipped and not failed.
        if (widget && widget->Name() != "Control") return {};
        const Ray ray = Camera::Main()->ScreenRay({pixel.x, pixel.y});
        for (const RayHit& hit : CastRayForAll(ray, kReach, LayerDefault::CharacterLayerID)) {
            if (hit.object->Get<MessageCharacterController>()) return {};
        }
        AutoRealize::instance().StopFindWay();
        for (const bool isDown : {true, false}) {
            Input::Put(0, {pixel.x, pixel.y}, isDown);
            world.Step(0.02f);
        }
        const std::vector<Vector3>& way = AutoRealize::instance().NavPath();
        // A touch that led nowhere gives the origin and not an empty result, so it is compared
        // with its spot instead of skipped.
        return way.empty() ? Vector3{} : way.back();
    }
    PracticeWorld world;
};
}  // namespace

TEST_F(ClickCheckTest, GroundNearItsEdgesCanBeWalkedToByATouch) {
    constexpr float kStep = 5.5f, kWidest = 100, kBeside = 3;
    constexpr float kNear = 4;  // a slope or a step before it may take the touch
    for (const int32_t id : {1004, 1005, 1102, 1104, 1106, 1111, 1113}) {  // the town's portals would lead away
        const MapDef* map = MapDefManager::instance().GetDataByID(id);
        ASSERT_TRUE(map) << id;
        Travel(*map);
        int32_t touched = 0;
        // 0.4 + 18 * 5.5 = 99.4 is the last value below 100, which makes 19 * 19 = 361 probes per
        // map.
        for (float x = 0.4f; x < kWidest; x += kStep) {
            for (float z = 0.4f; z < kWidest; z += kStep) {
                const auto spot = Navigation::Nearest({x, 0, z}, 1);
                const auto edge = spot ? Navigation::ClosestEdge(*spot, 1) : std::nullopt;
                const auto stand = edge ? Navigation::Nearest(*spot + edge->normal * kBeside, 1) : std::nullopt;
                // Snapping to the ground may pull him back towards the edge; closer than 1.5 he
                // would not stand beside the spot.
                if (!stand || Distance(*stand, *spot) < kBeside / 2) continue;
                MainCharacter::instance()->m_control->PlaceAt(*stand);
                world.Advance(0.1f);
                const auto led = Touch(*spot);
                if (!led) continue;
                ++touched;
                EXPECT_LT(Distance(*led, *spot), kNear) << id << ": " << spot->x << ", " << spot->z;
            }
        }
        // Keeps a map from passing with nearly all of its spots skipped.
        EXPECT_GT(touched, 4) << id;
    }
}

/*
 * Sends the player between the named places of three maps and checks that each walk ends close to
 * its goal. For each map he first walks in from wherever he is, then is set down at one place
 * after another and told to walk to two others. Time moves in small steps until the walker stops
 * or a limit passes. What is judged is the position noted when the way-finished event came.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "framework/core/ui_events.h"
#include "platform/world/scene.h"
#include "support/practice_world.h"
#include "units/main_character.h"

namespace {
// Monsters may push him about as soon as he stands still.
struct Arrival : Tracked {
    void Note() { at = MainCharacter::instance()->m_control->Object().Position(); }
    Vector3 at;
};
}  // namespace

// Enough pairs of each map's named places to meet its corners and narrow ways.
TEST(AutoWalk, ArrivesFromPlaceToPlace) {
    PracticeWorld world;
    auto& walker = AutoRealize::instance();
    Arrival arrival;
    Listen(UIEventEnum::TaskFindWayFinish, &arrival, &Arrival::Note);
    for (const int32_t map : {1003, 1004, 1005}) {
        walker.BeginFindWay({map, {34, 0, 30}});
        for (int32_t i = 0; i < 300 && walker.AutoMoveState(); ++i) world.Advance(1);
        std::vector<Vector3> places;
        const char* scenes[] = {"town", "field_autumn", "field_bamboo"};
        for (const SceneObject* place : Scene::Find(scenes[map - 1003])->Children()) {
            if (place->Name().starts_with("spawn_") || place->Name().starts_with("npc_"))
                places.push_back(place->Position());
        }
        auto& self = *MainCharacter::instance()->m_control;
        for (std::size_t from = 0; from < places.size(); ++from) {
            // With 12 places, the start at index 10 leads to 11 and, by 15 % 12, to 3.
            for (const std::size_t step : {1, 5}) {
                const Vector3 to = places[(from + step) % places.size()];
                self.Teleport(places[from]);
                walker.SetWork(true);
                walker.BeginFindWay({map, to});
                // Forgets the last walk's end, so that a walk which never finishes cannot pass on
                // an old note.
                arrival.at = {};
                float seconds = 0;
                for (; seconds < 60 && walker.AutoMoveState(); seconds += 0.5f) world.Advance(0.5f);
                const Vector3 at = arrival.at;
                EXPECT_LT(std::hypot(at.x - to.x, at.z - to.z), 1.6f)
                    << map << ": " << places[from].x << ", " << places[from].z << " to " << to.x << ", " << to.z
                    << " ends at " << at.x << ", " << at.z;
            }
        }
    }
}

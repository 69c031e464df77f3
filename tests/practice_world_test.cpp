/*
 * These tests build a PracticeWorld, act on it through clicks, requests or manager calls, let game
 * time pass with Advance where the effect needs it, and then read the result from the client's
 * singletons. Advance is what carries requests, answers and movement forward, so an expectation
 * placed before it would see the old state. Two tests call Restart in the middle and compare what
 * was noted before it with what the next run shows.
 */
#include "support/practice_world.h"

#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "combat/setting_data.h"
#include "features/activities/activity_manager.h"
#include "features/tasks/task.h"
#include "features/tasks/task_manager.h"
#include "features/team/team_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "items/item.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "items/items_practice.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/pet_manager.h"
#include "units/unit_records.h"
#include "units/weapon.h"

namespace {
// Sums up a minute of play as one text. The world lives only inside the call, so a second call
// starts from a newly built one, and equal texts mean that the same things happened in both.
std::string PlayAWhile() {
    PracticeWorld world;
    world.Advance(60);
    const GamePlayerInfo& player = Helpers::playerInfo();
    const Vector3 place = MainCharacter::instance()->m_control->Object().Position();
    return Format("{0} {1} {2} {3}", player.m_level, Helpers::playerData().m_items->ItemCount(), place.x, place.z);
}
}  // namespace

TEST(PracticeWorld, PlaysTwiceTheSame) {
    const std::string first = PlayAWhile();
    // The space belongs to the check: it ends the number, so level 80 passes and 800 does not.
    EXPECT_TRUE(first.starts_with("80 ")) << first;
    EXPECT_EQ(first, PlayAWhile());
}

TEST(PracticeWorld, TheGroundScrollsEvenlyWhileOneWalks) {
    // Notes in each drawn frame where a fixed point of the world lies on the screen. The point
    // itself never moves, so a change between two entries comes from the camera.
    class Eye : public Component {
    public:
        std::vector<Vector3> seen;
        Vector3 point;
        void Drawing() override { seen.push_back(Need(Camera::Main()).WorldToScreen(point)); }
    };
    PracticeWorld world;
    const auto& self = MainCharacter::instance()->m_control;
    const Vector3 start = self->Object().Position();
    AutoRealize::instance().BeginFindWay({GameGlobalData::instance().mapData().m_mapID, start + Vector3{-6, 0, 0}});
    // Lets the walk get under way first, so that the frames in which it starts are not measured.
    // The six units must last through this wait and the half second after it.
    world.Advance(0.4f);
    auto* eye = SceneObject::Create()->Add<Eye>();
    eye->point = self->Object().Position();
    world.Advance(0.5f);
    // Stops here if too few frames were drawn. With none, minmax_element would return the end of
    // an empty list, and reading through it is undefined.
    ASSERT_GT(eye->seen.size(), 10u);
    std::vector<float> scrolled;
    for (std::size_t i = 1; i < eye->seen.size(); ++i) {
        // Pixels between neighbouring frames: from (100, 50) to (103, 54) is 5.
        scrolled.push_back(std::hypot(eye->seen[i].x - eye->seen[i - 1].x, eye->seen[i].y - eye->seen[i - 1].y));
    }
    const auto [least, most] = std::minmax_element(scrolled.begin(), scrolled.end());
    // The least step shows that no frame stood still, the spread that none jumped. Steps from 4.1
    // to 4.4 pass, steps from 4.0 to 4.8 do not.
    EXPECT_GT(*least, 2) << "pixels in a frame";
    EXPECT_LT(*most - *least, 0.5f) << *least << " to " << *most;
}

TEST(PracticeWorld, AJumpToSomebodyEndsWithATalk) {
    constexpr int32_t kSomebody = 100105;
    PracticeWorld world;
    Helpers::GotoNPC(kSomebody);
    world.Advance(8);
    EXPECT_TRUE(UIManager::instance().GetUI("UINpcTalk"));
}

TEST(PracticeWorld, ATaoistCallsAServantWhoFollowsHim) {
    PracticeWorld world(PracticeWorld::Who::Rich, 3);
    world.Click("Skills_4");
    world.Advance(2);
    EXPECT_TRUE(PetManager::instance().HavePetOfObjType(1));
}

TEST(PracticeWorld, WingsGoAndComeWithTheirSetting) {
    PracticeWorld world;
    const Ref<Wing>& wings = MainCharacter::instance()->m_control->m_wing;
    ASSERT_TRUE(wings);
    // Hidden first, so that the second round has to bring the wings back. No time passes between
    // Set and the check, so the setting must act at once.
    for (const bool shown : {false, true}) {
        LocallySaveFile::instance().Set(&AccountData::m_bShowWing, shown);
        EXPECT_EQ(wings->Object().IsActive(), shown);
    }
}

TEST(PracticeWorld, ARoleIsTheSameInTheNextRun) {
    PracticeWorld world;
    // Fetches both records anew at each call, so that no reference is held across the Restart.
    const auto look = [] {
        const GamePlayerInfo& player = Helpers::playerInfo();
        return Format("{0} {1} {2}", player.m_fightingCapacity, Helpers::playerData().m_items->ItemCount(),
                      player.m_wings);
    };
    const std::string before = look();
    const auto texts = world.link.role->Texts();
    EXPECT_GT(texts.size(), 40u);
    world.Restart();
    EXPECT_EQ(look(), before);
    const auto later = world.link.role->Texts();
    // Of the more than forty texts these five are compared. A name missing after the restart makes
    // at() throw, which fails the test as well.
    for (const char* name : {"PracticeBag", "PracticeTasks", "PracticeHeroes", "PracticeGuild", "PracticeEntries"})
        EXPECT_EQ(later.at(name), texts.at(name));
}

TEST(PracticeWorld, ThePlayerDrinksTheBestThatHeHasUntilHeChooses) {
    constexpr int32_t kPlain = 50000000, kBetter = 50000001;
    PracticeWorld world;
    // A reference, so each expectation below reads the setting as it is at that moment.
    const int32_t& drunk = GameGlobalData::instance().settingData().DrinkHpId;
    GiveItem(world.link, kBetter, 1, 1);
    world.Advance(0.5f);
    EXPECT_EQ(drunk, kBetter);
    // Counts what the role holds instead of taking one, since a single one left over would keep
    // the better potion in use.
    TakeItems(world.link, kBetter, CountItems(*world.link.role, kBetter));
    world.Advance(0.5f);
    EXPECT_EQ(drunk, kPlain);
    ItemRequests::SetQuickItem(QuickIndex_Type::Life, kPlain);
    // The choice has to be settled before the better potion comes back, otherwise the last
    // expectation would not show that a choice outweighs a better find.
    world.Advance(0.5f);
    GiveItem(world.link, kBetter, 1, 1);
    world.Advance(0.5f);
    EXPECT_EQ(drunk, kPlain);
}

TEST(PracticeWorld, WhatAPlayerHasSetHoldsInTheNextRun) {
    using Set = TeamManager::TeamSetType;
    PracticeWorld world;
    ItemRequests::SetDrinkLine(DrinkLine::Life, 35);
    TeamManager::instance().ChangeTeamSet(Set::autoJoin, false);
    world.Advance(60);
    const int32_t online = ActivityManager::instance().onlineTime();
    world.Restart();
    EXPECT_EQ(GameGlobalData::instance().settingData().HpLine, 35);
    EXPECT_FALSE(TeamManager::instance().check2BinaryPosition(Set::autoJoin));
    // At least, not equal, because time may be added while the world starts again. A count that
    // began anew would fall short of the minute played before.
    EXPECT_GE(ActivityManager::instance().onlineTime(), online);
}

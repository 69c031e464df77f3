/*
 * Plays the tower from challenge to outcome against a practice server, through the same windows
 * and buttons that a player uses. Challenge brings the role onto a floor and Win clears it; each
 * test then advances the world's time past the delay of the result panel, its countdown or the
 * travel, and checks the map, the panels and the manager's state. The last test needs no world and
 * works on the manager's counters directly.
 */
#include <gmock/gmock.h>

#include "combat/auto_realize.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/tower/current_purgatory_data.h"
#include "features/tower/endless_purgatory_manager.h"
#include "game/game_global_data.h"
#include "player/player_practice.h"
#include "proto/tower.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kTower = 1106, kTown = 1003;

EndlessPurgatoryManager& Tower() { return EndlessPurgatoryManager::instance(); }

struct TowerTest : testing::Test {
    static int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }

    // A failed assertion in here ends only this helper; the calling test runs on.
    void Challenge() {
        UIManager::instance().OpenAlone("UIEndlessPurgatory");
        world.Advance(0.5f);
        world.Click("UIEndlessPurgatory/ChallengeButton");
        world.Advance(9);
        ASSERT_EQ(Map(), kTower);
    }
    void Win() {
        // With automatic fighting off, the units fall only through the lines below.
        AutoRealize::instance().BeginAutoFight(false, 0);
        for (PracticeUnit& unit : PracticeTravel::Units(world.link)) {
            // A unit with a time to return counts as fallen; 1000 seconds is longer than any test
            // here lasts, so the floor stays empty.
            if (!unit.IsDead()) unit.returns = 1000;
        }
        world.Advance(0.5f);
    }
    PracticeWorld world;
};

TEST_F(TowerTest, AClearedFloorLeadsToTheNextAndOutToTheWindow) {
    // Read before the fight, because the victory raises it.
    const int32_t floor = Tower().m_currentLayer;
    Challenge();
    Win();
    // Together with the half second in Win this passes the 1.8 seconds that ShowResult waits.
    world.Advance(2.5f);
    ASSERT_TRUE(world.IsShown("UIPurgatorySuccess/Won"));
    EXPECT_EQ(Tower().m_currentLayer, floor + 1);
    world.Advance(20);  // the next one follows by itself
    EXPECT_EQ(GameGlobalData::instance().mapData().m_copyMapConfigID, Tower().currentLayerMapId());
    Win();
    world.Advance(2.5f);
    world.Click("UIPurgatorySuccess/Leave");
    world.Advance(9);
    EXPECT_EQ(Map(), kTown);
    ASSERT_TRUE(world.IsShown("UIEndlessPurgatory"));
    // Two floors were cleared, so the next one is two above the start.
    EXPECT_THAT(world.Text("UIEndlessPurgatory/Floor"), testing::HasSubstr(Format("第 {0} 层", floor + 2)));
}

TEST_F(TowerTest, WhoComesBackCountsOnceMore) {
    constexpr int32_t kImp = 2103;
    Challenge();
    AutoRealize::instance().BeginAutoFight(false, 0);
    // Key 1 is the second entry in the floor's list of targets.
    const auto kills = [] { return CurrentPurgatoryData::instance().monster.at(1).currentNumber; };
    const int32_t before = kills();
    // The imp is back after 0.3 seconds, so within the one second its fall is counted and it can
    // fall again: one more than before, then two more.
    for (const int32_t more : {1, 2}) {
        auto& units = PracticeTravel::Units(world.link);
        const auto imp =
            std::ranges::find_if(units, [](const auto& unit) { return unit.row == kImp && !unit.IsDead(); });
        imp->returns = 0.3f;
        world.Advance(1);
        EXPECT_EQ(kills(), before + more);
    }
}

TEST_F(TowerTest, WhoHasLeftIsNotFetchedBack) {
    Challenge();
    Win();
    // Half a second after the victory, while ShowResult still waits. When its task fires, IsInside
    // is false and no panel opens.
    DungeonRequests::Leave();  // before the result shows
    world.Advance(30);
    EXPECT_EQ(Map(), kTown);
    EXPECT_FALSE(world.IsShown("UIPurgatorySuccess"));
}

TEST_F(TowerTest, WhoFallsHasLostAndStandsOutside) {
    Challenge();
    AutoRealize::instance().BeginAutoFight(false, 0);
    FighterOf(*world.link.role).hp = 0;
    TellLife(world.link);
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIPurgatoryFail/Lost"));
    // Nobody clicks here: the countdown of the lost floor leads out by itself.
    world.Advance(15);
    EXPECT_EQ(Map(), kTown);
    EXPECT_GT(FighterOf(*world.link.role).hp, 0);
}

TEST_F(TowerTest, WhoHasLostIsLedToWhatWouldHelp) {
    Challenge();
    AutoRealize::instance().BeginAutoFight(false, 0);
    // The defeat is told directly, so the panel comes from the message and not from the role's
    // health.
    world.link.Send(gs2c_tower_fail());
    world.Advance(3);
    EXPECT_EQ(world.Text("UIPurgatoryFail/Ways_1/Name"), "强化兵器");
    world.Click("UIPurgatoryFail/Ways_1/Button");
    world.Advance(9);
    EXPECT_EQ(Map(), kTown);
    EXPECT_TRUE(world.IsShown("UIForge"));
}

TEST_F(TowerTest, AnOutcomeThatWasLostWithTheLinkIsFoundOut) {
    Challenge();
    // Without this message the client doesn't hear of the victory. Once the link is back, only the
    // newly told layer, now above the floor he stands on, reveals it.
    world.server.Treat(GameCode::cmd_gs2c_copy_complete, {.times = 0});
    Win();
    world.LoseLink();
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIPurgatorySuccess/Won"));
    world.Advance(20);  // on the next floor
    // The same for a defeat: here the layer hasn't moved, and FindOutcome has to go by the health
    // of 0.
    world.server.Treat(GameCode::cmd_gs2c_tower_fail, {.times = 0});
    FighterOf(*world.link.role).hp = 0;
    TellLife(world.link);
    // Gives the news of the lost health time to arrive before the link breaks.
    world.Advance(0.5f);
    world.LoseLink();
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIPurgatoryFail/Lost"));
}

TEST_F(TowerTest, WhoGetsNoAnswerCanGoOnLater) {
    Challenge();
    Win();
    world.Advance(2.5f);
    // The first click stops the countdown and its answer is lost. The panel must still be open for
    // the second click to enter the floor.
    world.ClickUnheard("UIPurgatorySuccess/Next", GameCode::cmd_gs2c_pre_enter_copy_map);
    world.Click("UIPurgatorySuccess/Next");
    world.Advance(9);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_copyMapConfigID, Tower().currentLayerMapId());
    EXPECT_FALSE(world.IsShown("UIPurgatorySuccess"));
}

TEST_F(TowerTest, TheGiftOfTheDayIsTakenOnce) {
    UIManager::instance().OpenAlone("UIEndlessPurgatory");
    world.Advance(0.5f);
    world.Click("UIEndlessPurgatory/DailyButton");
    world.Advance(0.5f);
    EXPECT_TRUE(Tower().hasReceiveFlg);
    EXPECT_FALSE(world.IsShown("UIEndlessPurgatory/DailyButton"));

    // Only the client forgets the gift; the practice server still has the day on record. Its
    // refusal makes the client ask for the info, and that sets the flag again.
    Tower().hasReceiveFlg = false;  // the server refuses, and says how things stand
    EndlessPurgatoryManager::RequestGift();
    world.Advance(0.5f);
    EXPECT_TRUE(Tower().hasReceiveFlg);

    // The recorded day is no longer today, so the gift is due again.
    world.PassDays(1);
    EXPECT_TRUE(world.IsShown("UIEndlessPurgatory/DailyButton"));
    world.Find("UIEndlessPurgatory")->GetBelow<ChoiceList>()->Choose(2);
    EXPECT_FALSE(world.IsShown("UIEndlessPurgatory/DailyButton")) << "that floor's gift isn't the one he gets";
}

TEST(TowerFloors, ASweepTakesAllFloorsThatWereReached) {
    const TestClient client;
    // Floors 3, 4, 5 and 6 are swept, which makes four, and 7 is next.
    Tower().m_currentLayer = 3;
    Tower().m_maxLayer = 6;
    Tower().SweepSuccess();
    EXPECT_EQ(Tower().m_sweeps.size(), 4U);
    EXPECT_EQ(Tower().m_currentLayer, 7);

    // SetInfo clamps this to one past the last floor and sets both counters to it, so the sweep's
    // loop runs once at most. Unclamped, adding 1 to the maximum would overflow.
    Tower().SetInfo(std::numeric_limits<int32_t>::max(), false);  // no floor is so high
    Tower().SweepSuccess();
    EXPECT_LE(Tower().m_sweeps.size(), 1U);
}
}  // namespace

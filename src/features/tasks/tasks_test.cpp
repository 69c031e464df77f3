/*
 * Plays tasks against the practice server and checks what the player sees, from the first touch in
 * the tracker to the handing in. PracticeWorld supplies client, server and clock; nothing moves
 * until Advance() is called, so the tests wait in steps of game time and look at windows or at
 * TaskManager in between. Most go through touches, while some send requests, count kills or set
 * the current task directly to reach a state sooner. The last groups check TaskTarget's counting
 * by a table, the task window's choice and the shortcut buttons.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/monster_tables.h"
#include "config/task_tables.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/tasks/task_window.h"
#include "features/tasks/tasks_practice.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "proto/common.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

namespace {
// Plays the story as its server tells it, with touches alone.
struct TasksTest : testing::Test {
    std::shared_ptr<Task> First() const { return TaskManager::instance().getList().at(0); }
    void Touch() { world.Click("Mission_Party/Rows/List"); }
    // Waits in steps of 0.2 seconds of game time and stops as soon as the condition holds, so 60
    // is a limit and not a fixed delay. The condition is asked often and must have no side
    // effects.
    bool WaitFor(const std::function<bool()>& happens, float seconds = 60) {
        for (float waited = 0; waited < seconds && !happens(); waited += 0.2f) world.Advance(0.2f);
        return happens();
    }
    PracticeWorld world{PracticeWorld::Who::New};
};

TEST_F(TasksTest, ATouchLeadsThroughTheStory) {
    EXPECT_EQ(First()->taskId(), 10001);
    Touch();
    ASSERT_TRUE(WaitFor([&] { return world.IsShown("UINpcTalk/Agree"); }));
    EXPECT_EQ(world.Text("UINpcTalk/Name"), "镇长·温伯");
    world.Click("UINpcTalk/Agree");
    ASSERT_TRUE(WaitFor([&] { return First()->taskId() == 10002; }));  // the next one begins by itself
    EXPECT_TRUE(TaskManager::instance().IsCompleteTask(10001));
    EXPECT_GT(Helpers::playerInfo().m_exp, 0);
}

TEST_F(TasksTest, WhoReadsOnTheWayIsNotDisturbed) {
    Touch();
    UIManager::instance().OpenUI("UIMall");
    // Long enough for him to arrive behind the open window. The talk must neither close it nor be
    // lost: it has to appear within a second after the window is gone.
    world.Advance(40);
    EXPECT_TRUE(world.IsShown("UIMall"));
    UIManager::instance().CloseAllUI();
    EXPECT_TRUE(WaitFor([&] { return world.IsShown("UINpcTalk/Agree"); }, 1));
}

TEST_F(TasksTest, KillsCountUntilItCanBeHandedIn) {
    TaskManager& tasks = TaskManager::instance();
    Touch();
    ASSERT_TRUE(WaitFor([&] { return world.IsShown("UINpcTalk/Agree"); }));
    world.Click("UINpcTalk/Agree");
    ASSERT_TRUE(WaitFor([&] { return First()->taskId() == 10002; }));
    const int32_t needed = First()->m_taskTarget->Count();
    // Checking before each kill proves that the task is complete with exactly the last one and not
    // earlier. CountKill() stands in for the fight, and the short advance lets the count reach the
    // client.
    for (int32_t i = 0; i < needed; ++i) {
        EXPECT_FALSE(First()->isComplete());
        CountKill(world.link, 2101);
        world.Advance(0.1f);
    }
    EXPECT_EQ(First()->taskState(), TaskState::TaskCanComplete);
    EXPECT_EQ(tasks.GetNpcState(First()->endNpc()), NPC_State_Type::MainFeeder_Completed);

    SceneHelper::Current().mapType = Map_Type::Demonstration;  // where the automatic battle goes back with it
    NpcManager::instance().CurrentNpc = NpcManager::instance().Find(First()->endNpc());
    AutoRealize::instance().BeginAutoFight(true, 15);
    EXPECT_TRUE(WaitFor([&] { return world.IsShown("UINpcTalk/Agree"); }));
}

TEST(TaskFlightTest, WhoFliesGoesOnWithHisTaskThere) {
    constexpr int32_t kBamboo = 1005;
    PracticeWorld world;
    world.Click("Mission_Party/Rows/List");  // somebody there waits for him
    world.Advance(1);
    world.Click("FindWay/Fly");
    world.Advance(2);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, kBamboo);
    // Opened after the landing, so the task goes on behind it; as on foot, the talk waits until
    // the window is closed.
    UIManager::instance().OpenUI("UIMall");
    world.Advance(8);
    EXPECT_TRUE(world.IsShown("UIMall"));
    UIManager::instance().CloseAllUI();
    world.Advance(1);
    EXPECT_TRUE(world.IsShown("UINpcTalk/Agree"));
}

// From the touch in the tracker until it is handed in, although the link is lost and he is led away.
struct TaskRoadTest : testing::TestWithParam<int32_t> {
    // Null while the task isn't in the list, so the test lets the answer to its request arrive
    // before it uses the result.
    std::shared_ptr<Task> Mine() const {
        for (const auto& task : TaskManager::instance().getList()) {
            if (task->taskId() == GetParam()) return task;
        }
        return nullptr;
    }
    // At most 200 rounds of half a second, or 100 seconds of game time. One button is pressed per
    // round, the first in this order that is shown, so a hint is answered before the talk goes on.
    bool PlayUntil(const std::function<bool()>& happens) {
        for (int32_t i = 0; i < 200 && !happens(); ++i) {
            for (const char* button : {"UICommonHint/LeftButton", "UINpcTalk/Agree", "UINpcTalk/Choices"}) {
                if (!world.IsShown(button)) continue;
                world.Click(button);
                break;
            }
            world.Advance(0.5f);
        }
        return happens();
    }
    PracticeWorld world;
};
constexpr int32_t kMushrooms = 20011, kThreePests = 20012;
INSTANTIATE_TEST_SUITE_P(Tasks, TaskRoadTest, testing::Values(kMushrooms, kThreePests));
// Pieces are removed until 20 cells are free, so that a full bag can't keep him from gathering or
// from his reward.
TEST_P(TaskRoadTest, LeadsToItsEnd) {
    while (FreeCells(*world.link.role) < 20) RemovePiece(world.link, BagSlots(*world.link.role).begin()->second.id());
    TaskMsg::SendAcceptTaskMsg(GetParam(), 0, 0, false);
    world.Advance(0.5f);
    // The link is cut only after something has been counted, so the rest of the road depends on
    // that progress and the task coming back with the new link. StandDown() then stops the hero,
    // and Process() must set him going again.
    ASSERT_TRUE(PlayUntil([&] { return Mine()->m_taskTarget->Number() > 0; }));
    world.LoseLink();
    world.Advance(3);
    AutoRealize::instance().StandDown();
    Mine()->Process();
    EXPECT_TRUE(PlayUntil([&] { return TaskManager::instance().IsCompleteTask(GetParam()); }));
}

TEST(TaskTrialTest, LeadsToWhoOpensIt) {
    constexpr int32_t kTrial = 20021;
    PracticeWorld world;
    Helpers::instance().InitHelpers();  // as the start does
    TaskMsg::SendAcceptTaskMsg(kTrial, 0, 0, false);
    // Nothing is touched here: accepting alone must lead him there, within 10 seconds.
    for (int32_t i = 0; i < 20 && !world.IsShown("UINpcFunc/EnterBtn"); ++i) world.Advance(0.5f);
    EXPECT_EQ(world.Text("UINpcFunc/Name"), "祭司·昭");
}

TEST(TaskAnswerTest, LeavesTheHeroAtWhatHeDoesByThen) {
    constexpr int32_t kMushrooms = 20011;
    PracticeWorld world;
    AutoRealize& hero = AutoRealize::instance();
    // The answer takes 2 seconds. He begins to fight after 1 and the test looks after 3, when the
    // task has come in but must not have ended the fight.
    world.server.Treat(GameCode::cmd_gs2c_accept_task, {.delay = 2});
    TaskMsg::SendAcceptTaskMsg(kMushrooms, 0, 0, false);
    world.Advance(1);
    hero.BeginAutoFight(true, 15);
    world.Advance(2);
    EXPECT_EQ(TaskManager::instance().getList().back()->taskId(), kMushrooms);
    EXPECT_TRUE(hero.AutoFightState());
}

// What the server reports, and how far the task is then.
TEST(TaskTargetTest, CountsAsItsKindDoes) {
    using Kind = Task_Detai_Type;
    struct Case {
        Kind kind;
        const char* cell;
        std::vector<int32_t> reports;
        int32_t number;
        bool isComplete;
    };
    // Reports are totals, not steps: 1 then 2 gives 2. For ExpCopy a lower report after completion
    // changes nothing, while CarriageTask goes back from 1 to 0. EquipCollection needs its fourth
    // field, here 2; without it nothing is needed and 0 already completes it. JoinCamp isn't
    // complete at 0, but once a camp was reported it stays complete although the number falls back
    // to 0.
    const Case cases[] = {
        {Kind::ExpCopy, "18,3", {1, 2}, 2, false},
        {Kind::ExpCopy, "18,3", {1, 2, 3, 1}, 3, true},
        {Kind::CarriageTask, "0,0,1", {1}, 1, true},
        {Kind::CarriageTask, "0,0,1", {1, 0}, 0, false},
        {Kind::EquipCollection, "0,0,0,2", {1}, 1, false},
        {Kind::EquipCollection, "0,0,0", {0}, 0, true},
        {Kind::JoinCamp, "0", {0}, 0, false},
        {Kind::JoinCamp, "0", {2, 0}, 0, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.cell) + " of kind " + std::to_string(static_cast<int32_t>(c.kind)));
        TaskTarget target(c.kind, c.cell, 0);
        for (const int32_t report : c.reports) target.ProgressUpdate(report);
        EXPECT_EQ(target.Number(), c.number);
        EXPECT_EQ(target.IsComplete(), c.isComplete);
    }
}

TEST(TaskWindowTest, KeepsWhatThePlayerChose) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UITask");
    world.Advance(0.5f);
    const Ref<TaskPanel> window = UIManager::instance().GetUI<UITask>()->MeshController();
    ASSERT_GE(window->m_tasks.size(), 3U);
    const std::string first = world.Text("UITask/Detail/Name");
    window->OnSelect(&window->m_tasks[2]->Object());
    const std::string chosen = world.Text("UITask/Detail/Name");
    EXPECT_NE(chosen, first);
    Raise(TaskBroadcast::TaskListChange, 0);
    EXPECT_EQ(world.Text("UITask/Detail/Name"), chosen);
    // The command goes to SetCommand() as a type. The daily task is in the second row because
    // Collect() puts it right after the story.
    UIManager::instance().OpenAlone("UITask", "3");  // the daily one
    world.Advance(0.2f);
    EXPECT_EQ(window->m_tasks[1]->Data()->taskMainType(), Task_Type::Daily);
    EXPECT_EQ(world.Text("UITask/Detail/Name"), window->m_tasks[1]->Data()->m_taskName);

    // Once it is done he sees the next of its kind.
    const int32_t daily = window->m_tasks[1]->Data()->taskId();
    world.Click("UITask/OneKeyFinishBtn");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(1);
    // The choice has to follow the type and not the id, or the detail would fall back to another
    // row when the finished task leaves the list.
    EXPECT_NE(window->m_tasks[1]->Data()->taskId(), daily);
    EXPECT_EQ(world.Text("UITask/Detail/Name"), window->m_tasks[1]->Data()->m_taskName);
}

TEST(TaskShortcutsTest, StandBesideATaskWithoutAPlace) {
    PracticeWorld world;
    // The shortcut window takes its buttons from this shared task, so it is set before the window
    // opens.
    Task::g_data() = Task::Build(10009);  // grow to level 9
    UIManager::instance().OpenUI("UITaskEquipButtonList");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UITaskEquipButtonList/ButtonList/Label"), "日常活动");
    Raise(TaskBroadcast::EquipTaskFinishClose);
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UITaskEquipButtonList"));

    Task::g_data() = Task::Build(10001);  // offers none
    UIManager::instance().OpenUI("UITaskEquipButtonList");
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UITaskEquipButtonList"));
}

// Each of the ways on, by the window that it opens or by whom it leads to.
TEST(TaskShortcutsTest, LeadWhereTheySay) {
    constexpr int32_t kSmith = 100102;
    constexpr std::pair<int32_t, const char*> kWindows[] = {{1, "UIWorldBoss"},      {6, "UIMainCharacter"},
                                                            {7, "UIMainCharacter"},  {9, "UIOnhookReward"},
                                                            {10, "UIMainCharacter"}, {11, "UIMall"}};
    PracticeWorld world;
    GiveItem(world.link, 47100006, 1, 0);  // way 7 leads to its use
    const auto take = [&](const std::string& ways) {
        // Static, so that the row outlives this call while g_data() still holds the task made from
        // it.
        static TaskDef def;
        def.m_equipBtnType = ways;
        UIManager::instance().CloseAllUI();
        Task::g_data() = std::make_shared<Task>(def);
        UIManager::instance().OpenUI("UITaskEquipButtonList");
        world.Advance(0.5f);
    };
    for (const auto& [way, window] : kWindows) {
        // Two entries keep the list open for a touch, which takes the first one; way 9 gives
        // "9,0,0;1,0,0".
        take(Format("{0},0,0;1,0,0", way));
        world.Click("UITaskEquipButtonList/ButtonList");
        world.Advance(0.5f);
        EXPECT_TRUE(world.IsShown(window)) << way;
        take(Format("{0},0,0", way));  // alone it is taken at once
        EXPECT_TRUE(world.IsShown(window)) << way;
    }
    for (const int32_t way : {3, 4, 12, 13, 14}) {
        // For these ways the third field names the NPC to go to, so the walk gets up to 20 seconds
        // before the talk must be open.
        take(Format("{0},0,{1};1,0,0", way, kSmith));
        world.Click("UITaskEquipButtonList/ButtonList");
        for (int32_t i = 0; i < 20 && !world.IsShown("UINpcTalk"); ++i) world.Advance(1);
        EXPECT_TRUE(world.IsShown("UINpcTalk")) << way;
    }
}
}  // namespace

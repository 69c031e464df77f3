#include <gtest/gtest.h>

#include "config/monster_tables.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/tasks_practice.h"
#include "framework/helpers/helpers.h"
#include "support/practice_world.h"
#include "units/main_character.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

namespace {
// Plays the story as its server tells it, with touches alone.
struct TasksTest : testing::Test {
    std::shared_ptr<Task> First() const { return TaskManager::instance().getList().at(0); }
    void Touch() { world.Click("Mission_Party/Rows/List"); }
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
    EXPECT_EQ(world.Text("UINpcTalk/Name"), "药师·白芷");
    world.Click("UINpcTalk/Agree");
    ASSERT_TRUE(WaitFor([&] { return First()->taskId() == 10002; }));  // the next one begins by itself
    EXPECT_TRUE(TaskManager::instance().IsCompleteTask(10001));
    EXPECT_GT(Helpers::playerInfo().m_exp, 0);
}

TEST_F(TasksTest, KillsCountUntilItCanBeHandedIn) {
    TaskManager& tasks = TaskManager::instance();
    Touch();
    ASSERT_TRUE(WaitFor([&] { return world.IsShown("UINpcTalk/Agree"); }));
    world.Click("UINpcTalk/Agree");
    ASSERT_TRUE(WaitFor([&] { return First()->taskId() == 10002; }));
    const int32_t needed = First()->m_taskTarget->Count();
    for (int32_t i = 0; i < needed; ++i) {
        EXPECT_FALSE(First()->isComplete());
        CountKill(world.link, 2101);
        world.Advance(0.1f);
    }
    EXPECT_EQ(First()->taskState(), TaskState::TaskCanComplete);
    EXPECT_EQ(tasks.GetNpcState(First()->endNpc()), NPC_State_Type::MainFeeder_Completed);
}
}  // namespace

/*
 * Plays daily tasks through against the practice server, by way of the windows and the requests.
 * The first test covers when they begin and how many may be bought, the second a whole round from
 * the innkeeper and back. Some steps write straight into the server's records to save playing
 * them. The client learns of that after it asks again and time is advanced, so requests and
 * Advance come before the checks.
 */
#include <gtest/gtest.h>

#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/tasks/tasks_practice.h"
#include "framework/helpers/helpers.h"
#include "net/servers.h"
#include "player/player_practice.h"
#include "proto/chat.pb.h"
#include "support/practice_world.h"
#include "ui/ui_helper.h"
#include "units/npc_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

TEST(DailyTasks, ComeWithTheLevelAndMoreOfThemWithVip) {
    PracticeWorld world(PracticeWorld::Who::New);
    const TaskManager& tasks = TaskManager::instance();
    EXPECT_FALSE(tasks.GetDailyTask());
    // A new role has no daily task until experience has raised its level.
    GiveExperience(world.link, 100'000);
    world.Advance(0.5f);
    EXPECT_TRUE(tasks.GetDailyTask());

    auto& today = RepeatedOf(*world.link.role);
    // One past the day's number, with one bought already: that is as many as this role may buy for
    // now.
    today.index = TaskManager::DailiesADay() + 1;
    today.bought = 1;
    TaskMsg::RequestDailyTaskInfo();
    world.Advance(0.5f);
    EXPECT_FALSE(tasks.m_isCanBuyDailyTask);
    // A chat line that tops up the role on the practice server, after which another task may be
    // bought.
    c2gs_chat line;
    line.set_channel_id(1);
    line.set_msg("充值 5000");
    MapServer::instance().Send(line);
    world.Advance(0.5f);
    EXPECT_TRUE(tasks.m_isCanBuyDailyTask);
}

// From the innkeeper's counter out to the fields and back, with more stars than were offered.
TEST(DailyTasks, AreTakenDoneAndPaid) {
    constexpr int32_t kInnkeeper = 100121, kScarecrow = 2101;
    PracticeWorld world;
    const TaskManager& tasks = TaskManager::instance();
    const auto talk = [&] {
        const Ref<NPCBase> npc = NpcManager::instance().Find(kInnkeeper);
        ASSERT_TRUE(npc);
        npc->_OnClick();
        world.Advance(0.5f);
    };
    talk();
    // Taken before the refresh, which must raise both the stars and the number of kills asked for.
    const int32_t stars = tasks.m_dailyStar, needed = tasks.m_currentDailyTask->m_taskTarget->Count();
    world.Click("UIDailyTaskAccept/RefreshBtn");
    world.Advance(0.3f);
    EXPECT_GT(tasks.m_dailyStar, stars);
    EXPECT_GT(tasks.m_currentDailyTask->m_taskTarget->Count(), needed);

    world.Click("UIDailyTaskAccept/AcceptBtn");
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UIDailyTaskAccept"));
    EXPECT_EQ(tasks.m_currentDailyTask->taskState(), TaskState::TaskGoing);
    // The count is read once at the start, so the progress made by the kills does not shorten the
    // loop.
    for (int32_t i = tasks.m_currentDailyTask->m_taskTarget->Count(); i > 0; --i) CountKill(world.link, kScarecrow);
    world.Advance(0.3f);
    EXPECT_EQ(tasks.m_currentDailyTask->taskState(), TaskState::TaskCanComplete);

    talk();
    // Read before the reward is taken; the coins are compared again at the very end.
    const int32_t coins = UIHelper::GetBindCoin(), left = tasks.DailiesLeft();
    ASSERT_TRUE(world.IsShown("UIDailyTaskFinish"));
    world.Click("UIDailyTaskFinish/NormalBtn");
    world.Advance(0.3f);
    EXPECT_EQ(tasks.DailiesLeft(), left - 1);
    EXPECT_EQ(tasks.m_currentDailyTask->taskState(), TaskState::TaskCanGet);
    EXPECT_EQ(UIHelper::GetBindCoin(), coins);  // once the reward costs nothing

    // When the free ones are used up, another one has its price.
    RepeatedOf(*world.link.role).index = 10;
    // The record was changed behind the client's back, so it has to ask before the window can show
    // the price.
    TaskMsg::RequestDailyTaskInfo();
    world.Advance(0.3f);
    talk();
    EXPECT_EQ(world.Text("UIDailyTaskAccept/Note"), "20元宝");
    const int64_t gold = UIHelper::GetGold();
    world.Click("UIDailyTaskAccept/AcceptBtn");
    world.Advance(0.3f);
    EXPECT_EQ(UIHelper::GetGold(), gold - 20);
    // The bought task is on offer now, so the note with the price must be gone.
    EXPECT_EQ(world.Text("UIDailyTaskAccept/Note"), "");

    // So has twice the reward.
    const int32_t task = tasks.m_currentDailyTask->taskId();
    TaskMsg::SendGetDailyTaskMsg(0);
    world.Advance(0.3f);
    // Writes the progress into the server's record instead of killing for it, so that the task can
    // be completed at once.
    TasksOf(world.link).accepted[task] = 99;
    TaskMsg::SendCompleteDailyTaskMsg(task, 2);
    world.Advance(0.3f);
    // Measured from the first reading: of all the steps since, the doubled reward alone may have
    // cost bound coins.
    EXPECT_EQ(UIHelper::GetBindCoin(), coins - 5000);
}

/*
 * Checks the ring tasks from both ends. Two tests feed handmade messages to a bare client, to fix
 * the order of answers and the counting of minutes; the others play against the practice server,
 * whose starting shares, prices and goods supply the expected numbers. After a click or request
 * the clock is advanced before the result is read, because answers take time. Some tests change
 * the client's own copy of the purse or the progress to reach a case, and the server's state stays
 * as it was.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/main_screen/progress.h"
#include "features/ring_tasks/round_task_manager.h"
#include "features/ring_tasks/round_task_window.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_requests.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "proto/round_task.pb.h"
#include "support/practice_world.h"
#include "support/test_client.h"
#include "ui/goal_row.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
template <class Message>
Message Code(int32_t code) {
    Message message;
    message.set_ret_code(code);
    return message;
}

// The answers carry a code but no task, so they must be matched to the claims in order: 3 refuses
// task 4, the first 0 settles task 5, and the second 0 finds no claim left. Task 6 was never
// claimed and shows that the stray answer touches nothing.
TEST(RingTasks, EachAnswerBelongsToItsClaim) {
    TestClient client;
    gs2c_round_task_info info;
    for (const int32_t id : {4, 5, 6}) {
        accept_round_task& task = *info.add_accept_task_list();
        task.set_task_data_id(id);
        task.set_task_progress(0);
        task.set_task_state(static_cast<int32_t>(RoundTaskState::Can));
    }
    // Far beyond the table of prices.
    info.set_round_task_refresh_times(99);
    client.Receive(info);
    const RoundTaskManager& ring = RoundTaskManager::instance();
    EXPECT_EQ(ring.mRefreshCost, 50);  // the last price holds on

    RoundTaskRequests::GetRoundTaskReward(4);
    RoundTaskRequests::GetRoundTaskReward(5);
    RoundTaskRequests::GetRoundTaskReward(5);  // a second press asks nothing
    EXPECT_EQ(client.Sent<c2gs_round_task_finish>()->task_id(), 4);
    EXPECT_EQ(client.Sent<c2gs_round_task_finish>()->task_id(), 5);
    EXPECT_FALSE(client.Sent<c2gs_round_task_finish>());
    client.Receive(Code<gs2c_round_task_finish>(3));
    client.Receive(Code<gs2c_round_task_finish>(0));
    client.Receive(Code<gs2c_round_task_finish>(0));  // to nobody's claim
    const auto state = [&](std::size_t task) { return ring.GetRoundTaskList()[task]->mtaskState; };
    EXPECT_EQ(state(0), RoundTaskState::Can);
    EXPECT_EQ(state(1), RoundTaskState::Have);
    EXPECT_EQ(state(2), RoundTaskState::Can);
}

TEST(RingTasks, MinutesOnlineGoOn) {
    TestClient client;
    gs2c_round_task_info info;
    accept_round_task& told = *info.add_accept_task_list();
    told.set_task_data_id(3);  // half an hour
    // In seconds, while the client shows minutes: 1750 / 60 gives 29 of 30. One second later it is
    // still 29; after 61 seconds 1811 / 60 gives 30 and the reward can be taken.
    told.set_task_progress(1750);
    told.set_task_state(0);
    info.set_round_task_refresh_times(0);
    client.Receive(info);
    const mRoundTask& task = *RoundTaskManager::instance().GetRoundTaskList()[0];
    EXPECT_EQ(task.mProgress, 29);
    EXPECT_EQ(task.mtaskState, RoundTaskState::None);
    // A task has no clock of its own and moves on only when it is refreshed, so the window has to
    // be open.
    UIManager::instance().OpenUI("UIRoundTask");
    client.Advance(1);
    EXPECT_FALSE(client.IsShown("UIRoundTask/Tasks/Take"));
    client.Advance(60);
    EXPECT_TRUE(client.IsShown("UIRoundTask/Tasks/Take"));
}

TEST(RingTasks, HalfAnHourOnlineIsPaid) {
    PracticeWorld world;
    constexpr int32_t kHalfAnHour = 3;
    const auto state = [&] {
        // Looked up by id at each call, since a new list from the server replaces the task
        // objects. A missing task reads as None and fails the test.
        for (const auto& task : RoundTaskManager::instance().GetRoundTaskList())
            if (task->mID == kHalfAnHour) return task->mtaskState;
        return RoundTaskState::None;
    };
    UIManager::instance().OpenAlone("UIRoundTask");
    // A rich role begins this task at 1350 of 1800 seconds. The missing 450 fit into these 480, on
    // the server as well as on the client, which count separately.
    world.Advance(8 * 60);  // the rest of it
    RoundTaskRequests::GetRoundTaskReward(kHalfAnHour);
    world.Advance(0.5f);
    EXPECT_EQ(state(), RoundTaskState::Have);
}

TEST(RingTasks, GatheringEndsWithTheTask) {
    // A position in the list, not an id.
    constexpr std::size_t kMushrooms = 1;
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRoundTask");
    world.Advance(0.5f);
    const RoundTaskManager& ring = RoundTaskManager::instance();
    const auto isGathering = [] { return AutoRealize::instance().Pursued<AutoPick>() != nullptr; };
    for (const auto& row : UIManager::instance().GetUI<UIRoundTask>()->MeshController()->m_tasks) {
        if (row->m_text->Text().starts_with("采集")) row->OnClick();
    }
    // Waits in half seconds, ten at most, and stops as soon as the gathering has begun. The link
    // then breaks in the middle of it, and the task must still come to its end.
    for (int32_t i = 0; i < 20 && !isGathering(); ++i) world.Advance(0.5f);
    world.LoseLink();
    for (int32_t i = 0; i < 20 && isGathering(); ++i) world.Advance(0.5f);
    EXPECT_FALSE(isGathering());
    EXPECT_FALSE(Progress::progress());
    EXPECT_EQ(ring.GetRoundTaskList()[kMushrooms]->mtaskState, RoundTaskState::Can);
}

TEST(RingTasks, ANewRoleBeginsAtNothingAndItsDeedsCount) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIRoundTask");
    world.Advance(0.5f);
    const auto& tasks = RoundTaskManager::instance().GetRoundTaskList();
    ASSERT_FALSE(tasks.empty());
    for (const auto& task : tasks) EXPECT_EQ(task->mProgress, 0) << task->mID;
    // One deed with 50 kills fills two tasks, since a boss counts as a monster and as a boss.
    // Hence the two finished tasks below.
    PracticeDeed::Tell(PracticeDeed::Kill, world.link, 2131, 50);  // a field boss, too
    world.Advance(0.5f);
    EXPECT_EQ(std::ranges::count(tasks, RoundTaskState::Can, [](const auto& task) { return task->mtaskState; }), 2);

    constexpr int32_t kToken = 40000201;
    GiveExperience(world.link, 100'000);
    GiveItem(world.link, kToken, 1, 1);
    TaskMsg::SendGetDailyTaskMsg(1);  // done at once
    world.Advance(0.5f);
    // Found by kind, as a position would say nothing about what is counted. The member pointer
    // works on the shared pointers because the algorithm calls it through std::invoke.
    const auto daily = std::ranges::find(tasks, RoundTaskConditionType::FinishDailyTask, &mRoundTask::mtaskType);
    ASSERT_NE(daily, tasks.end());
    EXPECT_EQ((*daily)->mProgress, 1);

    // An ordinary task this time, not a ring task: a single gathering has to advance both.
    constexpr int32_t kMushrooms = 20011;  // wants the same ones
    TaskMsg::SendAcceptTaskMsg(kMushrooms, 0, 0, false);
    TaskMsg::Gather(kMushrooms);
    world.Advance(0.5f);
    const auto gathering = std::ranges::find(tasks, RoundTaskConditionType::CollectionProp, &mRoundTask::mtaskType);
    ASSERT_NE(gathering, tasks.end());
    EXPECT_EQ((*gathering)->mProgress, 1);
}

TEST(RingTasks, RewardsAndPointsChangeHands) {
    PracticeWorld world;
    const RoundTaskManager& ring = RoundTaskManager::instance();
    UIManager::instance().OpenAlone("UIRoundTask");
    world.Advance(0.5f);
    // A rich role starts with 250. The reward makes it 270, and two pieces at 20 each leave 230,
    // which is 20 below the start.
    const int32_t points = ring.GetRoundTaskCredit();
    world.Click("UIRoundTask/Tasks/Take");
    world.Advance(0.5f);
    EXPECT_EQ(ring.GetRoundTaskCredit(), points + 20);

    world.Click("UIRoundTask/BtnShop");
    world.Advance(0.3f);
    // An empty update still raises the refresh event, and the open shop must stay as it is.
    world.link.Send(gs2c_round_task_update());  // a task gets on meanwhile
    world.Advance(0.3f);
    world.Click("UIRoundTask/ShopItems");
    world.Click("UIRoundTask/BuyCount/Plus");
    world.Click("UIRoundTask/BuyBtn");
    world.Advance(0.5f);
    EXPECT_EQ(ring.GetRoundTaskCredit(), points - 20);
    // Goods are sorted by id, so the first entry is the one that was clicked.
    EXPECT_EQ(ring.GetRoundShopItemList()[0]->mBuyTimes, 2);
}

TEST(RingTasks, OthersComeForTheLastCoinAndOnceForADoubleTap) {
    PracticeWorld world;
    const RoundTaskManager& ring = RoundTaskManager::instance();
    UIManager::instance().OpenAlone("UIRoundTask");
    world.Advance(0.5f);
    const auto isDone = [&](std::size_t task) {
        return ring.GetRoundTaskList()[task]->mtaskState == RoundTaskState::Can;
    };
    ASSERT_TRUE(isDone(3));
    // Read from the server's role, so the amounts written into the client's purse below don't
    // disturb the comparison.
    const int64_t coins = MoneyOf(*world.link.role, PriceType::BindCoin);
    // Exactly the price, which has to be enough: the client refuses only when it has less.
    Helpers::playerData().m_bindCoin = ring.mRefreshCost;
    world.Click("UIRoundTask/TaskPage/Row/Button");
    world.Advance(0.2f);
    EXPECT_EQ(ring.mRefreshes, 0);  // what is begun isn't lost without a question
    world.Click("UICommonHint/RightButton");
    world.Advance(0.2f);
    EXPECT_EQ(ring.mRefreshes, 1);
    EXPECT_EQ(MoneyOf(*world.link.role, PriceType::BindCoin), coins - 1000);
    EXPECT_TRUE(isDone(3));  // and waits for its reward
    // Plenty of coins again, so that an empty purse can't be what stops the second tap.
    Helpers::playerData().m_bindCoin = 1'000'000;
    world.ClickAgain();
    world.Advance(0.5f);
    EXPECT_EQ(ring.mRefreshes, 1);
}

TEST(RingTasks, IngotsAreNeverTakenWithoutAQuestion) {
    PracticeWorld world;
    const RoundTaskManager& ring = RoundTaskManager::instance();
    UIManager::instance().OpenAlone("UIRoundTask");
    world.Advance(0.5f);
    const auto refresh = [&] {
        // Done anew each time, because a refresh brings a new list with progress in it. Without it
        // the question about lost progress would come up and be mistaken for the one about ingots.
        for (const auto& task : ring.GetRoundTaskList()) task->mProgress = 0;  // nothing is lost
        world.Find("UIRoundTask")->GetBelow<RoundTask>()->Refresh();
        world.Advance(0.5f);
    };
    // The first two refreshes cost no ingots and go through unasked; the third costs 20.
    refresh();
    refresh();
    EXPECT_EQ(ring.mRefreshes, 2);
    const int32_t ingots = UIHelper::GetGold();
    refresh();
    EXPECT_EQ(UIHelper::GetGold(), ingots);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetGold(), ingots - 20);
}

TEST(RingTasks, WhatWasBoughtShowsHoweverTheAnswerComes) {
    for (const bool isLost : {false, true}) {
        PracticeWorld world;
        // Six seconds are longer than the first wait, so the link breaks while the answer is still
        // out. The seven seconds later on outlast the delay in both passes.
        world.server.Treat(GameCode::cmd_gs2c_round_task_shop_buy, {.delay = 6});
        UIManager::instance().OpenAlone("UIRoundTask");
        world.Advance(0.5f);
        world.Click("UIRoundTask/BtnShop");
        world.Advance(0.3f);
        world.Click("UIRoundTask/ShopItems");
        world.Click("UIRoundTask/BuyBtn");
        world.Advance(0.5f);
        if (isLost) world.LoseLink();
        world.Advance(7);
        // One of ten is bought, so nine are left. A count added twice, or lost with the link,
        // would show here.
        EXPECT_EQ(world.Text("UIRoundTask/ShopItems/Limit"), "剩 9") << isLost;
    }
}
}  // namespace

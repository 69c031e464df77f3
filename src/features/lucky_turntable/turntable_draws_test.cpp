/*
 * Plays the fair and the lucky wheel through their windows against the practice server. World time
 * moves only with Advance, so each test sets how late an answer comes and then steps past it. The
 * checks look at what the player would notice: gold spent, draws counted, labels and offered
 * numbers.
 */
#include <gtest/gtest.h>

#include "features/activities/activity_manager.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "features/lucky_turntable/turntable_draws.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "platform/widgets/input_field.h"
#include "player/player_data.h"
#include "proto/turntable.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

TEST(Fair, NamesThePriceOfMissingKeys) {
    PracticeWorld world(PracticeWorld::Who::New);
    GiveCoins(world.link, 5000, PriceType::Gold);
    UIManager::instance().OpenAlone("UIRewardActivity", "13");
    world.Advance(0.5f);
    const auto gold = [] { return Helpers::playerData().m_gold; };
    const int32_t before = gold();
    world.Click("TurntablePage/Draws_2/Button");
    world.Advance(0.5f);
    // The click alone must cost nothing; gold may fall only after the question is answered.
    EXPECT_EQ(gold(), before);
    EXPECT_NE(world.Text("UICommonHint/Text").find("元宝"), std::string::npos);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_LT(gold(), before);
}

TEST(Fair, DrawsOnceUntilTheAnswerComes) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "13");
    world.Advance(0.5f);
    const auto fair = ActivityManager::instance().Get<TurntableActivityData>(Activity_Type::Turntable);
    const int32_t isFree = fair->freeTime();
    // The answer takes 1.5 seconds and the second click comes after 0.3, so it falls into the
    // wait.
    world.server.Treat(GameCode::cmd_gs2c_lucky_turntable, {.delay = 1.5f});
    world.Click("TurntablePage/Ten");
    world.Advance(0.3f);
    world.Click("TurntablePage/Once");
    world.Advance(12);
    // A second draw would have gone out as a free one and lowered the count from 2 to 1.
    EXPECT_EQ(fair->freeTime(), isFree);
}

// The server counts all ten, however late it says so.
TEST(LuckyWheel, CountsEveryTicket) {
    PracticeWorld world;
    const auto wheel = ActivityManager::instance().Get<LuckyTurntableActivityData>(Activity_Type::LuckyTurntable);
    const int32_t before = wheel->expend();
    world.server.Treat(GameCode::cmd_gs2c_lucky_turntable_start, {.delay = 6});
    LuckyTurntableManager::instance().Start(10);
    // Two seconds more than the delay, so the answer is in before the count is read.
    world.Advance(8);
    EXPECT_EQ(wheel->expend(), before + 10);
}

TEST(LuckyWheel, OffersAsManyTicketsAsAreMissing) {
    constexpr int32_t kTicket = 40000301;
    PracticeWorld world;
    // Taking all but 29 leaves exactly 29, and a hundred turns then lack 100 - 29 = 71.
    TakeItems(world.link, kTicket, LuckyTurntableActivityData::surplus() - 29);
    UIManager::instance().OpenAlone("UISuperLuckyBigTurntable");
    world.Advance(0.5f);
    world.Click("UISuperLuckyBigTurntable/Hundred");
    world.Advance(0.5f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(world.Find("UIQuickBuy")->GetBelow<InputField>()->Value(), "71");
}

// The last free draw: the server says so while the wheel still turns.
TEST(Fair, WhatIsCalledFreeIsFree) {
    constexpr int32_t kOnce = 10078;
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "13");
    world.Advance(0.5f);
    gs2c_lucky_turntable_info info;
    for (const auto& prize :
         ActivityManager::instance().Get<TurntableActivityData>(Activity_Type::Turntable)->props()) {
        lucky_turntable_item& each = *info.add_turntable_items();
        each.set_item_data_id(prize->id());
        each.set_cnt(static_cast<int32_t>(prize->number()));
    }
    info.set_left_free_cnt(0);
    world.Click("TurntablePage/Once");
    world.Advance(0.5f);
    // Arrives half a second after the click, while Refresh still holds the labels back.
    world.link.Send(info);
    world.Advance(0.2f);
    // Left alone, the practice server would answer the end of the turn with its own count, 2 - 1 =
    // 1, and the button would be called free again.
    world.server.Treat(GameCode::cmd_gs2c_lucky_turntable_info, {.times = 0});
    world.Advance(9);
    // The 0 was stored during the turn, so the label can change only through the refresh at its
    // end.
    EXPECT_EQ(world.Text("TurntablePage/Once/Label"), Helpers::Language(kOnce));
}

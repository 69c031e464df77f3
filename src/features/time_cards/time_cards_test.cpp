/*
 * Follows the card of the month through the practice server: it waits, is taken once, runs out,
 * and a newly bought card waits at once. The reminder and the button's text show the state at each
 * step.
 */
#include <gtest/gtest.h>

#include "features/activities/activities_practice.h"
#include "features/activities/activity_manager.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "proto/activity.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(TimeCards, GiveTheirIngotsOnceADay) {
    PracticeWorld world;
    const auto cards = ActivityManager::instance().GetActivity(Activity_Type::MonthCard);
    UIManager::instance().OpenAlone("UIRewardActivity", "18");
    world.Advance(0.5f);
    EXPECT_TRUE(cards->reminder());
    const int32_t gold = Helpers::playerData().m_gold;
    world.Click("TimeCardPage/Cards/Button");
    world.Advance(0.5f);
    // The 30 are the m_extraAward of the card's row, which the practice server pays out.
    EXPECT_EQ(Helpers::playerData().m_gold, gold + 30);
    EXPECT_EQ(world.Text("TimeCardPage/Cards/Button"), Helpers::Language(70131));
    EXPECT_FALSE(cards->reminder());
    // An empty list leaves no days for card 1, so its button offers to buy again.
    world.link.Send(ProtoNetWorkMessage::gs2c_time_card_info());  // it has run out
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("TimeCardPage/Cards/Button"), Helpers::Language(10030));

    // A new one gives its first at once.
    TellOfRole(world.link, {{70, 0}});
    ProtoNetWorkMessage::gs2c_time_card_info bought;
    ProtoNetWorkMessage::time_card& season = *bought.add_time_card_infos();
    // Card 2 was never taken, and the mask of 0 left its flag alone, so 90 days are enough to make
    // it wait.
    season.set_type(2);
    season.set_daily_gold(0);
    season.set_left_day(90);
    world.link.Send(bought);
    world.Advance(0.5f);
    EXPECT_TRUE(cards->reminder());
}

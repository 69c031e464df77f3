/*
 * Tries two ways of gaining experience in the practice world: a ball filled by messages made here
 * and then used from its panel, and a bead used twice from the goods tips. World time is advanced
 * between acting and checking, so that messages and windows are dealt with before anything is
 * compared.
 */
#include <gtest/gtest.h>

#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/bag.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// Balls fill while monsters die; a full one is found by its own id, wherever it lies by then.
TEST(ExpBall, AFullOneGivesItsExperience) {
    PracticeWorld world;
    constexpr int32_t kBall = 47100021;
    world.Advance(0.3f);
    // The bag must hold a ball by now, for front() has no meaning on an empty list.
    const auto ball = Helpers::playerData().m_items->GetPackageIDItem(kBall).front();
    // The number sent is the total held and not an addition, so the second call replaces 1999 with
    // 2000.
    const auto fill = [&](int32_t experience) {
        gs2c_add_item_exp message;
        message.set_id(ball->ID());
        message.set_exp(experience);
        message.set_limit(2000);
        message.set_current_count(0);
        world.link.Send(message);
        world.Advance(0.3f);
    };
    // One short of the limit is the edge: the button must stay hidden until the very last point.
    fill(1999);
    EXPECT_FALSE(world.IsShown("ExpBall/Button"));
    fill(2000);
    world.Click("ExpBall/Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIExpBallPanel/VipSelect/On"));  // the rich role is one

    world.Click("UIExpBallPanel/NormalSelect");
    world.Click("UIExpBallPanel/Receive");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::GetPileNumber(kBall), 0);
    EXPECT_FALSE(world.IsShown("ExpBall/Button"));

    // Without a ball nothing is used.
    const int32_t things = Helpers::playerData().m_items->ItemCount();
    UIManager::instance().OpenUI("UIExpBallPanel");
    world.Advance(0.5f);
    world.Click("UIExpBallPanel/Receive");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerData().m_items->ItemCount(), things);
}

TEST(ExpBall, ABeadGivesItsExperienceForCoinsAndIsCounted) {
    PracticeWorld world;
    constexpr int32_t kBead = 47100006;
    const auto useOne = [&] {
        // Looked up anew for each use, since the use before may have changed the stack.
        const auto bead = Helpers::playerData().m_items->GetPackageItemByConID(kBead);
        UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_PACKAGE, bead, false);
        world.Advance(0.5f);
        world.Click("UIGoodsTips/First");
        world.Advance(0.5f);
        // The question is read before it is answered, so it tells the count from before this use:
        // 0 the first time and 1 the second.
        const std::string question = world.Text("UICommonHint/Text");
        world.Click("UICommonHint/RightButton");
        world.Advance(0.5f);
        return question;
    };
    const int64_t before = Helpers::playerInfo().m_exp;
    EXPECT_TRUE(useOne().ends_with("0/35 次"));
    EXPECT_EQ(Helpers::playerInfo().m_exp, before + 300);
    EXPECT_TRUE(useOne().ends_with("1/35 次"));
}

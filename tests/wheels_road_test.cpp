#include <gtest/gtest.h>

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "proto/turntable.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "ui/wheel.h"

namespace {
constexpr float kTurn = 7;  // with the moment in which the prize is shown

struct WheelsRoad : testing::Test {
    void Open(const char* window) {
        UIManager::instance().OpenAlone(window);
        world.Advance(0.5f);
    }
    void Press(const std::string& button, float seconds = 0.5f) {
        world.Click(button);
        world.Advance(seconds);
    }
    static int32_t CountOf(const ItemManager::Container& things) {
        int32_t count = 0;
        for (const auto& [slot, item] : things) count += item->number();
        return count;
    }
    static int32_t Bag() { return CountOf(Helpers::playerData().m_items->PackageItems()); }
    static int32_t Stored() { return CountOf(LuckyTurntableManager::instance().depot()); }
    static int32_t Tickets() { return LuckyTurntableActivityData::surplus(); }

    PracticeWorld world;
};
}  // namespace

TEST_F(WheelsRoad, TheLuckyWheelPaysWhatItStopsAt) {
    const std::string one = "UISuperLuckyBigTurntable/One";
    Open("UISuperLuckyBigTurntable");
    const int32_t tickets = Tickets(), stored = Stored();
    Press(one, 1);
    Press(one, 1);  // no second turn before the first one is over
    EXPECT_EQ(Tickets(), tickets - 1);
    EXPECT_EQ(Stored(), stored);
    const PropList prizes = LuckyTurntableManager::instance().items();
    world.Advance(3.7f);
    const auto* wheel = world.Find("UISuperLuckyBigTurntable/Wheel")->Get<Wheel>();
    const float angle = wheel->m_hand->LocalEuler().z;
    const std::shared_ptr<PropData> won = At(prizes, static_cast<int32_t>((angle < 0 ? angle + 360 : angle) / 36));
    world.Advance(2);
    EXPECT_EQ(Stored(), stored + won->number());

    Press("UISuperLuckyBigTurntable/DepotTab");
    const int32_t bag = Bag();
    Press("UISuperLuckyBigTurntable/ExtractAll");
    EXPECT_GT(Bag(), bag);
    EXPECT_LT(Stored(), stored);  // as much as the bag holds
    EXPECT_EQ(Stored() + Bag(), stored + won->number() + bag);
}

TEST_F(WheelsRoad, NoPrizeOfTheLuckyWheelIsLost) {
    const int32_t stored = Stored();
    Open("UISuperLuckyBigTurntable");
    Press("UISuperLuckyBigTurntable/One", 1);
    world.Click("UISuperLuckyBigTurntable/(Exit)Button");
    world.Advance(0.5f);
    const int32_t afterFirst = Stored();
    EXPECT_GT(afterFirst, stored);

    Open("UISuperLuckyBigTurntable");
    world.Click("UISuperLuckyBigTurntable/One");
    UIManager::instance().DelUI("UISuperLuckyBigTurntable");  // before the answer
    world.Advance(0.5f);
    const int32_t afterSecond = Stored();
    EXPECT_GT(afterSecond, afterFirst);

    Open("UISuperLuckyBigTurntable");
    Press("UISuperLuckyBigTurntable/One", 1);
    world.LogOut();
    world.Advance(1);
    EXPECT_GT(Stored(), afterSecond);
}

TEST_F(WheelsRoad, TheLuckyWheelSaysWhyItStandsStill) {
    Open("UISuperLuckyBigTurntable");
    Press("UISuperLuckyBigTurntable/Hundred", kTurn);
    Press("UISuperLuckyBigTurntable/Hundred", kTurn);
    EXPECT_EQ(Tickets(), 50);
    Press("UISuperLuckyBigTurntable/Hundred");
    Press("UICommonHint/LeftButton");  // to buy some?
    EXPECT_EQ(Tickets(), 50);
    GiveItem(world.link, Helpers::globalVariable()->m_raffle_ticket, 10, 0);
    ActivityManager::instance().GetActivity(Activity_Type::LuckyTurntable)->WillOpen(1, 2);  // long over
    Press("UISuperLuckyBigTurntable/One", kTurn);
    EXPECT_EQ(Tickets(), 60);
}

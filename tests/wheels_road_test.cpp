/*
 * Plays the wheels, draws, prayers and refining against a practice server and compares what is
 * paid with what is given. Many tests disturb the course on purpose: they close a window mid-turn,
 * lose or delay answers, cut the link or let days pass. Presses go through the real buttons, while
 * gold, tickets and stores are read from the game's data. Since that data changes as answers
 * arrive, the values to compare are taken before the press, and the waits between steps are part
 * of what is tested.
 */
#include <gtest/gtest.h>

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "features/exp_refine/exp_refine_manager.h"
#include "features/gambling_turntable/gambling_turntable_mgr.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/lucky_turntable/lucky_turntable_window.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "features/prayer/pray_data_mgr.h"
#include "features/treasure_hunt/lottery_manager.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/widgets/markup.h"
#include "player/player_data.h"
#include "proto/turntable.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "ui/wheel.h"

namespace {
constexpr float kTurn = 7;  // with the moment in which the prize is shown

// Each test gets a fresh world. Press waits half a second unless told otherwise, which is enough
// for an answer but not for a wheel to come to rest; kTurn is for that.
struct WheelsRoad : testing::Test {
    void Open(const char* window) {
        UIManager::instance().OpenAlone(window);
        world.Advance(0.5f);
    }
    void Press(const std::string& button, float seconds = 0.5f) {
        world.Click(button);
        world.Advance(seconds);
    }
    // Adds up the piles, not the slots: one slot with 20 pieces counts 20. That keeps the sums
    // right when things are merged or split on their way to the bag.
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
    // Copied before the wheel rests, because a finished turn may bring other prizes.
    const PropList prizes = LuckyTurntableManager::instance().items();
    // 5.7 seconds after the first press the hand has stopped, but the prize is not yet looked for
    // in the store.
    world.Advance(3.7f);
    const auto* wheel = world.Find("UISuperLuckyBigTurntable/Wheel")->Get<Wheel>();
    const float angle = wheel->m_hand->LocalEuler().z;
    // The wheel has ten fields of 36 degrees. A hand at -90 becomes 270, and 270 / 36 = 7.5 gives
    // the field with index 7.
    const std::shared_ptr<PropData> won = At(prizes, static_cast<int32_t>((angle < 0 ? angle + 360 : angle) / 36));
    world.Advance(2);
    EXPECT_EQ(Stored(), stored + won->number());

    Press("UISuperLuckyBigTurntable/DepotTab");
    const int32_t bag = Bag();
    Press("UISuperLuckyBigTurntable/ExtractAll");
    EXPECT_GT(Bag(), bag);
    EXPECT_LT(Stored(), stored);  // as much as the bag holds
    // Nothing may vanish on the way: what left the store is in the bag, however much of it had
    // room.
    EXPECT_EQ(Stored() + Bag(), stored + won->number() + bag);
}

// Breaks off a turn in three ways: by closing the window, by deleting it before the answer
// arrives, and by logging out. The store has to grow each time, so each result is measured against
// the one before.
TEST_F(WheelsRoad, NoPrizeOfTheLuckyWheelIsLost) {
    const int32_t stored = Stored();
    Open("UISuperLuckyBigTurntable");
    Press("UISuperLuckyBigTurntable/One", 1);
    world.Click("UISuperLuckyBigTurntable/(Exit)Button");
    world.Advance(0.5f);
    const int32_t afterFirst = Stored();
    EXPECT_GT(afterFirst, stored);

    Open("UISuperLuckyBigTurntable");
    // Clicked without any wait, so that the answer finds no window.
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
    // Two large turns leave 50 tickets, too few for a third, so the next press asks whether to buy
    // some.
    EXPECT_EQ(Tickets(), 50);
    Press("UISuperLuckyBigTurntable/Hundred");
    Press("UICommonHint/LeftButton");  // to buy some?
    EXPECT_EQ(Tickets(), 50);
    GiveItem(world.link, Helpers::globalVariable()->m_raffle_ticket, 10, 0);
    // Moves the activity's time into the distant past while its window stays open.
    ActivityManager::instance().GetActivity(Activity_Type::LuckyTurntable)->WillOpen(1, 2);  // long over
    Press("UISuperLuckyBigTurntable/One", kTurn);
    // The 50 and the 10 given above: the refused turn took none.
    EXPECT_EQ(Tickets(), 60);
}

// The race is decided once the wheel has gone. Its prizes can be claimed for some days more.
TEST_F(WheelsRoad, APlaceInTheRaceOfTurnsIsPaidAfterTheLastTurn) {
    constexpr int32_t kRace = 44, kPlace = 4;
    const auto race = ActivityManager::instance().Get<RewardActivityDataBase>(Activity_Type::LuckyTurntableRanking);
    race->RequestData();
    world.Advance(0.5f);
    // While the wheel still turns the place isn't final, so the claim is refused and no reminder
    // shows.
    EXPECT_FALSE(ActivityRequests::Claim(kRace, kPlace));
    EXPECT_FALSE(race->reminder());
    world.PassDays(3);
    EXPECT_TRUE(race->reminder());
    EXPECT_TRUE(ActivityRequests::Claim(kRace, kPlace));
    world.Advance(0.5f);
    EXPECT_EQ(race->GetActivityPrizeData(kPlace)->prizeState(), ActivityPrizeState_Type::Yet);
}

TEST_F(WheelsRoad, TheTreasureHuntGoesOnOnceTheKeysAreBought) {
    const std::string once = "UINewLottery/Draws_1/Button";
    Open("UINewLottery");
    // Leaves exactly three keys, too few for a draw.
    TakeItems(world.link, LotteryManager::KeyId(), LotteryManager::Keys() - 3);
    world.Advance(0.3f);
    Press(once);
    EXPECT_TRUE(world.IsShown("UIQuickBuy"));
    // 3 + 6 = 9 keys are what the waiting draw costs. It goes on by itself, without another press,
    // and uses them all up.
    GiveItem(world.link, LotteryManager::KeyId(), 6, 0);  // bought
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UILotteryAward"));
    EXPECT_EQ(LotteryManager::Keys(), 0);
    GiveItem(world.link, LotteryManager::KeyId(), 100, 0);  // for nothing that was asked
    world.Advance(4);
    // The request was settled by the first purchase, so keys that come later must not set off
    // another draw.
    EXPECT_EQ(LotteryManager::Keys(), 100);

    Press("UILotteryAward/Again", 1);  // the draw whose prizes are shown
    // The same draw again costs nine: 100 - 9 = 91.
    EXPECT_EQ(LotteryManager::Keys(), 91);
    UIManager::instance().CloseAllUI();
    Open("UINewLottery");
    Press("UINewLottery/InventoryTab");
    const int32_t stored = CountOf(LotteryManager::instance().Store()), bag = Bag();
    Press("UINewLottery/PickAll", 1);
    EXPECT_LT(CountOf(LotteryManager::instance().Store()), stored);
    EXPECT_GT(Bag(), bag);
}

TEST_F(WheelsRoad, ThePointsWheelsTellNothingBeforeTheyRest) {
    const auto& points = IntegralDataMgr::instance();
    Open("UIIntegralturntable");
    const int32_t gold = Helpers::playerData().m_gold;
    Press("UIIntegralturntable/Wheels_3/Turn", 1);
    // The score is known as soon as the answer is there, but the window shows a dash until the
    // wheel rests.
    EXPECT_NE(points.GetData(IntegralType::pay)->get_score, 0);
    EXPECT_EQ(world.Text("UIIntegralturntable/Wheels_3/Score"), "–");
    EXPECT_EQ(Helpers::playerData().m_gold, gold);  // the first one is free
    world.Advance(kTurn);
    EXPECT_EQ(world.Text("UIIntegralturntable/Wheels_3/Score"), ToText(points.GetData(IntegralType::pay)->get_score));
    world.Click("UIIntegralturntable/Wheels_3/Turn");
    Press("UIIntegralturntable/Wheels_3/Turn", kTurn);  // pressed twice, paid once
    // The free turn and one paid turn. The double click counts once, so only 50 gold is gone.
    EXPECT_EQ(points.GetData(IntegralType::pay)->use_num, 2);
    EXPECT_EQ(Helpers::playerData().m_gold, gold - 50);

    Press("UIIntegralturntable/ShopTab");
    const int32_t owned = points.shopingAllScore();
    Press("UIIntegralturntable/Info/Buy");
    EXPECT_EQ(points.shopingAllScore(), owned - 120);
}

TEST_F(WheelsRoad, NobodyPaysForATurnThatWasCalledFree) {
    const std::string turn = "UIIntegralturntable/Wheels_3/Turn";
    Open("UIIntegralturntable");
    // With times at 0 the answer to the turn never arrives, and the news of the wheel's state
    // comes two seconds late. The window can't know whether its turn counted.
    world.server.Treat(GameCode::cmd_gs2c_score_rotate, {.times = 0});
    world.server.Treat(GameCode::cmd_gs2c_score_open, {.delay = 2});
    const int32_t gold = Helpers::playerData().m_gold;
    Press(turn, 5.5f);  // its answer is lost
    // The label still promises a free turn, so the next press must not cost anything, whatever
    // became of the first.
    EXPECT_EQ(world.Text(turn + "/Label"), "免费");
    Press(turn, 3);
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    // Only now, with the free turn used up, is the price of 50 named.
    EXPECT_EQ(world.Text(turn + "/Label"), "50元宝");
}

// The shop of the points stays for one day more, the lucky wheel for as long as its store holds something.
TEST_F(WheelsRoad, WhatTheyGaveStaysWithinReach) {
    const auto isThere = [&](const std::string& entry) {
        return world.Find("TopRightButtons/" + entry)->IsActiveSelf();
    };
    // After two days the activity itself is closed, but its shop can still be reached; the third
    // day ends that too.
    world.PassDays(2);
    EXPECT_FALSE(ActivityManager::instance().IsOpenActivity(41));
    EXPECT_TRUE(isThere("ScoreWheels"));
    world.PassDays(1);
    EXPECT_FALSE(isThere("ScoreWheels"));
    EXPECT_TRUE(isThere("LuckyWheel"));
    Open("UISuperLuckyBigTurntable");
    // Called directly on the window's component, to see that no purchase is offered once the wheel
    // has ended.
    world.Find("UISuperLuckyBigTurntable")->GetBelow<LuckyTurntable>()->BuyOnClick();
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIQuickBuy"));                                // nobody turns it any more
    // An empty store sent by the server takes away the last reason for the button to stay.
    world.link.Send(ProtoNetWorkMessage::gs2c_lucky_turntable_depot_init());  // all was fetched
    world.Advance(0.5f);
    EXPECT_FALSE(isThere("LuckyWheel"));
}

TEST_F(WheelsRoad, EachStepOfTheWheelOfRichesIsPaidOnce) {
    using State = GamblingTurnTableMgr::GamblingState;
    const auto& wheel = GamblingTurnTableMgr::instance();
    Open("UIGamblingTurnTable");
    int32_t gold = Helpers::playerData().m_gold;
    Press("UIGamblingTurnTable/Turn", 1);
    EXPECT_EQ(Helpers::playerData().m_gold, gold - 100);
    world.Click("UIGamblingTurnTable/(Exit)Button");  // in the middle of it
    world.Advance(0.5f);
    // Closing the window ends the round and pays it out: the gold is above what it was before the
    // 100 were paid.
    EXPECT_GT(Helpers::playerData().m_gold, gold);
    Open("UIGamblingTurnTable");
    // One second more than a usual turn, so that the round has surely come to its end.
    Press("UIGamblingTurnTable/Turn", kTurn + 1);
    EXPECT_EQ(wheel.State(), State::NotRich);
    // Taken anew, since the two rounds have changed the gold; in this state a press must cost
    // nothing.
    gold = Helpers::playerData().m_gold;
    Press("UIGamblingTurnTable/Turn");
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
}

TEST_F(WheelsRoad, PrayersAndRefiningGiveWhatTheyShow) {
    Open("UIQifu");
    // A copy, not a reference: praying changes the entry, and the sum below needs the number and
    // multiple that were shown before.
    const PrayData prayer = *UIPrayDataMgr::instance().Find(PrayType::GoldPray);
    EXPECT_LT(prayer.needTimes, 2);
    const int32_t bound = Helpers::playerData().m_bindGold;
    Press("UIQifu/Ingot/PrayBtn", 1.5f);
    EXPECT_EQ(Helpers::playerData().m_bindGold, bound + prayer.number * prayer.multiple);

    Open("UIExpRefine");
    const auto& refining = ExpRefineManager::instance();
    // All three are read before buying, because the purchase raises the price and uses up one of
    // the times.
    const int32_t gold = Helpers::playerData().m_gold, price = refining.Price(), left = refining.LeftBuyTimes();
    Press("UIExpRefine/Buy");
    EXPECT_EQ(Helpers::playerData().m_gold, gold - price);
    EXPECT_EQ(refining.LeftBuyTimes(), left - 1);
    EXPECT_EQ(world.Text("UIExpRefine/Today"), "今天是第 4 天");
    Press("UIExpRefine/Claims_1/Take");
    // The claim is worked out from what has been spent, so it is reckoned after the purchase and
    // added to the gold left by it.
    EXPECT_EQ(Helpers::playerData().m_gold, gold - price + refining.Claims()[0].Ingots(refining.Spent()));
}

// The next one costs more; the answers come late.
TEST_F(WheelsRoad, NobodyPaysMoreThanStandsThere) {
    // Each case names a window, its button, the text with the price, and the answer that is held
    // back, with its delay in seconds.
    const struct {
        const char *window, *button, *price;
        GameCode late;
        float delay;
    } cases[] = {{"UIExpRefine", "/Buy", "/Cost", GameCode::cmd_gs2c_exp_refine_info, 2},
                 {"UIExpRefine", "/Buy", "/Cost", GameCode::cmd_gs2c_exp_refine_buy, 7},
                 {"UIQifu", "/Coin/PrayBtn", "/Coin/ConsumeNum", GameCode::cmd_gs2c_pray_rewards, 6},
                 {"UIGamblingTurnTable", "/Turn", "/Turn/Price", GameCode::cmd_gs2c_get_gambling_info, 2}};
    for (const auto& each : cases) {
        const std::string window = each.window;
        Open(each.window);
        world.server.Treat(each.late, {.delay = each.delay});
        int32_t paid = 0;
        // Eight presses 1.1 seconds apart take 8.8 seconds, so even the delay of seven runs out
        // within the loop and presses fall both before and after the late answer.
        for (int32_t i = 0; i < 8; ++i) {
            // The price is read from the window right before each press, as a player sees it. atoi
            // takes the digits at the start and leaves the currency behind them: "50元宝" gives 50.
            const int32_t gold = Helpers::playerData().m_gold,
                          price = std::atoi(StripMarkup(world.Text(window + each.price)).c_str());
            Press(window + each.button, 1.1f);
            EXPECT_LE(gold - Helpers::playerData().m_gold, price) << window << " " << i;
            paid += gold != Helpers::playerData().m_gold;
        }
        // Without this, a window that refuses every press would pass too.
        EXPECT_GT(paid, 0) << window;
        world.server.Untreat(each.late);
        // Longer than the longest delay, so that no late answer reaches the next case.
        world.Advance(8);
    }
}

TEST_F(WheelsRoad, ALostLinkTakesNoWinnings) {
    const auto& lucky = LuckyTurntableManager::instance();
    const auto wheel = ActivityManager::instance().Get<LuckyTurntableActivityData>(Activity_Type::LuckyTurntable);
    const int32_t gold = Helpers::playerData().m_gold, stored = Stored();
    Open("UIGamblingTurnTable");
    Press("UIGamblingTurnTable/Turn", 1);
    UIManager::instance().CloseAllUI();  // which tells the end
    Open("UISuperLuckyBigTurntable");
    world.LoseLink();
    world.Advance(1);
    // The winnings must arrive although the link broke after the window was closed.
    EXPECT_GT(Helpers::playerData().m_gold, gold);

    const int32_t turns = wheel->expend(), first = lucky.items()[0]->id();
    // The turn is made, but its answer never comes; the role can learn of it only after the link
    // is back.
    world.server.Treat(GameCode::cmd_gs2c_lucky_turntable_start, {.times = 0});
    Press("UISuperLuckyBigTurntable/Ten", 0.3f);
    world.LoseLink();
    world.Advance(1);
    EXPECT_GT(Stored(), stored);
    // All ten turns count as made, even though the window heard of none.
    EXPECT_EQ(wheel->expend(), turns + 10);
    EXPECT_NE(lucky.items()[0]->id(), first);  // it has other prizes by now
}

// The windows stay open over midnight and have to show the new day's terms by themselves: the
// first price again, and a free turn.
TEST_F(WheelsRoad, ANewDayBeginsInOpenWindows) {
    Open("UIExpRefine");
    const std::string price = world.Text("UIExpRefine/Cost");
    Press("UIExpRefine/Buy");
    EXPECT_NE(world.Text("UIExpRefine/Cost"), price);
    world.PassDays(1);
    EXPECT_EQ(world.Text("UIExpRefine/Cost"), price);
    Open("UIIntegralturntable");
    Press("UIIntegralturntable/Wheels_3/Turn", kTurn);
    EXPECT_NE(world.Text("UIIntegralturntable/Wheels_3/Turn/Label"), "免费");
    world.PassDays(1);
    EXPECT_EQ(world.Text("UIIntegralturntable/Wheels_3/Turn/Label"), "免费");
}

// Each thing that is taken out moves those behind it.
TEST_F(WheelsRoad, TheStoreOfTheHuntGivesWhatWasChosen) {
    TakeItems(world.link, LotteryManager::KeyId(), LotteryManager::Keys());  // room in the bag
    Open("UINewLottery");
    Press("UINewLottery/InventoryTab");
    // Index 3 is the fourth thing, the one in Cells_4. Once the second has been taken out it moves
    // up to index 2.
    const int32_t chosen = LotteryManager::instance().Store().at(3)->ItemID(), before = Helpers::GetPileNumber(chosen);
    // Holds back the new list for 1.5 seconds, so the second choice is made while the window still
    // shows the old order.
    world.server.Treat(GameCode::cmd_gs2c_get_lottery_bag, {.delay = 1.5f});
    Press("UINewLottery/Store/Cells_2");
    Press("UIGoodsTips/First");
    Press("UINewLottery/Store/Cells_4", 2);
    Press("UIGoodsTips/First", 2);
    // The second thing has to be the one that was seen in the cell, not the one that has moved to
    // its place.
    EXPECT_GT(Helpers::GetPileNumber(chosen), before);
}

TEST_F(WheelsRoad, WhoHasChargedMayTurnTheWheelOfRiches) {
    PracticeRole& role = *world.link.role;
    // Turned off in the server's role before the window opens, so the press leads to the recharge
    // window instead of a turn.
    role.isRich = false;
    Open("UIGamblingTurnTable");
    Press("UIGamblingTurnTable/Turn", 1);
    EXPECT_TRUE(world.IsShown("UIVipPrepaid"));
    role.isRich = true;
    // The gold arrives while both windows are open; the wheel must then show its price without
    // being opened again.
    GiveCoins(world.link, 980, PriceType::Gold);
    world.Advance(1);
    Press("UIVipPrepaid/(Exit)Button", 1);
    EXPECT_EQ(world.Text("UIGamblingTurnTable/Turn/Price"), "100 元宝");
}

/*
 * Checks companions from the client's side: when one may be unlocked, what a revival costs, how
 * the window UIHero sends or withholds requests, when the plan pays back and how the summoning bar
 * runs. The tests on the fixture feed server messages by hand through a TestClient and look at
 * what the client sends in return. The HeroesRoad and HeroWindow tests play in a PracticeWorld,
 * where a practice server answers instead. Both kinds read the results from shared singletons such
 * as HeroManager.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/monster_tables.h"
#include "features/heroes/hero_window.h"
#include "features/heroes/summon_progress.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "proto/hero.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/pet_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
// Both belong to type 2, as Tell takes the type from the hundreds of the id: 201 / 100 and 202 /
// 100 are both 2.
constexpr int32_t kPriestess = 201, kPanda = 202;

// The tests write into the shared GameGlobalData, for instance its login days, so Init runs on
// both sides of each. The client is a member: it is already built when the constructor's body
// runs, and still there when the destructor's does.
struct HeroesTest : testing::Test {
    HeroesTest() { GameGlobalData::instance().Init(); }
    ~HeroesTest() override { GameGlobalData::instance().Init(); }

    // Plays the server's news about the companions. The tests send type 1 for a first list and
    // type 2 for later news of some: whoever isn't named in the latter must stay known.
    void Tell(int32_t revivals, std::initializer_list<std::pair<int32_t, HeroState>> heroes, int32_t type = 1) {
        gs2c_hero_info message;
        message.set_free_times(revivals);
        message.set_type(type);
        for (const auto& [id, state] : heroes) {
            hero_info& each = *message.add_data();
            each.set_hero_data_id(id);
            each.set_type(id / 100);
            each.set_state(static_cast<int32_t>(state));
        }
        client.Receive(message);
    }
    TestClient client;
};

// Row 1 opens at once and row 2 as soon as 50 gold are there. Row 3 isn't opened by gold; it opens
// at VIP level 3 and stays open when the gold is gone again. Id 4 has no row and must answer no
// rather than fail.
TEST_F(HeroesTest, EachIsUnlockedInItsOwnWay) {
    const TestRows<HeroDefManager, HeroDef> rows({{.m_id = 1, .m_unlock = "0"},
                                                  {.m_id = 2, .m_unlock = "0", .m_cost = 50},
                                                  {.m_id = 3, .m_unlock = "1,7;;2,3;9", .m_cost = 50}});
    PlayerData& player = Helpers::playerData();
    const auto can = [](int32_t id) { return HeroData(id).ConditionSatisfy(); };
    EXPECT_TRUE(can(1));
    EXPECT_FALSE(can(2) || can(3) || can(4));
    player.m_gold = 50;
    EXPECT_TRUE(can(2));
    EXPECT_FALSE(can(3));
    player.m_vipLevel = 3;
    EXPECT_TRUE(can(3));
    player.m_gold = 0;
    GameGlobalData::instance().m_loginDays = 7;
    EXPECT_TRUE(can(3));
    // Row 1 asks for nothing, so it is the state alone that makes the answer no.
    EXPECT_FALSE(HeroData(1, HeroState::Dead).ConditionSatisfy());
}

TEST_F(HeroesTest, RevivalsCostMoreAndMore) {
    // The first number is sent as free_times, the second is the price expected. Up to 2 nothing is
    // due, then 5, 10 and 20, where the price stops climbing: 50 still costs 20.
    for (const auto& [revivals, cost] : {std::pair{2, 0}, {3, 5}, {4, 10}, {5, 20}, {50, 20}}) {
        Tell(revivals, {});
        EXPECT_EQ(HeroManager::instance().ReviveCost(), cost) << revivals;
    }
}

TEST_F(HeroesTest, AFallenOneIsRevivedForMoneyAndToldOfOnce) {
    // Opening the window is enough to make the client ask for the list; no button is needed.
    UIManager::instance().OpenUI<UIHero>();
    client.Advance(0.3f);
    EXPECT_TRUE(client.Sent<c2gs_hero_info>());
    Tell(4, {{kPriestess, HeroState::Dead}, {kPanda, HeroState::OutOfCombat}});
    client.Advance(0.1f);
    // Nobody has been chosen yet, so the window picks the priestess by itself, though she is dead.
    EXPECT_EQ(HeroManager::instance().m_SelectId, kPriestess);
    client.Click("UIHero/Operation");
    client.Advance(0.3f);
    EXPECT_FALSE(client.Sent<c2gs_hero_action>());  // nothing to pay with
    client.Click("UICommonHint/CenterButton");
    client.Advance(0.3f);

    HeardEvents heard;
    heard.On<ReportEventEnum::BindGoldPurchurse>();
    // Just the price at 4 revivals, so the same press that was turned down before now goes
    // through.
    Helpers::playerData().m_bindGold = 10;
    client.Click("UIHero/Operation");
    const auto request = client.Sent<c2gs_hero_action>();
    ASSERT_TRUE(request);
    EXPECT_EQ(request->hero_data_id(), kPriestess);
    EXPECT_EQ(request->code(), 4);
    // The purchase is reported when the server agrees, not when the request leaves; a refused
    // revival would otherwise count as bought.
    EXPECT_EQ(heard.Take(), "");
    gs2c_hero_action done;
    done.set_ret_code(1);
    done.set_hero_data_id(kPriestess);
    done.set_code(4);
    client.Receive(done);
    // The report gives the number bought, 1, and the price of 10 that held at 4 revivals. It must
    // be made before the next list raises the count to 5, where the price would be 20.
    EXPECT_EQ(heard.Take(), "BindGoldPurchurse(复活天尊,1,10)");
    // Only the priestess is named, yet two companions of type 2 are found afterwards: the panda
    // has to survive a partial list.
    Tell(5, {{kPriestess, HeroState::Combat}}, 2);
    EXPECT_EQ(HeroManager::instance().GetHeroDataByType(2).size(), 2u);
    EXPECT_TRUE(HeroManager::instance().Last(2, HeroState::Combat));
}

TEST_F(HeroesTest, OneWhoFallsMeanwhileChangesNeitherAPressNorTheChoice) {
    UIManager::instance().OpenUI<UIHero>();
    Tell(4, {{kPriestess, HeroState::Combat}, {kPanda, HeroState::OutOfCombat}});
    client.Advance(1);
    // Enough for a revival at 4, so a request that went out by mistake wouldn't be stopped by lack
    // of money.
    Helpers::playerData().m_bindGold = 10;
    client.Hold("UIHero/Operation");  // to call her back
    // Her death arrives between the press and the lift. The button now stands for a paid revival,
    // which the player never meant, so lifting must send nothing.
    Tell(4, {{kPriestess, HeroState::Dead}}, 2);
    client.Advance(0.1f);
    client.Lift();
    EXPECT_FALSE(client.Sent<c2gs_hero_action>());
    HeroPanel& panel = *UIManager::instance().GetUI<UIHero>()->MeshController();
    // The player takes the second in the list, the panda. Another word about the dead priestess
    // must not pull the choice back to her.
    panel.OnHeroItemClick(&panel.m_items.at(1)->Object());
    Tell(4, {{kPriestess, HeroState::Dead}}, 2);
    EXPECT_EQ(HeroManager::instance().m_SelectId, kPanda);
}

TEST_F(HeroesTest, ThePlanPaysBackOnItsDays) {
    gs2c_fashen_plan_cfg plan;
    plan.set_fashen_id(kPanda);
    // The later day comes first, so that the nearest one has to be searched for and not just taken
    // from the front.
    for (const int32_t day : {3, 1}) {
        fashen_cfg& each = *plan.add_return_list();
        each.set_day(day);
        each.set_prop(100);
    }
    client.Receive(plan);
    // The plan's terms alone make the client ask how far the player has come with it.
    EXPECT_TRUE(client.Sent<c2gs_fashen_plan_info>());
    HeroManager& heroes = HeroManager::instance();
    gs2c_fashen_plan_info info;
    info.set_state(0);
    client.Receive(info);
    EXPECT_FALSE(heroes.HeroPlanCanGetReward());
    // In state 0 the answer hangs on the gold in hand: none gives no, 488 gives yes.
    Helpers::playerData().m_gold = 488;
    EXPECT_TRUE(heroes.HeroPlanCanGetReward());

    info.set_state(1);
    // The plan starts now, and the day it starts on counts as day 1, so the first reward is due at
    // once.
    info.set_time(static_cast<int32_t>(Helpers::serverTime()));
    client.Receive(info);
    EXPECT_TRUE(heroes.HeroPlanCanGetReward());
    EXPECT_EQ(heroes.GetNearistCfg().day, 1);
    info.add_got_reward(1);
    client.Receive(info);
    EXPECT_FALSE(heroes.HeroPlanCanGetReward());
    // With day 1 taken, day 3 is the next; today is day 1, so it is 3 - 1 = 2 days off.
    EXPECT_EQ(heroes.GetNearistDay(), 2);
}

TEST_F(HeroesTest, TheBarFillsActsOnceAndHides) {
    UIManager::instance().OpenUI<UISummonProgress>();
    client.Advance(0.5f);
    std::string heard;
    const auto play = [&](const char* name, float seconds, const char* text) {
        // The action asks for another bar while its own still counts as running. That one has to
        // be refused, so no "!" may ever join what is heard.
        const auto done = [&heard, name] {
            heard += name;
            Raise(
                UIEventEnum::HeroProgressPlay, [&heard] { heard += "!"; }, 0.1f, "");  // still at it
        };
        Raise(UIEventEnum::HeroProgressPlay, done, seconds, text);
    };
    const auto isShown = [&] { return client.IsShown("SummonProgress/Progress"); };
    play("a", 1, "a comes");  // the panel's own is running
    // 0.5 + 1.2 s is past the panel's own 1.5 s. The bar is gone and "a" was refused, not put in a
    // queue: otherwise it would be showing now.
    client.Advance(1.2f);
    EXPECT_FALSE(isShown());
    play("b", 2, "b comes");
    client.Advance(1.9f);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(heard, "");
    // 2.2 s in all, past the 2 s of "b" and also past the 0.1 s that its action asked for.
    client.Advance(0.3f);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(heard, "b");

    play("c", 1, "");
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("SummonProgress/Info"), "英雄正在赶来");  // its own words
    // Closing drops the action as well: by the next check 1.5 s have gone by, more than the second
    // "c" needed, and it is still not heard.
    Raise(UIEventEnum::HeroProgressClose);
    client.Advance(1);
    EXPECT_FALSE(isShown());
    EXPECT_EQ(heard, "b");
}

// With the practice server: woken for ingots, sent out, followed, called back.
TEST(HeroesRoad, ACompanionWalksBesideThePlayer) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIHero");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIHero/Effect"));  // the panda could be had
    world.Click("UIHero/Operation");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    EXPECT_EQ(HeroManager::instance().Find(kPanda)->state, HeroState::OutOfCombat);
    EXPECT_FALSE(HeroSummonProgress::heroProgress());
    // The same button now sends him out, as he is awake. Waking him played no bar; this does.
    world.Click("UIHero/Operation");
    world.Advance(1);
    EXPECT_FALSE(world.IsShown("UIHero/Operation"));
    EXPECT_TRUE(HeroSummonProgress::heroProgress());
    const auto& inCombat = HeroManager::instance().CurrentHeroInCombat();
    // Asserted, since at() below throws when he isn't there. The map leads from the companion's id
    // to that of his unit.
    ASSERT_TRUE(inCombat.contains(kPanda));
    const Ref<PetBase> panda = PetManager::instance().Find(inCombat.at(kPanda));
    ASSERT_TRUE(panda);
    EXPECT_TRUE(world.IsShown("HeroButtons/Master/HealthBar"));

    const SceneObject& self = MainCharacter::instance()->m_control->Object();
    // The player walks 9 away, so a panda that stayed behind would be further off than the 4
    // allowed.
    AutoRealize::instance().BeginFindWay({0, self.Position() + Vector3{0, 0, 9}});
    world.Advance(5);
    EXPECT_LT(Distance(panda->Object().Position(), self.Position()), 4);

    world.Click("HeroButtons/Master");
    world.Advance(0.5f);
    world.Click("UIHero/Operation");
    world.Advance(0.5f);
    // The Ref doesn't keep him alive: it turns empty once his unit is gone.
    EXPECT_FALSE(panda);
    EXPECT_EQ(HeroManager::instance().Find(kPanda)->state, HeroState::OutOfCombat);
}

TEST(HeroesRoad, WhatALostLinkHidIsAskedFor) {
    PracticeWorld world;
    HeroManager::SendHeroActionMsg(kPriestess, HeroState::OutOfCombat);
    world.Advance(1);
    // With both answers held back, the client doesn't hear what became of sending her out. The
    // list is let through again just before the link goes, while the answer to the action stays
    // held back.
    for (const GameCode answer : {GameCode::cmd_gs2c_hero_info, GameCode::cmd_gs2c_hero_action})
        world.server.Treat(answer, {.times = 0});
    HeroManager::SendHeroActionMsg(kPriestess, HeroState::Combat);
    world.Advance(0.2f);
    world.server.Untreat(GameCode::cmd_gs2c_hero_info);
    world.LoseLink();
    world.Advance(1);
    EXPECT_EQ(HeroManager::instance().Find(kPriestess)->state, HeroState::OutOfCombat);
}

// Nobody is told then that his ingots come back.
TEST(HeroesRoad, ThePlanEndsWithoutAWord) {
    PracticeWorld world;
    const HeroManager& heroes = HeroManager::instance();
    EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::CanBuy);
    // Nothing is bought here; the days alone turn the offer from CanBuy into TimeOut.
    world.PassDays(HeroManager::GetActivityTotalDays());
    EXPECT_EQ(heroes.GetHeroPlanState(), HeroManager::HeroPlanState::TimeOut);
}
}  // namespace

TEST(HeroWindow, ThePlanLeadsToItsHeroWhicheverListWasOpen) {
    PracticeWorld world;
    HeroManager& heroes = HeroManager::instance();
    // The list of warriors is left open on purpose. The wish for the plan's hero is set before the
    // window opens, and must win over that list.
    heroes.tabType = static_cast<int32_t>(Hero_Type::Warrior);
    heroes.mSelectPlanHeroID = heroes.GetHeroPlanID();
    UIManager::instance().OpenUI("UIHero");
    world.Advance(0.5f);
    EXPECT_EQ(heroes.m_SelectId, heroes.GetHeroPlanID());
}

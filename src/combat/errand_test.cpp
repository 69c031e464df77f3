/*
 * Plays out the player's errands, from hunting and gathering spoils to walks, flights, tasks and
 * mining, and checks which of them a new wish ends and which survive an interruption. The shared
 * fixture owns a practice world: its link delivers messages as the server would, and its server
 * can be told to delay or withhold an answer. A test starts an errand, moves time forward and then
 * looks at the hero's state, place or target. Hunts and Digging extend the fixture and already
 * have their errand under way when the test body begins.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "combat/skill_use_check.h"
#include "features/chat/chat_links.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/function_bar/flight.h"
#include "features/guide/guide_data.h"
#include "features/main_screen/progress.h"
#include "features/mining/mine_manager.h"
#include "features/mining/npc_mine.h"
#include "features/npc_talk/npc_func.h"
#include "features/tasks/task_auto_process.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/tasks/tasks_practice.h"
#include "features/tracker/mission_party.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/scene.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_requests.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/drop_item.h"
#include "units/main_character.h"
#include "units/monster_manager.h"
#include "units/npc_manager.h"
#include "units/pet_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// What the player wants now ends what he wanted before.
namespace {
// The first three are maps, kWolf is the monster whose kills are counted, and the last two are
// tasks.
constexpr int32_t kTown = 1003, kWoods = 1004, kHills = 1005, kWolf = 2104, kGuildWolves = 14002, kPatrol = 20031;

struct Errands : testing::Test {
    PracticeWorld world;
    AutoRealize& hero = AutoRealize::instance();

    static MainCharacterController& Self() { return *MainCharacter::instance()->m_control; }
    static Vector3 Place() { return Self().Object().Position(); }
    static int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }
    template <class F>
    bool Until(const F& applies, int32_t seconds) {
        // Looks before each half second, so 10 seconds mean at most 20 steps. The check after the
        // loop also catches what the last step brought about, and gives false when time ran out.
        for (int32_t i = 0; i < seconds * 2 && !applies(); ++i) world.Advance(0.5f);
        return applies();
    }
    // Gives the flight 8 seconds but does not check that he arrived.
    void Fly(int32_t map, const Vector3& place) {
        SceneRequests::TransferShoes(map, place, ShoesUse_Type::MapPos, 0);
        world.Advance(8);
    }
    template <class Message>
    static Message At(int64_t id, const Vector3& way) {
        // The messages carry places as whole numbers: 4.5 is sent as 450000. The ground's z
        // travels in the message's y, and the way is counted from where the player stands at the
        // moment of the call.
        constexpr float kScale = 100'000;
        Message look;
        look.set_id(id);
        look.set_hp(100);
        look.set_hpmax(100);
        look.set_x(ToInt((Place().x + way.x) * kScale));
        look.set_y(ToInt((Place().z + way.z) * kScale));
        return look;
    }
    MonsterBase* AddBoar(int64_t id, const Vector3& way) {
        auto boar = At<gs2c_look_info_monster>(id, way);
        boar.set_monster_data_id(2102);
        world.link.Send(boar);
        // The unit must exist on the client before it can be found by its id.
        world.Advance(0.5f);
        return MonsterManager::instance().Find(id);
    }
    void AddPlayer(int64_t id) {
        auto look = At<gs2c_look_info_player>(id, {2, 0, 0});
        look.set_name("听雨眠");
        look.set_coat(13030301);
        look.set_value_flags(3);
        world.link.Send(look);
        world.Advance(0.5f);
    }
    // The cast makes the shift happen in 64 bits, as 6 << 47 does not fit in 32. The id is fixed,
    // so a test can have one such thing lying about at a time.
    static constexpr int64_t kThing = int64_t{6} << 47 | 7100;
    // Borrows a monster's message just to turn the way into scaled coordinates. Unlike AddBoar it
    // lets no time pass, which is left to the caller.
    void Lay(int32_t item, const Vector3& way) {
        const auto place = At<gs2c_look_info_monster>(0, way);
        gs2c_look_info_item thing;
        thing.set_id(kThing);
        thing.set_item_data_id(item);
        thing.add_owner_id(0);  // anybody's
        thing.set_x(place.x());
        thing.set_y(place.y());
        thing.set_number(1);
        world.link.Send(thing);
    }
    static const DropItem& Thing() { return Need(DropItemManager::instance().Get(kThing).Get()); }
    static void StrikeHim(int64_t caster) {
        constexpr int32_t kBlow = 900101;
        SkillUseCheckManager& blows = SkillUseCheckManager::instance();
        // A blow is used, then given its outcome, then shown. The caster and the number 1 are the
        // same in the three calls and tie them together.
        blows.Use(caster, kBlow, 1);
        blows.Effect(caster, 1, {SkillOutcome{.target = Helpers::playerInfo().m_ID}});
        blows.Show(caster, 1);
    }
    // A reference to the game's own selection, so it follows each change without being read anew.
    const Ref<MessageCharacterController>& target = GameGlobalData::instance().m_seleteChatacter;
};
}  // namespace

// ---- Blows

TEST_F(Errands, WhoeverWalksAwayByHandDoesNotRunBackToStrike) {
    // At 9 units the boar is out of reach, so the skill starts an approach. That approach is what
    // the walk by hand must end.
    GameGlobalData::instance().Select(AddBoar(7001, {9, 0, 0}));
    Self().Skill(MainCharacterSkills::instance().GetSlotSkill(0), 0);
    world.Advance(0.3f);
    ASSERT_TRUE(hero.AutoMoveState());
    EXPECT_FALSE(world.IsShown("FindWay/Find"));  // a few steps are no journey
    world.Hold("Control/Area");
    world.Move({-150, 0});
    world.Advance(1);
    world.Lift();
    // Taken after the stick is let go. Had the approach survived, the next two seconds would carry
    // him back towards the boar.
    const Vector3 left = Place();
    world.Advance(2);
    EXPECT_LT(Distance(left, Place()), 1);
}

// After a touch on them.
TEST_F(Errands, ASkillStrikesTheMonsterBesideThoseWhomNobodyStrikes) {
    constexpr int64_t kBanner = 7007, kPet = 7008;
    auto banner = At<gs2c_look_info_monster>(kBanner, {1, 0, 0});
    banner.set_monster_data_id(210011);
    // The banner bears the player's own league, which puts it among those he spares.
    banner.set_league_name(Helpers::playerInfo().m_leagueName);
    world.link.Send(banner);
    gs2c_look_info_pet pet;
    pet.set_id(kPet);
    pet.set_master_id(Helpers::playerInfo().m_ID);
    pet.set_data_id(1);
    world.link.Send(pet);
    const MonsterBase* boar = AddBoar(7006, {1.5f, 0, 0});
    // Somebody of the town, his own pet and his league's banner.
    const std::initializer_list<MessageCharacterController*> spared{NpcManager::instance().dic().begin()->second,
                                                                    PetManager::instance().Find(kPet).Get(),
                                                                    MonsterManager::instance().Find(kBanner).Get()};
    for (MessageCharacterController* unit : spared) {
        GameGlobalData::instance().Select(unit);
        Self().Skill(MainCharacterSkills::instance().GetSlotSkill(0), 0);
        EXPECT_TRUE(target.Points(boar)) << Need(unit).Info()->m_name;
        world.Advance(2);
        // The same unit is selected again, because the skill has just moved the target to the
        // boar. This time the boar's blow has to move it.
        GameGlobalData::instance().Select(unit);
        StrikeHim(7006);
        EXPECT_TRUE(target.Points(boar));
    }
}

TEST_F(Errands, AnAttackerWhomHeMayNotStrikeKeepsNobodyFromHunting) {
    AddPlayer(7005);
    // The player stands 2 units away and the boar 4, so the hunt has to pass over the nearer one
    // from the start, and again after his blow.
    const MonsterBase* boar = AddBoar(7006, {0, 0, 4});
    hero.BeginAutoFight(true, 15);
    world.Advance(0.5f);
    StrikeHim(7005);
    EXPECT_TRUE(target.Points(boar));
}

TEST_F(Errands, WhoHuntsByHimselfTakesThoseToWhomAWayLeads) {
    Fly(kWoods, {4, 0, 4});
    AddBoar(7006, {0, 0, -8});  // beyond the edge
    // This one is about 9.9 units away against 8 for the other. Both lie within the 11 asked for,
    // so distance alone would give the wrong one.
    const MonsterBase* boar = AddBoar(7007, {7, 0, 7});
    EXPECT_EQ(Self().GetNearest(11), boar);
}

TEST_F(Errands, WhoRunsAfterSomebodyInVainTurnsToTheNextOne) {
    Fly(kWoods, {4, 0, 4});
    const MonsterBase* beyond = AddBoar(7006, {0, 0, -8});
    hero.BeginAutoFight(true, 9);
    world.Advance(3);
    // With nobody else about he does run after the one he cannot reach. Without this check the
    // test could pass without any vain chase.
    ASSERT_TRUE(target.Points(beyond));
    const MonsterBase* boar = AddBoar(7007, {4, 0, 4});
    world.Advance(1);
    EXPECT_TRUE(target.Points(boar));
}

TEST_F(Errands, WhoHasNoSkillToStrikeWithIsToldOnceEachTimeHeAsks) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    // Leaves him without a single skill, so that a hunt has nothing to strike with.
    MainCharacterSkills::instance().Clean();
    AddBoar(71, {3, 0, 0});
    for (int32_t i = 0; i < 2; ++i) {
        world.Click("RightButtons/Auto");
        world.Advance(3);
        hero.BeginAutoFight(true, 15);  // as a task does
        world.Advance(3);
        // Two hunts were begun, by the button and then as by a task, yet one message is expected
        // for both.
        EXPECT_EQ(heard.Take(), "NewMessage(还没有布置技能，点空的技能按钮放上一招)");
        // Ends the hunt, so that the next round counts as asking again and brings its own message.
        world.Click("RightButtons/Auto");
    }
}

// A friend's name touched in the list of targets.
TEST_F(Errands, ASparedTargetDoesNotEndTheBattle) {
    AddPlayer(7005);
    const MonsterBase* boar = AddBoar(7006, {0, 0, 4});
    world.Click("RightButtons/Auto");
    world.Advance(1);
    // The battle has to be on the boar before the other target is touched, or the last check would
    // show no return to it.
    ASSERT_TRUE(target.Points(boar));
    world.Click("TargetList/Turn");
    world.Advance(0.3f);
    world.Click("TargetList/Targets");
    world.Advance(30);
    EXPECT_TRUE(target.Points(boar));
}

// ---- Spoils

TEST_F(Errands, WhatAFullBagRefusedIsFetchedOnceThereIsRoom) {
    constexpr int32_t kCoat = 13030301;
    while (FreeCells(*world.link.role) > 0) GiveItem(world.link, kCoat, 1, 0);
    Lay(kCoat, {3, 0, 0});
    // Looks the thing up at each call, as it moves nowhere but he does.
    const auto isNear = [&] { return Distance(Thing().Pos(), Place()) < 1; };
    world.Advance(1);
    // Leads him about 5 units past the coat, so that coming near it again means he went back for
    // it. Map 0 stands for the one he is on.
    hero.BeginFindWay({0, Place() + Vector3{8, 0, 0}});
    ASSERT_TRUE(Until([&] { return !hero.AutoMoveState(); }, 10));
    hero.BeginAutoFight(true, 15);
    world.Advance(3);
    // The hunt is on but the bag is still full, so he must not go back yet.
    EXPECT_FALSE(isNear());
    // Frees the one cell that the coat needs.
    RemovePiece(world.link, BagSlots(*world.link.role).begin()->second.id());
    EXPECT_TRUE(Until(isNear, 5));
}

// With a slow link the monster has long been struck when its fall is told.
TEST_F(Errands, WhatStillFallsIsNotLeftBehind) {
    hero.BeginAutoFight(true, 15);
    Lay(50000000, {1, 0, 0});
    world.Advance(0.4f);
    // He has to be beside the thing while it still falls, before it can be picked up, as the next
    // check shows.
    EXPECT_LT(Distance(Thing().Pos(), Place()), 0.6f);
    EXPECT_FALSE(Thing().PickOver);
}

TEST_F(Errands, WhoMakesRoomAsksForWhatLiesAtHisFeet) {
    constexpr int32_t kSword = 11012101;
    PracticeRole& role = *world.link.role;
    while (FreeCells(role) > 0) GiveItem(world.link, kSword, 1, 1);
    // No hunt and no walk is begun here, so the request at the end can come from nothing but the
    // room made in the bag.
    Lay(kSword, {0, 0, 0});
    world.Advance(2);
    EXPECT_FALSE(Thing().IsSend());
    RemovePiece(world.link, BagSlots(role).begin()->second.id());
    world.Advance(1);
    EXPECT_TRUE(Thing().IsSend());  // asked for again
}

// Also what falls a moment after the last kill was counted.
constexpr int32_t kStoryBoss = 10010;
// Runs each test for both tasks. The constructor accepts the task and waits until its hunt has
// begun, without checking that it did; the tests assert what follows from it.
struct Hunts : Errands, testing::WithParamInterface<int32_t> {
    Hunts() {
        // The task before the story boss counts as done, so that the boss's own task can be
        // accepted.
        TasksOf(world.link).completed.insert(kStoryBoss - 1);
        // Things appear 0.8 seconds late, which puts the last spoils after the kill that completes
        // the task.
        world.server.Treat(GameCode::cmd_gs2c_look_info_item, {.delay = 0.8f});
        TaskMsg::SendAcceptTaskMsg(GetParam(), 0, 0, false);
        Until([&] { return hero.AutoFightState(); }, 40);
    }
    void Touch() {
        for (const auto& row : world.Find("Mission_Party/Task")->Get<MissionInterFace>()->m_list) {
            // Rows without a task are passed over. It returns with the press, so the loop does not
            // go on over a list that the press may have changed.
            if (row->Data() && row->Data()->taskId() == GetParam()) return row->ButtonOnClick();
        }
    }
};
INSTANTIATE_TEST_SUITE_P(Tasks, Hunts, testing::Values(kStoryBoss, kPatrol));
TEST_P(Hunts, EndWithTheSpoils) {
    ASSERT_TRUE(Until([&] { return hero.IsOnJourney(); }, 40));
    // The journey to hand the task in has begun. Anything still lying here would have been left
    // behind.
    world.Advance(1);
    EXPECT_TRUE(DropItemManager::instance().Dic().empty());
}
TEST_P(Hunts, EndWithTheSpoilsForTheImpatient) {
    const auto isDone = [] {
        return TaskManager::instance().getList().back()->taskState() == TaskState::TaskCanComplete;
    };
    ASSERT_TRUE(Until(isDone, 40));
    // Presses four times a second for up to 10 seconds. None of these presses may send him off
    // before the spoils are gathered.
    for (int32_t i = 0; i < 40 && !hero.IsOnJourney(); ++i) {
        Touch();
        world.Advance(0.25f);
    }
    ASSERT_TRUE(hero.IsOnJourney());
    world.Advance(1);
    EXPECT_TRUE(DropItemManager::instance().Dic().empty());
    // Drops the journey, so that the next touch has to start it anew. No hunt has just ended now,
    // and the thing 3 units away must not hold him.
    hero.ChangeMind();
    Lay(50000000, {3, 0, 0});
    Touch();
    EXPECT_TRUE(hero.IsOnJourney());  // at any other time he goes at once
}

// It brings ore, and each piece counts.
TEST_F(Errands, AHuntOutlastsAStepAside) {
    constexpr int32_t kOre = 10004;
    // The practice role has this task behind it already, and it has to be open to be accepted
    // again.
    TasksOf(world.link).completed.erase(kOre);
    TaskMsg::SendAcceptTaskMsg(kOre, 0, 0, false);
    ASSERT_TRUE(Until([&] { return hero.AutoFightState(); }, 40));
    // A short walk during the hunt must not be taken for a new errand that replaces it.
    hero.BeginFindWay({0, Place() + Vector3{2, 0, 0}});  // as a touch on the ground does
    EXPECT_TRUE(Until([&] { return !hero.AutoFightState(); }, 90));
    // The hunt may also stop for other reasons; the journey shows that it stopped because the task
    // was done.
    EXPECT_TRUE(hero.IsOnJourney());
}

// He is told to grow, and to press this button for it.
TEST(Errand, WhoFightsForHisLevelHandsItInOnceHeHasIt) {
    constexpr int32_t kGrow = 10009, kToEight = 5300, kToNine = 2400;
    PracticeWorld world(PracticeWorld::Who::New);
    // Written straight into the practice role, so the client learns of it after the logout below.
    TasksOf(world.link).accepted = {{kGrow, 0}};
    GiveExperience(world.link, kToEight);
    world.LogOut();
    const AutoRealize& hero = AutoRealize::instance();
    UGuideData::instance().InitOverGuide("_1_2_3_4_5_6_7_10_11_12_13_14_88@1");
    TaskManager::instance().getList().front()->Process();
    // Waits until the task has him in hand, for the button has to be pressed in the middle of it.
    for (int32_t i = 0; i < 90 && !TaskAutoProcess::AutoTask(); ++i) world.Advance(1);
    world.Click("RightButtons/Auto");
    world.Advance(5);
    EXPECT_TRUE(hero.AutoFightState());
    // Comes on top of the first 5300, 7700 in all, and completes the task during the hunt.
    GiveExperience(world.link, kToNine);
    // Nobody touches the task again, so the journey has to come from the hunt noticing that it is
    // done.
    for (int32_t i = 0; i < 30 && !hero.IsOnJourney(); ++i) world.Advance(1);
    EXPECT_TRUE(hero.IsOnJourney());
}

TEST(Errand, WhoIsStruckWhereATaskLeadsHimStrikesBack) {
    constexpr int32_t kGrow = 10009, kToEight = 5300;
    PracticeWorld world(PracticeWorld::Who::New);
    TasksOf(world.link).accepted = {{kGrow, 0}};
    GiveExperience(world.link, kToEight);
    world.LogOut();
    TaskManager::instance().getList().front()->Process();
    // The button is not pressed in this test. The fight has to grow out of the way on which the
    // task leads him.
    for (int32_t i = 0; i < 150 && !AutoRealize::instance().AutoFightState(); ++i) world.Advance(1);
    EXPECT_TRUE(AutoRealize::instance().AutoFightState());
}

// ---- Walks

TEST_F(Errands, APortalsSecondAnswerLeadsNobodyBack) {
    constexpr Vector3 kThere{38, 0, 20};
    // The answer takes so long that a second request goes out, and its answer comes when he has
    // already changed maps.
    world.server.Treat(GameCode::cmd_gs2c_pre_changemap_at_transport, {.delay = 3.5f});  // he asks again
    hero.BeginFindWay({kWoods, kThere});
    ASSERT_TRUE(Until([&] { return !hero.AutoMoveState(); }, 60));
    // Longer than the delay of 3.5 seconds, so the second answer has come by the time his place is
    // checked.
    world.Advance(5);
    EXPECT_LT(Distance(Place(), kThere), 2);
}

TEST_F(Errands, WhoIsSentToTalkDoesNotFightThere) {
    Ref<NPCBase> person;
    for (const auto& [id, npc] : NpcManager::instance().dic()) {
        const float way = npc ? Distance(npc->Object().Position(), Place()) : 0;
        // Somebody far enough off that he must walk, yet near enough to reach in time. A null
        // entry counts as 0 away and is passed over.
        if (way > 8 && way < 30) person = npc;
    }
    ASSERT_TRUE(person);
    hero.BeginFindWayAndReachTargetAutoFight({0, person->Object().Position()});
    world.Advance(0.5f);
    // The walk so far was to end in a fight. The touch puts a talk in its place, even though the
    // spot is the same.
    person->OnClick();
    ASSERT_TRUE(Until([&] { return !hero.AutoMoveState(); }, 30));
    world.Advance(0.5f);
    EXPECT_FALSE(hero.AutoFightState());
}

TEST_F(Errands, AFlightServesTheSameEndAsTheWalk) {
    hero.BeginFindWayAndReachTargetAutoFight({kWoods, {38, 0, 20}});
    world.Advance(0.5f);
    ASSERT_TRUE(Flight::ToWhereHeWalks());
    // Arriving is not enough: the fight promised to the walk must begin after the flight too.
    EXPECT_TRUE(Until([&] { return Map() == kWoods && hero.AutoFightState(); }, 20));
}

TEST_F(Errands, WhoIsRefusedTheFlightWalksOn) {
    hero.BeginFindWay({kWoods, {38, 0, 20}});
    world.Advance(0.5f);
    // With 0 answers the server stays silent, which keeps the flight open until the refusal is
    // sent by hand below.
    world.server.Treat(GameCode::cmd_gs2c_pre_transfer_shoes, {.times = 0});
    ASSERT_TRUE(Flight::ToWhereHeWalks());
    world.Advance(0.5f);
    world.server.Untreat(GameCode::cmd_gs2c_pre_transfer_shoes);
    gs2c_pre_transfer_shoes refused;
    refused.set_ret_code(1);
    world.link.Send(refused);
    world.Advance(0.5f);
    // The flight is off, but the walk it was to replace must still be going.
    EXPECT_TRUE(hero.AutoMoveState());
}

TEST_F(Errands, AFlightThatNeverCameIsForgotten) {
    world.server.Treat(GameCode::cmd_gs2c_pre_transfer_shoes, {.times = 0});
    bool isThere = false;
    ASSERT_TRUE(Flight::To({.place = {kWoods, {38, 0, 20}}, .then = [&] { isThere = true; }}));
    world.Advance(3);
    // After 3 seconds the first flight is still awaited, so a second one is turned down.
    EXPECT_FALSE(Flight::To({.place = {kWoods, {38, 0, 20}}}));  // the answer may still come, and another one then
    // Makes 12 seconds in all, after which the flight no longer counts as awaited.
    world.Advance(9);
    gs2c_teleport elsewhere;  // as after a fall
    elsewhere.set_id(Helpers::playerInfo().m_ID);
    PracticeTravel::SetStart(elsewhere, Place());
    world.link.Send(elsewhere);
    world.Advance(1);
    // The teleport had nothing to do with the flight. Had the flight been remembered, this arrival
    // would have run its end.
    EXPECT_FALSE(isThere);
}

TEST_F(Errands, WhoIsBroughtElsewhereOnHisWayStandsThere) {
    constexpr Vector3 kThere{42, 0, 16};
    hero.BeginFindWay({kWoods, {38, 0, 20}});
    world.Advance(0.5f);
    // The practice server has to know the new map and place before the message that brings him
    // there.
    PracticeTravel::Prepare(world.link, kHills, kThere);
    gs2c_pre_enter_map_activity way;
    way.set_map_data_id(kHills);
    PracticeTravel::SetPlace(way, kThere);
    world.link.Send(way);
    world.Advance(8);
    EXPECT_EQ(Map(), kHills);
    // The old way led to the woods. He must neither take it up again from the hills nor wander
    // off.
    EXPECT_LT(Distance(Place(), kThere), 1);
}

TEST_F(Errands, WhoFliesToSomebodyStandsBesideHim) {
    constexpr int32_t kSmith = 100102;
    Helpers::GotoNPC(kSmith);
    // Either window will do, as it depends on the person which of them opens.
    ASSERT_TRUE(Until([&] { return world.IsShown("UINpcTalk") || world.IsShown("UINpcFunc"); }, 20));
    // He must land next to the smith and not on the same spot.
    EXPECT_GT(Distance(NpcManager::instance().Find(kSmith)->Object().Position(), Place()), 1);
}

TEST_F(Errands, TheNextMapWaitsForTheWindow) {
    hero.BeginFindWay({kWoods, {38, 0, 20}});
    UIManager::instance().OpenUI("UIMall");
    // Time enough to walk there, as the same way is given 60 seconds elsewhere. Only the open
    // window keeps him from changing maps.
    world.Advance(60);
    EXPECT_TRUE(world.IsShown("UIMall"));
    UIManager::instance().CloseAllUI();
    EXPECT_TRUE(Until([] { return Map() == kWoods; }, 10));
}

TEST(ErrandWithoutARing, LeadsToSomebodyOnFoot) {
    constexpr int32_t kSmith = 100102;
    PracticeWorld world(PracticeWorld::Who::New);
    Helpers::GotoNPC(kSmith);
    // Asked before any time has passed: without the ring he starts to walk at once instead of
    // flying.
    EXPECT_TRUE(AutoRealize::instance().AutoMoveState());
    for (int32_t i = 0; i < 60 && !world.IsShown("UINpcTalk"); ++i) world.Advance(1);
    EXPECT_TRUE(world.IsShown("UINpcTalk"));
}

// ---- Tasks

TEST_F(Errands, WhoBeginsToGatherLeavesHisWay) {
    hero.BeginFindWay({kTown, {57, 0, 34}});
    world.Advance(0.5f);
    hero.Pursue(std::make_shared<AutoPick>());
    // No time passes in between, so beginning to gather must itself end the walk.
    EXPECT_FALSE(hero.AutoMoveState());
}

TEST_F(Errands, WhoTakesACoachLeavesHisTask) {
    constexpr int32_t kDriver = 100124;
    TaskMsg::SendAcceptTaskMsg(kPatrol, 0, 0, false);
    world.Advance(1);
    NpcManager::instance().Find(kDriver)->OnClick();
    ASSERT_TRUE(Until([&] { return world.IsShown("UINpcFunc"); }, 30));
    // The second choice is the ride to the hills. The call at throws if the driver offers fewer.
    UIManager::instance().GetUI<UINpcFunc>()->MeshController()->m_choices.at(1)->Choose();
    ASSERT_TRUE(Until([&] { return Map() == kHills; }, 15));
    // Time in which a task still in force would have led him on to its fight.
    world.Advance(3);
    EXPECT_FALSE(hero.AutoFightState());
}

TEST_F(Errands, WhoTalksToSomebodyNearbyLeavesHisTask) {
    const auto person = NpcManager::instance().dic().begin()->second;
    // He goes to the person first, so that the touch later needs no walk and the talk can begin at
    // once.
    hero.BeginFindWay({0, person->Object().Position()});
    ASSERT_TRUE(Until([&] { return !hero.AutoMoveState(); }, 60));
    hero.Pursue(std::make_shared<AutoPick>());
    hero.BeginAutoFight(true, 15);
    person->OnClick();
    // Both are checked without letting time pass, since the touch itself has to drop the gathering
    // and the fight.
    EXPECT_FALSE(hero.Pursued());
    EXPECT_FALSE(hero.AutoFightState());
}

// His companion may still strike for the task that he has left.
TEST_F(Errands, AKillCallsNobodyBack) {
    // Sets him on the guild's task, which the walk below then replaces.
    TaskManager::instance().GetGuildTaskState(kGuildWolves);
    world.Advance(0.5f);
    hero.BeginFindWay({kWoods, {38, 0, 20}});
    // The count for the task goes up although he has left it. This news must neither bring the
    // task back nor stop his walk.
    CountKill(world.link, kWolf);
    world.Advance(0.5f);
    EXPECT_FALSE(hero.Pursued());
    EXPECT_TRUE(hero.AutoMoveState());
}

TEST_F(Errands, WhoGoesElsewhereLeavesTheTask) {
    TaskMsg::SendAcceptTaskMsg(kPatrol, 0, 0, false);
    ASSERT_TRUE(Until([&] { return Map() == kWoods; }, 40));
    // A place named in the chat, at 41 and 12 on map 1004. He is on that map already, so no change
    // of maps helps to end the task.
    ChatText::Follow("0,1004,41,12");
    world.Advance(6);
    EXPECT_FALSE(hero.AutoFightState());
}

TEST_F(Errands, ATaskDoneInADungeonWaitsForItsEnd) {
    TaskManager::instance().GetGuildTaskState(kGuildWolves);
    DungeonRequests::Enter(2201, 5);
    ASSERT_TRUE(Until([&] { return Map() == 1105; }, 40));
    world.Advance(5);
    ASSERT_TRUE(hero.AutoFightState());
    // Fifteen kills complete the task. Outside a dungeon he would now be finished with the fight;
    // here he has to stay in it.
    for (int32_t i = 0; i < 15; ++i) CountKill(world.link, kWolf);
    world.Advance(3);
    EXPECT_TRUE(hero.AutoFightState());
}

TEST_F(Errands, WhatIsDoneSendsNobodyAway) {
    TaskManager::instance().GetGuildTaskState(kGuildWolves);
    world.Advance(0.5f);
    const Vector3 place = Place();
    for (int32_t i = 0; i < 15; ++i) CountKill(world.link, kWolf);
    world.Advance(5);
    EXPECT_LT(Distance(Place(), place), 1);  // his guild waits nowhere
    // The task is handed in from the window, and that too must leave him in the town.
    UIManager::instance().OpenAlone("UIDailyTaskAccept");
    world.Advance(0.5f);
    world.Click("UIDailyTaskAccept/OneKeyFinishBtn");
    world.Advance(15);
    EXPECT_EQ(TaskManager::instance().m_dailyIdx, 1);
    EXPECT_EQ(Map(), kTown);
}

// ---- Ore

struct Digging : Errands {
    Digging() {
        Fly(kHills, {42, 0, 16});
        mines.MineNearest();
        // Kept apart, because CurMine moves on when another vein is chosen.
        vein = mines.CurMine;
        Until([&] { return Digs(); }, 30);
        world.Advance(2);
    }
    // The state alone does not show that work goes on; the progress bar has to be running too.
    bool Digs() const { return mines.State() == MineState::mining && Progress::progress(); }
    MineManager& mines = MineManager::instance();
    Ref<NPCMine> vein;
};

TEST_F(Digging, GoesOnAfterALookIntoAWindow) {
    ASSERT_TRUE(Digs());
    UIManager::instance().OpenAlone("UISpecialRing");
    world.Advance(1);
    world.Click("UISpecialRing/(Exit)Button");
    // Read after the window is closed, so what was dug before it cannot make the test pass.
    const int32_t hp = vein->Mine_hp;
    world.Advance(25);
    EXPECT_LT(vein->Mine_hp, hp);
}

TEST_F(Digging, GoesOnAfterALostLink) {
    world.LoseLink();
    world.Advance(3);
    EXPECT_TRUE(Digs());
}

// Before the server has answered the first.
TEST_F(Digging, BeginsWithTwoTouches) {
    // Stops the digging that the constructor began, so that the two touches have to start it.
    Self().Idle();
    world.Advance(1);
    // The touches come 0.1 seconds apart and the answer takes 0.2, so the second touch falls
    // before the first answer.
    world.server.Treat(GameCode::cmd_gs2c_pre_mine, {.delay = 0.2f});
    for (int32_t i = 0; i < 2; ++i) {
        vein->OnClick();
        world.Advance(0.1f);
    }
    world.Advance(1);
    EXPECT_TRUE(Digs());
}

TEST_F(Digging, GoesOnAmongWolves) {
    hero.BeginFindWay({kHills, {42, 0, 24}});
    world.Advance(8);
    mines.MineNearest();
    const int32_t hp = mines.CurMine->Mine_hp;
    // Makes sure that the wolves do strike him; without it the test could pass in peace.
    EXPECT_TRUE(Until([] { return Helpers::playerInfo().m_HP < Helpers::playerInfo().m_maxHP; }, 20));  // struck
    world.Advance(12);
    EXPECT_LT(mines.CurMine->Mine_hp, hp);
}

TEST_F(Digging, ATaskPassesByEmptyVeins) {
    // Leaves nothing in the vein he was digging, which is also the one nearest to him.
    mines.UpdateMineList(vein->Info()->m_configID, 0);
    world.Advance(4);
    TaskManager::GatherBlackIronOreTask();
    EXPECT_TRUE(Until([&] { return Digs(); }, 20));
    // Digging alone would not prove it; the vein has to be another one than that just emptied.
    EXPECT_FALSE(mines.CurMine.Points(vein.Get()));
}

TEST_F(Errands, ARideGoesOnAfterALookIntoAWindow) {
    hero.BeginFindWay({kTown, {57, 0, 34}});
    // Waits for the progress bar of mounting, so that the window opens in the middle of it.
    ASSERT_TRUE(Until([] { return Progress::progress(); }, 15));
    UIManager::instance().OpenAlone("UISpecialRing");
    world.Advance(1);
    world.Click("UISpecialRing/(Exit)Button");
    world.Advance(12);
    EXPECT_LT(Place().x, 20);
}

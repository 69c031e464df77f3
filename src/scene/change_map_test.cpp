/*
 * Plays the server against the client and follows a change of map from its request to
 * SceneChangeOver, which the fixture counts in arrivals. The test looks for a request with Sent,
 * answers with OpenPortal or Confirm and lets time pass with Advance. Sent takes the message it
 * finds, so a second call tells whether another one went out. The test of the lost word runs on
 * PracticeWorld instead, whose server answers by itself.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/device/input.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "proto/role.pb.h"
#include "proto/scene.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"
#include "units/main_character.h"
#include "units/message_character_controller.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kTown = 1003, kField = 1004;

class ChangeMapTest : public testing::Test, public Tracked {
protected:
    // Puts role 5 into the state before its first map: the data name the town and {34, 0, 31}, but
    // no change begins until ChangeScene. The speed decides how long the walks below take.
    ChangeMapTest() {
        UIRootInstrance::instance()->Object().Add<RunningTimers>();
        GamePlayerInfo& info = Helpers::playerInfo();
        info.m_ID = 5;
        info.m_objType = OBJECT_TYPE::NTYPE_PLAYER;
        info.m_career = info.m_sex = 1;
        info.m_speed = 5;
        info.m_level = 9;
        info.m_pos = {34, 0, 31};
        Map().m_mapID = kTown;
        Listen(SceneEventEnum::SceneChangeOver, this, &ChangeMapTest::Arrive);
        Listen(GameEventEnum::Game_Logout, this, &ChangeMapTest::Leave);
    }
    static MapData& Map() { return GameGlobalData::instance().mapData(); }
    void Arrive() { ++arrivals; }
    void Leave() { ++logOuts; }
    void Confirm(int32_t map) {
        gs2c_change_map word;
        word.set_map_id(map);
        client.Receive(word);
    }
    // Gets through the first change, so that a test starts with one arrival counted. An ASSERT
    // that fails here leaves this function and not the test that called it.
    void Enter() {
        SceneHelper::ChangeScene();
        client.Advance(1);
        ASSERT_TRUE(client.Sent<c2gs_enter_map>());
        Confirm(kTown);
        client.Advance(3);
        ASSERT_EQ(arrivals, 1);
    }
    // A ret of 1 lets him through and 0 turns him away. Places travel in 1/100000 of a unit, and
    // their y is the world's z: 3'800'000 and 1'400'000 put him at x 38, z 14.
    void OpenPortal(int32_t ret = 1, int32_t map = kField) {
        gs2c_pre_changemap_at_transport reply;
        reply.set_ret(ret);
        reply.set_map_data_id(map);
        reply.set_x(map == kField ? 3'800'000 : 3'400'000);
        reply.set_y(1'400'000);
        client.Receive(reply);
    }

    TestClient client;
    int32_t arrivals = 0, logOuts = 0;
};

TEST_F(ChangeMapTest, TheRoleEntersAndAPortalLeadsOn) {
    Enter();
    EXPECT_FALSE(SceneHelper::IsChanging());
    EXPECT_FALSE(client.IsShown("Loading"));
    gs2c_look_info_monster monster;
    monster.set_id(70);
    monster.set_monster_data_id(2101);
    client.Receive(monster);
    // A Ref turns false once its object is gone, which shows below that the old character was not
    // carried over.
    const Ref<MainCharacterController> old = MainCharacter::instance()->m_control;

    MainCharacter::instance()->m_control->Teleport({34, 0, 4});
    client.Advance(0.5f);
    ASSERT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    OpenPortal();
    OpenPortal();  // the second answer counts for nothing
    client.Advance(1.5f);
    EXPECT_TRUE(client.IsShown("Loading"));
    EXPECT_EQ(client.Sent<c2gs_changemap_at_transport>()->map_data_id(), kField);
    // The line above took the one request; a second would mean that the doubled answer had started
    // the change twice.
    EXPECT_FALSE(client.Sent<c2gs_changemap_at_transport>());
    Confirm(kField);
    client.Advance(3);
    EXPECT_EQ(arrivals, 2);
    EXPECT_FALSE(old);
    EXPECT_FALSE(CharacterManager::instance().GetCharacter(70));
    const auto& self = MainCharacter::instance()->m_control;
    EXPECT_NEAR(self->Object().Position().x, 38, 0.01f);
    EXPECT_NEAR(self->Object().Position().z, 14, 0.01f);
}

TEST_F(ChangeMapTest, AWalkAsksThePortalAgainWhileNobodyAnswersAndARefusalEndsIt) {
    Enter();
    MainCharacter::instance()->m_control->Teleport({34, 0, 6});
    AutoRealize::instance().BeginFindWay({kField, {38, 0, 20}});
    client.Advance(0.8f);
    EXPECT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    client.Advance(2);
    EXPECT_FALSE(client.Sent<c2gs_pre_changemap_at_transport>());
    client.Advance(1.5f);
    EXPECT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    OpenPortal(0);
    EXPECT_FALSE(AutoRealize::instance().AutoMoveState());
    EXPECT_FALSE(SceneHelper::IsChanging());
    EXPECT_EQ(Map().m_mapID, kTown);
    client.Advance(5);
    EXPECT_FALSE(client.Sent<c2gs_pre_changemap_at_transport>());
}

// ChangeMap waits 60 s for the word, so at 10 + 52 = 62 s the dialog must be up. The first time
// the word comes late and takes the dialog away, the second time the player clicks it and is
// logged out.
TEST_F(ChangeMapTest, WithoutTheServersWordADialogLeadsBackAndALateWordStillCounts) {
    SceneHelper::ChangeScene();
    client.Advance(10);
    EXPECT_TRUE(client.Sent<c2gs_heart_beat>());  // by which a lost link shows
    client.Advance(52);
    ASSERT_TRUE(client.IsShown("UICommonHint/CenterButton"));
    Confirm(kTown);
    client.Advance(3);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(client.IsShown("UICommonHint/CenterButton"));

    SceneHelper::ChangeScene();
    client.Advance(62);
    client.Click("UICommonHint/CenterButton");
    EXPECT_EQ(logOuts, 1);
    ::Run<LeaveMap>();  // as the log-out does
    EXPECT_FALSE(SceneHelper::IsChanging());
    // Longer than the 3 s in which the other changes arrive, so one that outlived LeaveMap would
    // be counted here.
    client.Advance(5);
    EXPECT_EQ(arrivals, 1);
    SceneHelper::ChangeScene();
    client.Advance(1);
    Confirm(kTown);
    client.Advance(3);
    EXPECT_EQ(arrivals, 2);
}

TEST_F(ChangeMapTest, AnUnknownMapIsAPlainOne) {
    Map().m_mapID = 4711;
    SceneHelper::ChangeScene();
    client.Advance(1);
    Confirm(4711);
    client.Advance(3);
    EXPECT_EQ(arrivals, 1);
}

// A server that forgets, refuses, repeats and dawdles.
TEST_F(ChangeMapTest, WhateverGoesWrongOnTheWayTheRoleArrives) {
    Enter();
    AutoRealize& walker = AutoRealize::instance();
    // One leg per seed: the map where the last one ended is the start of the next, so the legs
    // lead to and fro.
    for (uint32_t seed = 1; seed <= 12; ++seed) {
        Random::Seed(seed);
        const int32_t next = Map().m_mapID == kTown ? kField : kTown;
        const auto isThere = [&] {
            return Map().m_mapID == next && !SceneHelper::IsChanging() && !walker.AutoMoveState();
        };
        // Counts the rounds of 0.25 s, 480 at most; the waits for the server's word further down
        // are not taken off.
        float left = 120;
        for (; left > 0 && !isThere(); left -= 0.25f) {
            if (!walker.AutoMoveState() && !SceneHelper::IsChanging()) {  // at first, and after a refusal
                walker.BeginFindWay({next, next == kTown ? Vector3{34, 0, 20} : Vector3{38, 0, 20}});
            }
            client.Advance(0.25f);
            if (client.Sent<c2gs_pre_changemap_at_transport>()) {
                // With no answer it is left to the walk to ask again; a second draw of 0 makes the
                // answer a refusal, after which the walk is begun anew above.
                for (int32_t i = Random::Range(0, 3); i > 0; --i) OpenPortal(Random::Range(0, 4) > 0, next);
            }
            if (client.Sent<c2gs_changemap_at_transport>()) {
                // 61 s lies past the 60 s of ChangeMap, so the dialog is up when the word comes.
                client.Advance(Random::Range(0, 6) == 0 ? 61 : Random::Range(0.0f, 4.0f));
                for (int32_t i = Random::Range(1, 3); i > 0; --i) Confirm(next);
            }
        }
        ASSERT_GT(left, 0) << "with seed " << seed;
    }
}

TEST_F(ChangeMapTest, ATouchChoosesAUnitOrAPlaceToWalkTo) {
    Enter();
    // Pressed and let go in separate frames, as a touch counts in the frame in which it begins.
    // The pixel is worked out per touch because the camera may have moved.
    const auto touch = [&](const Vector3& place) {
        const Vector3 pixel = Camera::Main()->WorldToScreen(place);
        Input::Put(0, {pixel.x, pixel.y}, true);
        client.Advance(0.1f);
        Input::Put(0, {pixel.x, pixel.y}, false);
        client.Advance(0.1f);
    };
    touch({37, 0, 29});
    EXPECT_TRUE(AutoRealize::instance().AutoMoveState());
    // From {34, 0, 31} it is sqrt(9 + 4), about 3.6, which at speed 5 takes less than a second.
    client.Advance(2);
    EXPECT_FALSE(AutoRealize::instance().AutoMoveState());
    EXPECT_LT(Distance(MainCharacter::instance()->m_control->Object().Position(), {37, 0, 29}), 1.6f);

    gs2c_look_info_monster monster;
    monster.set_id(70);
    monster.set_monster_data_id(2101);
    monster.set_x(3'400'000);
    monster.set_y(3'200'000);
    client.Receive(monster);
    client.Advance(0.5f);
    touch({34, 1, 32});
    const auto& chosen = GameGlobalData::instance().m_seleteChatacter;
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->Info()->m_ID, 70);
    EXPECT_FALSE(AutoRealize::instance().AutoMoveState());
}

TEST_F(ChangeMapTest, AfterALostLinkTheServerIsAskedAgainWhereItsWordMayBeLost) {
    gs2c_reconnect back;
    SceneHelper::ChangeScene();
    client.Advance(1);
    ASSERT_TRUE(client.Sent<c2gs_enter_map>());
    // The request is out but unanswered, so the word may be lost and the client must ask a second
    // time.
    client.Receive(back);
    gs2c_look_info_monster monster;
    monster.set_id(70);
    monster.set_monster_data_id(2101);
    client.Receive(monster);  // of the map that he left
    client.Advance(1.5f);
    EXPECT_TRUE(client.Sent<c2gs_enter_map>());
    Confirm(kTown);
    client.Advance(3);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(CharacterManager::instance().GetCharacter(70));

    // Now the word has come: a reconnect asks for nothing, but still clears away the monster and
    // keeps his own unit, number 5.
    client.Receive(monster);
    client.Receive(back);
    EXPECT_FALSE(client.Sent<c2gs_enter_map>());
    EXPECT_FALSE(CharacterManager::instance().GetCharacter(70));  // the server shows it again
    EXPECT_TRUE(CharacterManager::instance().GetCharacter(5));
}

// The server led him there, but its word was lost with the link.
TEST(ChangeMap, WhoAsksAgainAfterALostLinkPaysOnce) {
    constexpr int32_t kScroll = 40000005, kDungeon = 1201;
    PracticeWorld world;
    const auto scrolls = [] { return Helpers::playerData().m_items->GetPackageIDItemNum(kScroll); };
    const auto entries = [] { return Need(CopyMapManager::instance().Get(kDungeon)).m_remainCount; };
    // The word is held back for 2 s and the link cut after 1.5 s, so the client still waits for
    // it. Untreat lets the second word through without that delay, and the 8 s cover the new link
    // and the rest of the change.
    const auto loseTheWord = [&](const std::function<void()>& leave) {
        world.server.Treat(GameCode::cmd_gs2c_change_map, {.delay = 2});
        leave();
        world.Advance(1.5f);
        EXPECT_TRUE(SceneHelper::IsPreLoadingMap());
        world.LoseLink();
        world.server.Untreat(GameCode::cmd_gs2c_change_map);
        world.Advance(8);
        EXPECT_FALSE(SceneHelper::IsChanging());
        UICommonHint::TakeBack(UICommonHint::Number());  // a boss may call him
    };
    // With two scrolls a second charge would show as 0 instead of 1. With one, the repeated
    // request finds none left and must still lead him there.
    for (const int32_t left : {2, 1}) {
        TakeItems(world.link, kScroll, scrolls() - left);
        world.Advance(0.5f);
        loseTheWord([&] { world.Click("RightButtons/Quick_1"); });
        EXPECT_EQ(scrolls(), left - 1);
    }
    const int32_t before = entries();
    loseTheWord([] { DungeonRequests::Enter(kDungeon, 1); });
    EXPECT_EQ(entries(), before - 1);
}

TEST_F(ChangeMapTest, WhoHasPartedWithHisScrollStays) {
    Enter();
    client.Receive(gs2c_pre_transfer_item());
    EXPECT_FALSE(SceneHelper::IsChanging());
}

TEST_F(ChangeMapTest, WhoWasTurnedAwayAtAPortalWalksToAnother) {
    Enter();
    // Level 1 in place of 9 gets him turned away at the portal there; the later walk through
    // another must still be taken up.
    Helpers::playerInfo().m_level = 1;
    MainCharacter::instance()->m_control->Teleport({11.2f, 0, 34});
    client.Advance(4);
    AutoRealize::instance().BeginFindWay({kField, {38, 0, 20}});
    client.Advance(0.5f);
    EXPECT_TRUE(AutoRealize::instance().AutoMoveState());
}

TEST_F(ChangeMapTest, AWalkGoesOnBehindThePortal) {
    Enter();
    AutoRealize& walker = AutoRealize::instance();
    walker.BeginFindWay({kField, {38, 0, 20}});
    EXPECT_TRUE(walker.FindMapState());
    // About 27 to the portal near z 4 is 5.4 s at speed 5. Behind it, from z 14 to z 20, another
    // 1.2 s follow the arrival.
    client.Advance(8);
    ASSERT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    OpenPortal();
    client.Advance(1.5f);
    Confirm(kField);
    client.Advance(6);
    EXPECT_FALSE(walker.AutoMoveState());
    EXPECT_LT(Distance(MainCharacter::instance()->m_control->Object().Position(), {38, 0, 20}), 2);
}
}  // namespace

#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "proto/scene.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"
#include "units/main_character.h"
#include "units/player_data.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kTown = 1003, kField = 1004;

class ChangeMapTest : public testing::Test, public Tracked {
protected:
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
    void Enter() {
        SceneHelper::ChangeScene();
        client.Advance(1);
        ASSERT_TRUE(client.Sent<c2gs_enter_map>());
        Confirm(kTown);
        client.Advance(3);
        ASSERT_EQ(arrivals, 1);
    }
    void OpenPortal(int32_t ret = 1) {
        gs2c_pre_changemap_at_transport reply;
        reply.set_ret(ret);
        reply.set_map_data_id(kField);
        reply.set_x(3'800'000);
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
    const Ref<MainCharacterController> old = MainCharacter::instance()->m_control;

    MainCharacter::instance()->m_control->Teleport({34, 0, 4});
    client.Advance(0.5f);
    ASSERT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    OpenPortal();
    OpenPortal();  // the second answer counts for nothing
    client.Advance(1.5f);
    EXPECT_TRUE(client.IsShown("Loading"));
    EXPECT_EQ(client.Sent<c2gs_changemap_at_transport>()->map_data_id(), kField);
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

TEST_F(ChangeMapTest, APortalAsksAgainWhileNobodyAnswersAndARefusalLetsThePlayerStay) {
    Enter();
    MainCharacter::instance()->m_control->Teleport({34, 0, 4});
    client.Advance(0.5f);
    EXPECT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    client.Advance(2);
    EXPECT_FALSE(client.Sent<c2gs_pre_changemap_at_transport>());
    client.Advance(1.5f);
    EXPECT_TRUE(client.Sent<c2gs_pre_changemap_at_transport>());
    OpenPortal(0);
    EXPECT_FALSE(SceneHelper::IsChanging());
    EXPECT_FALSE(Map().m_isChangingMap());
    EXPECT_EQ(Map().m_mapID, kTown);
}

TEST_F(ChangeMapTest, WithoutTheServersWordADialogLeadsBackAndALateWordStillCounts) {
    SceneHelper::ChangeScene();
    client.Advance(62);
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

TEST_F(ChangeMapTest, AWalkGoesOnBehindThePortal) {
    Enter();
    AutoRealize& walker = AutoRealize::instance();
    walker.BeginFindWay({kField, {38, 0, 20}});
    EXPECT_TRUE(walker.FindMapState());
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

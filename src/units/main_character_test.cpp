/*
 * Tests the own character through a TestClient: server messages and joystick events go in, time is
 * advanced by hand, and the tests look at what was sent, at his place and at the player record.
 * The fixture fills the record and the map id before it creates the unit. Reading a sent message
 * takes it off the client's queue, so each count covers only what came since the one before.
 */
#include <gtest/gtest.h>

#include "features/login/choice_role_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "support/heard_events.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/ui_root.h"
#include "units/character_manager.h"
#include "units/main_character.h"

using namespace ProtoNetWorkMessage;

namespace {
// Both watchers register as statics and live as long as the program, so a test clears this before
// it counts.
std::string g_watched;
const PlayerWatch s_first{Property_Type::Level, [] { g_watched += "a"; }};
const PlayerWatch s_second{Property_Type::Level, [] { g_watched += "b"; }};

class MainCharacterTest : public testing::Test {
protected:
    MainCharacterTest() {
        UIRootInstrance::instance()->Object().Add<RunningTimers>();
        GamePlayerInfo& info = Helpers::playerInfo();
        info.m_ID = 5;
        info.m_objType = OBJECT_TYPE::NTYPE_PLAYER;
        info.m_career = info.m_sex = 1;
        info.m_speed = 5;
        info.m_pos = {-2.5f, 0, 10};
        GameGlobalData::instance().mapData().m_mapID = 1003;
        self = GameUnitCreater::CreateGameUnit<MainCharacterController>();
        self->Object().Add<MainCharacter>();
        client.Advance(0.1f);
    }
    // Empties the queue of move messages, so a call whose result is dropped discards what was sent
    // before.
    int32_t MovesTold() {
        int32_t count = 0;
        while (client.Sent<c2gs_player_move>()) ++count;
        return count;
    }
    void Change(Property_Type type, int64_t value) {
        gs2c_player_single_property message;
        message.set_type(static_cast<int32_t>(type));
        message.set_value(value);
        client.Receive(message);
    }
    static void PushJoystick(const Vector3& way) { Raise(UIEventEnum::ControlKey_Move, way); }

    TestClient client;
    Ref<MainCharacterController> self;
};

TEST_F(MainCharacterTest, AWalkTellsTheServerWhereItGoes) {
    // With the rotation cleared, a push along x walks along the world's x, on which the expected
    // places rest.
    GameDefaultSet::s_controlKeyRotoation = {};
    PushJoystick({1, 0, 0});
    client.Advance(0.1f);
    const auto first = client.Sent<c2gs_player_move>();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->map_data_id(), 1003);
    EXPECT_EQ(first->pos_x(), -250'000);
    // The message's y carries the world's z, at 100000 to a unit: 10 becomes 1000000.
    EXPECT_EQ(first->pos_y(), 1'000'000);
    EXPECT_EQ(first->pos_infos().x(), 250'000);  // where it would be in a second
    EXPECT_EQ(first->pos_infos().time(), first->time() + 500);
    // About one second of walking in all, at speed 5 from -2.5 to 2.5. The first message has been
    // taken out already, so those near 0.4 and 0.8 remain.
    client.Advance(0.92f);
    EXPECT_EQ(MovesTold(), 2);  // every 0.4 s
    EXPECT_NEAR(self->Object().Position().x, 2.5f, 0.2f);

    PushJoystick({0, 1, 0});
    client.Advance(0.05f);
    EXPECT_EQ(MovesTold(), 1);  // a turn at once
    // A turn must not show up as a stop and a new walk.
    EXPECT_FALSE(client.Sent<c2gs_player_stop_move>());
    Raise(UIEventEnum::ControlKey_Stop);
    client.Advance(0.1f);
    EXPECT_TRUE(client.Sent<c2gs_player_stop_move>());
    EXPECT_TRUE(self->Machine().Is(CharacterStateType::IDLE_STATE));
}

TEST_F(MainCharacterTest, ATeleportEndsTheWalkWithoutAWord) {
    PushJoystick({1, 0, 0});
    client.Advance(0.1f);
    MovesTold();
    gs2c_teleport jump;
    jump.set_id(5);
    jump.set_pos_x(2'000'000);
    jump.set_pos_y(3'000'000);
    client.Receive(jump);
    client.Advance(0.5f);
    EXPECT_EQ(MovesTold(), 0);
    // The stop passes the same IsSilent test as the moves, so the end of the walk stays mute too.
    EXPECT_FALSE(client.Sent<c2gs_player_stop_move>());
    EXPECT_EQ(self->Object().Position(), (Vector3{20, 0, 30}));
    EXPECT_EQ(Helpers::playerInfo().m_pos, (Vector3{20, 0, 30}));
}

TEST_F(MainCharacterTest, WhileTheMapChangesItNeitherWalksNorSpeaks) {
    GameGlobalData::instance().mapData().SetChangingMap(true);
    PushJoystick({1, 0, 0});
    client.Advance(1);
    EXPECT_EQ(MovesTold(), 0);
    EXPECT_EQ(self->Object().Position().x, -2.5f);
    // Now 2.5 s have passed. No answer came, yet the change no longer holds him, and the joystick
    // still counts as pushed.
    client.Advance(1.5f);  // the answer was lost
    EXPECT_GT(MovesTold(), 0);
}

TEST_F(MainCharacterTest, ItIsFoundByItsIdAndChangesClothesWithItsRecord) {
    EXPECT_EQ(CharacterManager::instance().GetCharacter(5).Get(), self.Get());
    client.Advance(0.3f);
    EXPECT_EQ(self->MeshController()->Object().Name(), "ZS01_LV01_BuYi(Clone)");
    Helpers::playerInfo().m_modelName = "ZS02_LV30_ZhanJia";
    Helpers::playerInfo().m_weaponConfigID = 11012301;
    // The event carries no names, so the record must be filled before it is raised.
    Raise(UIEventEnum::MainPlayerClotheChange);
    client.Advance(0.2f);
    EXPECT_EQ(self->MeshController()->Object().Name(), "ZS02_LV30_ZhanJia(Clone)");
    EXPECT_TRUE(self->MeshController()->m_weapon);
}
}  // namespace

TEST_F(MainCharacterTest, WhatTheServerChangesReachesTheRecordAndWhoeverCares) {
    HeardEvents heard;
    heard.On<UIEventEnum::UnLock_FunctionLevel, UIEventEnum::MainHeadLevelInfoChange, UIEventEnum::MainHeadHpInfoChange,
             UIEventEnum::NewMessageWithType>();
    const GamePlayerInfo& info = *self->Info();
    g_watched.clear();
    Change(Property_Type::Level, 7);  // the first one unlocks nothing
    EXPECT_EQ(heard.Take(), "MainHeadLevelInfoChange(7)");
    Change(Property_Type::Level, 8);
    EXPECT_EQ(heard.Take(), "UnLock_FunctionLevel(8) MainHeadLevelInfoChange(8)");
    EXPECT_EQ(g_watched, "abab");
    Change(Property_Type::Hp, 60);
    EXPECT_EQ(heard.Take(), "MainHeadHpInfoChange(60,0)");
    // More than 32 bits can hold, so a narrowing anywhere on the way would show.
    Change(Property_Type::Exp, 5'000'000'000);
    Change(Property_Type::Speed, 620);
    EXPECT_EQ(info.m_HP, 60);
    EXPECT_EQ(info.m_exp, 5'000'000'000);
    EXPECT_FLOAT_EQ(info.m_speed, 6.2f);
    // Drops what the last two changes raised, so that the next Take holds the essence alone.
    heard.Take();
    Change(Property_Type::NormalEssence, 2050);
    Change(Property_Type::NormalEssence, 2050);  // nothing to tell
    EXPECT_EQ(heard.Take(), "NewMessageWithType(获得灵韵 50,1)");
    EXPECT_EQ(Helpers::playerData().m_normalEssence, 2050);

    gs2c_player_single_property_sync other;  // of somebody else: the own guild stays
    other.set_player_id(4711);
    other.set_type(static_cast<int32_t>(Property_Type::Honor));
    other.set_value(900);
    client.Receive(other);
    EXPECT_EQ(Helpers::playerData().m_goldBook, 0);
}

TEST_F(MainCharacterTest, AfterALostLinkTheFirstStateWordCountsAnewAlsoForTheDead) {
    self->SwitchStateWhenStart(GameDefaultSet::DEAD_STATE);
    client.Advance(0.1f);
    Change(Property_Type::StateFlag, 0);  // other states end
    EXPECT_TRUE(MainCharacter::IsDead());
    ChoiceRoleData::instance().m_b = true;
    // The same word as before, but once m_b is set it is taken whole and wakes him.
    Change(Property_Type::StateFlag, 0);
    EXPECT_FALSE(MainCharacter::IsDead());
    ChoiceRoleData::instance().m_b = true;
    Change(Property_Type::StateFlag, GameDefaultSet::DEAD_STATE);
    EXPECT_TRUE(MainCharacter::IsDead());
}

TEST_F(MainCharacterTest, WhatChangesBeforeTheFigureStandsIsNotLost) {
    self->Destroy();
    client.Advance(0.1f);
    // The unit is gone by now, so the value can only land in the record.
    Change(Property_Type::HpMax, 4321);
    EXPECT_EQ(Helpers::playerInfo().m_maxHP, 4321);
}

/*
 * Plays the server to the units in view: the tests feed messages into a TestClient, let its time
 * run, and then look at managers, state machines, plates, events and the requests sent back. The
 * fixture's helpers add a unit and return what its manager holds, or move and stop the monster.
 * Some tests call the unit's methods directly where no message is needed. The time between the
 * steps is part of each check, since walks, deaths and delayed events depend on it.
 */
#include <gtest/gtest.h>

#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "platform/device/sound.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/animator.h"
#include "platform/world/mesh.h"
#include "platform/world/particles.h"
#include "player/player_data.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "support/heard_events.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/ui_root.h"
#include "units/character_halo.h"
#include "units/character_manager.h"
#include "units/drop_item.h"
#include "units/head_binders.h"
#include "units/head_plates.h"
#include "units/main_character.h"
#include "units/monster_manager.h"
#include "units/pet_manager.h"
#include "units/player_manager.h"
#include "units/unit_heads.h"
#include "units/weapon.h"

using namespace ProtoNetWorkMessage;

namespace {
// Messages give places in whole numbers, 100000 to a unit of the scene: 10 is sent as 1000000.
constexpr int32_t kScale = 100'000;
constexpr int64_t kMonster = 71, kPlayer = 81, kPet = 91;
constexpr int32_t kBoar = 2102;

class UnitTest : public testing::Test {
protected:
    // The client is a member and therefore built before this body runs, which already needs the UI
    // root.
    UnitTest() {
        UIRootInstrance::instance()->Object().Add<RunningTimers>();
        LocallySaveFile::instance().GetAcc("somebody");  // who shows wings and names
    }

    // The scene's z travels as the message's y, because the server's plane is the scene's ground.
    // A monster's speed is taken whole, so it walks 3 units in a second.
    MonsterBase* AddMonster(float x, float z, int32_t state = 0) {
        gs2c_look_info_monster look;
        look.set_id(kMonster);
        look.set_monster_data_id(kBoar);
        look.set_hp(110);
        look.set_hpmax(110);
        look.set_move_speed(3);
        look.set_x(ToInt(x * kScale));
        look.set_y(ToInt(z * kScale));
        look.set_charstate(state);
        client.Receive(look);
        client.Advance(0.5f);
        return MonsterManager::instance().Find(kMonster);
    }
    // Flags of 3 mean career 3, and a speed of 500 means 5 units in a second. No place is set, so
    // the player stands at the origin.
    PlayerBase* AddPlayer(int64_t id = kPlayer) {
        gs2c_look_info_player look;
        look.set_id(id);
        look.set_name("听雨眠");
        look.set_leaguename("听雪楼");
        look.set_coat(13030301);
        look.set_weapon(13012301);
        look.set_wing(101);
        look.set_value_flags(3);
        look.set_move_speed(500);
        client.Receive(look);
        client.Advance(0.5f);
        return PlayerManager::instance().Find(id);
    }
    void MoveMonster(float x, float z) {
        gs2c_monster_move_info move;
        move.set_id(kMonster);
        move.mutable_pos_infos()->set_x(ToInt(x * kScale));
        move.mutable_pos_infos()->set_y(ToInt(z * kScale));
        client.Receive(move);
    }
    void StopMonster(float x, float z) {
        gs2c_monster_stop_move stop;
        stop.set_id(kMonster);
        stop.set_pos_x(ToInt(x * kScale));
        stop.set_pos_y(ToInt(z * kScale));
        client.Receive(stop);
    }
    static bool Does(const MessageCharacterController& unit, CharacterStateType state) {
        return unit.Machine().Is(state);
    }

    TestClient client;
};

TEST_F(UnitTest, APlayerAppearsWithClothesWeaponWingsAndName) {
    const PlayerBase* player = AddPlayer();
    ASSERT_TRUE(player);
    EXPECT_EQ(player->MeshController()->Object().Name(), "DSYF_LV30_NvYunPao(Clone)");
    const auto& weapon = player->MeshController()->m_weapon;
    // Ends the test when something is missing, since the next line dereferences both.
    ASSERT_TRUE(weapon && weapon->MeshController());
    EXPECT_EQ(weapon->MeshController()->Object().Name(), "WQ_LV30_YuShan(Clone)");
    ASSERT_TRUE(player->m_wing);
    EXPECT_TRUE(player->m_wing->MeshController()) << player->m_wing->m_resourceName;
    const auto* bind = dynamic_cast<UIObjectBind*>(player->m_bind.Get());
    ASSERT_TRUE(bind && bind->Head());
    EXPECT_EQ(bind->Head()->m_name->Text(), "[FFFFFF]听雨眠[-]");
    EXPECT_EQ(bind->Head()->Object().Parent()->Name(), "HUDPanel");

    // The same word again changes nothing; the list of those who leave ends all of it.
    EXPECT_EQ(AddPlayer(), player);
    const Ref<SceneObject> plate = &bind->Head()->Object();
    gs2c_actor_disapearlist gone;
    gone.add_id_list(kPlayer);
    // No unit has this id; the list has to be worked through all the same.
    gone.add_id_list(12345);
    client.Receive(gone);
    client.Advance(0.1f);
    EXPECT_FALSE(PlayerManager::instance().Find(kPlayer));
    EXPECT_FALSE(CharacterManager::instance().GetCharacter(kPlayer));
    // Passes whether the plate was destroyed or is merely kept inactive for later use.
    EXPECT_FALSE(plate && plate->IsActive());
}

TEST_F(UnitTest, ANameFollowsTheGuildsAndTheOwnAttackMode) {
    const PlayerBase* player = AddPlayer();
    auto& plate = dynamic_cast<OtherPlayerHead&>(*dynamic_cast<UIObjectBind&>(*player->m_bind).Head());
    const auto has = [&](const char* color) { return plate.m_name->Text().starts_with(color); };
    PlayerData& own = Helpers::playerData();
    // No message about the other player comes between these checks: a change in the own data alone
    // must colour his name anew.
    own.SetLeague(player->Info()->m_leagueName);
    EXPECT_TRUE(has(ObjectHead::blue));
    own.SetLeague("黑风寨");
    EXPECT_TRUE(has(ObjectHead::white));
    own.ChangeProperty(Property_Type::PkState, static_cast<int32_t>(PK_Model::Activity_Model));
    EXPECT_TRUE(has(ObjectHead::orange));

    // The title stands above the guild's line, so it has to sink when that line goes.
    const float above = plate.m_title->Object().LocalPosition().y;
    plate.SetFactionName("");  // he has left it
    EXPECT_LT(plate.m_title->Object().LocalPosition().y, above);
}

TEST_F(UnitTest, TheSettingForNamesShowsNobodyWhoIsInvisible) {
    PlayerBase* player = AddPlayer();
    const SceneObject& plate = dynamic_cast<UIObjectBind&>(*player->m_bind).Head()->Object();
    player->SwitchState(GameDefaultSet::INVISIBLE_STATE);
    // Switching names on is the critical half: it must not bring back the plate of somebody
    // invisible.
    for (const bool isWanted : {false, true}) {
        Raise(SettingBroadcast::BindShowHide, isWanted);
        EXPECT_FALSE(plate.IsActiveSelf());
    }
    player->SwitchState(0);
    EXPECT_TRUE(plate.IsActiveSelf());
}

TEST_F(UnitTest, AMonsterWalksToTheNewestPointAndStandsWhereItIsStopped) {
    const MonsterBase* monster = AddMonster(10, 10);
    ASSERT_TRUE(monster);
    EXPECT_TRUE(Does(*monster, CharacterStateType::IDLE_STATE));
    MoveMonster(20, 10);
    // Comes before any time has passed and has to replace the first target. So x stays at 10, and
    // a second at speed 3 brings z to about 13.
    MoveMonster(10, 20);
    client.Advance(1);
    EXPECT_TRUE(Does(*monster, CharacterStateType::MOVE_STATE));
    EXPECT_NEAR(monster->Object().Position().x, 10, 0.01f);
    EXPECT_NEAR(monster->Object().Position().z, 13, 0.2f);
    EXPECT_NEAR(monster->Object().Forward().z, 1, 0.01f);

    StopMonster(10, 18);  // far from where it is: it lands there
    client.Advance(0.2f);
    EXPECT_TRUE(Does(*monster, CharacterStateType::IDLE_STATE));
    EXPECT_NEAR(monster->Object().Position().z, 18, 0.01f);

    MoveMonster(10, 30);
    client.Advance(0.5f);
    const Vector3 at = monster->Object().Position();
    StopMonster(at.x, at.z + 0.5f);  // near: it stays
    client.Advance(0.2f);
    // The limit of 0.2 is less than the 0.5 to the point of the stop, so a jump there would fail.
    EXPECT_LT(Distance(monster->Object().Position(), at), 0.2f);
    EXPECT_TRUE(Does(*monster, CharacterStateType::IDLE_STATE));
}

TEST_F(UnitTest, AHitInterruptsAWalkThatThenGoesOn) {
    MonsterBase* monster = AddMonster(10, 10);
    MoveMonster(10, 40);
    client.Advance(0.5f);
    monster->OnHit(0);
    client.Advance(0.1f);
    EXPECT_TRUE(Does(*monster, CharacterStateType::HIT_STATE));
    // Arrives during the hit and must be taken up when that ends, without a further message.
    MoveMonster(10, 41);
    client.Advance(1);
    EXPECT_TRUE(Does(*monster, CharacterStateType::MOVE_STATE));

    PlayerBase* player = AddPlayer();
    // At speed 5 the 30 units take 6 seconds. The walk cannot have ended by itself in the 2.5
    // seconds that follow, so the player must have resumed it after the hit.
    player->Move({}, {0, 0, 30}, 0, 0);
    client.Advance(0.5f);
    player->OnHit(0);
    client.Advance(2);
    EXPECT_TRUE(Does(*player, CharacterStateType::MOVE_STATE));
    player->Teleport({5, 0, 5});  // but not after a jump
    client.Advance(0.2f);
    EXPECT_TRUE(Does(*player, CharacterStateType::IDLE_STATE));

    player->Move({}, {0, 0, 30}, 0, 0);
    client.Advance(0.5f);
    player->SwitchState(GameDefaultSet::DEAD_STATE);
    client.Advance(1);
    player->Alive();  // nor in another life
    client.Advance(0.5f);
    EXPECT_TRUE(Does(*player, CharacterStateType::IDLE_STATE));
}

TEST_F(UnitTest, ABlowIsSeenAndHeardInOneFrame) {
    MonsterBase* monster = AddMonster(10, 10);
    monster->OnHit(0);  // everything is loaded with the first one
    monster->PlayHurt();
    client.Advance(2);
    // Takes away the sounds of the first blow, which would otherwise be counted with the one
    // expected below.
    Sound::TakeStarted();
    const auto effects = [] { return ParticleSystem::All().size(); };
    const std::size_t before = effects();
    monster->OnHit(0);
    monster->PlayHurt();
    // A single frame instead of Advance: animation, sound and effect must all have begun in it, so
    // a delay of one more frame fails the test.
    Loop::Get().Step(1 / 30.0f);
    EXPECT_EQ(Need(monster->MeshController()->Object().GetBelow<Animator>()).ClipName(), "hit");
    EXPECT_EQ(Sound::TakeStarted().size(), 1u);
    EXPECT_GT(effects(), before);
}

TEST_F(UnitTest, TheDeadFallAndGoAndTheRevivedStay) {
    // Held by a Ref because the unit ends during the test, and a Ref then tests false where a
    // plain pointer would dangle.
    Ref<MonsterBase> monster = AddMonster(10, 10);
    monster->SwitchState(GameDefaultSet::DEAD_STATE);
    // The repeated word must not leave a second removal waiting, which would take the monster away
    // after Alive.
    monster->SwitchState(GameDefaultSet::DEAD_STATE);
    client.Advance(1);
    EXPECT_TRUE(Does(*monster, CharacterStateType::DEAD_STATE));
    monster->Alive();
    client.Advance(6);
    ASSERT_TRUE(monster);
    EXPECT_TRUE(Does(*monster, CharacterStateType::IDLE_STATE));

    MoveMonster(10, 30);
    client.Advance(0.5f);
    monster->SwitchState(GameDefaultSet::DEAD_STATE);
    client.Advance(1);
    StopMonster(10, 30);  // too late
    client.Advance(0.2f);
    EXPECT_TRUE(Does(*monster, CharacterStateType::DEAD_STATE));
    // Now 5.2 seconds after the death. The revived monster above was still there after 6, so Alive
    // must have called its removal off.
    client.Advance(4);
    EXPECT_FALSE(monster);

    monster = AddMonster(10, 10, GameDefaultSet::DEAD_STATE);  // lies there already
    // Longer than the other dead monster lasted: one that was dead when first seen is not removed.
    client.Advance(8);
    ASSERT_TRUE(monster);
    EXPECT_TRUE(Does(*monster, CharacterStateType::DEAD_STATE));
    EXPECT_FALSE(monster->m_bind);  // without a name
}

TEST_F(UnitTest, EachFlagOfTheStateWordCountsOnceAndPoisonKeepsTheUnitsOwnColour) {
    MonsterBase* monster = AddMonster(10, 10);
    const auto colour = [&] {
        auto* body = monster->MeshController()->Object().GetBelow<MeshRenderer>();
        // Without a material this gives Color{}, the same as an untinted body. The check for a
        // different colour under poison therefore also proves that there is a material.
        return body->materials.empty() || !body->materials[0] ? Color{} : body->materials[0]->Get<Color>("_Color");
    };
    monster->SwitchState(GameDefaultSet::SHIELD_STATE | GameDefaultSet::POISON_STATE);
    const Ref<SceneObject> shield = monster->m_shieldEffect;
    EXPECT_TRUE(shield);
    EXPECT_NE(colour(), Color{});
    // Takes away the poison alone. The shield must be the same object as before, not a new one,
    // while the colour goes back.
    monster->SwitchState(GameDefaultSet::SHIELD_STATE);
    EXPECT_EQ(monster->m_shieldEffect, shield);
    EXPECT_EQ(colour(), Color{});
    monster->SwitchState(0);
    EXPECT_FALSE(shield);
}

TEST_F(UnitTest, OnlySoManyPlayersAreDrawnAndAPetFollowsItsMaster) {
    // Ids 1001 to 1017: the sixteenth is still drawn, the seventeenth is not.
    for (int64_t id = 1; id <= 17; ++id) AddPlayer(1000 + id);
    const PlayerManager& players = PlayerManager::instance();
    EXPECT_TRUE(players.GetIsShow(1016));
    EXPECT_FALSE(players.GetIsShow(1017));
    gs2c_look_info_pet look;
    look.set_id(kPet);
    look.set_objtype(1);
    // The master is the hidden player, so the pet has a mesh but must not show it.
    look.set_master_id(1017);
    look.set_data_id(1);
    client.Receive(look);
    client.Advance(0.3f);
    const auto pet = PetManager::instance().Find(kPet);
    ASSERT_TRUE(pet && pet->MeshController());
    EXPECT_FALSE(pet->MeshController()->Object().IsActive());

    CharacterManager::instance().DelCharacterUnit(1003);  // a free place goes to the hidden one
    // No time passes after the removal, so the place must be given away, and the pet shown, within
    // that call.
    EXPECT_TRUE(players.GetIsShow(1017));
    EXPECT_TRUE(pet->MeshController()->Object().IsActive());
}

TEST_F(UnitTest, AHiddenPlayersRingIsHiddenToo) {
    PlayerBase* player = AddPlayer();
    player->Info()->m_FashionRingID = 30011;
    player->CreateRing();
    player->Move({}, {0, 0, 30}, 0, 0);
    // Checked as shown first, so that the change afterwards can be laid to ShowMesh.
    EXPECT_TRUE(player->mRing->Object().IsActive());
    player->ShowMesh(false);
    EXPECT_FALSE(player->mRing->Object().IsActive());
}

TEST_F(UnitTest, ALossThatNoBlowShowsIsSeenLater) {
    // The event is raised for the selected unit, so the monster has to be the target.
    GameGlobalData::instance().Select(AddMonster(10, 10));
    HeardEvents heard;
    heard.On<UIEventEnum::OtherHeadHpInfoChange>();
    gs2c_player_single_property_sync life;
    life.set_player_id(kMonster);
    life.set_type(static_cast<int32_t>(Property_Type::Hp));
    life.set_value(50);
    client.Receive(life);
    // A fall from 110 to 50 raises nothing at once, as ChangeSelected tells gains only.
    EXPECT_EQ(heard.Take(), "");
    // Just past the 3 seconds of the timer in ChangeStates, which then tells the life left and the
    // full life once.
    client.Advance(3.1f);
    EXPECT_EQ(heard.Take(), "OtherHeadHpInfoChange(50,110)");
}

// Else automatic play would never summon another one.
TEST_F(UnitTest, APetThatLeftWhileTheLinkWasLostIsForgotten) {
    gs2c_look_info_pet look;
    look.set_id(kPet);
    look.set_objtype(1);
    // Makes it the player's own pet, of the type that is asked for below.
    look.set_master_id(Helpers::playerInfo().m_ID);
    look.set_data_id(1);
    const PetManager& pets = PetManager::instance();
    client.Receive(look);
    EXPECT_TRUE(pets.HavePetOfObjType(1));
    ::Run<Resume>();
    // Resume has to forget the pet without waiting for word from the server; the same message
    // afterwards brings it back.
    EXPECT_FALSE(pets.HavePetOfObjType(1));
    client.Receive(look);  // it is still there
    EXPECT_TRUE(pets.HavePetOfObjType(1));
}

TEST_F(UnitTest, AThingOnTheGroundIsAskedForOnceAtEachStepThere) {
    MainCharacterController* self = GameUnitCreater::CreateGameUnit<MainCharacterController>();
    self->Object().Add<MainCharacter>();
    GamePlayerInfo& player = Helpers::playerInfo();
    // Well away from the thing, which the message puts at 1, 1 on the ground.
    player.m_pos = {5, 0, 5};
    gs2c_look_info_item look;
    look.set_id(int64_t{6} << 47 | 1);
    look.set_item_data_id(50000000);
    look.add_owner_id(0);
    look.set_x(kScale);
    look.set_y(kScale);
    client.Receive(look);
    const auto drop = DropItemManager::instance().Get(look.id());
    client.Advance(1);
    EXPECT_TRUE(drop->CanPick());
    // It can be picked up by now, but the player is not there, so no request may go out.
    EXPECT_FALSE(client.Sent<c2gs_pick_up_item>());
    // Standing there for half a second brings one request, not one in each frame. Stepping away is
    // what allows the next, hence two visits.
    for (int32_t visit = 0; visit < 2; ++visit) {
        player.m_pos = {1, 0, 1.2f};
        client.Advance(0.5f);
        EXPECT_EQ(client.Sent<c2gs_pick_up_item>()->item_id(), look.id());
        // The call before took the request out, so a find here would mean that a second one was
        // sent.
        EXPECT_FALSE(client.Sent<c2gs_pick_up_item>());
        player.m_pos = {5, 0, 5};
        client.Advance(0.1f);
    }
    gs2c_pick_up_item answer;
    answer.set_item_id(look.id());
    client.Receive(answer);
    EXPECT_FALSE(drop);

    // The player stands on the spot before the thing appears, so nothing but its fall holds the
    // request back.
    player.m_pos = {1, 0, 1};
    client.Receive(look);
    client.Advance(0.3f);
    EXPECT_FALSE(client.Sent<c2gs_pick_up_item>());  // it still falls
    ::Run<Resume>();
    EXPECT_FALSE(DropItemManager::instance().Get(look.id()));  // the server shows it again
}
}  // namespace

TEST_F(UnitTest, WhoeverHasNoFigureHereStillStandsThereUntilTheRoleLeaves) {
    PlayerBase* player = AddPlayer();
    // No model has this name. The unit must get the placeholder as its body and keep its plate.
    player->SetClothes("Monster_999_NoSuch");
    client.Advance(0.5f);
    EXPECT_EQ(player->MeshController()->Object().Name(), "Placeholder(Clone)");
    EXPECT_TRUE(player->m_bind);
    // The plain pointer could not tell that the unit has ended; this Ref can.
    const Ref<PlayerBase> there(player);
    ::Run<LeaveMap>();
    client.Advance(0.1f);
    EXPECT_FALSE(there);
}

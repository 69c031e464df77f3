#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "features/main_screen/progress.h"
#include "features/mining/mine_manager.h"
#include "features/mining/npc_mine.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/mine.pb.h"
#include "scene/scene_requests.h"
#include "support/practice_world.h"
#include "support/running_timers.h"
#include "units/main_character.h"
#include "units/unit_records.h"
#include "units/weapon.h"

using namespace ProtoNetWorkMessage;

// The player walks to a vein, digs until it is empty and finds something rare; it grows again.
TEST(MiningRoad, AVeinIsDugOutAndGrowsAgain) {
    PracticeWorld world;
    SceneRequests::TransferShoes(1005, {42, 0, 16}, ShoesUse_Type::MapPos, 0);
    world.Advance(8);
    MineManager& mines = MineManager::instance();
    ASSERT_EQ(mines.MineList().size(), 3u);
    ASSERT_TRUE(mines.MineNearest());
    const Ref<NPCMine> vein = mines.CurMine;
    world.Advance(16);
    EXPECT_EQ(mines.State(), MineState::mining);
    EXPECT_EQ(vein->Mine_hp, 9);
    const int32_t ore = Helpers::playerData().m_items->GetPackageIDItemNum(43000101);
    world.Advance(60);
    EXPECT_GT(Helpers::playerData().m_items->GetPackageIDItemNum(43000101), ore);
    EXPECT_FALSE(Helpers::playerInfo().m_mineList.empty());

    MainCharacter::instance()->m_control->MoveTo({1, 0, 0});  // whoever walks off stops digging
    world.Advance(0.5f);
    EXPECT_EQ(mines.State(), MineState::stop);

    mines.MineNearest();
    world.Advance(4);
    const Ref<NPCMine> asked = mines.CurMine;
    mines.Process(2);  // others have emptied it, and nobody had told him
    EXPECT_NE(mines.CurMine.Get(), asked.Get());

    mines.UpdateMineList(vein->Info()->m_configID, 0);
    world.Advance(3);
    EXPECT_FALSE(vein->Object().IsActive());
    mines.UpdateMineList(vein->Info()->m_configID, 10);
    EXPECT_TRUE(vein->Object().IsActive());
}

// The server's answer comes late or never. Meanwhile he walks off, falls, or touches the vein again.
TEST(MiningRoad, NobodyDigsFromAfarOrDead) {
    PracticeWorld world;
    SceneRequests::TransferShoes(1005, {42, 0, 16}, ShoesUse_Type::MapPos, 0);
    world.Advance(8);
    MineManager& mines = MineManager::instance();
    MainCharacterController& self = *MainCharacter::instance()->m_control;
    ASSERT_TRUE(mines.MineNearest());
    world.Advance(6);
    ASSERT_EQ(mines.State(), MineState::mining);

    const auto tool = [&] { return self.MeshController()->m_weapon->m_resourceName; };
    const std::string pickaxe = tool();
    world.server.Treat(GameCode::cmd_gs2c_mine, {.times = 0});
    world.Advance(10);
    ASSERT_FALSE(Progress::progress());
    self.MoveTo({1, 0, 0});
    world.Advance(0.2f);
    EXPECT_NE(tool(), pickaxe);
    mines.CurMine->OnClick();
    world.Advance(1);
    EXPECT_TRUE(Progress::progress());

    world.server.Treat(GameCode::cmd_gs2c_pre_mine, {.delay = 3});
    self.Idle();
    world.Advance(0.5f);
    mines.CurMine->OnClick();
    world.Advance(0.2f);
    AutoRealize::instance().BeginFindWay({0, self.Object().Position() + Vector3{-8, 0, 0}});
    world.Advance(5);
    EXPECT_EQ(mines.State(), MineState::stop);

    mines.CurMine->OnClick();
    world.Advance(3);
    self.OnDead(0);
    world.Advance(4);
    EXPECT_TRUE(self.Machine().Is(CharacterStateType::DEAD_STATE));
}

// Also what he got from the server without digging is asked into the bag after a minute.
TEST(Mining, OreThatTheServerAddsIsNotCarriedForEver) {
    TestClient client;
    SceneObject::Create()->Add<RunningTimers>();
    gs2c_mine_change change;
    change.set_player_id(Helpers::playerInfo().m_ID);
    change.set_op_type(1);
    mine& ore = *change.add_mines();
    ore.set_item_id(71);
    ore.set_item_data_id(43000101);
    client.Receive(change);
    client.Receive(change);
    client.Advance(61);
    EXPECT_EQ(client.Sent<c2gs_mine_into_bag>()->item_id(), 71);
    EXPECT_FALSE(client.Sent<c2gs_mine_into_bag>());
    client.Advance(60);  // the bag was full
    EXPECT_TRUE(client.Sent<c2gs_mine_into_bag>());
}

// Whoever stands still beside him is carried, unless he is hit or walks on.
TEST(TransportRoad, CarriesWhoStandsStill) {
    PracticeWorld world;
    world.server.Treat(GameCode::cmd_gs2c_newcitadel_start_trans, {.times = 0});
    const auto self = [] { return MainCharacter::instance()->m_control->Object().Position(); };
    const auto walkThere = [&] {
        AutoRealize::instance().BeginFindWay({1003, {57, 0, 34}});
        for (int32_t i = 0; i < 30 && !Progress::progress(); ++i) world.Advance(0.5f);
    };
    walkThere();
    EXPECT_FALSE(Progress::progress());
    world.server.Untreat(GameCode::cmd_gs2c_newcitadel_start_trans);  // an answer was lost: he is asked again
    for (int32_t i = 0; i < 20 && !Progress::progress(); ++i) world.Advance(0.5f);
    ASSERT_TRUE(Progress::progress());
    Raise(UIEventEnum::ProgressClose);
    EXPECT_FALSE(Progress::progress());
    world.Advance(1);
    ASSERT_TRUE(Progress::progress());  // he asks again
    MainCharacter::instance()->m_control->MoveTo({1, 0, 0});
    world.Advance(0.2f);
    EXPECT_FALSE(Progress::progress());
    walkThere();
    world.Advance(4);
    EXPECT_LT(self().x, 20);
    EXPECT_FALSE(Progress::progress());
}

#include <gmock/gmock.h>

#include "config/boss_tables.h"
#include "features/bosses/blood_boss.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "proto/boss.pb.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kLord = 2131, kElder = 2132, kHills = 1130;

int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }

struct BossesTest : testing::Test {
    void Open(const char* kind = "1") {
        UIManager::instance().OpenAlone("UIWorldBoss", kind);
        world.Advance(0.5f);
    }
    PracticeWorld world;
};

TEST_F(BossesTest, OneFliesToThoseWhoLive) {
    Open();
    EXPECT_EQ(world.Text("UIWorldBoss/WorldBoss/BossName"), "白骨将军");  // the strongest for level 80
    world.Click("UIWorldBoss/WorldBoss/Go");
    world.Advance(8);
    EXPECT_EQ(Map(), kHills);
    EXPECT_FALSE(world.IsShown("UIWorldBoss"));
}

TEST_F(BossesTest, WhoIsAwayTellsWhenHeIsBack) {
    WorldBossManager::instance().OpenbossByGroupID(2);
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIWorldBoss/WorldBoss/BossName"), "啸月狼主");
    world.Click("UIWorldBoss/WorldBoss/Levels(Clone)");  // the elder one
    world.Advance(0.3f);
    const std::string asked = world.Text("UICommonHint/Text");
    EXPECT_THAT(asked, testing::HasSubstr("旧营盘"));
    world.Advance(61);
    EXPECT_FALSE(world.IsShown("UICommonHint")) << "it goes by itself";
    EXPECT_NE(Map(), kHills);

    world.Click("UIWorldBoss/WorldBoss/Levels(Clone)");
    world.Advance(0.3f);
    EXPECT_NE(world.Text("UICommonHint/Text"), asked);
    gs2c_boss_info_update back;
    back.mutable_boss_info()->set_monster_data_id(kElder);
    back.mutable_boss_info()->set_state(1);
    back.mutable_boss_info()->set_line_id(3);
    world.link.Send(back);
    world.Advance(0.3f);
    EXPECT_TRUE(WorldBossManager::instance().GetData(kElder)->m_bAlive);
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    EXPECT_EQ(Map(), kHills);
}

TEST_F(BossesTest, TheBloodBossComesWhenAllWereActive) {
    BloodBossMgr& boss = BloodBossMgr::instance();
    EXPECT_EQ(boss.BloodBossState(), mBloodBossState::ActiveNotEnough);
    world.Advance(16);
    Open("7");
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UIWorldBoss/BloodBoss/SliderValue"), "600/600");
    world.Click("UIWorldBoss/BloodBoss/Enter");
    world.Advance(8);
    EXPECT_EQ(Map(), 1131);
}

TEST_F(BossesTest, TheStateOfTheDayFollowsScoreAndHours) {
    BloodBossMgr& boss = BloodBossMgr::instance();
    const int32_t hour = Helpers::DTServerTime().Hour();
    const auto at = [&](int32_t from, int32_t to) { return Format("{0},0;{1},0", hour + from, hour + to); };
    const struct {
        int32_t score;
        std::string hours;
        mBloodBossState state;
    } cases[] = {{599, at(-1, 1), mBloodBossState::ActiveNotEnough},
                 {600, at(1, 2), mBloodBossState::TimeNotReach},
                 {600, at(-2, -1), mBloodBossState::ActivityEnd},
                 {600, at(-1, 1), mBloodBossState::CanNotEnter}};
    for (const auto& each : cases) {
        boss.ReceiveBloodBossInfo(each.hours, 600);
        boss.ReceiveBloodBossOpenInfo(each.score, false);
        EXPECT_EQ(boss.BloodBossState(), each.state) << each.hours;
    }
    boss.ReceiveBloodBossOpenInfo(600, true);
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UICommonHint"));
    world.Click("UICommonHint/LeftButton");
    world.Advance(0.3f);
    boss.ReceiveBloodBossOpenInfo(600, true);  // told again
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
}
}  // namespace

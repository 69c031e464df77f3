/*
 * Drives the unlock rules, the two features without a row and the banner with a small table and
 * messages sent through a test client. The fixture starts each test with an empty list of finished
 * tasks and listens for floating messages, so that a feature shut with a reason can be told from
 * one shut in silence. The tests then move time and player data across each limit.
 */
#include "game/unlock_functions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/settings.h"
#include "config/task_tables.h"
#include "features/main_screen/unlock_banner.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "proto/character.pb.h"
#include "proto/task.pb.h"
#include "support/heard_events.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "units/unit_records.h"

namespace {
struct UnlockTest : testing::Test {
    UnlockTest() {
        GameGlobalData::instance().Init();
        Finish({});
        heard.On<UIEventEnum::NewMessage>();
    }
    void Finish(const std::vector<int32_t>& tasks) {
        ProtoNetWorkMessage::gs2c_init_task_list message;
        for (const int32_t task : tasks) message.add_completed_list(task);
        client.Receive(message);
    }

    TestClient client;
    // Rows 1 to 4 have one rule each: task, level, rebirths, and the last two together. Type 9 is
    // no known rule. Row 2 also names task 71, to show that a level row isn't taken for a task's.
    // Row 30 is Hero_Fun, for the test of the reminder.
    const TestRows<UnlockDefManager, UnlockDef> rows{{
        {.m_id = 1, .m_unlockType = 1, .m_taskId = 70, .m_name = 10001},
        {.m_id = 2, .m_unlockType = 2, .m_taskId = 71, .m_level = 10, .m_name = 10001},
        {.m_id = 3, .m_unlockType = 3, .m_zhuansheng = 2},
        {.m_id = 4, .m_unlockType = 4, .m_level = 10, .m_zhuansheng = 1},
        {.m_id = 5, .m_unlockType = 9},
        {.m_id = 30, .m_unlockType = 2, .m_level = 10},
    }};
    HeardEvents heard;
};
}  // namespace

TEST_F(UnlockTest, FeaturesOpenByTaskLevelAndRebirth) {
    // Asks twice: without `show` nothing may be said, and with it the answer must be the same. A
    // shut feature gives its message, which may be empty.
    const auto ask = [&](int32_t id) {
        const auto feature = static_cast<Function_Type>(id);
        const bool isOpen = UnlockFunctionManager::IsUnlockByFunctionType(feature, false);
        EXPECT_EQ(heard.Take(), "");
        EXPECT_EQ(UnlockFunctionManager::IsUnlockByFunctionType(feature, true), isOpen);
        return isOpen ? "open" : heard.Take();
    };
    EXPECT_EQ(ask(0), "open");
    EXPECT_EQ(ask(1), "NewMessage(完成指定任务后开启当前)");
    EXPECT_EQ(ask(2), "NewMessage(需达到10级)");
    EXPECT_EQ(ask(3), "NewMessage(转生等级达到2时解锁)");
    EXPECT_EQ(ask(4), "NewMessage(转生等级达到1时解锁)");
    // Row 5 has an unknown rule and 6 has no row: both are shut without a message.
    EXPECT_EQ(ask(5), "");
    EXPECT_EQ(ask(6), "");

    Finish({69, 70});
    // One rebirth meets the first half of row 4, so its message moves on to the level.
    Helpers::playerData().m_zsLevel = 1;
    EXPECT_EQ(ask(1), "open");
    EXPECT_EQ(ask(4), "NewMessage(需达到10级)");
    Helpers::playerInfo().m_level = 10;
    EXPECT_EQ(ask(2), "open");
    EXPECT_EQ(ask(4), "open");
}

TEST_F(UnlockTest, TheAuctionHouseOpensByVipOrLevelWithoutARow) {
    const TestRows<GlobalVariableDefManager, GlobalVariableDef> global({{.m_id = 1, .m_auctionHouseOpen = "2;30"}});
    EXPECT_FALSE(UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::ActionShop_Fun, true));
    EXPECT_EQ(heard.Take(), "NewMessage(到达vip2或等级到达30级解锁)");
    // The level is unchanged, so VIP 2 alone must open it.
    Helpers::playerData().SetVip(2);
    EXPECT_TRUE(UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::ActionShop_Fun, true));
}

TEST_F(UnlockTest, TheBannerAnnouncesWhatATaskOpened) {
    SceneObject* root = SceneObject::Create("banner");
    auto* banner = root->Add<UIUnlockFunctionShow>();
    banner->m_go = SceneObject::Create("go", root);
    banner->m_text = SceneObject::Create("text", banner->m_go)->Add<Label>();
    banner->m_go->SetActive(false);
    banner->Ref(71);  // opened by a level
    client.Advance(0.1f);
    EXPECT_FALSE(banner->m_go->IsActive());
    banner->Ref(70);
    EXPECT_EQ(banner->m_text->Text(), "当前");
    client.Advance(1);
    EXPECT_EQ(banner->m_go->LocalScale().x, 1);
    // 3.3 s in all, so (3.5 - 3.3) / 0.5 = 0.4; the tolerance leaves room for 0.05 s of frame
    // time.
    client.Advance(2.3f);
    EXPECT_NEAR(banner->m_go->LocalScale().x, 0.4f, 0.1f);
    client.Advance(0.5f);
    EXPECT_FALSE(banner->m_go->IsActive());
}

TEST_F(UnlockTest, ALevelThatOpensTheHeroesLooksAtTheirReminder) {
    struct HeroDot : Reminder {
        void Show(bool) override { ++looks; }
        int32_t looks = 0;
    };
    auto* dot = SceneObject::Create("dot")->Add<HeroDot>();
    dot->SetKind(XRedDotEnum::Hero);
    SceneObject::Create("banner")->Add<UIUnlockFunctionShow>();
    // No row opens at level 9, so the banner adds no look; the one counted was made before.
    Raise(UIEventEnum::UnLock_FunctionLevel, 9);
    EXPECT_EQ(dot->looks, 1);
    // Rows 2 and 30 both open at 10, but only Hero_Fun concerns this dot, hence a single further
    // look.
    Raise(UIEventEnum::UnLock_FunctionLevel, 10);
    EXPECT_EQ(dot->looks, 2);
}

TEST_F(UnlockTest, BonesAreQuenchedSomeDaysAfterTheServerOpened) {
    const TestRows<ConstDefineDefManager, ConstDefineDef> days({{.m_id = 116, .m_value_int = 3}});
    const auto openedBefore = [&](int32_t hours) {
        ProtoNetWorkMessage::gs2c_variant_data_set message;
        message.set_variant_type(2);
        auto& time = *message.add_variant_list();
        time.set_index(10);
        time.set_value(static_cast<int32_t>(Helpers::serverTime()) - hours * 3600);
        client.Receive(message);
        return UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::QuenchingBone_Fun, true);
    };
    // Three days are 72 hours; 71 falls just short and 73 just past.
    EXPECT_FALSE(openedBefore(71));
    // The date depends on the clock of the run, so only its form is checked.
    EXPECT_THAT(heard.Take(), testing::MatchesRegex("NewMessage\\([0-9]+月[0-9]+日开启\\)"));
    EXPECT_TRUE(openedBefore(73));
    EXPECT_EQ(heard.Take(), "");
}

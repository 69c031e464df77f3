/*
 * Feeds VIPHelper with server messages and checks the states that it works out from them. The
 * tables are small rows made here, and the order matters: each step builds on the marks and the
 * level that the earlier ones left.
 */
#include "features/vip/vip_helper.h"

#include <gtest/gtest.h>

#include "config/settings.h"
#include "config/shop_tables.h"
#include "game/game_global_data.h"
#include "proto/character.pb.h"
#include "support/sample_world.h"
#include "support/test_client.h"

using namespace ProtoNetWorkMessage;

TEST(VipAwards, FollowTheServersMarksAndThePlayersLevel) {
    TestClient client;
    GameGlobalData::instance().Init();
    // Only levels 0 to 3 have a row, so levels 4 and 5 stay at CantGet throughout.
    const TestRows<GlobalVariableDefManager, GlobalVariableDef> settings(
        {{.m_id = 1, .m_money = "0,0;1,60;2,300;3,980"}});
    const TestRows<VipDefManager, VipDef> levels({{.m_money = 0},
                                                  {.m_money = 60, .m_viplevel = 1, .m_awardItems = "50000000,5,1;7,2"},
                                                  {.m_money = 300, .m_viplevel = 2},
                                                  {.m_money = 980, .m_viplevel = 3}});
    VIPHelper& vip = VIPHelper::instance();
    vip.Init();
    // One digit for each of the levels 1 to 5, as the list goes three beyond 2: 0 is CantGet, 1
    // CanGet and 2 IsGet.
    const auto states = [&] {
        std::string text;
        for (const VIP* each : vip.GetVipListByLevel(2)) text += ToText(static_cast<int32_t>(each->state));
        return text;
    };
    const auto receive = [&](int32_t index, int32_t value) {
        gs2c_variant_data_set message;
        message.set_variant_type(1);
        variant_data& each = *message.add_variant_list();
        each.set_index(index);
        each.set_value(value);
        client.Receive(message);
    };
    const auto reach = [&](int32_t level) {
        gs2c_player_property message;
        message.set_vip_level(level);
        client.Receive(message);
    };
    receive(17, 1);
    // Level 1 is claimed by its bit although the player hasn't reached it.
    EXPECT_EQ(states(), "20000");
    EXPECT_FALSE(vip.PerVipGet());
    reach(2);
    EXPECT_EQ(states(), "21000");
    EXPECT_TRUE(vip.PerVipGet());
    receive(17, 2);
    // The new value replaces the old one: bit 1 marks level 2, and level 1 can be taken again.
    EXPECT_EQ(states(), "12000");
    ASSERT_EQ(vip.Datas()[1].vipReward().size(), 1u);
    EXPECT_EQ(vip.Datas()[1].vipReward()[0]->number(), 5);

    receive(42, 1);
    EXPECT_FALSE(vip.DailyGet());
    EXPECT_EQ(vip.Datas()[2].dailyState, VipAwardState_Type::CanGet);
    EXPECT_EQ(vip.Datas()[3].dailyState, VipAwardState_Type::CantGet);
    receive(42, 0);
    // A taken day shows IsGet even for level 3, which the player hasn't reached.
    EXPECT_EQ(vip.Datas()[3].dailyState, VipAwardState_Type::IsGet);
    EXPECT_EQ(vip.GetID(3), 980);
    EXPECT_EQ(vip.GetID(4), 0);
    VIPHelper::Empty();
}

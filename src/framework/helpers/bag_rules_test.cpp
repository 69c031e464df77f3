/*
 * Checks the item helpers against table rows that the tests state through TestRows. The fixture
 * sets up the global game data around each test, Put fills the bag, and the helpers then find both
 * by themselves, without being handed them.
 */
#include <gtest/gtest.h>

#include "config/forging_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "proto/unit.pb.h"
#include "support/heard_events.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "units/unit_records.h"

namespace {
struct BagRulesTest : testing::Test {
    // Init runs on both sides, so that coins, items and level set by one test don't reach the
    // next.
    BagRulesTest() { GameGlobalData::instance().Init(); }
    ~BagRulesTest() override { GameGlobalData::instance().Init(); }

    // Returns the very piece that lies in the bag, so a test can compare pointers.
    static std::shared_ptr<Item> Put(int32_t itemId, int32_t slot, int32_t luck = 0) {
        auto item = std::make_shared<Item>(itemId, 1);
        item->SetPackagePos(slot);
        item->UpdateLuckyValue(luck);
        Helpers::playerData().m_items->AddItem(item);
        return item;
    }
    TestClient client;
};
}  // namespace

TEST_F(BagRulesTest, TheSmallestFullExperienceBallIsOffered) {
    constexpr int32_t kBall = static_cast<int32_t>(ITEM_USE_TYPE::ExpBall);
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_usetype = kBall, .m_param1 = 3, .m_param2 = 100},
                                                  {.m_id = 2, .m_usetype = kBall, .m_param1 = 2, .m_param2 = 100},
                                                  {.m_id = 3, .m_usetype = kBall, .m_param1 = 1, .m_param2 = 100},
                                                  {.m_id = 4, .m_param2 = 0}});
    // One short of 100, though its param1 is the lowest.
    Put(3, 0, 99);
    // Luck enough, but not an experience ball.
    Put(4, 1, 500);
    EXPECT_FALSE(Helpers::HasFullEXPItem());
    // The default Item comes back, not null.
    EXPECT_EQ(Helpers::GetCurrentEXPItem()->ItemID(), -1);
    Put(1, 2, 100);
    const auto smallest = Put(2, 3, 101);
    Put(2, 4, 101);
    EXPECT_TRUE(Helpers::HasFullEXPItem());
    // Param1 of 2 beats 3; of the two equal balls the first, in slot 3, stays.
    EXPECT_EQ(Helpers::GetCurrentEXPItem(), smallest);
}

TEST_F(BagRulesTest, NobodySellsBeyondTheMostCoins) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    Helpers::playerData().m_bindCoin = 400'000'000;
    // 400 and 600 million come to the limit exactly, which is allowed.
    EXPECT_FALSE(Helpers::BindCoinOverflowCheck(600'000, 1000));
    EXPECT_EQ(heard.Take(), "");
    Helpers::playerData().m_bindCoin = 400'000'001;
    EXPECT_TRUE(Helpers::BindCoinOverflowCheck(600'000, 1000));
    EXPECT_EQ(heard.Take(), "NewMessage(绑定金币将超出上限)");
    Helpers::playerData().m_bindCoin = 0;
    // 3 billion exceeds 32 bits, so this needs the product in int64_t.
    EXPECT_TRUE(Helpers::BindCoinOverflowCheck(3'000'000, 1000));
}

TEST_F(BagRulesTest, WornPiecesComeFirstThenTheNoblest) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 3, .m_quality = 1, .m_equipment = 9},
                                                  {.m_id = 2, .m_type = 3, .m_quality = 7, .m_equipment = 9},
                                                  {.m_id = 3, .m_type = 3, .m_quality = 7, .m_equipment = 1},
                                                  {.m_id = 4, .m_type = 5, .m_detailtype = 6}});
    ItemList pieces;
    for (const int32_t id : {2, 1, 3, 1}) {
        ProtoNetWorkMessage::item_info info;
        // Ids 1 to 4 differ even for the two pieces of item 1, so only the last one counts as
        // worn.
        info.set_id(static_cast<int64_t>(pieces.size()) + 1);
        info.set_item_id(id);
        pieces.push_back(std::make_shared<Item>(info));
    }
    Helpers::playerData().m_equips->GetEquipMent(EquipPart::LeftRing)->EquipChange(pieces.back());
    std::stable_sort(pieces.begin(), pieces.end(), Helpers::ItemComparisonByWeight);
    const auto order = [&] {
        std::string ids;
        for (const auto& piece : pieces) ids += ToText(piece->ItemID());
        return ids;
    };
    // The worn 1 weighs 11100, 3 weighs 7900, 2 weighs 7100 and the other 1 weighs 1100.
    EXPECT_EQ(order(), "1321");
    const auto strong = std::make_shared<Item>(1);
    strong->SetStrongLevel(2);
    pieces = {strong, std::make_shared<Item>(2), std::make_shared<Item>(4)};
    std::stable_sort(pieces.begin(), pieces.end(), Helpers::Compare);
    // 4 leads by its detail type; 2 comes before 1, which is strengthened.
    EXPECT_EQ(order(), "421");
}

TEST_F(BagRulesTest, StrengthenedPiecesAndRebirthsShow) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 3, .m_uselevel = 60, .m_quality = 5}});
    // The id goes with quality 5, use level 60 and strengthening 7 of the piece below.
    const TestRows<Strength_costDefManager, Strength_costDef> costs({{.m_iD = 5607, .m_color = "frame"}});
    const TestRows<PlayerExpDefManager, PlayerExpDef> levels(
        {{.m_id = 80, .m_level = "80"}, {.m_id = 81, .m_level = "1转;5级"}});
    const auto item = std::make_shared<Item>(1);
    EXPECT_EQ(Helpers::GetStrengthBgSprite(item), "");
    item->SetStrongLevel(7);
    EXPECT_EQ(Helpers::GetStrengthBgSprite(item), "frame");
    // No row fits numbers this large, and the answer is empty instead of an error.
    EXPECT_EQ(Helpers::GetStrengthBgSprite(2'000'000'000, 2'000'000'000, 7), "");
    // 80 gets 级 added, 81 loses its semicolon, and 82, without a row, shows the bare number.
    for (const auto& [level, text] : {std::pair(80, "80级"), {81, "1转5级"}, {82, "82"}}) {
        Helpers::playerInfo().m_level = level;
        EXPECT_EQ(Helpers::TransmigrationLevel(), text);
    }
}

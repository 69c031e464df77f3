/*
 * Checks gilding at three depths: the values worked out for a level, the exchange of requests and
 * answers, and a press on the real page against the practice server. For the first two the fixture
 * puts in a table of two small rows and reports part 1 at level 1, which leaves part 2 at 0.
 * Answer plays the server's reply, and Part reads what the manager made of it.
 */
#include "config/forging_tables.h"
#include "features/gilding/turn_into_gold_page.h"
#include "items/items_practice.h"
#include "proto/forging.pb.h"
#include "proto/shop.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
struct Gilding : ItemsTest {
    Gilding() {
        gs2c_turn_into_gold_infos infos;
        turn_into_gold& info = *infos.add_infos();
        info.set_part(1);
        info.set_level(1);
        client.Receive(infos);
    }
    void Answer(int32_t result, int32_t part, int32_t level) {
        gs2c_turn_into_gold reply;
        reply.set_ret_code(result);
        reply.mutable_info()->set_part(part);
        reply.mutable_info()->set_level(level);
        client.Receive(reply);
    }
    static const TURN_INTO_GOLD& Part(int32_t part) { return *TurnIntoGoldManager::instance().Find(part); }

    // Members are set up before the constructor's body runs, so these rows are in place when the
    // levels arrive there.
    const TestRows<TurnintogoldDefManager, TurnintogoldDef> rows{
        {{.m_part = 1, .m_addAttribute = 100, .m_attribValue = "10,20;30,40", .m_cost = "5,1;5,2", .m_quality = "2;3"},
         {.m_part = 2, .m_addAttribute = 14, .m_attribValue = "50;60;70", .m_cost = "5,1;5,2", .m_quality = "2;3;4"}}};
};
}  // namespace

TEST_F(Gilding, EachLevelHasItsValueAndItsPrice) {
    EXPECT_EQ(Part(1).Attributestr, "物理攻击:10-20");
    // Both ends of an attack count: (10 + 20) * 3 * 10 = 900.
    EXPECT_EQ(Part(1).fighting, 900);
    // Level 0 is valid but has no value yet, so the name stands with a 0.
    EXPECT_EQ(Part(2).Attributestr, "命中:0");
    EXPECT_EQ(Part(2).CostNumber(), 1);
    EXPECT_EQ(Part(1).CostNumber(), 1);
    Answer(0, 2, 1);
    // Part 2 adds 50 * 10 * 10 = 5000 to the 900 of part 1.
    EXPECT_EQ(TurnIntoGoldManager::instance().GetFighting(), 5900);
    Answer(0, 2, 2);
    // Level 2 is the first to pay the second price; levels 0 and 1 both paid the first.
    EXPECT_EQ(Part(2).CostNumber(), 2);
    EXPECT_FALSE(Part(2).isMax);
    Answer(0, 2, 3);
    EXPECT_TRUE(Part(2).isMax);
    // Three values make 3 the last level, so at 4 the constructor stops before it writes the text.
    EXPECT_EQ(TURN_INTO_GOLD(*Part(2).def, 4).Attributestr, "");
}

TEST_F(Gilding, AnAnswerBelongsToItsPart) {
    const TestRows<ItemDefManager, ItemDef> items({{.m_id = 5, .m_type = 1}});
    TurnIntoGoldManager::instance().TurnIntoGold(1);
    EXPECT_TRUE(client.Sent<c2gs_get_single_shop_item>());  // offers what is missing
    EXPECT_FALSE(client.Sent<c2gs_turn_into_gold>());
    Add(Info(1, 5, 0, 9));
    TurnIntoGoldManager::instance().TurnIntoGold(1);
    TurnIntoGoldManager::instance().TurnIntoGold(2);
    EXPECT_EQ(client.Sent<c2gs_turn_into_gold>()->part(), 1);
    Answer(0, 1, 2);
    Answer(0, 2, 1);
    EXPECT_EQ(Part(1).level, 2);
    EXPECT_EQ(Part(2).level, 1);
    constexpr int32_t kHighest = 3;
    // A refusal with a level above the known one still counts: 3 > 1, so the part moves up.
    Answer(kHighest, 2, 3);  // the answers in between were lost
    EXPECT_TRUE(Part(2).isMax);
}

TEST(GildingPage, ASecondPressNeverPaysTheNextPrice) {
    constexpr int32_t kLeaf = 40000034, kHead = 3, kCost = 10;
    PracticeWorld world;
    GiveItem(world.link, kLeaf, 99, 0);
    UIManager::instance().OpenAlone("UITurnIntoGold");
    world.Advance(0.5f);
    auto& page = *world.Find("UITurnIntoGold")->GetBelow<characterTurnIntoGold>();
    for (const auto& part : page.mTurnGoldObjList) {
        if (part->part == kHead) page.OnClickTurnGold(&part->Object());
    }
    const int32_t leaves = Helpers::GetPileNumber(kLeaf);
    // The answer is held for 0.7 and so arrives within the 0.8 waited below. The second press then
    // meets a button that already stands for the next level.
    world.server.Treat(GameCode::cmd_gs2c_turn_into_gold, {.delay = 0.7f});
    world.Click("UITurnIntoGold/TurnIntoGoldBtn");
    world.Advance(0.8f);
    world.ClickAgain();
    world.Advance(1);
    // Just one price of 10 may be gone.
    EXPECT_EQ(Helpers::GetPileNumber(kLeaf), leaves - kCost);
}

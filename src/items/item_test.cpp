/*
 * Builds items from made-up table rows and server messages and checks the fighting power,
 * attributes, grades and stones that Item works out of them. Rows are laid into a table before an
 * Item reads them. One case goes on to alter its item in place, source by source, and finally
 * loads it anew from the same message. The power depends on who looks as well as on the piece, so
 * the first case sets the player's career before it constructs. Expected sums are partly written
 * out, so that it shows which source gave which share.
 */
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "support/items_fixture.h"

TEST_F(ItemsTest, FightingPowerFollowsTheServersSums) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 3, .m_usecareer = 1, .m_quality = 1},
                                                  {.m_id = 2, .m_type = 3, .m_usecareer = 0, .m_quality = 1}});
    // The viewer's career, the item, its attributes by kind number, and the power. The same 100 of
    // kind 2 are worth 250, 500 and 357 to careers 1, 2 and 3; kinds 18 and 19 add nothing even at
    // 1000.
    const struct {
        int32_t career, itemId;
        std::vector<std::pair<int32_t, int32_t>> base;
        int32_t power;
    } cases[] = {
        {1, 1, {{6, 10}, {7, 20}}, 900},
        {2, 1, {{6, 10}, {7, 20}}, 900},  // the attack counts by the item's career
        {1, 2, {{6, 10}, {7, 20}, {8, 10}, {9, 20}}, 600},
        {1, 2, {{2, 100}}, 250},  // life by the viewer's
        {2, 2, {{2, 100}}, 500},
        {3, 2, {{2, 100}}, 357},
        {1, 2, {{12, 3}, {13, 4}, {17, 2}}, 620},
        {1, 2, {{18, 1000}, {19, 1000}}, 0},
    };
    for (const auto& each : cases) {
        BeOfCareer(each.career);
        EXPECT_EQ(Item(Info(1, each.itemId, 0, 1, each.base)).Fighting(), each.power)
            << each.career << " " << each.itemId;
    }
    // Without a career life is worth nothing: of the 100 life and the one point of kind 12 only
    // the latter's 60 remain.
    BeOfCareer(0);
    EXPECT_EQ(Item(Info(1, 2, 0, 1, {{2, 100}, {12, 1}})).Fighting(), 60);
}

TEST_F(ItemsTest, EverySourceAddsItsShareAndIsReplacedAlone) {
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1, .m_type = 3, .m_uselevel = 60, .m_zhuanshengLv = 1, .m_usecareer = 1, .m_quality = 4}});
    const TestRows<StoneDefManager, StoneDef> gems({{.m_id = 900, .m_hp = 40, .m_def = 1, .m_exp = 3}});
    const TestRows<ConsolidateDefManager, ConsolidateDef> steps({{.m_id = 600105, .m_value = "2,80"}});
    // The id is beyond 32 bits, so it must be carried as 64 all the way. The 4000 life would add
    // 4000 / 4 * 10 = 10000 if stars counted.
    const TestRows<Equip_starDefManager, Equip_starDef> stars(
        {{.m_id = 5'000'000'001, .m_quality = 2, .m_star = 3, .m_hp = 4000}});
    item_info info = Info(1, 1, 0, 1, {{2, 400}});
    info.set_endure(5);
    info.set_strong_level(4);
    info.set_rise_star(5'000'000'001);
    // Kind 12 isn't among the base attributes, so its 200 must be dropped; kind 2 is, and its 200
    // count.
    for (const int32_t id : {2, 12}) {
        properity& strong = *info.add_base_strong();
        strong.set_id(id);
        strong.set_value(200);
    }
    properity& extra = *info.add_rand();
    extra.set_id(2);
    extra.set_value(120);
    for (const int32_t hole : {1, 2}) {
        stone_item_info& stone = *info.add_stones();
        stone.set_hole_id(hole);
        stone.set_type(hole + 10);
        stone.set_stone_data_id(hole == 1 ? 900 : 0);
    }
    Item item(info);
    EXPECT_EQ(item.BaseStrongAttribute().size(), 1u);  // only what the piece has anyway is strengthened
    // Life is 840 in all, 840 / 4 * 10 = 2100, and the gem's one point of defence gives the 60.
    // The last 80 come from row 600105, which ends in the piece's endure of 5.
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 40 + 80) / 4 * 10 + 60);
    // The stars are known from the start, and don't count.
    EXPECT_EQ(item.EquipStart(), 3);
    EXPECT_EQ(item.EquipQuality(), 2);

    // Recasting gives hole 1 the kind 15 and takes its gem out, and with it 40 life and the 60:
    // 800 / 4 * 10 = 2000.
    item.RecastItemStone(1, 15);
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 80) / 4 * 10);
    // The 99 is passed over: the hole keeps the kind 15 that recasting gave it.
    item.AnalysisItemStone({1, 99, 900, 1});
    EXPECT_EQ(item.GetStone_Item_Info().back(), Stone_Item_Info(1, 15, 900, 1));
    // There is no row for an endure of 6, so the 80 go; the strengthened 200 become 8, and the
    // empty list takes the 120 away. 448 / 4 * 10 + 60 = 1180.
    item.ItemConsolidateChange(6);
    item.ChangeBaseStrongAttribute({{2, 8}}, 5);
    item.ChangeBaptizeRandAttribute({});
    EXPECT_EQ(item.Fighting(), (400 + 8 + 40) / 4 * 10 + 60);

    item.Init(info);  // again, and from the beginning
    EXPECT_EQ(item.GetStone_Item_Info().size(), 2u);
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 40 + 80) / 4 * 10 + 60);
}

TEST_F(ItemsTest, HotPiecesAndTreasuresGoByTheirGrade) {
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1, .m_type = 3, .m_param1 = 7, .m_quality = 8}, {.m_id = 2, .m_type = 14, .m_quality = 1}});
    // The row's id is the grade times 1000 plus m_param1: grade 2 and 7 make 2007.
    const TestRows<HotEquip_qualityDefManager, HotEquip_qualityDef> grades(
        {{.m_id = 2007, .m_hp_warrior = 40, .m_hp_master = 500, .m_magic_attack_top = 90, .m_hit = 1},
         {.m_id = 5007, .m_hp_warrior = 80, .m_hit = 1}});
    item_info info = Info(1, 1, 0);
    info.set_rise_star(1);
    Item hot(info);
    EXPECT_EQ(hot.EquipStartID(), 2);
    EXPECT_EQ(hot.Fighting(), 200);  // as the player's career has it
    hot.HotEquipQualityChange(5);
    EXPECT_EQ(hot.Fighting(), 300);
    // A change to 1 leaves the grade of 5 as it was.
    hot.HotEquipQualityChange(1);
    EXPECT_EQ(hot.EquipStartID(), 5);

    info.set_item_id(2);
    info.set_rise_star(4);
    EXPECT_EQ(Item(info).Quality(), 4);
}

TEST_F(ItemsTest, AMedalsFirstTwoKindsAreItsBase) {
    const TestRows<MedalDefManager, MedalDef> rows({{.m_id = 1,
                                                     .m_hp = 30,
                                                     .m_atk_min = 10,
                                                     .m_atk_max = 20,
                                                     .m_magic_atk_min = 5,
                                                     .m_magic_atk_max = 8,
                                                     .m_def = 4},
                                                    {.m_id = 2, .m_atk_max = 9, .m_def = 4}});
    // One item serves all three ids, so whatever a former call left behind would show; id 3 has no
    // row and must empty it.
    Item medal;
    const auto text = [&medal](int32_t id) {
        medal.GetMedalAttribute(id);
        std::string text;
        for (const auto& [type, value] : medal.BaseAttribute())
            text += Format("{0}={1} ", static_cast<int32_t>(type), value);
        for (const Properity& each : medal.RandomAttribute()) text += Format("+{0}={1} ", each.id, each.value);
        return text;
    };
    EXPECT_EQ(text(1), "2=30 6=10 7=20 +8=5 +9=8 +12=4 ");
    // An attack without its lower bound is left out, and defence moves up into the base.
    EXPECT_EQ(text(2), "12=4 ");
    EXPECT_EQ(text(3), "");
}

TEST_F(ItemsTest, CellsNameItemsOrNothing) {
    // A cell needs at least three parts, and an id and a number above zero; otherwise the item
    // stays empty. An unreadable third part counts as 0, and a fourth is ignored.
    const struct {
        const char* cell;
        int32_t id, number, bind;
    } cases[] = {{"50000000,3,1", 50000000, 3, 1}, {"50000000,3,x,9", 50000000, 3, 0},
                 {"50000000,3", 0, 0, 0},          {"0,3,1", 0, 0, 0},
                 {"50000000,0,1", 0, 0, 0},        {"50000000,x,1", 0, 0, 0}};
    for (const auto& each : cases) {
        const Item item{std::string(each.cell)};
        EXPECT_EQ(std::tuple(item.ItemID(), item.number(), item.Bind()), std::tuple(each.id, each.number, each.bind))
            << each.cell;
    }
}

/*
 * Checks the item card and the choice of the worn piece beside it, by opening the window in a test
 * client and reading its labels. A test puts pieces on with Wear, opens a card with Show and reads
 * the powers with Powers. The first test asks the manager directly and the last one the attribute
 * formatter, both without a window. A made piece carries a single defence value that is also its
 * id, so one number tells how strong it is and which one was found.
 */
#include "features/item_card/goods_tips.h"

#include <gtest/gtest.h>

#include "features/item_card/goods_tips_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/equip_ments.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/touch.h"
#include "player/player_data.h"
#include "proto/unit.pb.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kRing = 1, kRobe = 2, kDrug = 3;

// Two pieces of equal worth get the same id and cannot be told apart by it. On the cards a point
// of worth reads as 60 of power: 12 gives 720.
std::shared_ptr<Item> Owned(int32_t itemId, int32_t worth, EquipPart part = EquipPart::Head) {
    ProtoNetWorkMessage::item_info info;
    info.set_id(worth);
    info.set_item_id(itemId);
    info.set_index(static_cast<int32_t>(part));
    auto& value = *info.add_base();
    value.set_id(static_cast<int32_t>(Attribute_Type::Phy_Defen));
    value.set_value(worth);
    return std::make_shared<Item>(info);
}

struct GoodsTipsTest : testing::Test {
    TestClient client;
    const TestRows<ItemDefManager, ItemDef> rows{
        {{.m_id = kRing, .m_type = 3, .m_name = "ring", .m_usesex = 2, .m_quality = 1, .m_equipment = 9},
         {.m_id = kRobe, .m_type = 3, .m_name = "robe", .m_usesex = 2, .m_quality = 1, .m_equipment = 3},
         {.m_id = kDrug, .m_type = 5, .m_name = "drug", .m_description = "heals"}}};

    // GameGlobalData is a singleton and outlives the fixture, so Init runs on both sides of a
    // test; values left in it would else reach the next one.
    GoodsTipsTest() { GameGlobalData::instance().Init(); }
    ~GoodsTipsTest() override { GameGlobalData::instance().Init(); }

    // A worth of 0 empties the place: it gets null.
    static void Wear(EquipPart part, int32_t itemId, int32_t worth) {
        Helpers::playerData().m_equips->GetEquipMent(part)->EquipChange(worth ? Owned(itemId, worth, part) : nullptr);
    }
    void Show(ShowGoodTipsType type, const std::shared_ptr<Item>& item) {
        UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(type, item, false);
        client.Advance(0.3f);
    }
    // The powers on the shown cards, the worn piece's last.
    std::string Powers() {
        // A hidden card adds nothing, so "720 600 " means that both are open and "720 " that no
        // worn piece is shown.
        std::string text;
        for (const char* card : {"mequipGoodsTip", "mcompartGoodsTip"}) {
            const std::string path = std::string("UIGoodsTips/") + card;
            if (client.IsShown(path)) text += client.Text(path + "/DurableValue") + " ";
        }
        return text;
    }
};
}  // namespace

TEST_F(GoodsTipsTest, ANewPieceIsComparedWithTheOneThatItWouldReplace) {
    // A 0 stands for an empty place, and in compared for null. With 10 and 15 worn, a 12 beats the
    // weaker and is set against the 10, while a 9 beats neither and is set against the 15.
    const struct {
        int32_t left, right, worth, compared;
        bool takesFreePlace;
    } cases[] = {{0, 0, 10, 0, true},    {10, 0, 10, 10, true},   {0, 15, 10, 15, true},  {10, 15, 12, 10, false},
                 {10, 15, 9, 15, false}, {15, 10, 12, 10, false}, {10, 10, 12, 10, false}};
    for (const auto& each : cases) {
        Wear(EquipPart::LeftRing, kRing, each.left);
        Wear(EquipPart::RightRing, kRing, each.right);
        const auto item = Owned(kRing, each.worth);
        const auto idOf = [](const std::shared_ptr<Item>& found) { return found ? found->ID() : 0; };
        EXPECT_EQ(idOf(GoodsTipsManager::CheckCompareItem(*item)), each.compared) << each.left << " " << each.right;
        // With a place free the two lookups part: for 0 and 15 the card still shows the 15, but
        // nothing would be replaced, so this one gives null.
        EXPECT_EQ(idOf(GoodsTipsManager::NewItemCheckCompare(*item)), each.takesFreePlace ? 0 : each.compared);
    }
}

TEST_F(GoodsTipsTest, TheCardFitsTheItemAndWhereItIs) {
    Wear(EquipPart::LeftRing, kRing, 10);
    Wear(EquipPart::RightRing, kRing, 15);
    const auto panel = UIManager::instance().OpenUI<UIGoodsTips>();
    // No time passes between the two calls. The robe alone would read 420, so the 720 below proves
    // that the second call won.
    panel->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, Owned(kRobe, 7), false);  // the later one is shown
    Show(ShowGoodTipsType::SHOW_COMPER, Owned(kRing, 12));
    EXPECT_EQ(Powers(), "720 600 ");
    client.Click("UIGoodsTips/ChangeShowBtn");
    // The button goes round between the two worn rings, while the new ring's 720 stays.
    EXPECT_EQ(Powers(), "720 900 ");
    client.Click("UIGoodsTips/ChangeShowBtn");
    EXPECT_EQ(Powers(), "720 600 ");
    Show(ShowGoodTipsType::SHOW_NOTHING, Owned(kRing, 12));
    EXPECT_EQ(Powers(), "720 ");
    Show(ShowGoodTipsType::SHOW_PACKAGE, Owned(kRobe, 7));
    EXPECT_EQ(Powers(), "420 ");
    Show(ShowGoodTipsType::SHOW_COMPER, std::make_shared<Item>(kDrug));
    // A drug opens the other card, which Powers does not read.
    EXPECT_EQ(Powers(), "");
    EXPECT_EQ(client.Text("UIGoodsTips/DesValue"), "heals");
    const SceneObject& card = *client.Find("UIGoodsTips/motherGoodsTip");  // beside it a touch closes
    EXPECT_LT(card.Find("ScrollView")->Get<BoxCollider>()->Size().y, card.Get<BoxCollider>()->Size().y);
    Show(ShowGoodTipsType::SHOW_SHOP, std::make_shared<Item>(kDrug));
    client.Click("UIGoodsTips/Veil");
    EXPECT_FALSE(client.IsShown("UIGoodsTips"));
}

TEST_F(GoodsTipsTest, TheCardSaysWhyAPieceCannotBeWorn) {
    Helpers::playerInfo().m_sex = static_cast<int32_t>(Sex_Type::Male);
    const TestRows<ItemDefManager, ItemDef> pieces(
        {{.m_id = kRobe, .m_type = 3, .m_uselevel = 60, .m_usesex = 0, .m_quality = 1, .m_equipment = 3},
         {.m_id = kRing, .m_type = 3, .m_usesex = 1, .m_quality = 1, .m_equipment = 9}});
    // The robe is wrong for him twice: its level 60 colours the level, and its sex brings up a
    // line. The ring fits a man, so that line stays hidden.
    Show(ShowGoodTipsType::SHOW_PACKAGE, Owned(kRobe, 7));
    EXPECT_EQ(client.Find("UIGoodsTips/LevelValue")->Get<Label>()->GetColor(), Look::Named("worse"));
    EXPECT_EQ(client.Text("UIGoodsTips/mequipGoodsTip/Sex"), "限女子");
    Show(ShowGoodTipsType::SHOW_PACKAGE, Owned(kRing, 7));
    EXPECT_FALSE(client.IsShown("UIGoodsTips/mequipGoodsTip/Sex"));
}

TEST_F(GoodsTipsTest, AttributesReadAsRangesAndRolledOnesInTheColourOfTheirGrade) {
    const TestRows<Equip_rand_propDefManager, Equip_rand_propDef> grades(
        {{.m_id = kRing, .m_phy_attack_bottom = "1,10;x,20;21,30", .m_hit = "1,1;2,2;3,3;4,4;5,5;6,6;7,7;8,8"}});
    const auto text = [](const AttributeLines::List& lines) {
        std::string all;
        for (const AttributeLine& line : lines) all += line.name + " " + line.value + "; ";
        return all;
    };
    using A = Attribute_Type;
    // Input order does not matter: the maximum comes before the minimum and still gives 10-20. A
    // maximum without its minimum starts from 0.
    EXPECT_EQ(text(AttributeLines::Of(
                  {{A::Max_PhyAttack, 20}, {A::Min_PhyAttack, 10}, {A::Max_HP, 300}, {A::Max_MagAttack, 5}})),
              "生命 300; 物理攻击 10-20; 魔法攻击 0-5; ");
    // The colour follows from which range holds the value: 25 lies in the third, 6 in the sixth, 8
    // in the eighth. The 15 would belong to the range whose lower end is no number, so it gets the
    // same colour as life, which has no ranges.
    EXPECT_EQ(text(AttributeLines::OfRolled(*Owned(kRing, 1), {{6, 25}, {6, 15}, {14, 6}, {14, 8}, {2, 4}})),
              "最小物攻 [0F89E8]25[-]; 最小物攻 [F4A460]15[-]; 命中 [FF2828]6(已满)[-]; 命中 [FFFFFF]8[-]; 生命 "
              "[F4A460]4[-]; ");
}

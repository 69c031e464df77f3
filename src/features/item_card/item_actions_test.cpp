/*
 * Plays the card's verbs through the window and checks the requests that the client sends. List
 * sets the bag, Show opens the card of an item, Verbs reads its buttons, and after a click the
 * test looks for the message that belongs to it. Some tests list the bag again between opening and
 * clicking, to prove that a request names the place where the item lies at that moment.
 */
#include "features/guild/guild_info.h"
#include "features/item_card/goods_tips.h"
#include "items/item_requests.h"
#include "proto/guild_activity.pb.h"
#include "support/items_fixture.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kRing = 1, kPotion = 2, kPill = 3, kBall = 4;

// What an item's card offers, and what becomes of it.
struct ItemActionsTest : ItemsTest {
    // The lists in m_btnShowType belong to the row, but the card's style has its say too: the ring
    // has one list, yet its verbs differ between the bag and the body.
    const TestRows<ItemDefManager, ItemDef> rows{{
        {.m_id = kRing,
         .m_type = 3,
         .m_name = "ring",
         .m_sellprice = 5,
         .m_uselevel = 50,
         .m_usecareer = 1,
         .m_usesex = 2,
         .m_quality = 4,
         .m_equipment = 9,
         .m_preview = "1;12;37;99",
         .m_btnShowType = "1,5,8"},
        {.m_id = kPotion, .m_type = 5, .m_name = "potion", .m_sellprice = 1, .m_btnShowType = "2,8,7"},
        {.m_id = kPill, .m_type = 1, .m_name = "pill", .m_btnShowType = "2", .m_uiName = ""},
        {.m_id = kBall, .m_type = 4, .m_name = "ball", .m_usetype = 33, .m_param2 = 100, .m_btnShowType = "9"},
    }};

    void Show(ShowGoodTipsType style, const std::shared_ptr<Item>& item) {
        UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(style, item, false);
        client.Advance(0.3f);
    }
    // Reads the buttons from First to Other_3 with a space after each. Hidden ones are skipped, so
    // an empty text means that nothing is offered.
    std::string Verbs() {
        std::string all;
        for (const char* verb : {"First", "Other_1", "Other_2", "Other_3"}) {
            const std::string path = std::string("UIGoodsTips/") + verb;
            if (client.IsShown(path)) all += client.Text(path + "/Label") + " ";
        }
        return all;
    }
};
}  // namespace

TEST_F(ItemActionsTest, TheCardOffersWhatCanBeDoneWhereTheItemLies) {
    using enum ShowGoodTipsType;
    // Slot 0 holds the ring, 1 the potion and 2 the ball; the slot in a case picks among them.
    List(kBag, {Info(11, kRing, 0), Info(12, kPotion, 1), Info(13, kBall, 2)});
    const auto item = [](int32_t slot) { return Helpers::playerData().m_items->GetItem(slot); };
    const struct {
        ShowGoodTipsType style;
        int32_t slot;
        const char* verbs;
    } cases[] = {{SHOW_COMPER, 0, ""},
                 {SHOW_PACKAGE, 0, "穿戴 出售 展示 "},
                 {SHOW_EQUIP, 0, "强化 展示 卸下 "},
                 {SHOW_NOTHING, 0, ""},
                 {SHOW_NOTHING, 1, "使用 分解 出售 "},
                 {SHOW_PACKAGE, 1, "使用 分解 出售 "},
                 {SHOW_PACKAGE, 2, "领取 "},
                 {SHOW_WHPUT, 1, "存入 "},
                 {SHOW_WHGET, 1, "取出 "},
                 {SHOW_GUILDWHGET, 1, "取出 "}};
    // The card is not closed between the cases, so a button left over from the one before would
    // show up in the text.
    for (const auto& each : cases) {
        Show(each.style, item(each.slot));
        EXPECT_EQ(Verbs(), each.verbs) << static_cast<int32_t>(each.style) << " " << each.slot;
    }
    // With this role the guild's store gains a second verb, to destroy. It asks first: no message
    // may go out before the right button of the question is clicked.
    GuildInfo::instance().m_role = 1;
    Show(SHOW_GUILDWHGET, item(1));
    EXPECT_EQ(Verbs(), "取出 销毁 ");
    client.Click("UIGoodsTips/Other_1");
    EXPECT_FALSE(client.Sent<c2gs_remove_league_item>());
    client.Advance(0.3f);
    client.Click("UICommonHint/RightButton");
    EXPECT_TRUE(client.Sent<c2gs_remove_league_item>());
    Show(SHOW_WHGET, item(1));  // the own warehouse is no matter of the guild's
    EXPECT_EQ(Verbs(), "取出 ");
}

TEST_F(ItemActionsTest, APieceIsWornInPlaceOfTheOneThatWasCompared) {
    List(kBag, {Info(11, kRing, 4)});
    // Gives the worn ring an attribute as high as its id, so the left one, with 90, is the
    // stronger.
    const auto wear = [](EquipPart part, int64_t id) {
        Helpers::playerData().m_equips->GetEquipMent(part)->EquipChange(
            std::make_shared<Item>(Info(id, kRing, static_cast<int32_t>(part), 1, {{12, static_cast<int32_t>(id)}})));
    };
    wear(EquipPart::LeftRing, 90);
    wear(EquipPart::RightRing, 80);
    const std::shared_ptr<Item> ring = Helpers::playerData().m_items->GetItem(4);
    Show(ShowGoodTipsType::SHOW_PACKAGE, ring);
    // The card begins with the stronger left ring. One switch brings up the right one, and that is
    // the place which the request must name.
    client.Click("UIGoodsTips/ChangeShowBtn");
    client.Click("UIGoodsTips/First");
    const auto equip = client.Sent<c2gs_equip_item>();
    ASSERT_TRUE(equip);
    EXPECT_EQ(equip->index(), 4);
    EXPECT_EQ(equip->part(), static_cast<int32_t>(EquipPart::RightRing));
    EXPECT_FALSE(client.IsShown("UIGoodsTips"));

    // The ring is for class 1, so for class 2 the click must send nothing and leave the card open.
    BeOfCareer(2);
    List(kBag, {Info(11, kRing, 4)});
    Show(ShowGoodTipsType::SHOW_PACKAGE, Helpers::playerData().m_items->GetItem(4));
    client.Click("UIGoodsTips/First");
    EXPECT_FALSE(client.Sent<c2gs_equip_item>());
    EXPECT_TRUE(client.IsShown("UIGoodsTips"));
}

TEST_F(ItemActionsTest, AnItemIsSoldWhereItLiesWhenThePlayerAgrees) {
    List(kBag, {Info(11, kPotion, 0, 3), Info(12, kRing, 1)});
    Show(ShowGoodTipsType::SHOW_PACKAGE, Helpers::playerData().m_items->GetItem(0));
    client.Click("UIGoodsTips/Other_2");
    client.Advance(0.3f);
    // The ring now lies in slot 0, where the potion was: a request with the remembered slot would
    // sell the ring. The sale must name slot 5 and the 2 that are left.
    List(kBag, {Info(12, kRing, 0), Info(11, kPotion, 5, 2)});  // sorted, and one was drunk
    client.Click("UICommonHint/RightButton");
    const auto sold = client.Sent<c2gs_bag_sell_items>();
    ASSERT_TRUE(sold);
    EXPECT_EQ(sold->sell_infos(0).index(), 5);
    EXPECT_EQ(sold->sell_infos(0).num(), 2);

    Show(ShowGoodTipsType::SHOW_PACKAGE, Helpers::playerData().m_items->GetItem(5));
    // Slot 5 is not empty now but holds the ring, so the card has to tell by more than the slot
    // that its potion is gone.
    List(kBag, {Info(12, kRing, 5)});
    client.Advance(0.1f);
    EXPECT_FALSE(client.IsShown("UIGoodsTips"));
}

TEST_F(ItemActionsTest, ACardWaitsWhileTheBagIsBeingSorted) {
    List(kBag, {Info(11, kPotion, 0, 3)});
    Show(ShowGoodTipsType::SHOW_PACKAGE, Helpers::playerData().m_items->GetItem(0));
    // Between the request to sort and the new list no slot can be relied on, so the click is
    // dropped. The same click works after the list and names slot 7.
    ItemRequests::Sort(kBag);
    client.Click("UIGoodsTips/First");
    EXPECT_FALSE(client.Sent<c2gs_use_item>());
    List(kBag, {Info(11, kPotion, 7, 3)});
    client.Click("UIGoodsTips/First");
    const auto used = client.Sent<c2gs_use_item>();
    ASSERT_TRUE(used);
    EXPECT_EQ(used->index(), 7);
}

TEST_F(ItemActionsTest, ExperienceItemsEndAtTheDaysLimit) {
    constexpr int32_t kFirst = 47100006;
    // The limit is found by the distance from the first id: the book has index 0 and so counts in
    // used[0]. The odd one, 9, lies below the first id and has no limit.
    const TestRows<ItemDefManager, ItemDef> books(
        {{.m_id = kFirst, .m_type = 1, .m_detailtype = 2, .m_name = "book", .m_param3 = 10, .m_btnShowType = "2,3"},
         {.m_id = 9, .m_type = 1, .m_detailtype = 2, .m_name = "odd", .m_btnShowType = "2"}});
    List(kBag, {Info(11, kFirst, 0, 10), Info(12, 9, 1)});
    auto& used = GameGlobalData::instance().m_expballUseCount;
    // Gives the number that the client asked to use, or 0 if no request was sent. The question is
    // closed at the end, so that the next call begins without one.
    const auto useAll = [&](int32_t usedToday) {
        used[0] = usedToday;
        GoodsTipsManager::UseTenBtnCallBack(Helpers::playerData().m_items->GetItem(0));
        client.Advance(0.3f);
        client.Click("UICommonHint/RightButton");
        const auto request = client.Sent<c2gs_use_item>();
        UICommonHint::Close();
        client.Advance(0.3f);
        return request ? request->num() : 0;
    };
    // Ten books lie there, but only 5 - 3 = 2 may still be used. At 5 nothing is left, and 7 is
    // already past the limit and must not turn into a negative number.
    EXPECT_EQ(useAll(3), 2);  // five a day without VIP
    EXPECT_EQ(useAll(5), 0);
    EXPECT_EQ(useAll(7), 0);
    // An experience item without a known limit is not used at all.
    GoodsTipsManager::UseCallBack(Helpers::playerData().m_items->GetItem(1));
    EXPECT_FALSE(client.Sent<c2gs_use_item>());
}

TEST_F(ItemActionsTest, TheCardLeadsToWhereMoreOfItComesFrom) {
    // The ring's row has a preview list and the potion's has none, so only the ring's card shows
    // sources.
    Show(ShowGoodTipsType::SHOW_COMPER, std::make_shared<Item>(kRing));
    EXPECT_TRUE(client.IsShown("UIGoodsTips/mequipGoodsTip/Sources"));
    EXPECT_EQ(client.Text("UIGoodsTips/mequipGoodsTip/Source_1/Label"), "商城");
    Show(ShowGoodTipsType::SHOW_COMPER, std::make_shared<Item>(kPotion));
    EXPECT_FALSE(client.IsShown("UIGoodsTips/motherGoodsTip/Sources"));
}

/*
 * Tests what the player wears by feeding in what the server tells and then checking the worn
 * pieces, the events heard, the requests sent and the window that offers better pieces. The tests
 * fill the bag with List or Add and put pieces on with Wear, which names a part and a bag slot.
 * Info starts with the id, the item number and the slot. Steps inside a test build on each other,
 * so their order matters.
 */
#include <gmock/gmock.h>

#include "config/forging_tables.h"
#include "config/task_tables.h"
#include "framework/core/debug_helper.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "support/items_fixture.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kSword = 11012101, kBetterSword = 11012201, kRing = 11092301, kBracer = 11082101, kRobe = 12030101;
}

TEST_F(ItemsTest, WhatIsWornComesWithTheRole) {
    gs2c_player_property message;
    message.set_player_id(7);
    message.set_career(1);
    // Part 5 is the weapon; 16 equals EquipPart::Length and -1 lies below the first part, so both
    // must be dropped.
    for (const int32_t part : {5, 16, -1}) *message.add_equips() = Info(part, kSword, part);
    message.mutable_equips(0)->add_stones()->set_hole_id(1);
    client.Receive(message);
    const std::shared_ptr<Item> sword = Worn().GetEquipMentItem(EquipPart::Weapon);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, kSword);
    EXPECT_FALSE(Worn().WearEquipContains(16) || Worn().WearEquipContains(-1));
    // Told again when a lost link came back, it stays the same piece.
    client.Receive(message);
    EXPECT_EQ(Worn().GetEquipMentItem(EquipPart::Weapon), sword);
    // The hole isn't added a second time either.
    EXPECT_EQ(sword->GetStone_Item_Info().size(), 1u);
}

TEST_F(ItemsTest, WornPiecesAndTheBagChangePlaces) {
    List(kBag, {Info(1, kSword, 0), Info(2, kBetterSword, 4), Info(3, kRobe, 5)});
    const std::shared_ptr<Item> sword = Bag().GetItem(0);
    heard.On<UIEventEnum::MainPlayerBagAdd, UIEventEnum::MainPlayerBagRemove, UIEventEnum::MainPlayerEquipChange,
             UIEventEnum::MainPlayerWeaponChange, UIEventEnum::MainPlayerClotheChange, UIEventEnum::RefreshPackage,
             UIEventEnum::NewMessage>();
    Wear(true, EquipPart::Weapon, 0, 8);  // somebody else
    EXPECT_EQ(heard.Take(), "");
    Wear(true, EquipPart::Weapon, 0);
    EXPECT_EQ(heard.Take(), "MainPlayerBagRemove(0) MainPlayerEquipChange(5) MainPlayerWeaponChange RefreshPackage");
    EXPECT_EQ(Worn().GetEquipMentItemByID(1), sword);
    // The first sword replaced nothing, so only a removal was heard. This one sends the first back
    // into slot 4, which adds MainPlayerBagAdd.
    Wear(true, EquipPart::Weapon, 4);
    EXPECT_EQ(heard.Take(),
              "MainPlayerBagRemove(4) MainPlayerBagAdd MainPlayerEquipChange(5) MainPlayerWeaponChange RefreshPackage");
    EXPECT_EQ(Bag().GetItem(4), sword);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, kBetterSword);
    Wear(false, EquipPart::Weapon, 7);
    EXPECT_EQ(Bag().GetItem(7)->ID(), 2);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, 0);
    heard.Take();

    // A mage's robe shows on no warrior, and a part that there is not is left alone.
    Wear(true, EquipPart::Clothe, 5);
    // No MainPlayerClotheChange is heard: the robe is worn, but the look stays as it was.
    EXPECT_EQ(heard.Take(),
              "MainPlayerBagRemove(5) MainPlayerEquipChange(1) NewMessage(职业不符，无法使用) RefreshPackage");
    Wear(true, static_cast<EquipPart>(16), 4);
    EXPECT_EQ(heard.Take(), "");
    Wear(false, EquipPart::Clothe, 5);
    // With nothing worn the model is the default one for career and sex.
    EXPECT_EQ(Helpers::playerInfo().m_modelName, "ZS01_LV01_NvBuYi");
}

TEST_F(ItemsTest, TheBagTellsWhatIsWornWhenTheAnswerWasLost) {
    const auto worn = [] {
        const std::shared_ptr<Item> sword = Worn().GetEquipMentItem(EquipPart::Weapon);
        return sword ? sword->ID() : 0;
    };
    List(kBag, {Info(1, kSword, 0), Info(2, kBetterSword, 4)});
    ItemRequests::Equip(0, EquipPart::Weapon);
    // No Wear follows the request. The sword has left the bag while the request was waiting, and
    // that is read as its success.
    List(kBag, {Info(2, kBetterSword, 4)});
    EXPECT_EQ(worn(), 1);
    ItemRequests::Equip(4, EquipPart::Weapon);
    // Slot 4 held sword 2 and now holds sword 1, so the two have changed places.
    List(kBag, {Info(1, kSword, 4)});
    EXPECT_EQ(worn(), 2);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, kBetterSword);
    // Sword 2 is back in the bag, so it can't be worn any more.
    List(kBag, {Info(1, kSword, 4), Info(2, kBetterSword, 5)});  // taken off
    EXPECT_EQ(worn(), 0);

    ItemRequests::Equip(5, EquipPart::Weapon);
    Wear(true, EquipPart::Weapon, 5);
    Wear(false, EquipPart::Weapon, 5);
    // The request for sword 2 was already answered, so its absence must not be taken for wearing
    // it.
    List(kBag, {Info(1, kSword, 4)});  // and sold
    EXPECT_EQ(worn(), 0);
}

// A second request would bring the old piece back, which lies there by then.
TEST_F(ItemsTest, WhatOthersPutOnAnswersNoRequest) {
    List(kBag, {Info(1, kSword, 0)});
    ItemRequests::Equip(0, EquipPart::Weapon);
    EXPECT_TRUE(client.Sent<c2gs_equip_item>());
    // The same message also tells of other players, so its code alone must not end the wait; the
    // second Equip stays unsent.
    HearAnswer(GameCode::cmd_gs2c_sync_equip_event);
    ItemRequests::Equip(0, EquipPart::Weapon);
    EXPECT_FALSE(client.Sent<c2gs_equip_item>());
}

TEST_F(ItemsTest, PairsAreFilledBeforeTheyAreReplaced) {
    const auto ringSide = [](int64_t change) {
        return Worn().GetEquipMent(static_cast<int32_t>(EquipSlot::Ring), change);
    };
    const Item better(Info(9, kRing, 0, 1, {{2, 200}})), equal(Info(9, kRing, 0, 1, {{2, 100}}));
    List(kBag, {Info(1, kRing, 0, 1, {{2, 100}}), Info(2, kRing, 1, 1, {{2, 300}})});
    EXPECT_EQ(ringSide(0), EquipPart::LeftRing);
    ItemRequests::Equip(0, EquipPart::LeftRing);
    EXPECT_EQ(ringSide(0), EquipPart::RightRing);  // the first is on its way
    Wear(true, EquipPart::LeftRing, 0);
    // Ring 1 is worn on the left, yet the empty right side comes before replacing it.
    EXPECT_EQ(ringSide(1), EquipPart::RightRing);
    // The right side is still empty, so even an equal ring helps.
    EXPECT_TRUE(Worn().GetFightUp(equal));
    Wear(true, EquipPart::RightRing, 1);
    EXPECT_EQ(ringSide(2), EquipPart::RightRing);
    EXPECT_EQ(ringSide(0), EquipPart::LeftRing);
    // Now 100 and 300 are worn: another 100 beats neither, while 200 beats the left.
    EXPECT_FALSE(Worn().GetFightUp(equal));
    EXPECT_TRUE(Worn().GetFightUp(better));
    EXPECT_EQ(Worn().GetEquipMent(static_cast<int32_t>(EquipSlot::Medal), 0), EquipPart::Medal);
    // Slot number 11 maps to no part, so the answer is Length.
    EXPECT_EQ(Worn().GetEquipMent(11, 0), EquipPart::Length);
}

TEST_F(ItemsTest, ABetterPieceIsOfferedAndPutOnWithOneTouch) {
    List(kBag, {Info(1, kSword, 0, 1, {{6, 2}, {7, 4}})});
    Wear(true, EquipPart::Weapon, 0);
    Add(Info(2, kBetterSword, 6, 1, {{6, 6}, {7, 10}}));
    Add(Info(3, kBracer, 8, 1, {{12, 1}}));
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UIEquipmentTips/Name"), "[09E127]寒溪刀[-]");
    const Ref<IUIPanel> dialog = UIManager::instance().OpenUI("ChatMinWnd");
    client.Advance(0.5f);
    EXPECT_FALSE(client.IsShown("UIEquipmentTips/Go"));  // it would lie over the last row
    UIManager::instance().CloseUI(*dialog);
    client.Advance(0.5f);
    // Sorted meanwhile: the piece is found by its id.
    List(kBag, {Info(3, kBracer, 0, 1, {{12, 1}}), Info(2, kBetterSword, 1, 1, {{6, 6}, {7, 10}})});
    client.Click("UIEquipmentTips/EquipButton");
    const auto request = client.Sent<c2gs_equip_item>();
    ASSERT_TRUE(request);
    // After the sorting the sword lies in slot 1 instead of 6, and the request must name the new
    // slot.
    EXPECT_EQ(request->index(), 1);
    EXPECT_EQ(request->part(), static_cast<int32_t>(EquipPart::Weapon));
    EXPECT_EQ(client.Text("UIEquipmentTips/Name"), "[FFFFFF]铜扣护腕[-]");
    client.ClickAgain();  // a double touch isn't meant for the next offer
    EXPECT_FALSE(client.Sent<c2gs_equip_item>());
    // Slot 0 holds the bracer, the last piece on offer; without it the window must close.
    Delete({0});
    client.Advance(0.1f);
    EXPECT_FALSE(client.IsShown("UIEquipmentTips/Go"));
}

TEST_F(ItemsTest, AThirdRingWaitsUntilTheFirstTwoAreWorn) {
    std::vector<ItemDef> defs;
    for (int32_t id = 1; id <= 3; ++id)
        defs.push_back({.m_id = id, .m_type = 3, .m_usesex = 2, .m_quality = 1, .m_equipment = 9});
    const TestRows<ItemDefManager, ItemDef> rows(defs);
    // The values fall with the id, 300, 200 and 100, so ring 3 is the weakest.
    for (int32_t id = 1; id <= 3; ++id) Add(Info(id, id, id, 1, {{2, 400 - 100 * id}}));
    // The first two clicks ask for the left and the right side. No answer comes in between, so the
    // third ring finds no side to ask for.
    for (const bool isPutOn : {true, true, false}) {
        client.Advance(0.5f);
        client.Click("UIEquipmentTips/EquipButton");
        EXPECT_EQ(client.Sent<c2gs_equip_item>().has_value(), isPutOn);
    }
    Wear(true, EquipPart::LeftRing, 1);
    Wear(true, EquipPart::RightRing, 2);
    client.Advance(0.1f);
    EXPECT_FALSE(client.IsShown("UIEquipmentTips/Go"));  // it is the weakest
}

TEST_F(ItemsTest, TheForgesReminderKnowsWhatCanBeRaised) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 3, .m_uselevel = 60, .m_quality = 4},
                                                  {.m_id = 2, .m_type = 3, .m_uselevel = 9, .m_quality = 4},
                                                  {.m_id = 5, .m_type = 1, .m_overlaycnt = 99}});
    // Key 491 is quality 4, use level 9 and next level 1; 4605 is quality 4, use level 60 and next
    // level 5. The first row costs nothing, so only CanBeForged can refuse the small piece further
    // down.
    const TestRows<Strength_costDefManager, Strength_costDef> costs(
        {{.m_iD = 491, .m_strong_limit = 12},
         {.m_iD = 4605, .m_coin = 10, .m_itemid = 5, .m_num = 5, .m_strong_limit = 12}});
    const TestRows<Equip_starDefManager, Equip_starDef> stars({{.m_id = 1, .m_cost_item = "5,3", .m_next_id = 2},
                                                               {.m_id = 2, .m_cost_item = "5,3;", .m_next_id = 3},
                                                               {.m_id = 3, .m_cost_item = "5,3"}});
    const TestRows<ConsolidateDefManager, ConsolidateDef> steps(
        {{.m_id = 600000, .m_strength_item = "5,6", .m_strength_limit = 1}});
    const TestRows<UnlockDefManager, UnlockDef> open(
        {{.m_id = 2, .m_unlockType = 2, .m_level = 50}, {.m_id = 46, .m_unlockType = 2, .m_level = 50}});
    item_info piece = Info(1, 1, 0);
    piece.set_strong_level(4);
    piece.set_stars_limit(4);
    piece.set_rise_star(1);
    item_info bound = Info(3, 5, 2, 3);
    bound.set_bind(1);
    List(kBag, {piece, Info(2, 5, 1, 3), bound});
    Wear(true, EquipPart::Head, 0);
    Helpers::playerData().m_bindCoin = 10;
    const EquipMent& worn = *Worn().GetEquipMent(EquipPart::Head);
    // Three free and three bound make six, but five of one kind are needed.
    EXPECT_FALSE(worn.IsCanIncrease(false));  // free and bound ones don't go together
    Change(1, 5);
    EXPECT_TRUE(worn.IsCanIncrease(false));
    // The next level is 5: the row's limit of 12 allows it, the star limit of 4 does not.
    EXPECT_FALSE(worn.IsCanIncrease(true));
    EXPECT_FALSE(Worn().HavCanIncreaseEquip());
    worn.m_Item->UpdateCurrentStarLimit(5);
    EXPECT_TRUE(Worn().HavCanIncreaseEquip());
    // Five free and three bound count together as eight, enough for the six needed; without the
    // bound ones only five are left.
    EXPECT_TRUE(Worn().HavCanConsolidate());  // here they do
    Delete({2});
    EXPECT_FALSE(Worn().HavCanConsolidate());
    std::shared_ptr<Item>& medal = Worn().GetEquipMent(EquipPart::Medal)->m_Item;
    // The piece that could be raised a moment ago now sits in the medal's place, and that alone
    // makes the difference.
    std::swap(medal, Worn().GetEquipMent(EquipPart::Head)->m_Item);
    EXPECT_FALSE(Worn().HavCanIncreaseEquip());  // medals rise elsewhere
    const auto small = std::make_shared<Item>(2);
    small->UpdateCurrentStarLimit(5);
    Worn().GetEquipMent(EquipPart::Boot)->m_Item = small;
    EXPECT_FALSE(Worn().HavCanIncreaseEquip());  // the forge doesn't take it
    std::swap(medal, Worn().GetEquipMent(EquipPart::Head)->m_Item);
    // One coin short of the ten that the row asks for.
    Helpers::playerData().m_bindCoin = 9;
    EXPECT_FALSE(worn.IsCanIncrease(false));

    DebugHelper::SetError(true);
    DebugHelper::SetShowInWindow(true);
    // Star 1 can be paid. Star 2 has an empty entry after its semicolon, star 3 has no next star,
    // and star 4 has no row.
    for (const auto& [star, canRise] : {std::pair(1, true), {2, false}, {3, false}, {4, false}}) {
        worn.m_Item->SetEquipStart(star, 0);
        EXPECT_EQ(worn.IsCanStartUp(), canRise) << star;
    }
    EXPECT_THAT(DebugHelper::Kept(DebugTypeEnum::ResourseLog).back().text, testing::HasSubstr("Equip_starDef 2"));
    DebugHelper::SetShowInWindow(false);
    DebugHelper::SetError(false);
}

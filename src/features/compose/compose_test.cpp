/*
 * Tests composing in two layers. The Composing tests drive EquipComposeManager alone, look at what
 * it sends and hand it answers made here. The ComposeWindow tests work in a PracticeWorld, whose
 * practice server answers, and most of their steps go through the window itself; there a click
 * needs an Advance after it before its result can be checked. With SNAP set to a folder, Snap also
 * saves pictures of the window.
 */
#include <gmock/gmock.h>

#include "config/forging_tables.h"
#include "features/compose/compose_window.h"
#include "features/compose/equip_compose_manager.h"
#include "items/items_practice.h"
#include "platform/draw/picture.h"
#include "player/player_practice.h"
#include "proto/forging.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kSword = 11012660, kBetterSword = 11012780;

// Three swords with ids 1 to 3 lie in cells 4 to 6, so an id is never mistaken for a cell.
struct Composing : ItemsTest {
    Composing() { List(kBag, {Piece(1, 4), Piece(2, 5), Piece(3, 6)}); }
    static item_info Piece(int64_t id, int32_t slot, int32_t itemId = kSword) {
        item_info info = Info(id, itemId, slot);
        info.set_type(static_cast<int32_t>(ITEM_TYPE::EQUIP_ITEM));
        return info;
    }
    static const Item& At(int32_t slot) { return *Bag().GetItem(slot); }
    // Plays the server's yes. Only the new piece is in it, so the client must remember which old
    // one it replaces.
    void Become(int64_t id, int32_t slot) {
        gs2c_rmb_equip_compose reply;
        reply.set_ret_code(0);
        *reply.mutable_compose_equip() = Piece(id, slot, kBetterSword);
        client.Receive(reply);
    }
};
}  // namespace

TEST_F(Composing, AnAnswerChangesThePieceThatWasAskedFor) {
    EquipComposeManager::RequestRMBEquipCompose(At(4));
    EquipComposeManager::RequestRMBEquipCompose(At(4));  // a second press
    EquipComposeManager::RequestRMBEquipCompose(At(5));
    // Each Sent takes one message out: three presses made two, as the second press for piece 1 was
    // dropped.
    EXPECT_EQ(client.Sent<c2gs_rmb_equip_compose>()->equip_id(), 1);
    EXPECT_EQ(client.Sent<c2gs_rmb_equip_compose>()->equip_id(), 2);
    EXPECT_FALSE(client.Sent<c2gs_rmb_equip_compose>());
    // Piece 1 moves from the bag to the weapon slot while its answer is still to come, so the
    // answer must find it there.
    Wear(true, EquipPart::Weapon, 4);
    EXPECT_TRUE(Worn().WearEquipContains(1));
    Become(11, static_cast<int32_t>(EquipPart::Weapon));
    EXPECT_EQ(Worn().GetEquipMentItem(EquipPart::Weapon)->ID(), 11);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, kBetterSword);
    // Written as cell:id. Cell 4 is empty because its sword was put on.
    EXPECT_EQ(Slots(), "5:2 6:3 ");
    Become(12, 5);
    EXPECT_EQ(Bag().GetItem(5)->ItemID(), kBetterSword);
    EXPECT_EQ(Bag().GetItem(6)->ID(), 3);
    Become(13, 6);  // nobody asked
    EXPECT_EQ(Bag().GetItem(6)->ID(), 3);
}

TEST_F(Composing, RecipesShowToThoseOfTheirLevel) {
    const TestRows<EcomposeDefManager, EcomposeDef> tabs({{.m_id = 1, .m_type = 1}, {.m_id = 2, .m_type = 2}});
    const TestRows<Equip_composeDefManager, Equip_composeDef> recipes(
        {{.m_id = 1, .m_tab_type = 1, .m_showtype = 7, .m_visible = "0,51;9,60"},
         {.m_id = 2, .m_tab_type = 2, .m_showtype = 8, .m_visible = "0,50;9,50"},
         {.m_id = 3, .m_tab_type = 2, .m_showtype = 9, .m_visible = "0,1;0,50"},
         {.m_id = 4, .m_tab_type = 2, .m_showtype = 9, .m_visible = "0,1;0,50"},
         {.m_id = 5, .m_tab_type = 2, .m_showtype = 9, .m_visible = "0,1"}});
    EquipComposeManager& data = EquipComposeManager::instance();
    // Only recipe 3 can be used, so list 9 is chosen although list 8 comes before it in the rows.
    data.ReceiveComposeData({3});
    // Recipe 1 is the only one of tab 1 and is not shown, so that tab drops out.
    ASSERT_EQ(data.Tabs().size(), 1u);
    EXPECT_EQ(EquipComposeManager::m_CurrentComposeType, ComposeType::ItemCompose);
    EXPECT_EQ(data.GetShowListData().size(), 2u);
    EXPECT_EQ(data.mCurrentShowType, 9);  // the first list that can be used
    EXPECT_EQ(data.GetEquipComposeDataByShowType(9).size(), 2u);
}

TEST_F(Composing, NothingGoesOutWithTooFewMaterials) {
    Equip_composeDef recipe{.m_id = 70, .m_tab_type = 1};
    const ItemList two{Bag().GetItem(4), Bag().GetItem(6)};
    // Refused in turn: two swords where three are needed, none where one is needed, and an empty
    // second list where one is needed.
    EquipComposeManager::SendGetComposeItem(recipe, two, 3, {}, 0);
    EquipComposeManager::SendGetComposeItem(recipe, {}, 1, {}, 0);
    EquipComposeManager::SendGetComposeItem(recipe, two, 1, {}, 1);
    EXPECT_FALSE(client.Sent<c2gs_get_compose_item>());
    EquipComposeManager::SendGetComposeItem(recipe, two, 2, {}, 0);
    EXPECT_THAT(client.Sent<c2gs_get_compose_item>()->itemid(), testing::ElementsAre(4, 6));
}

// The cells of the second might hold what the first has made by then.
TEST_F(Composing, OneRecipeWaitsForTheOther) {
    const Equip_composeDef first{.m_id = 70, .m_tab_type = 1}, second{.m_id = 71, .m_tab_type = 1};
    const ItemList two{Bag().GetItem(4), Bag().GetItem(6)};
    // Names cell 4 only, as one is needed. The second recipe would name it too.
    EquipComposeManager::SendGetComposeItem(first, two, 1, {}, 0);
    // Dropped, not kept for later: it has to be asked again once the answer has come.
    EquipComposeManager::SendGetComposeItem(second, two, 2, {}, 0);
    EXPECT_EQ(client.Sent<c2gs_get_compose_item>()->id(), 70);
    EXPECT_FALSE(client.Sent<c2gs_get_compose_item>());
    gs2c_get_compose_item reply;
    reply.set_ret_code(1);
    client.Receive(reply);
    EquipComposeManager::SendGetComposeItem(second, two, 2, {}, 0);
    EXPECT_EQ(client.Sent<c2gs_get_compose_item>()->id(), 71);
}

static void Snap(const char* name) {
    if (const char* folder = std::getenv("SNAP")) Picture::Save(std::string(folder) + "/" + name + ".png");
}

// One world serves the whole test, so what one tab uses up is missing in the next; each count is
// read before the click it belongs to.
TEST(ComposeWindow, ARichPlayerMakesOneOfEverything) {
    constexpr int32_t kSeal = 48000011, kSand = 48000001, kCrystal = 48000002;
    PracticeWorld world;
    const ItemManager& bag = *Helpers::playerData().m_items;
    for (const int32_t item : {kSeal, kSand, kCrystal}) GiveItem(world.link, item, 50, 0);
    const auto open = [&](ComposeType tab) {
        // The tab is set between closing and opening, so the new window starts on it.
        UIManager::instance().CloseAllUI();
        EquipComposeManager::m_CurrentComposeType = tab;
        EquipComposeManager::OpenEquipCompose();
        world.Advance(0.5f);
    };
    open(ComposeType::ItemCompose);
    Snap("compose_item");
    const int32_t ore = bag.GetPackageIDItemNum(43000007);
    world.Click("UIEquipCompose/Recipe/ComposeBtn");
    world.Advance(0.5f);
    EXPECT_EQ(bag.GetPackageIDItemNum(43000007), ore + 5);

    open(ComposeType::RMBEquip);
    Snap("compose_premium");
    const int32_t seals = bag.GetPackageIDItemNum(kSeal);
    world.Click("UIEquipCompose/ComposeOrRecoveryBtn");
    world.Advance(0.5f);
    EXPECT_LT(bag.GetPackageIDItemNum(kSeal), seals);

    // Given back, a piece leaves the list; the next one is asked for first, as the first one was.
    world.Click("UIEquipCompose/RecoveryMode");
    world.Advance(0.2f);
    Snap("compose_back");
    const int32_t pieces = bag.ItemCount();
    world.Click("UIEquipCompose/ComposeOrRecoveryBtn");
    world.Advance(0.5f);
    // The first click brings up the question only; nothing has gone until the right button is
    // pressed.
    EXPECT_EQ(bag.ItemCount(), pieces);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    world.Click("UIEquipCompose/ComposeOrRecoveryBtn");
    world.Advance(0.5f);
    // One piece less, not two: the second click again waits for an answer, and the left button
    // then turns it down.
    EXPECT_EQ(bag.ItemCount(), pieces - 1);
    world.Click("UICommonHint/LeftButton");

    open(ComposeType::HotEquip);
    Snap("compose_hot");
    const int32_t sand = bag.GetPackageIDItemNum(kSand);
    world.Click("UIEquipCompose/HotEquipCompose/ComposeOrRecoveryBtn");
    world.Advance(0.5f);
    EXPECT_EQ(bag.GetPackageIDItemNum(kSand), sand - 30);
    // The last mode stays open, and the raise below is done in it.
    for (const char* mode : {"Modes_2", "Modes_3", "Modes_4", "Modes_5"}) {
        world.Click(std::string("UIEquipCompose/") + mode);
        world.Advance(0.3f);
        Snap(mode);
    }
    // A raise changes this same item, so the pointer still shows the new grade; a replaced piece
    // would be another object.
    const std::shared_ptr<Item> jade = Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::JadePlate);
    const int64_t grade = jade->EquipStartID();
    GiveItem(world.link, 48000003, 50, 0);
    world.Click("UIEquipCompose/HotEquipCompose/ComposeOrRecoveryBtn");
    world.Advance(0.25f);
    EXPECT_EQ(jade->EquipStartID(), grade + 1);
    world.ClickAgain();  // the next grade costs more
    world.Advance(0.5f);
    EXPECT_EQ(jade->EquipStartID(), grade + 1);
}

// What he has put something into goes last, and only after a question.
TEST(ComposeWindow, ARecipeTakesWhatIsMissedLeast) {
    constexpr int32_t kBelt = 10052581;
    PracticeWorld world;
    const ItemManager& bag = *Helpers::playerData().m_items;
    // The belt he already has; it must be the last to go.
    const int64_t dear = bag.GetPackageItemByConID(kBelt)->ID();
    for (const int32_t star : {501, 500}) {
        GiveItem(world.link, kBelt, 1, 0);
        world.Advance(0.2f);
        const std::shared_ptr<Item> belt = bag.GetPackageIDItem(kBelt).back();
        // No message carries this change, so the grade is set on the practice server's piece and
        // on the client's item alike.
        FindPiece(*world.link.role, belt->ID())->set_rise_star(star);
        belt->SetEquipStart(star, 0);
    }
    EquipComposeManager::OpenEquipCompose();
    world.Advance(0.5f);
    auto& window = *world.Find("UIEquipCompose")->GetBelow<EquipCompose>();
    window.ShowClick(&window.mShowList[1]->Object());
    const auto leftAfter = [&](const char* button) {
        world.Click(button);
        world.Advance(0.6f);
        return bag.GetPackageIDItem(kBelt).size();
    };
    // Of three belts the plain one goes without a question, which leaves two.
    EXPECT_EQ(leftAfter("UIEquipCompose/Recipe/ComposeBtn"), 2u);
    // This click only opens the question about the belt with a star, so its count is not checked.
    leftAfter("UIEquipCompose/Recipe/ComposeBtn");
    GiveItem(world.link, kBelt, 1, 0);  // goes in the other's place, though that was asked for
    world.Advance(0.2f);
    EXPECT_EQ(leftAfter("UICommonHint/RightButton"), 2u);
    // Each round asks first: two belts stay two after the click and become one after the yes, then
    // one becomes none.
    for (const std::size_t left : {1u, 0u}) {  // the one with a star, and the one with a gem
        EXPECT_TRUE(bag.GetPackageItemByID(dear));
        EXPECT_EQ(leftAfter("UIEquipCompose/Recipe/ComposeBtn"), left + 1);
        EXPECT_EQ(leftAfter("UICommonHint/RightButton"), left);
    }
}

TEST(ComposeWindow, APieceThatGrowsKeepsWhatWasDoneToIt) {
    constexpr int32_t kPendant = 10072550, kBetterPendant = 10072780;
    PracticeWorld world;
    const ItemManager& bag = *Helpers::playerData().m_items;
    const std::shared_ptr<Item> before = bag.GetPackageItemByConID(kPendant);
    // Without gems the comparison below could pass and prove nothing.
    ASSERT_FALSE(before->GetStone_Item_Info().empty());
    EquipComposeManager::RequestRMBEquipCompose(*before);
    world.Advance(0.5f);
    // The old piece is out of the bag by now but still held here, so its cell and gems can be
    // read.
    const Item& after = *bag.GetItem(before->PackagePos());
    EXPECT_EQ(after.ItemID(), kBetterPendant);
    EXPECT_EQ(after.GetStone_Item_Info(), before->GetStone_Item_Info());
    EXPECT_EQ(after.RandomAttribute().size(), before->RandomAttribute().size());
}

// The first recipe of a list may be for another class.
TEST(ComposeWindow, AListShowsWhatThePlayerGets) {
    PracticeWorld world(PracticeWorld::Who::Rich, 2);
    EquipComposeManager::m_CurrentComposeType = static_cast<ComposeType>(3);
    EquipComposeManager::OpenEquipCompose();
    world.Advance(0.5f);
    Snap("compose_exchange");
    EXPECT_TRUE(world.Find("UIEquipCompose")->GetBelow<EquipCompose>()->mShowList.front()->m_cell->prop());
}

TEST(ComposeWindow, ABeginnerSeesWhatHeCanMakeOneDay) {
    PracticeWorld world(PracticeWorld::Who::New);
    EquipComposeManager::OpenEquipCompose();
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIEquipCompose/NotYet"), "10级开放");
    EXPECT_FALSE(world.IsShown("UIEquipCompose/Recipe/ComposeBtn"));
    GiveExperience(world.link, 100'000'000);  // while he looks at it
    world.Advance(1);
    // The window is not opened again: it must follow the new level while it stands open.
    EXPECT_TRUE(world.IsShown("UIEquipCompose/Recipe/ComposeBtn"));
}

TEST(ComposeWindow, RecipesThatNeverCameAreAskedForAgain) {
    PracticeWorld world;
    // The list of recipes is not let through until Untreat, so the window is first opened without
    // it.
    world.server.Treat(GameCode::cmd_gs2c_receive_compose_data, {.times = 0});
    world.LogOut();
    world.server.Untreat(GameCode::cmd_gs2c_receive_compose_data);
    EquipComposeManager::OpenEquipCompose();
    world.Advance(0.5f);
    // Opened twice, because the first time may only ask for the recipes.
    EquipComposeManager::OpenEquipCompose();
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIEquipCompose"));
}

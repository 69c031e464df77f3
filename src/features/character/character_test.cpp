/*
 * Drives the character window and the window of another player as a user would: clicks and drags
 * go in, then labels, shown objects and player data are read back. The practice world stands in
 * for the server, and time is advanced between an action and the check that depends on its reply
 * or on a redraw. The tests of replies about another player feed messages straight to a client
 * instead, so that they control what each one holds.
 */
#include <gmock/gmock.h>

#include "features/bag/item_cell.h"
#include "features/character/character_left.h"
#include "features/character/main_character_window.h"
#include "features/character/player_info.h"
#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "items/equip_ments.h"
#include "items/item_manager.h"
#include "items/items_practice.h"
#include "platform/draw/picture.h"
#include "proto/ranking.pb.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/player_manager.h"

namespace {
// Writes a picture only when the environment variable SNAP names a folder, so an ordinary run
// leaves no files behind.
void Snap(const char* name) {
    if (const char* folder = std::getenv("SNAP")) Picture::Save(std::string(folder) + "/" + name + ".png");
}
}  // namespace

TEST(CharacterWindowTest, APieceIsTakenOffAndABetterOneWorn) {
    PracticeWorld world;
    // The command "1" opens the page of values, where FightingValue can be read.
    UIManager::instance().OpenAlone("UIMainCharacter", "1");
    world.Advance(0.5f);
    const std::string before = world.Text("UIMainCharacter/FightingValue");
    // Cells are numbered from one while EquipPart counts from zero, so Goods_6 is the cell of part
    // 5, the weapon here.
    world.Click("UIMainCharacter/Goods_6");
    world.Advance(0.5f);
    Snap("worn_card");
    world.Click("UIGoodsTips/Other_2");
    world.Advance(0.5f);
    // A reference and not a copy, so the checks after later clicks see what is worn by then.
    const EquipMents& worn = *Helpers::playerData().m_equips;
    EXPECT_FALSE(worn.GetEquipMentItem(EquipPart::Weapon));
    // The value without a weapon is kept as the measure for the last step, because the weapon put
    // on need not bring back the value in before.
    const std::string without = world.Text("UIMainCharacter/FightingValue");
    EXPECT_NE(without, before);
    // The cell is empty now, so the same click brings up the list of pieces to wear instead of the
    // item card.
    world.Click("UIMainCharacter/Goods_6");
    world.Advance(0.5f);
    Snap("change_list");
    world.Click("UIMainCharacter/ChangeObj/MainButton");
    world.Advance(0.5f);
    // Stops the test here if nothing was put on, since the comparison of the values would then say
    // nothing.
    ASSERT_TRUE(worn.GetEquipMentItem(EquipPart::Weapon));
    EXPECT_NE(world.Text("UIMainCharacter/FightingValue"), without);
    EXPECT_FALSE(world.IsShown("UIMainCharacter/ChangeObj"));
}

TEST(CharacterWindowTest, OneBraceletIsOfferedForBothArmsWhileItIsThere) {
    constexpr int32_t kBracelet = 11082101;
    PracticeWorld world(PracticeWorld::Who::New);
    // A single bracelet is given, yet it fits two parts, so both cells have to offer it.
    GiveItem(world.link, kBracelet, 1, 1);
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    const auto isOffered = [&](EquipPart arm) {
        // The cast and the added one turn the part into the cell's number, as the cells count from
        // one.
        return world.IsShown(Format("UIMainCharacter/Goods_{0}/Add", static_cast<int32_t>(arm) + 1));
    };
    EXPECT_TRUE(isOffered(EquipPart::LeftBracelet) && isOffered(EquipPart::RightBracelet));
    TakeItems(world.link, kBracelet, 1);
    world.Advance(0.5f);
    // Neither arm may keep its mark: with the or inside, a single one left over fails the check.
    EXPECT_FALSE(isOffered(EquipPart::LeftBracelet) || isOffered(EquipPart::RightBracelet));
}

TEST(CharacterWindowTest, FollowsTheLifeAndTheLevel) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIMainCharacter", "1");
    world.Advance(0.5f);
    // Changed in the player's data directly, so the label must follow by itself without the window
    // being opened again.
    Helpers::playerData().ChangeProperty(Property_Type::Hp, 300);
    world.Advance(0.1f);
    // Only the part before the slash is compared, which leaves the greatest life out of the test.
    EXPECT_THAT(world.Text("UIMainCharacter/hpvalue"), testing::StartsWith("300/"));
    world.Click("UIMainCharacter/BirthBtn");
    world.Click("UIMainCharacter/BirthPanel/Exchange");
    world.Advance(0.5f);
    // The level picks the row of the exchange: at 81 the row's number begins with 1081, and the
    // gain shown must come from there.
    Helpers::playerData().ChangeProperty(Property_Type::Level, 81);
    world.Advance(0.1f);
    EXPECT_THAT(world.Text("UIMainCharacter/ExchangeLabel"), testing::StartsWith("可得修为 110"));
}

TEST(CharacterWindowTest, TellsWhoCantWearAPieceYet) {
    constexpr int32_t kHighRing = 11092301;
    PracticeWorld world(PracticeWorld::Who::New);
    // The ring is sent as a message from the server, so it reaches the bag the way a real one
    // does.
    gs2c_bag_add_item message;
    message.set_type(kBag);
    *message.mutable_add_item() = Info(991, kHighRing, 30);
    message.mutable_add_item()->set_type(static_cast<int32_t>(ITEM_TYPE::EQUIP_ITEM));
    world.link.Send(message);
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    world.Click("UIMainCharacter/Goods_5");
    world.Click("UIMainCharacter/ChangeObj/MainButton");
    // A piece that was put on closes the list, as the first test checks. Here it has to stay open,
    // because the new player can't wear the ring.
    EXPECT_TRUE(world.IsShown("UIMainCharacter/ChangeObj"));
}

TEST(CharacterWindowTest, OpensWithoutTheListOfPieces) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    // Forces the list open, as if it had been left so. Opening the window again runs Show, which
    // must hide it.
    world.Find("UIMainCharacter/ChangeObj")->SetActive(true);
    UIManager::instance().OpenAlone("UIMainCharacter");
    EXPECT_FALSE(world.IsShown("UIMainCharacter/ChangeObj"));
}

// Also when he has looked for something in it there.
TEST(CharacterWindowTest, TheBagIsItsOwnAgainAfterTheChat) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    SMSManager::TalkTo("燕归");
    world.Advance(0.5f);
    world.Click("UIChat/InsertItem");
    world.Advance(0.5f);
    // This click picks an item for the chat. After the chat is closed, a click in the character's
    // bag must open the item card again.
    world.Click("UIPackage/Cell_2");
    world.Click("UIChat/(Exit)Button");
    world.Advance(0.5f);
    world.Click("UIMainCharacter/EquipPanel/Cell_1");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIGoodsTips"));
}

TEST(CharacterWindowTest, TheWarehouseTakesTheFiguresPlace) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIMainCharacter");
    world.Advance(0.5f);
    world.Click("UIMainCharacter/StoreHere");
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UIMainCharacter/Hero"));
    // Remembered before the click, because the item leaves this place in the bag when it is
    // stored.
    const std::shared_ptr<Item> first = Helpers::playerData().m_items->GetDicItem(0);
    world.Click("UIMainCharacter/EquipPanel/Cell_1");  // goes there at once
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UIMainCharacter/Num"), "13/40");  // twelve lie there
    // Places count from zero, so the thirteenth item lies at 12. The IDs are compared to show that
    // it is the very item clicked.
    EXPECT_EQ(Helpers::playerData().m_items->GetWarehouseItem(12)->ID(), first->ID());
    Snap("warehouse");
    world.Drag("UIMainCharacter/Warehouse/Cell_9", {-200, 0});
    EXPECT_FALSE(world.Find("UIMainCharacter/Warehouse/Cell_1")->Get<characterWHouseItem>()->CurrentItem());
    // Closed with the warehouse still showing, to check that the next opening starts with the
    // figure again.
    UIManager::instance().CloseAllUI();
    UIManager::instance().OpenAlone("UIMainCharacter");
    EXPECT_TRUE(world.IsShown("UIMainCharacter/Hero"));
}

TEST(CharacterWindowTest, ExperienceBecomesRebirths) {
    PracticeWorld world;
    // The command "4" leads straight to the page of rebirths.
    UIManager::instance().OpenAlone("UIMainCharacter", "4");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIMainCharacter/CurRLevelLabel"), "转生等级：1");
    for (int i = 0; i < 8; ++i) {
        world.Click("UIMainCharacter/BirthPanel/Exchange");
        // Each exchange needs its reply, and then the fresh counts, before the next click.
        world.Advance(0.2f);
    }
    // The count of 2 is drawn in green because at least one exchange is left.
    EXPECT_EQ(world.Text("UIMainCharacter/ExchangeLabel"), "可得修为 100，剩余 [53E818FF]2[-] 次");
    world.Click("UIMainCharacter/BirthPanel/LevelUp");
    world.Advance(0.2f);
    EXPECT_EQ(world.Text("UIMainCharacter/CurRLevelLabel"), "转生等级：2");
    // The rise used up what was gathered, so 0 stands in red against the 1800 that the next level
    // costs.
    EXPECT_EQ(world.Text("UIMainCharacter/CostLabel"), "转生修为：[B30405FF]0[-]/1800");
}

TEST(PlayerInfoTest, AnotherPlayerIsShownAsHeIs) {
    PracticeWorld world;
    const auto& players = PlayerManager::instance().players();
    ASSERT_FALSE(players.empty());
    // Only a request goes out here; the window opens when the reply arrives during the second that
    // follows.
    PlayerRequests::Look(players.begin()->first);
    world.Advance(1);
    Snap("player");
    EXPECT_NE(world.Text("UIPlayerInfo/NameValue"), "");
    // Goods_12 is the cell at index 11, where the medal goes.
    world.Click("UIPlayerInfo/Goods_12");
    world.Advance(0.3f);
    Snap("medal");
    EXPECT_TRUE(world.IsShown("UIPlayerInfo/_cimeliades"));
    UIManager::instance().CloseAllUI();
    PlayerRequests::Look(std::next(players.begin())->first);
    world.Advance(1);
    EXPECT_FALSE(world.IsShown("UIPlayerInfo/_cimeliades"));  // it was the first one's
}

struct PlayerInfoMessages : ItemsTest {};
// Sends a full reply and then an empty one to the same window. Whatever the second leaves out must
// vanish: medal, value and treasure.
TEST_F(PlayerInfoMessages, NothingOfTheLastOneStays) {
    gs2c_rank_look look;
    look.set_name("[FF0000]first");
    look.set_medal(1101);
    look.mutable_attr()->set_hit(5);
    look.mutable_attr()->set_career(1);
    cimelia_info& treasure = *look.add_cimelia_list();
    // Treasure types count from one and cells from zero, so type 2 unlocks m_BaoWu[1].
    treasure.set_type(2);
    treasure.set_id(2025);
    *look.add_equips() = Info(1, 11012201, 99);
    client.Receive(look);
    client.Advance(0.5f);
    PlayerInfo& window = *UIManager::instance().GetUI<UIPlayerInfo>()->MeshController();
    EXPECT_TRUE(window.m_Goods[11]->Medal());
    EXPECT_EQ(client.Text("UIPlayerInfo/Stat_6"), "5");
    EXPECT_FALSE(window.m_BaoWu[1]->m_lock->IsActiveSelf());
    // Has no attributes at all, so the sheet must be cleared and not filled with zeros: the text
    // expected is empty, not "0".
    client.Receive(gs2c_rank_look());
    client.Advance(0.5f);
    EXPECT_FALSE(window.m_Goods[11]->Medal());
    EXPECT_EQ(client.Text("UIPlayerInfo/Stat_6"), "");
    EXPECT_TRUE(window.m_BaoWu[1]->m_lock->IsActiveSelf());
}

/*
 * Tests items, the bag, worn pieces and the helpers that judge them. Some tests build an Item
 * directly; the others feed server messages to a TestClient and then read the managers, the events
 * heard, the requests sent or the text on screen. List, Add, Delete, Change and Wear each deliver
 * one message, so their order in a test is the order in which the server speaks. The game data is
 * global and outlives a test, which is why the fixture calls Init at both ends.
 */
#include <gtest/gtest.h>

#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "features/items/equip_ments.h"
#include "features/items/item_count_watch.h"
#include "features/items/item_manager.h"
#include "features/mainscreen/red_dots.h"
#include "features/tasks/guide_data.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/forging.pb.h"
#include "proto/unit.pb.h"
#include "support/heard_events.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "units/player_data.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kSword = 11012101, kBetterSword = 11012201, kRing = 11092301, kBracer = 11082101, kRobe = 12030101;
constexpr int32_t kSalve = 50000000, kBook = 41000101, kBag = 1, kWarehouse = 2;
// Global because the watch below takes a plain function pointer, so its lambda can't capture
// anything. It gathers across tests until the fixture clears it.
std::vector<std::pair<int32_t, int32_t>> g_counted;
const ItemCountWatch s_watch{[](int32_t itemId, int32_t change) { g_counted.emplace_back(itemId, change); }};

// Base attributes are pairs of type and value, added in the order given. The slot is the place
// inside a container; the container itself is named by the message that carries the item.
item_info Info(int64_t id, int32_t itemId, int32_t slot, int32_t count = 1,
               const std::vector<std::pair<int32_t, int32_t>>& base = {}) {
    item_info info;
    info.set_id(id);
    info.set_item_id(itemId);
    info.set_index(slot);
    info.set_count(count);
    for (const auto& [type, value] : base) {
        properity& each = *info.add_base();
        each.set_id(type);
        each.set_value(value);
    }
    return info;
}

// A warrior of level 50 who owns nothing.
struct ItemsTest : testing::Test {
    // The client is a member and so exists before this body runs, which lets BeOfCareer send
    // through it. Init comes first, or it would wipe the player just told.
    ItemsTest() {
        GameGlobalData::instance().Init();
        BeOfCareer(1);
        g_counted.clear();
    }
    ~ItemsTest() override { GameGlobalData::instance().Init(); }  // rows of the test's own tables go with it

    // Player 7 is also the default in Wear, so pieces go on this player unless a test names
    // another. The 40 cells are what the test about free room counts with.
    void BeOfCareer(int32_t career) {
        gs2c_player_property message;
        message.set_player_id(7);
        message.set_career(career);
        message.set_level(50);
        message.set_grid_num(40);
        client.Receive(message);
    }
    void List(int32_t container, const std::vector<item_info>& items) {
        gs2c_bag_items message;
        message.set_type(container);
        for (const item_info& item : items) *message.add_items() = item;
        client.Receive(message);
    }
    void Add(const item_info& item, int32_t container = kBag) {
        gs2c_bag_add_item message;
        message.set_type(container);
        *message.mutable_add_item() = item;
        client.Receive(message);
    }
    void Delete(const std::vector<int32_t>& slots, int32_t container = kBag) {
        gs2c_bag_delete_items message;
        message.set_type(container);
        for (const int32_t slot : slots) message.add_indexs(slot);
        client.Receive(message);
    }
    // The count is the slot's new total and not a difference: 9 sent for a slot that holds 7 is a
    // gain of 2.
    void Change(int32_t slot, int64_t count, int32_t container = kBag) {
        gs2c_item_change message;
        message.set_temp(container);
        message.set_index(slot);
        change_value& change = *message.add_changes();
        change.set_type(1);
        change.set_value(count);
        client.Receive(message);
    }
    // The slot is where the piece leaves the bag when it is put on, and where it lands when it is
    // taken off.
    void Wear(bool isEquip, EquipPart part, int32_t slot, int64_t player = 7) {
        gs2c_sync_equip_event message;
        message.set_player_id(player);
        message.set_is_equip(isEquip);
        message.set_part(static_cast<int32_t>(part));
        message.set_index(slot);
        client.Receive(message);
    }
    static ItemManager& Bag() { return *Helpers::playerData().m_items; }
    static EquipMents& Worn() { return *Helpers::playerData().m_equips; }
    // Writes slot:id in the order PackageItems gives them, so a comparison checks that order as
    // well as the content.
    static std::string Slots() {
        std::string slots;
        for (const auto& [slot, item] : Bag().PackageItems()) slots += Format("{0}:{1} ", slot, item->ID());
        return slots;
    }

    TestClient client;
    HeardEvents heard;
};
}  // namespace

TEST_F(ItemsTest, FightingPowerFollowsTheServersSums) {
    // Item 1 belongs to career 1 and item 2 to none. This lets the cases tell what counts by the
    // item's career from what counts by the player's.
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 3, .m_usecareer = 1, .m_quality = 1},
                                                  {.m_id = 2, .m_type = 3, .m_usecareer = 0, .m_quality = 1}});
    // The same 6 and 7, 30 together, give 900 on item 1 whoever looks at it. On item 2 four values
    // with a sum of 60 give 600. A hundred of type 2 is worth 250, 500 or 357 to careers 1, 2 and
    // 3, and types 18 and 19 add nothing.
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
        // The career is told before the item is built, because the power depends on the player as
        // well as on the piece.
        BeOfCareer(each.career);
        EXPECT_EQ(Item(Info(1, each.itemId, 0, 1, each.base)).Fighting(), each.power)
            << each.career << " " << each.itemId;
    }
    // Without a career the 100 of type 2 is worth nothing, and what remains is the 60 for one
    // point of type 12.
    BeOfCareer(0);
    EXPECT_EQ(Item(Info(1, 2, 0, 1, {{2, 100}, {12, 1}})).Fighting(), 60);
}

TEST_F(ItemsTest, EverySourceAddsItsShareAndIsReplacedAlone) {
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1, .m_type = 3, .m_uselevel = 60, .m_zhuanshengLv = 1, .m_usecareer = 1, .m_quality = 4}});
    const TestRows<StoneDefManager, StoneDef> gems({{.m_id = 900, .m_hp = 40, .m_def = 1, .m_exp = 3}});
    // The row's id is made of the item's level 60, its 1 and the endure of 5: 60, 01, 05. There is
    // no row for an endure of 6, which the test uses later to lose these 80.
    const TestRows<ConsolidateDefManager, ConsolidateDef> steps({{.m_id = 600105, .m_value = "2,80"}});
    // The id doesn't fit into 32 bits, so it must stay 64 bits wide on its way from the message to
    // the table. The large m_hp would show at once if stars were added to the power.
    const TestRows<Equip_starDefManager, Equip_starDef> stars(
        {{.m_id = 5'000'000'001, .m_quality = 2, .m_star = 3, .m_hp = 4000}});
    item_info info = Info(1, 1, 0, 1, {{2, 400}});
    info.set_endure(5);
    info.set_strong_level(4);
    info.set_rise_star(5'000'000'001);
    // Type 12 isn't among the base attributes, so its 200 must be dropped. At 60 a point it would
    // otherwise add 12000.
    for (const int32_t id : {2, 12}) {
        properity& strong = *info.add_base_strong();
        strong.set_id(id);
        strong.set_value(200);
    }
    properity& extra = *info.add_rand();
    extra.set_id(2);
    extra.set_value(120);
    // Hole 1 holds gem 900 and hole 2 is empty, with 0 for its gem. Both must still be listed.
    for (const int32_t hole : {1, 2}) {
        stone_item_info& stone = *info.add_stones();
        stone.set_hole_id(hole);
        stone.set_type(hole + 10);
        stone.set_stone_data_id(hole == 1 ? 900 : 0);
    }
    Item item(info);
    EXPECT_EQ(item.BaseStrongAttribute().size(), 1u);  // only what the piece has anyway is strengthened
    // Base 400, strengthening 200, random 120, gem 40 and consolidation 80 make 840 of type 2. For
    // career 1 that is 840 / 4 * 10 = 2100, and the gem's one point of defence adds 60.
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 40 + 80) / 4 * 10 + 60);
    // The stars are known from the start, and don't count.
    EXPECT_EQ(item.EquipStart(), 3);
    // Both numbers come from the star row: the item's own definition says quality 4.
    EXPECT_EQ(item.EquipQuality(), 2);

    // Recasting hole 1 gives it type 15 and takes the gem out, so the gem's 40 and the 60 for its
    // defence both go, which leaves 2000.
    item.RecastItemStone(1, 15);
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 80) / 4 * 10);
    // The gem returns to hole 1, but the type 99 sent with it is not taken over: the hole keeps
    // the 15 from the recast. The entry now stands last in the list.
    item.AnalysisItemStone({1, 99, 900, 1});
    EXPECT_EQ(item.GetStone_Item_Info().back(), Stone_Item_Info(1, 15, 900, 1));
    // Three sources change one after another: consolidation falls to nothing, strengthening
    // becomes 8 instead of 200, and the random part is emptied. Base and gem are untouched, so 448
    // / 4 * 10 + 60 = 1180.
    item.ItemConsolidateChange(6);
    item.ChangeBaseStrongAttribute({{2, 8}}, 5);
    item.ChangeBaptizeRandAttribute({});
    EXPECT_EQ(item.Fighting(), (400 + 8 + 40) / 4 * 10 + 60);

    // A second Init must replace what the first one left. If it only appended, there would be four
    // holes, and the sums would grow.
    item.Init(info);  // again, and from the beginning
    EXPECT_EQ(item.GetStone_Item_Info().size(), 2u);
    EXPECT_EQ(item.Fighting(), (400 + 200 + 120 + 40 + 80) / 4 * 10 + 60);
}

TEST_F(ItemsTest, AMedalsFirstTwoKindsAreItsBase) {
    // A pair of least and most attack is one kind, so medal 1 has life and attack as its base and
    // the rest as random attributes. Medal 2 has a most attack but no least: that kind is skipped,
    // and defence moves up into the base.
    const TestRows<MedalDefManager, MedalDef> rows({{.m_id = 1,
                                                     .m_hp = 30,
                                                     .m_atk_min = 10,
                                                     .m_atk_max = 20,
                                                     .m_magic_atk_min = 5,
                                                     .m_magic_atk_max = 8,
                                                     .m_def = 4},
                                                    {.m_id = 2, .m_atk_max = 9, .m_def = 4}});
    Item medal;
    // One medal serves all three calls, so each must clear what the one before left behind. Id 3
    // has no row and has to give an empty text, not the attributes of medal 2.
    const auto text = [&medal](int32_t id) {
        medal.GetMedalAttribute(id);
        std::string text;
        for (const auto& [type, value] : medal.BaseAttribute())
            text += Format("{0}={1} ", static_cast<int32_t>(type), value);
        for (const Properity& each : medal.RandomAttribute()) text += Format("+{0}={1} ", each.id, each.value);
        return text;
    };
    EXPECT_EQ(text(1), "2=30 6=10 7=20 +8=5 +9=8 +12=4 ");
    EXPECT_EQ(text(2), "12=4 ");
    EXPECT_EQ(text(3), "");
}

TEST_F(ItemsTest, CellsNameItemsOrNothing) {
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

TEST_F(ItemsTest, TheBagFollowsTheServer) {
    heard.On<UIEventEnum::MainPlayerBagList, UIEventEnum::MainPlayerBagAdd, UIEventEnum::MainPlayerBagRemove,
             UIEventEnum::MainPlayerBagChange, UIEventEnum::WHouseBagList, UIEventEnum::NewMessageWithType,
             UIEventEnum::UpdateExpBtn, UIEventEnum::BLL_UI_UpdateQuickItemNumber>();
    // Two in one slot: the later one counts, and nothing behind it is lost.
    List(kBag, {Info(1, kSalve, 5, 4), Info(2, kSalve, 3), Info(3, kSalve, 5, 7), Info(4, kBook, 9)});
    EXPECT_EQ(heard.Take(), "MainPlayerBagList");
    EXPECT_EQ(Slots(), "5:3 3:2 9:4 ");
    EXPECT_EQ(Bag().GetPackageIDItemNum(kSalve), 8);

    // From 7 to 9 the player is told of the 2 he gained. The next change, down to 6, is a loss and
    // brings no message.
    Change(5, 9);
    EXPECT_EQ(heard.Take(),
              "NewMessageWithType(获得 [FFFFFF]止血草膏[-] ×2,1) BLL_UI_UpdateQuickItemNumber(50000000) "
              "MainPlayerBagChange");
    Change(5, 6);
    EXPECT_EQ(heard.Take(), "BLL_UI_UpdateQuickItemNumber(50000000) MainPlayerBagChange");
    // Container 6 reaches the same slot of the bag. The gain of 1 is counted, but no message is
    // shown, and the list event follows.
    Change(5, 7, 6);
    EXPECT_EQ(heard.Take(), "BLL_UI_UpdateQuickItemNumber(50000000) MainPlayerBagChange MainPlayerBagList");
    // Slot 4 is empty, so it brings no removal event and no count. Slot 5 is counted as a loss of
    // all 7 it held.
    Delete({5, 4});
    EXPECT_EQ(heard.Take(), "MainPlayerBagRemove(5) UpdateExpBtn BLL_UI_UpdateQuickItemNumber(50000000) UpdateExpBtn");
    // The lists that filled the bag are not in here: only later changes count as gained or lost.
    EXPECT_EQ(g_counted,
              (std::vector<std::pair<int32_t, int32_t>>{{kSalve, 2}, {kSalve, -3}, {kSalve, 1}, {kSalve, -7}}));

    // Slot numbers hold within one container. Filling and clearing warehouse slots raises none of
    // the bag events heard here and leaves the bag's slots as they were.
    List(kWarehouse, {Info(8, kSalve, 0, 5)});
    Add(Info(9, kSalve, 1), kWarehouse);
    Delete({0}, kWarehouse);
    EXPECT_EQ(heard.Take(), "WHouseBagList WHouseBagList");
    EXPECT_EQ(Bag().WarehouseItems().size(), 1u);
    EXPECT_EQ(Slots(), "3:2 9:4 ");

    // A full bag takes what the server puts into it.
    std::vector<item_info> full;
    // A hundred slots are more than the 40 cells the player has. The book then goes into slot 50,
    // which is taken, and both ways of looking up a slot must find it there.
    for (int32_t slot = 0; slot < 100; ++slot) full.push_back(Info(100 + slot, kSalve, slot));
    List(kBag, full);
    Add(Info(1, kBook, 50));
    EXPECT_EQ(Bag().GetItem(50)->ID(), 1);
    EXPECT_EQ(Bag().GetDicItem(50)->ID(), 1);
}

TEST_F(ItemsTest, WornPiecesAndTheBagChangePlaces) {
    List(kBag, {Info(1, kSword, 0), Info(2, kBetterSword, 4), Info(3, kRobe, 5)});
    // Kept to compare pointers later: the same object has to travel from the bag to the body and
    // back, not a copy of it.
    const std::shared_ptr<Item> sword = Bag().GetItem(0);
    heard.On<UIEventEnum::MainPlayerBagAdd, UIEventEnum::MainPlayerBagRemove, UIEventEnum::MainPlayerEquipChange,
             UIEventEnum::MainPlayerWeaponChange, UIEventEnum::MainPlayerClotheChange, UIEventEnum::RefreshPackage,
             UIEventEnum::NewMessage>();
    // The message names player 8, so neither bag nor body may change.
    Wear(true, EquipPart::Weapon, 0, 8);  // somebody else
    EXPECT_EQ(heard.Take(), "");
    Wear(true, EquipPart::Weapon, 0);
    EXPECT_EQ(heard.Take(), "MainPlayerBagRemove(0) MainPlayerEquipChange(5) MainPlayerWeaponChange RefreshPackage");
    EXPECT_EQ(Worn().GetEquipMentItemByID(1), sword);
    // The new sword leaves slot 4 before the old one is put there. In the other order the removal
    // would take away the piece just returned. The number in MainPlayerEquipChange is the part, 5
    // for the weapon.
    Wear(true, EquipPart::Weapon, 4);
    EXPECT_EQ(heard.Take(),
              "MainPlayerBagRemove(4) MainPlayerBagAdd MainPlayerEquipChange(5) MainPlayerWeaponChange RefreshPackage");
    EXPECT_EQ(Bag().GetItem(4), sword);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, kBetterSword);
    Wear(false, EquipPart::Weapon, 7);
    EXPECT_EQ(Bag().GetItem(7)->ID(), 2);
    EXPECT_EQ(Helpers::playerInfo().m_weaponConfigID, 0);
    // Drops the events of taking the weapon off, so that the next check sees only those of the
    // robe.
    heard.Take();

    // A mage's robe shows on no warrior, and a part that there is not is left alone.
    Wear(true, EquipPart::Clothe, 5);
    EXPECT_EQ(heard.Take(),
              "MainPlayerBagRemove(5) MainPlayerEquipChange(1) NewMessage(职业不符，无法使用) RefreshPackage");
    // Slot 4 holds the first sword, so there is something to put on and only the part can be the
    // reason that nothing happens.
    Wear(true, static_cast<EquipPart>(16), 4);
    EXPECT_EQ(heard.Take(), "");
    Wear(false, EquipPart::Clothe, 5);
    EXPECT_EQ(Helpers::playerInfo().m_modelName, "ZS01_LV01_NvBuYi");
}

TEST_F(ItemsTest, PairsAreFilledBeforeTheyAreReplaced) {
    const auto ringSide = [](int64_t change) {
        return Worn().GetEquipMent(static_cast<int32_t>(EquipSlot::Ring), change);
    };
    // These two are never put into the bag. They are only measured against the worn rings of 100
    // and 300.
    const Item better(Info(9, kRing, 0, 1, {{2, 200}})), equal(Info(9, kRing, 0, 1, {{2, 100}}));
    List(kBag, {Info(1, kRing, 0, 1, {{2, 100}}), Info(2, kRing, 1, 1, {{2, 300}})});
    EXPECT_EQ(ringSide(0), EquipPart::LeftRing);
    Wear(true, EquipPart::LeftRing, 0);
    EXPECT_EQ(ringSide(1), EquipPart::RightRing);
    // An equal ring is still an improvement while the right hand is empty. Once both are filled it
    // has to beat the weaker ring: 100 doesn't beat 100, but 200 does, though it is below 300.
    EXPECT_TRUE(Worn().GetFightUp(equal));
    Wear(true, EquipPart::RightRing, 1);
    // With both sides filled, 2, the id of the ring on the right, gives the right side, and 0
    // gives the left, where the weaker ring is.
    EXPECT_EQ(ringSide(2), EquipPart::RightRing);
    EXPECT_EQ(ringSide(0), EquipPart::LeftRing);
    EXPECT_FALSE(Worn().GetFightUp(equal));
    EXPECT_TRUE(Worn().GetFightUp(better));
    // A medal has one place, so no side is chosen. A kind without a place, such as 11, gives
    // Length, which stands for no part.
    EXPECT_EQ(Worn().GetEquipMent(static_cast<int32_t>(EquipSlot::Medal), 0), EquipPart::Medal);
    EXPECT_EQ(Worn().GetEquipMent(11, 0), EquipPart::Length);
}

TEST_F(ItemsTest, ABetterPieceIsOfferedAndPutOnWithOneTouch) {
    List(kBag, {Info(1, kSword, 0, 1, {{6, 2}, {7, 4}})});
    Wear(true, EquipPart::Weapon, 0);
    // Both pieces are worth wearing: this one beats the worn sword, and the bracer meets an empty
    // wrist. They are offered one at a time, the one that came first before the other.
    Add(Info(2, kBetterSword, 6, 1, {{6, 6}, {7, 10}}));
    Add(Info(3, kBracer, 8, 1, {{12, 1}}));
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UIEquipmentTips/Name"), "[09E127]寒溪刀[-]");
    // Sorted meanwhile: the piece is found by its id.
    List(kBag, {Info(3, kBracer, 0, 1, {{12, 1}}), Info(2, kBetterSword, 1, 1, {{6, 6}, {7, 10}})});
    client.Click("UIEquipmentTips/EquipButton");
    const auto request = client.Sent<c2gs_equip_item>();
    ASSERT_TRUE(request);
    // The sword was in slot 6 when it was offered and is in slot 1 now. A slot remembered from the
    // offer would put on the wrong piece or none.
    EXPECT_EQ(request->index(), 1);
    EXPECT_EQ(request->part(), static_cast<int32_t>(EquipPart::Weapon));
    EXPECT_EQ(client.Text("UIEquipmentTips/Name"), "[FFFFFF]铜扣护腕[-]");
    // The bracer on offer disappears before it is touched. The click must then send nothing and
    // close the tip, as nothing else is waiting.
    Delete({0});
    client.Click("UIEquipmentTips/EquipButton");
    EXPECT_FALSE(client.Sent<c2gs_equip_item>());
    EXPECT_FALSE(client.IsShown("UIEquipmentTips/Go"));
}

TEST_F(ItemsTest, OnlyWhatThePlayerAgreedToIsTakenApart) {
    const auto bracer = [](int32_t id, int32_t level, int32_t kind = 8, int32_t quality = 3) {
        return ItemDef{
            .m_id = id, .m_type = 3, .m_uselevel = level, .m_usesex = 2, .m_quality = quality, .m_equipment = kind};
    };
    const TestRows<ItemDefManager, ItemDef> rows({bracer(1, 30), bracer(2, 45), bracer(3, 30, 1), bracer(4, 30, 8, 6),
                                                  bracer(5, 60), bracer(6, 85), bracer(7, -1)});
    // Puts the piece into slot 9 and tells whether a request for exactly that slot went out. A
    // request that names more slots counts as no.
    const auto isTakenApart = [&](int32_t itemId, int32_t life) {
        Add(Info(50, itemId, 9, 1, {{2, life}}));
        const auto request = client.Sent<c2gs_equip_decompose>();
        return request && request->index_size() == 1 && request->index(0) == 9;
    };
    // Wears a piece of 1000 on both wrists and as weapon, so that those of 10 below are no
    // improvement and can't be spared for that reason. Item 1 stands in as the weapon to hold this
    // for item 3 too.
    for (const EquipPart part : {EquipPart::LeftBracelet, EquipPart::RightBracelet, EquipPart::Weapon}) {
        Add(Info(1, 1, 0, 1, {{2, 1000}}));
        Wear(true, part, 0);
    }
    // Worthless to the player, but no switch is on yet, so it is kept.
    EXPECT_FALSE(isTakenApart(1, 10));
    // The switches belong to an account, so one is chosen before the first is set.
    LocallySaveFile::instance().GetAcc("somebody");
    LocallySaveFile::instance().Set(&AccountData::m_b0to40Resolution, true);
    EXPECT_TRUE(isTakenApart(1, 10));
    EXPECT_FALSE(isTakenApart(2, 10));  // of another band
    EXPECT_FALSE(isTakenApart(3, 10));  // a weapon
    EXPECT_FALSE(isTakenApart(4, 10));  // too precious
    // With the other four switches on, level 45 falls into a band that is agreed to. Level 60 does
    // too, but the player is only 50 and may still grow into it.
    for (const auto band : {&AccountData::m_b50Resolution, &AccountData::m_b60Resolution, &AccountData::m_b70Resolution,
                            &AccountData::m_b80Resolution}) {
        LocallySaveFile::instance().Set(band, true);
    }
    EXPECT_TRUE(isTakenApart(2, 10));
    EXPECT_FALSE(isTakenApart(5, 10));  // of a level to come
    // At level 99 the piece of 85 is no longer one to come. What keeps it, and the one of level
    // -1, is that they lie outside the bands.
    gs2c_player_property grown;
    grown.set_player_id(7);
    grown.set_career(1);
    grown.set_level(99);
    client.Receive(grown);
    EXPECT_FALSE(isTakenApart(6, 10));  // there is no switch for these
    EXPECT_FALSE(isTakenApart(7, 10));
    UGuideData::instance().IsGuideIng = true;
    EXPECT_FALSE(isTakenApart(1, 2000));  // better than the worn one, though nobody offers it now
    // The flag sits in a singleton, so it is put back for the tests that run after this one.
    UGuideData::instance().IsGuideIng = false;
}

TEST_F(ItemsTest, ThereIsRoomForWhatStacksOrHasAFreeSlot) {
    // Items 1 and 4 stack up to 20, item 2 doesn't stack, and item 3 isn't put into the bag at
    // all.
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 1, .m_overlaycnt = 20, .m_put_in_bag = 1},
                                                  {.m_id = 2, .m_type = 3, .m_overlaycnt = 1, .m_put_in_bag = 1},
                                                  {.m_id = 3, .m_type = 8, .m_overlaycnt = 1},
                                                  {.m_id = 4, .m_type = 1, .m_overlaycnt = 20, .m_put_in_bag = 1}});
    // Slot 0 holds 15 of item 1 and slots 1 to 37 one piece each: 38 of the 40 cells are taken and
    // two are free.
    std::vector<item_info> items{Info(1, 1, 0, 15)};
    for (int32_t slot = 1; slot < 38; ++slot) items.push_back(Info(slot + 1, 2, slot));
    List(kBag, items);
    const auto isFull = [](const std::vector<std::pair<int32_t, int32_t>>& rewards) {
        Helpers::Amounts amounts;
        for (const auto& [id, number] : rewards)
            amounts.emplace_back(ItemDefManager::instance().GetDataByID(id), number);
        return Helpers::BagIsFull(amounts, false);
    };
    EXPECT_FALSE(Helpers::BagIsFull(2, false));
    EXPECT_TRUE(Helpers::BagIsFull(3, false));
    // Five more fill the stack to 20 and need no cell, which leaves two for the two pieces. A
    // sixth would open a new stack, and three cells are one too many.
    EXPECT_FALSE(isFull({{1, 5}, {2, 2}}));
    EXPECT_TRUE(isFull({{1, 6}, {2, 2}}));
    // The 500 of item 4 are counted as one cell whatever their number. Item 3 and the unknown 99
    // need none, so with one piece the two free cells are enough.
    EXPECT_FALSE(isFull({{4, 500}, {2, 1}, {3, 9}, {99, 9}}));
    EXPECT_TRUE(isFull({{4, 1}, {2, 2}}));
    // Takes the last two cells. Now item 1 fits only because its stack has room for 5 more, and
    // item 4 fails because it has no stack yet.
    Add(Info(90, 2, 38));
    Add(Info(91, 2, 39));
    EXPECT_TRUE(Helpers::CanItemPickUp(1));
    EXPECT_FALSE(Helpers::CanItemPickUp(2));
    EXPECT_TRUE(Helpers::CanItemPickUp(3));
    EXPECT_FALSE(Helpers::CanItemPickUp(4));

    // With true the player is told as well. The hint is read after half a second has passed.
    EXPECT_TRUE(Helpers::BagIsFull(1, true));
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "背包已满，可合成或分解装备腾出空间");
}

TEST_F(ItemsTest, TheForgesReminderKnowsWhatCanBeRaised) {
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1, .m_type = 3, .m_uselevel = 60, .m_quality = 4}, {.m_id = 5, .m_type = 1, .m_overlaycnt = 99}});
    // Prices the next step of a piece at strong level 4: 10 coins and 5 of item 5.
    const TestRows<Strength_costDefManager, Strength_costDef> costs(
        {{.m_iD = 4605, .m_coin = 10, .m_itemid = 5, .m_num = 5, .m_strong_limit = 12}});
    // Row 1 has a readable cost and a next star. Row 2 differs by the semicolon after its cost,
    // row 3 has no next star, and star 4 has no row, so only the first can rise.
    const TestRows<Equip_starDefManager, Equip_starDef> stars({{.m_id = 1, .m_cost_item = "5,3", .m_next_id = 2},
                                                               {.m_id = 2, .m_cost_item = "5,3;", .m_next_id = 3},
                                                               {.m_id = 3, .m_cost_item = "5,3"}});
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
    // Three free and three bound make six, more than the five needed, but neither kind is enough
    // alone. Five free ones in slot 1 then are.
    EXPECT_FALSE(worn.IsCanIncrease(false));  // free and bound ones don't go together
    Change(1, 5);
    EXPECT_TRUE(worn.IsCanIncrease(false));
    EXPECT_FALSE(worn.IsCanIncrease(true));
    // One coin short of the 10 is enough to say no, though the material is there.
    Helpers::playerData().m_bindCoin = 9;
    EXPECT_FALSE(worn.IsCanIncrease(false));

    for (const auto& [star, canRise] : {std::pair(1, true), {2, false}, {3, false}, {4, false}}) {
        worn.m_Item->SetEquipStart(star, 0);
        EXPECT_EQ(worn.IsCanStartUp(), canRise) << star;
    }
}

/*
 * Drives the client's bag with messages as the server would send them, and compares the events,
 * requests and answers that follow. The fixture records events as one text in the order they come,
 * so these cases fix the order of notifications as well as their content. Watches and reminders
 * aren't events, so small listeners here write them into the same text while a guard object is
 * alive. Other cases check queries on the bag, automatic decomposing, the pause while sorting, and
 * the reckoning of free cells.
 */
#include "features/guide/guide_data.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "game/local_save.h"
#include "game/red_dots.h"
#include "items/item_count_watch.h"
#include "items/item_requests.h"
#include "proto/forging.pb.h"
#include "proto/role.pb.h"
#include "support/items_fixture.h"

namespace {
constexpr int32_t kSalve = 50000000, kBook = 41000101;

// Puts the reminders and watches that are told of a change among the events.
HeardEvents* g_heard = nullptr;
// The watches last for the whole run, so they write through a pointer that is set only while this
// guard lives. Before and after that they keep silent.
struct HearWhomItConcerns {
    explicit HearWhomItConcerns(HeardEvents& heard) { g_heard = &heard; }
    ~HearWhomItConcerns() { g_heard = nullptr; }
};
// The place is a template argument because a watch takes a plain function, which couldn't remember
// it otherwise.
template <ItemCountWatch::Place Place>
void HearCount(int32_t, int32_t change) {
    // Indexed by the place, so the names must stand in the order of ItemCountWatch's values. A
    // loss brings its own minus, a gain needs the plus added: \"rings+2\", \"rings-3\".
    constexpr const char* kNames[] = {"tasks", "rings", "activities"};
    if (g_heard) g_heard->Add(kNames[Place] + Format("{0}{1}", change < 0 ? "" : "+", change));
}
const ItemCountWatch s_watches[] = {{ItemCountWatch::Tasks, HearCount<ItemCountWatch::Tasks>},
                                    {ItemCountWatch::SpecialRings, HearCount<ItemCountWatch::SpecialRings>},
                                    {ItemCountWatch::Activities, HearCount<ItemCountWatch::Activities>}};
// Writes down that it was asked to show, whether on or off, and under which kind.
struct HeardDot : Reminder {
    void Show(bool) override {
        if (g_heard) g_heard->Add("dot" + ToText(m_kind));
    }
};
}  // namespace

TEST_F(ItemsTest, TheBagFollowsTheServer) {
    heard.On<UIEventEnum::MainPlayerBagList, UIEventEnum::MainPlayerBagAdd, UIEventEnum::MainPlayerBagRemove,
             UIEventEnum::MainPlayerBagChange, UIEventEnum::WHouseBagList, UIEventEnum::NewMessageWithType,
             UIEventEnum::UpdateExpBtn, UIEventEnum::BLL_UI_UpdateQuickItemNumber>();
    // Two in one slot: the later one counts, and nothing behind it is lost.
    List(kBag, {Info(1, kSalve, 5, 4), Info(2, kSalve, 3), Info(3, kSalve, 5, 7), Info(4, kBook, 9)});
    // A whole list makes one event, however many things it holds.
    EXPECT_EQ(heard.Take(), "MainPlayerBagList");
    EXPECT_EQ(Slots(), "5:3 3:2 9:4 ");
    // 7 in slot 5 and 1 in slot 3; the 4 that were overwritten in slot 5 don't count.
    EXPECT_EQ(Bag().GetPackageIDItemNum(kSalve), 8);
    client.Receive(gs2c_bag_add_item());  // without an item
    EXPECT_EQ(heard.Take(), "");

    const HearWhomItConcerns hear(heard);
    const std::string changed = "BLL_UI_UpdateQuickItemNumber(50000000) ";
    // The request names the new total, and the watches get the difference: from 7 to 9 is +2. Only
    // such a gain is announced to the player.
    Change(5, 9);
    EXPECT_EQ(heard.Take(), "NewMessageWithType(获得 [FFFFFF]止血草膏[-] ×2,1) activities+2 " + changed +
                                "rings+2 tasks+2 MainPlayerBagChange");
    // From 9 to 6: a loss of 3, without a message.
    Change(5, 6);
    EXPECT_EQ(heard.Take(), "activities-3 " + changed + "rings-3 tasks-3 MainPlayerBagChange");
    // The 6 says that it came from the warehouse. The count rises by 1, but nothing is announced
    // as gained, and the list is refreshed as well.
    Change(5, 7, 6);
    EXPECT_EQ(heard.Take(), "activities+1 " + changed + "rings+1 tasks+1 MainPlayerBagChange MainPlayerBagList");
    // Slot 4 is empty and brings only its UpdateExpBtn; slot 5 takes all 7 with it. On removal the
    // watches are told in the reverse order.
    Delete({5, 4});
    EXPECT_EQ(heard.Take(),
              "MainPlayerBagRemove(5) UpdateExpBtn tasks-7 rings-7 activities-7 " + changed + "UpdateExpBtn");

    // Nobody counts what lies in the warehouse.
    List(kWarehouse, {Info(8, kSalve, 0, 5)});
    // Warehouse changes each refresh the list, so four of them make four equal events, and no
    // watch speaks.
    Add(Info(9, kSalve, 1), kWarehouse);
    Change(1, 3, kWarehouse);
    Delete({0}, kWarehouse);
    EXPECT_EQ(heard.Take(), "WHouseBagList WHouseBagList WHouseBagList WHouseBagList");
    EXPECT_EQ(Bag().GetWarehouseItem(1)->number(), 3);
    EXPECT_EQ(Bag().WarehouseItems().size(), 1u);
    EXPECT_EQ(Slots(), "3:2 9:4 ");

    // A full bag takes what the server puts into it.
    std::vector<item_info> full;
    // All hundred slots are taken, more than the bag has cells at first.
    for (int32_t slot = 0; slot < 100; ++slot) full.push_back(Info(100 + slot, kSalve, slot));
    List(kBag, full);
    Add(Info(1, kBook, 50));
    // The newcomer replaces what lay in slot 50, and both ways of asking must show it. As no slot
    // is empty here, the fiftieth place and slot 50 are the same.
    EXPECT_EQ(Bag().GetItem(50)->ID(), 1);
    EXPECT_EQ(Bag().GetDicItem(50)->ID(), 1);
}

TEST_F(ItemsTest, TheBagAnswersInItsOwnOrder) {
    const TestRows<ItemDefManager, ItemDef> rows(
        {{.m_id = 1,
          .m_type = 3,
          .m_usecareer = 2,
          .m_usesex = 2,
          .m_quality = 4,
          .m_equipment = 9,
          .m_leaguepoint_in = 5},
         {.m_id = 2, .m_type = 3, .m_usesex = 2, .m_quality = 5, .m_equipment = 9, .m_leaguepoint_in = 5},
         {.m_id = 3,
          .m_type = 3,
          .m_zhuanshengLv = 1,
          .m_usecareer = 1,
          .m_usesex = 2,
          .m_quality = 7,
          .m_leaguepoint_in = 5},
         {.m_id = 4,
          .m_type = 3,
          .m_uselevel = 60,
          .m_usecareer = 1,
          .m_usesex = 2,
          .m_quality = 4,
          .m_leaguepoint_in = 5},
         {.m_id = 5, .m_type = 9, .m_usecareer = 1, .m_quality = 1},
         {.m_id = 6, .m_type = 4, .m_detailtype = 1, .m_usecareer = 1, .m_usetype = 2, .m_quality = 1}});
    std::vector<item_info> items;
    // Ids rise while slots fall, 1 in slot 9 down to 7 in slot 3, so an answer in order of ids can
    // be told from one in order of slots.
    for (int32_t id = 1; id <= 7; ++id) items.push_back(Info(id, id, 10 - id));  // the last has no row
    items[1].set_strong_level(3);
    // Shares row 4 with the thing of id 4, but is bound and lies in another slot.
    items.push_back(Info(8, 4, 20));
    items.back().set_bind(1);
    List(kBag, items);
    // The ids have one digit each, so they can be joined without a separator.
    const auto ids = [](const ItemList& list) {
        std::string text;
        for (const auto& item : list) text += ToText(item->ID());
        return text;
    };
    const ItemManager& bag = Bag();
    constexpr ITEM_TYPE kEquip = ITEM_TYPE::EQUIP_ITEM;
    // The two types are those to leave out, not those to find: with types that nothing has,
    // everything comes, even the thing without a row.
    EXPECT_EQ(ids(bag.GetPackageTypeItem(static_cast<ITEM_TYPE>(100), static_cast<ITEM_TYPE>(101))), "12345678");
    // Without the equipment there remain the medal, the skill book and the thing without a row.
    EXPECT_EQ(ids(bag.GetPackageTypeItem(kEquip, ITEM_TYPE::GEM_ITEM)), "567");
    // The bound 8 isn't among them, although it has the same row as 4.
    EXPECT_EQ(ids(bag.GetPackageGreaterQualityItem(Item_Quality::Violet)), "3421");
    // Only 3 has an m_zhuanshengLv of 1 and isn't below it.
    EXPECT_EQ(ids(bag.GetPackageTypeItemLowThanZSLevel(kEquip, 1)), "1248");
    EXPECT_EQ(ids(bag.GetPackageTypeItemMoreThanZSLevel(kEquip, 1)), "");  // too precious
    // The level must be met exactly: 0 finds 2, while 60 finds 4 and 8 but not 2. The first piece
    // is of another career.
    EXPECT_EQ(ids(bag.GetPackageTypeEquip(kEquip, Career_Type::Warrior, Sex_Type::Male, 0)), "2");
    EXPECT_EQ(ids(bag.GetPackageTypeEquip(kEquip, Career_Type::Warrior, Sex_Type::Male, 60)), "48");
    EXPECT_EQ(ids(bag.GetPackageCareerSkillItem(1)), "6");
    // Both 1 and 2 are made for this place, but 1 is of another career.
    EXPECT_EQ(ids(bag.GetBagEquipMentCanEquip(EquipPart::RightRing)), "2");
    EXPECT_EQ(ids(bag.GetBagEquipMentCanEquip(EquipPart::Medal)), "5");
    EXPECT_EQ(bag.GetPackageIDItemNum(4), 2);
    // The second argument asks for the binding, and only one of the two is bound.
    EXPECT_EQ(bag.GetPackageIDItemNum(4, 1), 1);
    PlayerData& player = Helpers::playerData();
    player.m_bindCoin = 5;
    player.m_gold = 6;
    player.m_bindGold = 7;
    // Money is counted from the player's own sums, under two ids for the bound coins. Asked with a
    // binding, the same ids give 0.
    for (const auto& [money, amount] : {std::pair(80000001, 5), {80000004, 5}, {80000010, 6}, {80000011, 7}}) {
        EXPECT_EQ(bag.GetPackageIDItemNum(money), amount);
        EXPECT_EQ(bag.GetPackageIDItemNum(money, 0), 0);
    }
    // The number is a place in the list and not a slot: slot 8 is occupied, but eight things end
    // at place 7.
    EXPECT_EQ(bag.GetDicItem(8), nullptr);
    EXPECT_EQ(bag.GetDicItem(-1), nullptr);
}

TEST_F(ItemsTest, OtherWordsOfTheServerReachTheirPanels) {
    heard.On<UIEventEnum::LuckyTurntableDepotRefresh>();
    constexpr int32_t kTurntable = 4;
    Add(Info(0, kSalve, 3, 2), kTurntable);
    // The same messages as for the bag, but with container 4 they reach the turntable's depot. The
    // new number again is a total.
    Change(3, 5, kTurntable);
    EXPECT_EQ(LuckyTurntableManager::instance().depot().at(3)->number(), 5);
    // Two slots in one message make one refresh, with -1 instead of a slot.
    Delete({3, 4}, kTurntable);
    EXPECT_EQ(heard.Take(),
              "LuckyTurntableDepotRefresh(3) LuckyTurntableDepotRefresh(3) LuckyTurntableDepotRefresh(-1)");
    // None of this has touched the bag itself.
    EXPECT_EQ(Slots(), "");

    gs2c_open_bag opened;
    opened.set_add_grids(5);
    client.Receive(opened);
    // The message carries only what is added: 40 cells and 5 more.
    EXPECT_EQ(Bag().CurGridNum, 45);
    gs2c_item_info linked;
    *linked.mutable_item() = Info(9, kSalve, 0);
    client.Receive(linked);
    linked.set_ret_code(1);
    // The same item again, but with a return code other than 0 it leads to a hint instead of the
    // item's tip.
    client.Receive(linked);
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UIGoodsTips/motherGoodsTip/Name"), "[FFFFFF]止血草膏[-]");
    EXPECT_EQ(client.Text("UICommonHint/Text"), Helpers::Language(760033));
}

TEST_F(ItemsTest, ANewItemTellsWhomItConcerns) {
    // The row of a thing, then what is heard when it is new in the bag, and when its stack grows.
    // Each text ends in a space, as it is put straight before the next word. The second and third
    // rows differ only in career: a piece for another one stirs no reminder.
    const struct {
        ItemDef def;
        const char* come;
        const char* grown;
    } cases[] = {
        {{.m_type = 1, .m_usetype = 20}, "TurnIntoGoldUpdataItem dot56 dot21 ", "dot56 dot21 "},
        {{.m_type = 3, .m_usecareer = 1}, "dot23 dot21 ", ""},
        {{.m_type = 3, .m_usecareer = 2}, "", ""},
        {{.m_type = 4, .m_detailtype = 12}, "dot90 dot87 ", "dot90 dot87 "},
        {{.m_type = 4, .m_detailtype = 25, .m_usetype = 37},
         "WingReminder Refresh_Wing CimeliaChangeNum ",
         "WingReminder Refresh_Wing "},
        {{.m_type = 4, .m_detailtype = 26}, "dot24 dot21 ", "dot24 dot21 "},
        {{.m_type = 4, .m_detailtype = 1, .m_usecareer = 2}, "Refresh_Skill dot25 ", ""},
        {{.m_type = 12}, "dot79 dot78 ", ""},
        {{.m_type = 13}, "dot58 dot57 dot59 dot57 dot60 dot57 dot61 ", ""},
        {{.m_type = 14}, "dot87 ", ""},
        {{.m_type = 5, .m_usecareer = 1, .m_usetype = 30}, "Refresh_Skill dot25 ", ""},
    };
    std::vector<ItemDef> defs;
    for (const auto& each : cases) {
        defs.push_back(each.def);
        // Rows are numbered from 1 in the order of the cases, so the counter below is the row, the
        // thing's id and its slot at once.
        defs.back().m_id = static_cast<int32_t>(defs.size());
    }
    const TestRows<ItemDefManager, ItemDef> rows(defs);
    // One listener for every kind up to 94, so that a reminder that shouldn't be stirred is heard
    // too.
    for (int32_t dot = 1; dot <= 94; ++dot) {
        SceneObject::Create("dot")->Add<HeardDot>()->SetKind(static_cast<XRedDotEnum>(dot));
    }
    heard.On<UIEventEnum::TurnIntoGoldUpdataItem, UIEventEnum::WingReminder, UIEventEnum::Refresh_Wing,
             UIEventEnum::CimeliaChangeNum, UIEventEnum::Refresh_Skill>();
    const HearWhomItConcerns hear(heard);
    int32_t id = 0;
    for (const auto& each : cases) {
        ++id;
        Add(Info(id, id, id));
        // A new thing is told to tasks first and to the activities last; a grown one goes the
        // other way round.
        EXPECT_EQ(heard.Take(), Format("tasks+1 {0}rings+1 activities+1", each.come)) << id;
        Change(id, 3);
        // From 1 to 3 is +2. Only the beginning is compared; what follows the tasks is left open.
        EXPECT_TRUE(heard.Take().starts_with(Format("activities+2 {0}rings+2 tasks+2", each.grown))) << id;
    }
}

TEST_F(ItemsTest, OnlyWhatThePlayerAgreedToIsTakenApart) {
    const auto bracer = [](int32_t id, int32_t level, int32_t kind = 8, int32_t quality = 3) {
        return ItemDef{
            .m_id = id, .m_type = 3, .m_uselevel = level, .m_usesex = 2, .m_quality = quality, .m_equipment = kind};
    };
    const TestRows<ItemDefManager, ItemDef> rows({bracer(1, 30), bracer(2, 45), bracer(3, 30, 1), bracer(4, 30, 8, 6),
                                                  bracer(5, 60), bracer(6, 85), bracer(7, -1)});
    // Puts a piece into slot 9 and tells whether exactly this slot was asked to be taken apart.
    // The answer is sent in any case, so that each trial begins with none outstanding.
    const auto isTakenApart = [&](int32_t itemId, int32_t life) {
        Add(Info(50, itemId, 9, 1, {{2, life}}));
        const auto request = client.Sent<c2gs_equip_decompose>();
        client.Receive(gs2c_equip_decompose());
        return request && request->index_size() == 1 && request->index(0) == 9;
    };
    // Both wrists and the weapon get pieces with 1000 life, so that those with 10 below are worse
    // than what is worn, on either side.
    for (const EquipPart part : {EquipPart::LeftBracelet, EquipPart::RightBracelet, EquipPart::Weapon}) {
        Add(Info(1, 1, 0, 1, {{2, 1000}}));
        Wear(true, part, 0);
    }
    // The same piece as three lines further on; only the switch for its levels is still off.
    EXPECT_FALSE(isTakenApart(1, 10));
    LocallySaveFile::instance().GetAcc("somebody");
    LocallySaveFile::instance().Set(&AccountData::m_b0to40Resolution, true);
    EXPECT_TRUE(isTakenApart(1, 10));
    constexpr int32_t kFromWarehouse = 6;
    // Neither a piece fetched from the warehouse nor a strengthened one may go, though both are as
    // weak as the one before. One check covers the two.
    Add(Info(51, 1, 10, 1, {{2, 10}}), kFromWarehouse);
    item_info raised = Info(52, 1, 11, 1, {{2, 10}});
    raised.set_strong_level(3);
    Add(raised);
    EXPECT_FALSE(client.Sent<c2gs_equip_decompose>());
    EXPECT_FALSE(isTakenApart(2, 10));  // of another band
    EXPECT_FALSE(isTakenApart(3, 10));  // a weapon
    EXPECT_FALSE(isTakenApart(4, 10));  // too precious
    // With the other switches on, the piece of level 45 goes, so it was only its band that held it
    // back.
    for (const auto band : {&AccountData::m_b50Resolution, &AccountData::m_b60Resolution, &AccountData::m_b70Resolution,
                            &AccountData::m_b80Resolution}) {
        LocallySaveFile::instance().Set(band, true);
    }
    EXPECT_TRUE(isTakenApart(2, 10));
    EXPECT_FALSE(isTakenApart(5, 10));  // of a level to come
    // The level is raised so that it can't be what spares the next two pieces; their own levels,
    // 85 and -1, lie outside the bands.
    gs2c_player_property grown;
    grown.set_player_id(7);
    grown.set_career(1);
    grown.set_level(99);
    client.Receive(grown);
    EXPECT_FALSE(isTakenApart(6, 10));  // there is no switch for these
    EXPECT_FALSE(isTakenApart(7, 10));
    UGuideData::instance().IsGuideIng = true;
    // 2000 life against the 1000 that are worn.
    EXPECT_FALSE(isTakenApart(1, 2000));  // better than the worn one, though nobody offers it now
    UGuideData::instance().IsGuideIng = false;
}

// What was asked by the former order would hit another thing.
TEST_F(ItemsTest, NobodyNamesACellWhileTheBagIsBeingSorted) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 1},
                                                  {.m_id = 2,
                                                   .m_type = 3,
                                                   .m_uselevel = 30,
                                                   .m_usecareer = 2,
                                                   .m_usesex = 2,
                                                   .m_quality = 3,
                                                   .m_equipment = 8}});
    LocallySaveFile::instance().GetAcc("somebody");
    LocallySaveFile::instance().Set(&AccountData::m_b0to40Resolution, true);
    List(kBag, {Info(1, 1, 4)});
    ItemRequests::Sort(kBag);
    ItemRequests::Sell(4, 1);
    // This piece would be asked for at once if the bag weren't being sorted.
    Add(Info(2, 2, 5));  // to be taken apart
    EXPECT_FALSE(client.Sent<c2gs_bag_sell_items>());
    EXPECT_FALSE(client.Sent<c2gs_equip_decompose>());
    // The new list ends the sorting. The waiting piece has moved from slot 5 to slot 0, and the
    // request must name the slot it has now.
    List(kBag, {Info(2, 2, 0), Info(1, 1, 1)});
    const auto loot = client.Sent<c2gs_equip_decompose>();
    ASSERT_TRUE(loot);
    EXPECT_EQ(loot->index(0), 0);
    ItemRequests::Sell(1, 1);
    EXPECT_TRUE(client.Sent<c2gs_bag_sell_items>());

    ItemRequests::Sort(kBag);
    Add(Info(3, 2, 6));
    // Without an answer the pause runs out by itself, so a lost reply doesn't block the bag for
    // good. The thing added below isn't equipment; the request is for the piece that came during
    // the sorting.
    client.Advance(6);  // nobody answers
    client.Receive(gs2c_servertime());
    Add(Info(4, 1, 7));
    EXPECT_TRUE(client.Sent<c2gs_equip_decompose>());
}

TEST_F(ItemsTest, ThereIsRoomForWhatStacksOrHasAFreeSlot) {
    const TestRows<ItemDefManager, ItemDef> rows({{.m_id = 1, .m_type = 1, .m_overlaycnt = 20, .m_put_in_bag = 1},
                                                  {.m_id = 2, .m_type = 3, .m_overlaycnt = 1, .m_put_in_bag = 1},
                                                  {.m_id = 3, .m_type = 8, .m_overlaycnt = 1},
                                                  {.m_id = 4, .m_type = 1, .m_overlaycnt = 20, .m_put_in_bag = 1}});
    // 15 of a stack of 20 in slot 0 and pieces in slots 1 to 37: 38 of 40 cells are taken, 2 are
    // free.
    std::vector<item_info> items{Info(1, 1, 0, 15)};
    for (int32_t slot = 1; slot < 38; ++slot) items.push_back(Info(slot + 1, 2, slot));
    List(kBag, items);
    // Id 99 has no row, so a null goes into the list together with its number.
    const auto isFull = [](const std::vector<std::pair<int32_t, int32_t>>& rewards) {
        Helpers::Amounts amounts;
        for (const auto& [id, number] : rewards)
            amounts.emplace_back(ItemDefManager::instance().GetDataByID(id), number);
        return Helpers::BagIsFull(amounts, false);
    };
    EXPECT_FALSE(Helpers::BagIsFull(2, false));
    EXPECT_TRUE(Helpers::BagIsFull(3, false));
    // 15 + 5 = 20 just fills the stack, and the two pieces take the two free cells. One more would
    // begin a new stack and need a third cell.
    EXPECT_FALSE(isFull({{1, 5}, {2, 2}}));
    EXPECT_TRUE(isFull({{1, 6}, {2, 2}}));
    // The 500 count as one cell whatever their number, the piece as another. What isn't put into
    // the bag needs none, nor does the id without a row.
    EXPECT_FALSE(isFull({{4, 500}, {2, 1}, {3, 9}, {99, 9}}));
    EXPECT_TRUE(isFull({{4, 1}, {2, 2}}));
    // Now all 40 cells are taken, and only the open stack of 15 has room left.
    Add(Info(90, 2, 38));
    Add(Info(91, 2, 39));
    EXPECT_TRUE(Helpers::CanItemPickUp(1));
    EXPECT_FALSE(Helpers::CanItemPickUp(2));
    // Its row doesn't have m_put_in_bag, so a full bag is no hindrance.
    EXPECT_TRUE(Helpers::CanItemPickUp(3));
    EXPECT_FALSE(Helpers::CanItemPickUp(4));

    // The second argument lets the player be told; the calls above pass false and only ask.
    EXPECT_TRUE(Helpers::BagIsFull(1, true));
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "背包已满，可合成或分解装备腾出空间");
}

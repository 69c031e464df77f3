/*
 * Checks how table files become records, how cells become lists, and how the managers answer
 * look-ups and report broken data. Tests of single cells call a record's OnLoaded directly through
 * Loaded, while the others fill a manager with rows and query it. TablesTest and NewErrors work
 * together on the shared error log: the fixture switches it on and empties it, and each later
 * NewErrors call returns what came after the one before. The managers are shared instances too, so
 * a test sets up the rows it relies on.
 */
#include <gmock/gmock.h>

#include "config/activity_tables.h"
#include "config/appearance_tables.h"
#include "config/attributes.h"
#include "config/boss_tables.h"
#include "config/cells.h"
#include "config/configure.h"
#include "config/fabao_tables.h"
#include "config/forging_tables.h"
#include "config/gem_tables.h"
#include "config/item_tables.h"
#include "config/language.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "config/task_tables.h"
#include "framework/core/debug_helper.h"
#include "support/sample_world.h"
#include "support/test_client.h"

using namespace std::string_literals;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using Ints = std::vector<int32_t>;

namespace {

// Runs a record's own reading of its cells.
template <class Def>
Def Loaded(Def def) {
    // Works on its own copy and on no table, so a test can fill just the columns it is about.
    def.OnLoaded();
    return def;
}

// What was logged about the tables since the last call.
std::vector<std::string> NewErrors() {
    // The log keeps its old lines, so a mark is written after each reading. Meeting a mark throws
    // away the lines gathered so far, which leaves those after the last mark.
    static constexpr const char* kMark = "(read)";
    std::vector<std::string> texts;
    for (const auto& line : DebugHelper::Kept(DebugTypeEnum::ResourseLog)) {
        if (line.text == kMark)
            texts.clear();
        else
            texts.push_back(line.text);
    }
    // Written after the loop, so this call's lines are not returned again by the next one.
    DebugHelper::LogError(DebugTypeEnum::ResourseLog, kMark);
    return texts;
}

// Gives a test a client to run frames with and an error log that starts empty.
class TablesTest : public testing::Test {
protected:
    TablesTest() {
        DebugHelper::SetError(true);
        DebugHelper::SetShowInWindow(true);
        // Drops what earlier tests logged. m_client is built before this body runs, so lines from
        // its construction are dropped as well.
        NewErrors();
    }
    ~TablesTest() override {
        DebugHelper::SetError(false);
        DebugHelper::SetShowInWindow(false);
    }
    TestClient m_client;
};

}  // namespace

TEST_F(TablesTest, LoadWhileFramesRunAndMissingOnesHoldNothingUp) {
    // Empties the tables first; otherwise rows left from before would hide that nothing has been
    // read until frames run.
    for (ResourceBinaryFile* table : Configure::Tables()) table->Clear();
    SteamResourceCreater::m_allNumber = 0;
    Configure::LoadConfigure();
    // All requests are still waiting here, so the item below is not found yet.
    EXPECT_EQ(SteamResourceCreater::m_workingNumber, 147);
    EXPECT_EQ(ItemDefManager::instance().GetDataByID(80000001), nullptr);
    EXPECT_FLOAT_EQ(Configure::Progress(), 0.1f);
    // A few frames finish every request: the waiting count falls to 0 and the progress goes from
    // 0.1 to 0.4.
    m_client.Advance(3);
    EXPECT_EQ(SteamResourceCreater::m_workingNumber, 0);
    EXPECT_EQ(SteamResourceCreater::m_allNumber, 147);
    EXPECT_FLOAT_EQ(Configure::Progress(), 0.4f);
    ASSERT_TRUE(ItemDefManager::instance().GetDataByID(80000001));
    EXPECT_EQ(ItemDefManager::instance().GetDataByID(0), nullptr);
    EXPECT_THAT(NewErrors(), IsEmpty());

    // A file that does not exist must also leave the waiting count, or loading would never come to
    // its end. The log was read just before, so a line about this file does not disturb that
    // check.
    LoadResource<SteamResourceCreater>("NoSuchDef", Callback<void(std::string_view)>());
    m_client.Advance(1);
    EXPECT_EQ(SteamResourceCreater::m_workingNumber, 0);
}

TEST_F(TablesTest, RecordFilesAreReadAsTheyAreLaidOut) {
    auto& table = MusicDefManager::instance();
    const TestRows<MusicDefManager, MusicDef> restored({});
    // A record is a four-byte id, lowest byte first, then the length of the name and its bytes.
    // The length uses seven bits of each byte, and the top bit says that another follows: 0xc8
    // gives 72 and 0x01 adds 128, together 200. 127 is the longest that fits in one byte. The s
    // suffix keeps the zero bytes, which would end a plain literal.
    const std::string first = "\x05\0\0\0\x00"s, second = "\xff\xff\xff\xff\xc8\x01"s + std::string(200, 'x'),
                      third = "\x01\0\0\0\x7f"s + std::string(127, 'y');
    table.Load(first + second + third);
    ASSERT_EQ(table.data().size(), 3u);
    EXPECT_EQ(table.data()[0].m_id, 5);  // in the order of the file
    EXPECT_EQ(table.GetDataByID(5)->m_name, "");
    // Four bytes of 0xff are the id -1, so ids are read as signed numbers.
    EXPECT_EQ(table.GetDataByID(-1)->m_name, std::string(200, 'x'));
    EXPECT_EQ(table.GetDataByID(1)->m_name, std::string(127, 'y'));

    // Broken ones: the others stay, and one line says what and where.
    struct {
        std::string bytes;
        std::size_t count;
        std::string text;
    } cases[] = {
        {"", 0, ""},
        {first + second.substr(0, 3), 1,
         "MusicDef: record 2, column m_id: the file ends too early; the records before it stay"},
        {first + second.substr(0, 50), 1,
         "MusicDef: record 2, column m_name: the file ends too early; the records before it stay"},
        {first + "\x06\0\0\0\xff\xff\xff\xff\x7f"s, 1,
         "MusicDef: record 2, column m_name: the file ends too early; the records before it stay"},
        {first + "\x06\0\0\0\xff\xff\xff\xff\xff\x01"s, 1,
         "MusicDef: record 2, column m_name: the file ends too early; the records before it stay"},
        {first + first + third, 2, "MusicDef: record 2, column m_id: 5 is there already; the first stays"},
    };
    // The cuts fall within the id, within the name, and right after a length of one byte (127) and
    // of two (127 + 128 = 255). A repeated id is different: only that record is skipped, and the
    // third is still read, which makes two.
    for (const auto& [bytes, count, text] : cases) {
        // Each Load replaces the rows of the one before; otherwise the id 5 in `first` would count
        // as a duplicate in every case.
        table.Load(bytes);
        EXPECT_EQ(table.data().size(), count) << text;
        // Joining with "|" also proves that there is one line at most. The first round covers the
        // good load above too, as its lines have not been read yet.
        EXPECT_EQ(Join(NewErrors(), "|"), text);
    }
}

TEST_F(TablesTest, WideNumbersKeepAllTheirBits) {
    // The second id is what the first becomes when cut to 32 bits: 5000000001 - 4294967296 =
    // 705032705. A key that lost its upper bits would confuse the two rows.
    const TestRows<Equip_starDefManager, Equip_starDef> stars(
        {{.m_id = 5'000'000'001, .m_star = 3}, {.m_id = 705'032'705}});
    EXPECT_EQ(Need(Equip_starDefManager::instance().GetDataByID(5'000'000'001)).m_star, 3);
    const TestRows<PlayerExpDefManager, PlayerExpDef> levels({{.m_id = 80, .m_exp = 5'000'000'000}});
    EXPECT_EQ(PlayerExpDefManager::instance().GetDataByID(80)->m_exp, 5'000'000'000);
}

TEST(Cells, ListsMadeOfThem) {
    const auto npc = Loaded(NpcDef{.m_function = "25,3", .m_des = "1001,10"});
    EXPECT_EQ(npc.m_customProp, 25);
    EXPECT_THAT(npc.mapData, ElementsAre(1001, 10, 0, 0));
    EXPECT_EQ(Loaded(Daily_taskDef{.m_task_refresh_pay = "4"}).mrefreshCostType, 4);
    EXPECT_EQ(Loaded(People_bossDef{.m_copy_info = "301;12;1005"}).m_mapID, 1005);
    // Two pieces are too few, so even the dungeon id that is there is not taken.
    EXPECT_EQ(Loaded(People_bossDef{.m_copy_info = "301;12"}).m_copyID, 0);
    // The readers treat a bad piece differently: ShowType drops the empty one, Attr keeps its
    // place with a 0, and DaysNum leaves out both the empty one and "x".
    EXPECT_THAT(Loaded(ItemDef{.m_btnShowType = "2,,8,"}).m_ex.ShowType, ElementsAre("2", "8"));
    EXPECT_THAT(Loaded(EquipattributeDef{.m_type = "3;;7;"}).m_ex.Attr, ElementsAre(3, 0, 7));
    EXPECT_THAT(Loaded(ActivityDef{.m_days = "1;3;;x;7"}).DaysNum, ElementsAre(1, 3, 7));

    const auto gold = Loaded(TurnintogoldDef{.m_cost = "5,2;6;7,1"});
    // The group "6" has no second number and leaves a 0, so the costs after it keep their
    // positions.
    EXPECT_THAT(gold.mCostItemID, ElementsAre(5, 0, 7));
    const auto consolidate = Loaded(ConsolidateDef{.m_strength_item = "5", .m_value = "6,10;x,3;7;6,20"});
    // "x,3" and "7" are passed over, and of the two values for attribute 6 the later one, 20,
    // stays.
    EXPECT_THAT(consolidate.mDicAttributeValueDic, ElementsAre(Pair(Attribute_Type::Min_PhyAttack, 20)));
    EXPECT_EQ(consolidate.mStrengthItemID, 0);
    const auto compose = Loaded(Equip_composeDef{.m_condition = "2,3,4",
                                                 .m_exclude_equipment = "7;;x;8",
                                                 .m_consume = "9,1,0;3,500;10,2,1",
                                                 .m_warrior_award = "11,1,0,2",
                                                 .m_visible = "0,1;2,80"});
    EXPECT_EQ(compose.mConditionType, ComposeConditionType::ZSLevel);
    EXPECT_THAT(compose.excludeEquipmentArror, ElementsAre(7, 8));
    // Of the groups with three numbers the last gives the item, 10 and not 9; the group with two,
    // "3,500", gives the currency and its amount.
    EXPECT_EQ(compose.mConsumeItemID, 10);
    EXPECT_EQ(compose.mCurrencyNum, 500);
    // The fourth number of the award is the sex, here 2 for both.
    EXPECT_EQ(compose.mZSSex, 2);
    EXPECT_THAT(compose.mvisibleList, ElementsAre(Ints{0, 1}, Ints{2, 80}));

    EXPECT_EQ(Loaded(FaBao_targetDef{.m_activation_conditions = "3"}).mConditionCount, 0);
    // A lone "5" is no pair and leaves the id at 0, whereas HonourDef below takes it as the id.
    EXPECT_EQ(Loaded(FashionableDef{.m_consume = "5"}).m_consumeID, 0);
    EXPECT_EQ(Loaded(HonourDef{.m_costitem = "5"}).m_costitemID, 5);
    // The pairs are laid out one after the other in eight places, and those left over stay 0.
    EXPECT_THAT(Loaded(WingDef{.m_showList = "1,1;2,70001"}).showListData, ElementsAre(1, 1, 2, 70001, 0, 0, 0, 0));
    EXPECT_THAT(Loaded(TitleDef{.m_icon = "chenghao,1"}).m_extra->SpriteList, ElementsAre(Pair(1, "chenghao")));

    std::vector<std::array<int32_t, 4>> skills;
    for (const auto& skill : Loaded(DefaultSkillDef{.m_actively = "101;205"}).m_ex.DefaultSkillExList) {
        skills.push_back({skill.selfType, skill.skillID, skill.skillType, skill.skillIndex});
    }
    using Skill = std::array<int32_t, 4>;
    // The number of a skill holds its type in the hundreds and its index in the rest: 205 is type
    // 2, index 5. The last entry, with selfType 1 and no skill, is there although m_actively names
    // only two.
    EXPECT_THAT(skills, ElementsAre(Skill{0, 101, 1, 1}, Skill{0, 205, 2, 5}, Skill{1, 0, 0, 0}));
}

TEST(Cells, KeysOfSeveralNumbers) {
    EXPECT_EQ(JoinedKey({4, 60, 5}), 4605);
    EXPECT_EQ(JoinedKey({{5, 2}, {0, 2}, {1, 2}}), 50001);
    // 1, 005 and 00 are written one after the other; without the padding the key would be 150.
    EXPECT_EQ(JoinedKey({1, {5, 3}, {0, 2}}), 100500);
    // Fourteen digits do not fit into a key, so the result is 0.
    EXPECT_EQ(JoinedKey({1'000'000, 1'000'000}), 0);
}

TEST(Cells, ItemsForOneSexOrBoth) {
    const std::string cell = "1,5,1;2,1,0,0;3,1,0,1;4,1,1,2;5,1,1,-1;6,2;;";
    // Item 2 is for sex 0 and is left out. Items 4 and 5 are for both, written as 2 and as -1, and
    // item 1 names no sex. "6,2" has fewer than the three numbers asked for by default.
    EXPECT_THAT(Cells::Items(cell, 1),
                ElementsAre(ItemStack{1, 5, true}, ItemStack{3, 1}, ItemStack{4, 1, true}, ItemStack{5, 1, true}));
    // Asking for four numbers also drops item 1, which suits either sex but does not say so.
    EXPECT_THAT(Cells::Items(cell, 0, 4), ElementsAre(ItemStack{2, 1}, ItemStack{4, 1, true}, ItemStack{5, 1, true}));
    EXPECT_THAT(Cells::Items("", 0), IsEmpty());
}

TEST_F(TablesTest, ABrokenCellCostsItsListAndNotTheTable) {
    const TestRows<Strength_costDefManager, Strength_costDef> costs(
        {{.m_iD = 4605, .m_value = "6,10;6,20"}, {.m_iD = 4606, .m_value = "6"}, {.m_iD = 4607, .m_value = "7,1"}});
    const auto& table = Strength_costDefManager::instance();
    // Here the first value of a repeated attribute stays, 10 and not 20, the reverse of
    // ConsolidateDef above.
    EXPECT_THAT(table.GetExtDataByID(4605)->Values, ElementsAre(Pair(Attribute_Type::Min_PhyAttack, 10)));
    EXPECT_TRUE(table.GetDataByID(4606));
    // The record itself can still be found, but its list is missing, so a caller has to check this
    // pointer even when GetDataByID succeeds.
    EXPECT_EQ(table.GetExtDataByID(4606), nullptr);
    EXPECT_TRUE(table.GetExtDataByID(4607));
    EXPECT_THAT(NewErrors(), ElementsAre("Strength_costDef: record 2, column m_value: \"6\" cannot be read"));

    const TestRows<SkillDefManager, SkillDef> skills(
        {{.m_id = 1, .m_musicID = "0,7;2,8"}, {.m_id = 2, .m_musicID = "0"}, {.m_id = 3}});
    EXPECT_THAT(SkillDefManager::instance().GetExtraDataByID(1)->SoundList, ElementsAre(Pair(0, 7), Pair(2, 8)));
    // "0" lacks its second number and costs the record its extra data; a record without sounds has
    // extra data with an empty list.
    EXPECT_EQ(SkillDefManager::instance().GetExtraDataByID(2), nullptr);
    EXPECT_THAT(SkillDefManager::instance().GetExtraDataByID(3)->SoundList, IsEmpty());
}

TEST_F(TablesTest, LookUpsBesideTheKey) {
    const TestRows<NpcDefManager, NpcDef> npcs({{.m_id = 9, .m_function = "3"}, {.m_id = 4, .m_function = "3,1"}});
    // Both rows start with function 3; the answer is the earlier row, not the lower id.
    EXPECT_EQ(NpcDefManager::instance().getNpcByFunc(3), 9);
    EXPECT_EQ(NpcDefManager::instance().getNpcByFunc(4), 0);

    const TestRows<MonsterPropertyDefManager, MonsterPropertyDef> monsters(
        {{.m_id = 30, .m_species_type = 7}, {.m_id = 10, .m_species_type = 7}, {.m_id = 20, .m_species_type = 6}});
    Ints ids;
    for (const auto* def : *MonsterPropertyDefManager::instance().GetDataBySpeciesType(7)) ids.push_back(def->m_id);
    // The monsters come in the order of their rows, not sorted by id.
    EXPECT_THAT(ids, ElementsAre(30, 10));
    // A type without monsters gives nullptr and not an empty list, so the result must be checked
    // before it is walked through.
    EXPECT_EQ(MonsterPropertyDefManager::instance().GetDataBySpeciesType(8), nullptr);

    const TestRows<XianQiaoDefManager, XianQiaoDef> holes(
        {{.m_id = 1001, .m_type = 1, .m_unlock = 2}, {.m_id = 1101, .m_type = 1}, {.m_id = 2305, .m_type = 2}});
    const auto& soul = XianQiaoDefManager::instance();
    // Counts the different types, 1 and 2, and not the three rows.
    EXPECT_EQ(soul.GetGemStoneCount(), 2);
    EXPECT_EQ(soul.GetStartDefByIndex(1)->m_id, 1001);
    // The third argument goes before the second, which takes two digits: 2, 3 and 05 make 2305.
    EXPECT_EQ(soul.GetDataByID(2, 5, 3)->m_id, 2305);
    EXPECT_EQ(soul.GetUnlockZSLevelByIndex(1), 2);
    EXPECT_EQ(soul.GetUnlockZSLevelByIndex(3), 0);

    const TestRows<LuckdrawshowDefManager, LuckdrawshowDef> draws(
        {{.m_id = 1, .m_maxlevle = 60, .m_usecareer = 2, .m_usesex = 1, .m_content = "5,6", .m_content1 = "7"},
         {.m_id = 2, .m_maxlevle = 60, .m_usecareer = 2, .m_usesex = 1, .m_content = "8", .m_content1 = "9"},
         {.m_id = 3, .m_maxlevle = 90, .m_usecareer = 2, .m_usesex = 1, .m_content = "8", .m_content1 = ""}});
    // The key is the career followed by the sex in two digits: career 2 and sex 1 make 201. Of the
    // two rows for level 60 the first stays, and the row for level 90 is in neither list.
    const auto* shown = LuckdrawshowDefManager::instance().GetExDataByID(201);
    ASSERT_TRUE(shown);
    EXPECT_THAT(shown->showData, ElementsAre(Pair(60, Ints{5, 6})));
    EXPECT_THAT(shown->CenterShowData, ElementsAre(Pair(60, Ints{7})));

    const TestRows<RoleCreateNameDefManager, RoleCreateNameDef> names({{1, "李", "云", "月"}, {2, "王", "", "雪"}});
    EXPECT_EQ(RoleCreateNameDefManager::instance().SurnameCount(), 2);
    // Each column is counted by itself, so two rows can give two surnames and one male name.
    EXPECT_EQ(RoleCreateNameDefManager::instance().MaleNameCount(), 1);
}

TEST_F(TablesTest, TheServerFillsActivitiesInPlace) {
    auto& table = ActivityDefManager::instance();
    const TestRows<ActivityDefManager, ActivityDef> restored({});
    // Edit makes the record when the id is new and hands out a reference that callers may keep.
    ActivityDef& made = table.Edit(7);
    made.SetDay("1;2");
    // A hundred more records would move the first one if they were stored in a single growing
    // block; the reference must outlast them.
    for (int32_t id = 100; id < 200; ++id) table.Edit(id);
    EXPECT_EQ(&table.Edit(7), &made);
    EXPECT_EQ(table.GetDataByID(7), &made);
    EXPECT_EQ(table.data()[0].m_iD, 7);
    EXPECT_THAT(made.DaysNum, ElementsAre(1, 2));
}

TEST(Attributes, AddUpByColumnAndCareer) {
    const MedalDef medal{.m_hp = 5, .m_atk_min = 1, .m_atk_max = 2, .m_magic_atk_min = 3, .m_cost_coin = 9};
    // The order counts as well as the values. Columns left at 0 add nothing, and m_cost_coin is a
    // price and no attribute.
    EXPECT_THAT(AttributesOf(medal),
                ElementsAre(Pair(Attribute_Type::Max_HP, 5), Pair(Attribute_Type::Min_PhyAttack, 1),
                            Pair(Attribute_Type::Max_PhyAttack, 2), Pair(Attribute_Type::Min_MagAttack, 3)));
    const FaBao_targetDef target{
        .m_hp_warrior = 7, .m_hp_master = 8, .m_phy_attack_top = 2, .m_magic_attack_top = 3, .m_hit = 4};
    // Career 1 takes the warrior's life, 7 and not 8, and the physical attack; the magic attack of
    // 3 is left out, while the hit rate counts for every career.
    EXPECT_THAT(AttributesOf(target, 1),
                ElementsAre(Pair(Attribute_Type::Max_HP, 7), Pair(Attribute_Type::Max_PhyAttack, 2),
                            Pair(Attribute_Type::Hit_Rate, 4)));
    EXPECT_THAT(AttributesOf(StoneDef{.m_exp = 6}), ElementsAre(Pair(Attribute_Type::AddExp, 6)));
}

TEST_F(TablesTest, Constants) {
    // Every row has 3 as its number, so a 0 below can only come from a row that is not there.
    const auto list = [](int32_t id, std::string cell) {
        return ConstDefineDef{.m_id = id, .m_value_int = 3, .m_value_list = std::move(cell)};
    };
    const TestRows<ConstDefineDefManager, ConstDefineDef> rows({list(22, "3;x;4"), list(45, "1,2;;3"),
                                                                list(37, "1001,5;1002,x"), list(75, "5,1001;2,1002"),
                                                                list(54, "a;;b"), list(46, "")});
    const auto& table = ConstDefineDefManager::instance();
    EXPECT_EQ(table.GetConstInt(ConstDefine::FileSwordIncompatibleSkillList), 3);
    EXPECT_EQ(table.GetConstInt(ConstDefine::CarriageTimes), 0);
    // The "x" is dropped and leaves no 0 behind.
    EXPECT_EQ(table.GetConstIntList(ConstDefine::FileSwordIncompatibleSkillList), Ints({3, 4}));
    // A missing row gives no list at all, which a caller can tell from an empty one.
    EXPECT_EQ(table.GetConstIntList(ConstDefine::CarriageTimes), std::nullopt);
    EXPECT_THAT(table.GetConstListIntArray(ConstDefine::CurrentChatOpen), ElementsAre(Ints{1, 2}, Ints{3}));
    EXPECT_THAT(table.GetConstListIntArray(ConstDefine::HeroFreeReviveTime), IsEmpty());
    // Texts keep their empty piece, unlike the number lists above.
    EXPECT_THAT(*table.GetConstStringList(ConstDefine::GuildFlag), ElementsAre("a", "", "b"));
    EXPECT_THAT(*table.GetPropList(ConstDefine::BastionWinLeaderReward), ElementsAre(ItemStack{1001, 5}));
    // GetPropListEx reads the count before the id: "5,1001" is five of item 1001. GetPropList
    // above reads the id first and drops "1002,x".
    EXPECT_THAT(*table.GetPropListEx(ConstDefine::Download), ElementsAre(ItemStack{1001, 5}, ItemStack{1002, 2}));
}

TEST_F(TablesTest, TextsInFourLanguages) {
    const TestRows<LanguageDefManager, LanguageDef> rows({{5, "甲", "A", "", ""}});
    LanguageManager texts;
    // Before Load a look-up gives an empty text; after it, an unknown id gives nullptr.
    EXPECT_EQ(Need(texts.GetValueById(5)), "");
    texts.Load();
    EXPECT_EQ(Need(texts.GetValueById(5)), "甲");
    EXPECT_EQ(texts.GetValueById(6), nullptr);
    texts.SetLanguage(LanguageManager::GetLanguageType("日本語"));
    // The change of language works without another Load, and a text missing in that language does
    // not fall back on the Chinese one.
    EXPECT_EQ(Need(texts.GetValueById(5)), "");
    // A name that is not recognised, here one in lower case, gives Chinese.
    EXPECT_EQ(LanguageManager::GetLanguageType("english"), LanguageType::Chinese);
}

/*
 * Pins down the exact output of the text, number, cell, position and JSON helpers, with inputs
 * chosen at their limits: unknown codes, rounding edges, unreadable pieces, overflow. Many tests
 * call static functions and need no setup. Those that depend on language texts, the server clock
 * or tables first create a TestClient, and those that change shared state put it back at the end
 * or clear it before use.
 */
#include "framework/helpers/helpers.h"

#include <gtest/gtest.h>

#include "config/codes.h"
#include "config/language.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "framework/helpers/json.h"
#include "framework/helpers/table_helper.h"
#include "framework/helpers/vector3_sc_change.h"
#include "framework/time/server_clock.h"
#include "support/sample_world.h"
#include "support/test_client.h"

namespace {
struct Notice_Row {
    std::string title;
    // A default other than 0 shows whether a null field was left alone or overwritten.
    int32_t state = 7;
    std::vector<std::string> lines;
};
// Stands in the same namespace as the record, since the JSON library finds the generated functions
// through the record's type.
JSON_FIELDS(Notice_Row, title, state, lines)
}  // namespace

TEST(Texts, Qualities) {
    EXPECT_EQ(Helpers::GetStringByQuality("剑", 1), "[FFFFFF]剑[-]");
    // Quality 1 has a different white here than in the text above, so the two functions can't
    // share one colour table.
    EXPECT_EQ(Helpers::GetColorFormatByQuality(1), "[E2E2E2]{0}[-]");
    EXPECT_EQ(Helpers::GetStringByQuality(8, 3), "[0F89E8]蓝色[-]");
    // An 8 as second quality isn't resolved further and ends in the error name.
    EXPECT_EQ(Helpers::GetStringByQuality(8, 8), "[F4A460]错误色[-]");
    EXPECT_EQ(Helpers::GetQualityIconName(-1), "1bg_xuanzhongtexiao_9");
    EXPECT_EQ(Helpers::GetQualityIconName(8, 3), "Common_IconBG_lan");
    EXPECT_EQ(Helpers::GetQualityIconName(8, 7), "");
}

TEST(Texts, Codes) {
    EXPECT_EQ(Helpers::GetCareer(Career_Type::Master, Sex_Type::Female), "Mv_Tx_fashi_nv");
    // An unknown career leaves its part empty, and only the ending for the sex remains.
    EXPECT_EQ(Helpers::GetCareer(9, 1), "_nan");
    EXPECT_EQ(Helpers::GetOccupationString(0), "通用");
    EXPECT_EQ(Helpers::GetStoneTypeName(Item_Stone_Type::NONE, false), "error");
    EXPECT_EQ(Helpers::GetStoneTypeName(Item_Stone_Type::Item_Stone_Type_Exp, true), "经验");
    EXPECT_EQ(Helpers::GetStoneBackNameByType(12), "");
    EXPECT_EQ(Helpers::GetAttributeStringByType(6), Helpers::GetAttributeStringByType(7));
    EXPECT_EQ(Helpers::GetAttributeStringByType(5), "");
    EXPECT_EQ(Helpers::GetTransmigrationEquipLevel(80, 0), "Lv.80");
    EXPECT_EQ(Helpers::GetTransmigrationLevel(80, 0), "80");
}

TEST(Texts, Durations) {
    struct Case {
        int32_t time;
        const char *words, *padded, *brief, *rounded;
    };
    // The last column drops seconds but never falls below one minute: 59 and 90 both give 1. Hours
    // don't turn into days: 442989 is 123 * 3600 + 3 * 60 + 9.
    const Case cases[] = {{59, "59秒", "00:00:59", "59s", "1分"},
                          {90, "1分钟30秒", "00:01:30", "1:30", "1分"},
                          {120, "2分钟0秒", "00:02:00", "2:0", "2分"},
                          {3600, "1小时0分钟0秒", "01:00:00", "1:0:0", "1小时0分"},
                          {442989, "123小时3分钟9秒", "123:03:09", "123:3:9", "123小时3分"}};
    for (const Case& c : cases) {
        EXPECT_EQ(Helpers::ShowTimeDes(c.time), c.words);
        EXPECT_EQ(Helpers::ShowNormalTimeDes(c.time, true), c.padded);
        EXPECT_EQ(Helpers::ShowNormalTimeDes(c.time, false), c.brief);
        EXPECT_EQ(Helpers::TimeShow(c.time), c.rounded);
        EXPECT_EQ(Helpers::DurationTimeShow(c.time), std::string(c.rounded) + "钟");
    }
}

TEST(Texts, LargeNumbers) {
    // From 10000 on, numbers are cut, not rounded, to two decimals, and closing zeros go: 10099 is
    // 1.0099 and shows as 1, 234567 is 23.4567 and shows as 23.45. Negative numbers stay whole,
    // and the last case lies beyond 32 bits.
    const std::pair<int64_t, const char*> cases[] = {{9999, "9999"},     {10000, "1万"},
                                                     {10099, "1万"},     {234567, "23.45万"},
                                                     {-50000, "-50000"}, {300'000'000'000, "30000000万"}};
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(Helpers::ShowNumWithUnit(number), text);
        EXPECT_EQ(TableHelper::GetNumberString(number), text);
    }
    EXPECT_EQ(TableHelper::GetNumberString(99999), "9.99万");
    EXPECT_EQ(TableHelper::GetNumberString(12.5f), "12.5");
    // Below 10000 this one rounds to a whole number, above it cuts like the others: 1.23456
    // becomes 1.23.
    EXPECT_EQ(TableHelper::GetNumberStringF0(1234.6f), "1235");
    EXPECT_EQ(TableHelper::GetNumberStringF0(12345.6f), "1.23万");
    EXPECT_EQ(TableHelper::GetNumberStringNoF(234567), "23万");
}

TEST(Texts, SingleNumbersHaveSevenDigits) {
    // Seven significant digits, the rest filled with zeros, and never an exponent: 16777216
    // becomes 16777220. 9.99999999f is already 10 as a float.
    const std::pair<float, const char*> cases[] = {
        {100, "100"},       {1.5f, "1.5"},          {0.1f, "0.1"},
        {-0.05f, "-0.05"},  {9.99999999f, "10"},    {1234567.8f, "1234568"},
        {3e-5f, "0.00003"}, {16777216, "16777220"}, {1e12f, "1000000000000"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(ToText(number), text);
}

TEST(Cells, EachDecoderDropsAndKeepsItsOwn) {
    using List = std::vector<int32_t>;
    // This decoder leaves out what it can't read, so positions shift, while NormalDecodeToInt
    // below puts 0 there and keeps them. A sign and blanks around a number are accepted.
    EXPECT_EQ(TableHelper::GetIntArray("1;2;;x; +3 "), (List{1, 2, 3}));
    EXPECT_EQ(TableHelper::GetIntArray("1,2|3", ",|"), (List{1, 2, 3}));
    EXPECT_EQ(TableHelper::GetListIntArray("1,2;3;;x"), (std::vector<List>{{1, 2}, {3}, {}}));
    EXPECT_EQ(Helpers::NormalDecodeToInt("10;;x;30;"), (List{10, 0, 0, 30}));
    EXPECT_EQ(Helpers::NormalDecodeToInt(""), List{});
    // Dropped are 300, which exceeds a byte, 4, which has no value, and the second entry for 1.
    EXPECT_EQ(Helpers::DecodeToNpcServices("1,100;300,1;4;2,200;1,5;"),
              (OrderedMap<uint8_t, int32_t>{{1, 100}, {2, 200}}));
}

TEST(Positions, ServerUnitsAndBack) {
    int32_t x, y, z;
    // The server counts in units of 1/100000 and has y and z exchanged: the height 2 arrives as z
    // = 200000. Fractions are cut towards zero, so -1.5 units become -1, and the way back gives
    // -0.00001.
    Vector3SCChange::C2S({1.5f, 2, -0.000015f}, x, y, z);
    EXPECT_EQ((std::array{x, y, z}), (std::array{150000, -1, 200000}));
    EXPECT_EQ(Vector3SCChange::S2C(x, y, z), (Vector3{1.5f, 2, -0.00001f}));
    // Values too large stop at the limits of 32 bits, and NaN becomes 0.
    Vector3SCChange::C2S({1e9f, std::nanf(""), -1e9f}, x, y, z);
    // The smallest int is written as a subtraction because 2147483648 doesn't fit an int, and
    // std::array needs all its elements of one type.
    EXPECT_EQ((std::array{x, y, z}), (std::array{2147483647, -2147483647 - 1, 0}));
}

TEST(Json, MissingAndNullFieldsStay) {
    // The null state keeps its 7, and the unknown field "other" is ignored.
    const auto row = Helpers::JsonToObject<Notice_Row>(R"({"title":"开服","state":null,"other":1})");
    EXPECT_EQ(row.title, "开服");
    EXPECT_EQ(row.state, 7);
    EXPECT_EQ(Helpers::JsonToObject<Notice_Row>(Helpers::ObjectToJson(row)).title, row.title);
    EXPECT_EQ(Helpers::GetMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(Texts, ATextOrItsId) {
    TestClient client;
    EXPECT_EQ(Helpers::Language(80037, 3), "剩余3分钟");
    EXPECT_EQ(Helpers::Language(-5), "-5");
    LanguageManager::instance().SetLanguage(LanguageType::Japanese);  // has none yet
    EXPECT_EQ(Helpers::Language(80037), "80037");
    // The language manager is shared, so later tests would otherwise run without texts.
    LanguageManager::instance().SetLanguage(LanguageType::Chinese);
}

TEST(Texts, TimeLeftIsRoundedUp) {
    TestClient client;
    // The clock stands 999 milliseconds past second 1000. If they counted, 3600 seconds left would
    // be less than an hour and show as 60 minutes.
    ServerClock::Set(1'000'999);
    // The unit is chosen before rounding up, so 3599 gives 60 minutes, not an hour. A time already
    // past gives 0.
    const std::pair<int32_t, const char*> cases[] = {{-5, "剩余0分钟"},   {1, "剩余1分钟"},   {3599, "剩余60分钟"},
                                                     {3600, "剩余1小时"}, {86400, "剩余1天"}, {86401, "剩余2天"}};
    for (const auto& [left, text] : cases) EXPECT_EQ(Helpers::ExpireTime(1000 + left), text);
}

TEST(Texts, TheWeekEndsOnSunday) {
    // A Sunday belongs to the week of the Monday before it, here across the end of a leap
    // February. The hour is kept, and day 8 runs on into the next week.
    const DateTime sunday(2024, 3, 3, 20);
    EXPECT_EQ(Helpers::GetWeekDay(sunday, 1), DateTime(2024, 2, 26, 20));
    EXPECT_EQ(Helpers::GetWeekDay(sunday, 8), DateTime(2024, 3, 4, 20));
}

// One unreadable cell must not stop the start-up, and a second reading doubles nothing.
TEST(Settings, SurviveBadCells) {
    TestClient client;
    GlobalVariableDef global;
    global.m_id = 1;
    global.m_pk = "0,99;100,x";
    global.m_openGridGold = "10;;3x;40;";
    global.m_openGridlevel = "1;2";
    const TestRows<GlobalVariableDefManager, GlobalVariableDef> globals({global});
    const TestRows<ConstDefineDefManager, ConstDefineDef> constants(
        {{7, "5,0,9"}, {59, "11;12", 13}, {84, "80037", 0, "501;502"}});
    // A list left filled by an earlier start would make Init skip these settings.
    Helpers::SunDragIDList.clear();
    Helpers helpers;
    helpers.Init();
    helpers.Init();
    using List = std::vector<int32_t>;
    EXPECT_EQ(helpers.PkValueInterval(), (std::vector<List>{{0, 99}, {100, 0}}));
    EXPECT_EQ(helpers.openBagGold(), (List{10, 0, 0, 40}));
    EXPECT_EQ(helpers.openBagLv(), (List{1, 2}));
    EXPECT_EQ(helpers.MonsterList(), (List{5, 9}));
    // 12 is the second id of "11;12" and 13 the number in the same row.
    EXPECT_EQ(helpers.ReliveWangNpcID() + helpers.ReliveWangCopyNpcID(), 25);
    // The row's number is 0, so the fallback applies.
    EXPECT_EQ(Helpers::AutoDrinkCD, 6);
    EXPECT_EQ(Helpers::SunDragIDList, (List{501, 502}));
    // The placeholder stays, since Init fetches the text without arguments.
    EXPECT_EQ(Helpers::SunDragTipStr, "剩余{0}分钟");
    Helpers::SunDragIDList.clear();  // shared, and read again when it is empty
}

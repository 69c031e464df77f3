/*
 * Tests titles from two sides. The first three tests feed hand-made messages or rows to UTitleData
 * and the window; the others play against the practice server in a PracticeWorld. Those act by a
 * click or GiveTitle, advance the time and then look at the window or the player's own data, so
 * the advance between the steps is part of each test.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/appearance_tables.h"
#include "features/titles/title_data.h"
#include "features/titles/title_panel.h"
#include "features/titles/titles_practice.h"
#include "framework/helpers/helpers.h"
#include "game/game.h"
#include "platform/widgets/button.h"
#include "proto/title.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kArena = 12, kBlade = 13;

TEST(TitlesTest, AttributesAreThoseOfTheOwnCareer) {
    struct Case {
        const char* cell;
        const char* values;
    };
    // Colons part the careers: for career 2 the third cell yields its middle part, "2,2;8,5-9". A
    // cell without a colon serves any career, while one with only two parts yields nothing here.
    for (const auto& [cell, values] :
         {Case{"", ""}, {"2,30;6,1-4", "2:30 6:1-4 "}, {"2,1:2,2;8,5-9:2,3", "2:2 8:5-9 "}, {"2,1:2,2", ""}}) {
        std::string text;
        for (const auto& [type, value] : UTitleData::AttributesOf({.m_attribute = cell}, 2))
            text += Format("{0}:{1} ", type, value);
        EXPECT_EQ(text, values) << cell;
    }
}

TEST(TitlesTest, AReviewOffersNoneThatIsPaidFor) {
    TestClient client;
    // Finish type 3 marks the row that a review must leave out: 2 drops from the list, while 1 and
    // 3 stay.
    const TestRows<TitleDefManager, TitleDef> rows(
        {{.m_id = 1, .m_fight = 5}, {.m_id = 2, .m_finish_type = 3}, {.m_id = 3, .m_fight = 7}});
    const UTitleData& titles = UTitleData::instance();
    EXPECT_EQ(titles.NoTitleList(), (std::vector<int32_t>{1, 2, 3}));
    Game::GSRuntimeType = EGSRuntimeType::REVIEW;
    EXPECT_EQ(titles.NoTitleList(), (std::vector<int32_t>{1, 3}));
    Game::GSRuntimeType = {};
    gs2c_open_title message;
    // 99 has no row, so it must not disturb the rest: only 3 leaves the list of missing titles,
    // and the total is its 7 without the 5 of title 1.
    for (const int32_t id : {3, 99}) {
        message.add_title_list()->set_id(id);
        message.mutable_title_list()->rbegin()->set_value(-1);
    }
    client.Receive(message);
    EXPECT_EQ(titles.NoTitleList(), (std::vector<int32_t>{1, 2}));
    EXPECT_EQ(titles.TotalFight(), 7);
    // The held titles belong to one role id, so the list must be empty as soon as the id differs.
    Helpers::playerInfo().m_ID = 5;  // another role
    EXPECT_TRUE(titles.HaveTitleList().empty());
}

TEST(TitlesTest, OnlyWhatIsFinishedCanBeWorn) {
    TestClient client;
    gs2c_open_title message;
    // Title 14 is still under way with 7 done; 13 is finished by its state and 12 by its value of
    // -1. Either sign is enough for the button to wear it.
    for (const auto& [id, value, state] : {std::tuple{14, 7, 0}, {13, 6, 1}, {12, -1, 0}}) {
        title_infos& title = *message.add_title_list();
        title.set_id(id);
        title.set_value(value);
        title.set_state(state);
    }
    client.Receive(message);
    UIManager::instance().OpenUI<UITitle>()->ShowType(1);
    client.Advance(0.3f);
    CurrentTitle& page = *client.Find("UITitle/CurrentTitle")->Get<CurrentTitle>();
    for (const auto& [row, canBeWorn] : {std::pair{3, true}, {2, true}, {1, false}}) {
        page.OnRow(&page.m_items[static_cast<std::size_t>(row)]->Object());
        EXPECT_EQ(client.IsShown("UITitle/UpBtn"), canBeWorn) << row;
    }
    // The last row chosen was the unfinished one, so its progress is still on show.
    EXPECT_EQ(client.Text("UITitle/CurGain"), "护送铜钟碎片（7/10）");
    // Folding the first group leaves only its head, so row 1 turns into the head of the next
    // group, whose id is 0. Unfolding must bring back the title with its selection kept.
    client.Click("UITitle/Items");  // the head of his own
    EXPECT_EQ(page.m_items[1]->m_id, 0);
    client.Click("UITitle/Items");
    EXPECT_TRUE(page.m_items[1]->m_select->Value());
}

TEST(TitlesTest, TheRichOneChangesHisTitle) {
    PracticeWorld world(PracticeWorld::Who::Rich);
    const GamePlayerInfo& self = Helpers::playerInfo();
    EXPECT_EQ(self.m_titleID, kArena);
    UIManager::instance().OpenAlone("UIMainCharacter", "1");
    world.Advance(0.5f);
    world.Click("UIMainCharacter/TitleBtn");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UITitle/CurName"), "万夫莫敌");
    const int32_t fight = self.m_fightingCapacity;
    world.Click("UITitle/DownBtn");
    world.Advance(0.5f);
    EXPECT_EQ(self.m_titleID, 0);
    // Without a worn title WorthOf adds nothing, so the fighting power must fall.
    EXPECT_LT(self.m_fightingCapacity, fight);
    world.Click("UITitle/UpBtn");
    world.Advance(0.5f);
    EXPECT_EQ(self.m_titleID, kArena);
    world.Click("UITitle/CurrentTitle/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIMainCharacter/TitleValue"));
}

TEST(TitlesTest, EachNewOneIsToldOnceHeLooksAtNoOther) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenUI<UITitle>();
    world.Advance(0.5f);
    // Both arrive while the list is open, so neither may show its tip until the list is left. Each
    // press of the button then brings up the next, and the window goes after the second.
    for (const int32_t title : {kBlade, kArena}) GiveTitle(world.link, title);
    world.Advance(0.5f);
    world.Click("UITitle/CurrentTitle/(Exit)Button");
    for (int32_t i = 0; i < 2; ++i) {
        world.Advance(0.5f);
        ASSERT_TRUE(world.IsShown("UITitle/TipTitle"));
        world.Click("UITitle/TipTitle/Button");
    }
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UITitle"));
}

TEST(TitlesTest, ANewOneIsListedOnceTheWindowComesBack) {
    constexpr int32_t kBest = 16;
    PracticeWorld world;
    UIManager::instance().OpenUI("UITitle");
    world.Advance(0.5f);
    const std::string owned = world.Text("UITitle/Count");
    // The title arrives while another panel stands in the window's place, so the count can only be
    // right if the page refreshes on its return.
    const Ref<IUIPanel> other = UIManager::instance().OpenInstead("UISystem");
    GiveTitle(world.link, kBest);
    world.Advance(0.5f);
    UIManager::instance().CloseUI(*other);
    world.Advance(0.5f);
    EXPECT_NE(world.Text("UITitle/Count"), owned);
}

TEST(TitlesTest, ANewOneInterruptsNoHunt) {
    PracticeWorld world(PracticeWorld::Who::New);
    // Three seconds of automatic fighting must pass without a window; the title is kept back and
    // shown after StandDown.
    AutoRealize::instance().BeginAutoFight(true, 15);
    GiveTitle(world.link, kBlade);
    world.Advance(3);
    EXPECT_FALSE(UIManager::instance().HasWindow());
    AutoRealize::instance().StandDown();
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UITitle/UseBtn"));
}

TEST(TitlesTest, ANewOneIsWornAtOnceAndRunsOut) {
    PracticeWorld world(PracticeWorld::Who::New);
    EXPECT_TRUE(UTitleData::instance().HaveTitleList().empty());
    GiveTitle(world.link, kBlade, 5);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UITitle/CurrentTitle"));
    world.Click("UITitle/UseBtn");
    world.Advance(0.5f);
    EXPECT_EQ(Helpers::playerInfo().m_titleID, kBlade);
    EXPECT_TRUE(UTitleData::instance().HaveTitleList().contains(kBlade));
    // One second of the five has already gone by, so five more pass the limit. Tick then takes the
    // title off and tells the client that it expired.
    world.Advance(5);
    EXPECT_EQ(Helpers::playerInfo().m_titleID, 0);
    EXPECT_TRUE(UTitleData::instance().HaveTitleList().empty());
    EXPECT_TRUE(world.IsShown("UICommonHint/CenterButton"));
}
}  // namespace

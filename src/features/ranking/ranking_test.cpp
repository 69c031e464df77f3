/*
 * Tests the ranking store and the ranking window. The first group sends hand-made open and flip
 * messages through a test client and compares the stored rows, the page requests and the number of
 * Show broadcasts. The second group clicks through the window in a practice world whose server can
 * delay an answer or hold it back, and moves time on with Advance so that the answers arrive.
 */
#include "features/ranking/ranking_data.h"
#include "framework/core/broadcast_events.h"
#include "game/session_order.h"
#include "gtest/gtest.h"
#include "proto/ranking.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
using enum RankingList_Type;
RankingListDataManager& Store() { return RankingListDataManager::instance(); }

struct Rankings : testing::Test, Tracked {
    TestClient client;
    int32_t shown = 0;

    Rankings() { UIRLBE::instance().AddEvent(RankingListBroadcast::Show, this, &Rankings::OnShow); }
    void OnShow() { ++shown; }

    template <class Message>
    Message Page(int32_t first, int32_t count) {
        Message message;
        message.set_type(1);
        for (int32_t i = 0; i < count; ++i) message.add_rank_list()->set_rank(first + i);
        return message;
    }
    void Open(int32_t count, int32_t all) {
        auto message = Page<gs2c_rank_open>(1, count);
        message.set_my_rank(0);
        message.set_all_rank_num(all);
        client.Receive(message);
    }
    // Twenty ranks make a page, so page 2 begins at 2 * 20 - 19 = 21 and page 3 at 41.
    void Flip(int32_t page, int32_t count) {
        auto message = Page<gs2c_rank_flip>(page * 20 - 19, count);
        message.set_page(page);
        client.Receive(message);
    }
    std::size_t Length() { return Store().Find(Fighting)->m_list.size(); }
};

// Though 150 are announced, two more pages are asked for, which makes 60 rows. An opening that
// still waits for a page broadcasts nothing. The five broadcasts are the flips of pages 2 and 3,
// the flip that completes 21, and the last two openings, which need no further page.
TEST_F(Rankings, ComeInPagesAndShrinkAgain) {
    Open(20, 150);
    EXPECT_EQ(client.Sent<c2gs_rank_flip>()->page(), 2);
    EXPECT_EQ(client.Sent<c2gs_rank_flip>()->page(), 3);
    EXPECT_EQ(shown, 0);
    Flip(2, 20);
    Flip(3, 20);
    EXPECT_EQ(shown, 2);
    EXPECT_EQ(Length(), 60U);
    Open(20, 21);
    Flip(2, 1);
    EXPECT_EQ(Length(), 21U);
    Open(10, 15);  // fewer than announced, and no page to ask for
    EXPECT_EQ(Length(), 10U);
    Open(0, 0);
    EXPECT_EQ(Length(), 0U);
    EXPECT_EQ(shown, 5);
}

// A second request for the same list is refused until its answer has come, while another list can
// still be asked for. Money is left unanswered here, so its last check holds only if leaving the
// role forgets the request.
TEST_F(Rankings, EachIsAskedForByItself) {
    EXPECT_TRUE(Store().Enabled(Fighting));
    EXPECT_FALSE(Store().Enabled(Fighting));
    EXPECT_TRUE(Store().Enabled(Money));
    Open(3, 3);
    EXPECT_TRUE(Store().Enabled(Fighting));
    ::Run<LeaveRole>();
    EXPECT_TRUE(Store().Enabled(Money));
}
}  // namespace

TEST(RankingWindow, ALookAtAPlayerLeadsBack) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRankingList");
    world.Advance(0.5f);
    world.Click("UIRankingList/Items(Clone)");  // nobody whom one meets
    world.Click("UIRankingList/See");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIPlayerInfo/NameValue"), "夜雨听风");
    world.Click("UIPlayerInfo/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIRankingList"));
}

// Three seconds cover both delays, so the list arrives while the other player's window is in
// front. In the second half the ranking window is closed before the look is answered, and that
// late answer must open nothing.
TEST(RankingWindow, LateAnswersMeetThePlayerWhereHeIs) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRankingList");
    world.Advance(0.5f);
    world.server.Treat(GameCode::cmd_gs2c_rank_look, {.delay = 1});
    world.server.Treat(GameCode::cmd_gs2c_rank_open, {.delay = 2});
    world.Click("UIRankingList/See");
    world.Click("UIRankingList/Rankings_2");
    world.Advance(3);
    world.Click("UIPlayerInfo/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIRankingList/Items"));  // came while he looked at somebody
    world.Click("UIRankingList/See");
    world.Click("UIRankingList/(Exit)Button");
    world.Advance(2);
    EXPECT_FALSE(world.IsShown("UIPlayerInfo"));  // he plays on
}

// Nothing is clicked during the ten seconds, so the window itself has to notice the loss and ask
// once more.
TEST(RankingWindow, AsksAgainWhenTheAnswerWasLost) {
    PracticeWorld world;
    world.server.Treat(GameCode::cmd_gs2c_rank_open, {.times = 0});
    UIManager::instance().OpenAlone("UIRankingList");
    world.Advance(0.5f);
    world.server.Untreat(GameCode::cmd_gs2c_rank_open);
    world.Advance(10);
    EXPECT_TRUE(world.IsShown("UIRankingList/Items"));
}

TEST(RankingWindow, ShowsEachListWithTheOwnPlace) {
    PracticeWorld world(PracticeWorld::Who::New);
    UIManager::instance().OpenAlone("UIRankingList");
    world.Advance(0.5f);
    // 45 rows take three pages of 20, 20 and 5.
    EXPECT_EQ(Store().Find(Fighting)->m_list.size(), 45U);
    EXPECT_EQ(world.Text("UIRankingList/MyRank/Name"), "沈青舟");
    world.Click("UIRankingList/Rankings_4");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIRankingList/MyRank/Place"), "无");
    world.Click("UIRankingList/Rankings_6");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIRankingList/None"));
    EXPECT_EQ(world.Text("UIRankingList/MyRank/Place"), "未上榜");
}

/*
 * Tests the tips and the pushed questions. The tips are checked first as a bare container, then
 * through the button, the dialog and the messages sent. The push tests share a fixture that raises
 * notices as game events and moves the clock, so they depend on the manager's 30 second period and
 * on how much time each step has already used.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "config/guild_tables.h"
#include "features/prompts/new_tips_manager.h"
#include "features/prompts/push_manager.h"
#include "framework/core/game_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "player/player_watch.h"
#include "proto/guild.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

using namespace ProtoNetWorkMessage;

namespace {
using Kind = NewTipsType;
NewTipsData Tip(Kind kind, int64_t sender = 0, int32_t count = 1) { return {kind, count, sender}; }

// Mall, Team and Friend fill places 0, 1 and 2. Without Mall the first is Team at 1; Union then
// takes the freed place 0 and comes before Team, though it was added last.
TEST(NewTips, AKindTakesThePlaceOfTheLastThatLeft) {
    TestClient client;
    NewTipsManager tips;
    for (const Kind kind : {Kind::Tips_Mall, Kind::Tips_Team, Kind::Tips_Friend}) tips.AddTipsData(Tip(kind));
    tips.RemoveTipsData(Kind::Tips_Mall);
    EXPECT_EQ(tips.First()->TipsType, Kind::Tips_Team);
    tips.AddTipsData(Tip(Kind::Tips_Union));
    EXPECT_EQ(tips.First()->TipsType, Kind::Tips_Union);

    // Team already holds sender 0 from the start of the test, so sender 1 makes two entries and
    // his repeated request adds none.
    tips.AddTipsData(Tip(Kind::Tips_Team, 1));
    tips.AddTipsData(Tip(Kind::Tips_Team, 1));  // he asked twice
    EXPECT_EQ(tips.Find(Kind::Tips_Team)->TipsCount.size(), 2u);

    // A count of 2 takes two removals: the first leaves the kind in place, the second drops it.
    tips.AddTipsData(Tip(Kind::Tips_AccrossCloudArrow, 0, 2));
    tips.RemoveTipsData(Kind::Tips_AccrossCloudArrow);
    EXPECT_TRUE(tips.Find(Kind::Tips_AccrossCloudArrow));
    tips.RemoveTipsData(Kind::Tips_AccrossCloudArrow);
    EXPECT_FALSE(tips.Find(Kind::Tips_AccrossCloudArrow));
}

TEST(NewTips, EachInvitationIsOfferedAndAnswered) {
    TestClient client;
    auto* button = AssetStore::Get().Load<Template>("NewTips")->Instantiate(
        UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::BottomLeft));
    ASSERT_TRUE(button);
    // Two guilds under one kind of tip: the button counts both, and they are answered in the order
    // they came.
    for (const int64_t id : {70, 71}) {
        gs2c_notice_league_invite invitation;
        invitation.set_league_id(id);
        invitation.set_invite_name("[b]听雨眠");
        invitation.set_league_name("听雪楼");
        client.Receive(invitation);
    }
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("NewTips/NumLabel"), "2");
    for (const int64_t id : {70, 71}) {
        client.Click("NewTips/TipsObj");
        client.Advance(0.3f);
        EXPECT_NE(client.Text("UICommonHint/Text").find("听雪楼"), std::string::npos);
        // Right accepts and left declines, so guild 70 must be answered with type 1 and guild 71
        // with type 2.
        client.Click(id == 70 ? "UICommonHint/RightButton" : "UICommonHint/LeftButton");
        const auto answer = client.Sent<c2gs_op_league_invite>();
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->league_id(), id);
        EXPECT_EQ(answer->type(), id == 70 ? 1 : 2);
        client.Advance(0.3f);
    }
    EXPECT_FALSE(client.IsShown("NewTips/TipsObj"));

    // Even an invitation with no field set brings the button back.
    client.Receive(gs2c_notice_league_invite());
    EXPECT_TRUE(client.IsShown("NewTips/TipsObj"));
    PlayerWatch::Tell(Property_Type::LeagueId, 7);  // he has joined another one
    EXPECT_FALSE(client.IsShown("NewTips/TipsObj"));
}

// Three guild rows give the notices something to find, and their name ids 70001 to 70003 tell from
// the dialog's text which push is being asked.
struct PushTest : testing::Test {
    void Push(int32_t type, int32_t data) {
        Raise(GameEventEnum::AddNewPush, PushNotice{type, data});
        client.Advance(0.3f);
    }
    PracticeWorld client;
    TestRows<LeagueDefManager, LeagueDef> guilds{{{.m_id = 1, .m_copy_monster_name = 70001},
                                                  {.m_id = 2, .m_copy_monster_name = 70002},
                                                  {.m_id = 3, .m_copy_monster_name = 70003}}};
};

TEST_F(PushTest, OneAtATimeTheNewestFirst) {
    const auto asks = [&](int32_t name) {
        return client.Text("UICommonHint/Text").find(Helpers::Language(name)) != std::string::npos;
    };
    // Type 0 is no question, so nothing may open.
    Push(0, 0);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
    // Level 1 opens at once because nothing is being asked. Levels 2 and 3 wait, so refusing the
    // first brings 3, and 2 follows when 3 runs out of time.
    for (int32_t level = 1; level <= 3; ++level) Push(1, level);
    EXPECT_TRUE(asks(70001));
    client.Click("UICommonHint/LeftButton");
    client.Advance(0.3f);
    EXPECT_TRUE(asks(70003));
    client.Advance(30);  // nobody answers
    EXPECT_TRUE(asks(70002));
}

TEST_F(PushTest, EachHasItsTime) {
    // Uses up 25 of the period that began on entering. If the push did not restart it, the
    // question would be gone after 5 more; instead it still stands at 28.3 and has left by 31.3.
    client.Advance(25);
    AutoRealize::instance().BeginAutoFight(true, 15);  // nor does he miss it while he fights by himself
    Push(1, 1);
    client.Advance(28);
    EXPECT_TRUE(client.IsShown("UICommonHint"));
    client.Advance(3);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
}

TEST_F(PushTest, AnotherQuestionStaysWhenAPromptExpires) {
    Push(1, 1);
    // Takes over the common dialog while the push still counts as current. When the push expires,
    // its dialog number no longer fits, so the newer text must survive.
    UIHelper::ShowHintOnlyOK("another");
    client.Advance(31);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "another");
}

TEST_F(PushTest, FewerPlayersAreOfferedOnceUnlessThePlayerWantsItAgain) {
    LocallySaveFile::instance().GetAcc("tester");
    PushManager& pushes = PushManager::instance();
    pushes.OfferFewerPlayers();
    client.Advance(0.3f);
    // Refusing does not store the tick, so the saved setting stays on. The second offer is stopped
    // by the memory of this run alone.
    client.Click("UICommonHint/LeftButton");
    client.Advance(0.3f);
    pushes.OfferFewerPlayers();
    client.Advance(0.3f);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
    EXPECT_TRUE(LocallySaveFile::instance().data().m_bRecShowSettingPush);
}

TEST_F(PushTest, AnAnswerIsOverBeforeTheNextQuestion) {
    LocallySaveFile::instance().GetAcc("tester");
    PushManager::instance().OfferFewerPlayers();
    // The offer is still open, so this push has to wait behind it.
    Push(1, 1);
    // The tick is set from the start; agreeing without touching it stores that the offer is no
    // longer wanted.
    client.Click("UICommonHint/RightButton");
    client.Advance(1);
    EXPECT_FALSE(LocallySaveFile::instance().data().m_bRecShowSettingPush);  // as the tick said
    EXPECT_FALSE(client.IsShown("UICommonHint"));                            // not over the settings
}
}  // namespace

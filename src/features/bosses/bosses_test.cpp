/*
 * Plays the boss pages in a practice world: a test opens the window at one page, clicks as a
 * player would, lets time pass with Advance and then reads texts, windows and the map. BossesTest
 * gives each of its tests a new PracticeWorld, while tests that need another role or career build
 * their own. Server messages are also withheld, delayed or sent by hand, and managers are told
 * things directly, so that late, repeated and lost answers are covered too.
 */
#include <gmock/gmock.h>

#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "features/bosses/blood_boss.h"
#include "features/bosses/boss_home.h"
#include "features/bosses/elite_page.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "platform/widgets/button.h"
#include "proto/boss.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/monster_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kLord = 2131, kElder = 2132, kHills = 1130;

int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }

struct BossesTest : testing::Test {
    // The kind picks the page: here "1" leads to WorldBoss, "2" to BossHome, "4" to PersonBoss,
    // "5" to BTMonster, "6" to AncientBoss and "7" to BloodBoss. The half second lets the window
    // fill before it is read.
    void Open(const char* kind = "1") {
        UIManager::instance().OpenAlone("UIWorldBoss", kind);
        world.Advance(0.5f);
    }
    // Rows are told from other toggles by how their names begin, so renaming them in the layout
    // changes this count.
    int64_t ShownRowsBelow(const char* page) {
        return std::ranges::count_if(world.Find(page)->AllBelow<Toggle>(false), [](const Toggle* each) {
            return each->Object().Name().starts_with("Rows") || each->Object().Name().starts_with("Bosses");
        });
    }
    PracticeWorld world;
};

TEST_F(BossesTest, OneFliesToThoseWhoLive) {
    Open();
    EXPECT_EQ(world.Text("UIWorldBoss/WorldBoss/BossName"), "白骨将军");  // the strongest for level 80
    world.Click("UIWorldBoss/WorldBoss/Go");
    // Time for the flight and the change of map; the checks below hold only once he has arrived.
    world.Advance(8);
    EXPECT_EQ(Map(), kHills);
    EXPECT_FALSE(world.IsShown("UIWorldBoss"));
    const auto& units = PracticeTravel::Units(world.link);
    EXPECT_TRUE(std::ranges::find(units, kElder, &PracticeUnit::row)->IsDead());  // who is away isn't met
}

TEST_F(BossesTest, WhoIsAwayTellsWhenHeIsBack) {
    Open("4");
    // The window remembers nothing useful here: opening by group has to lead to the WorldBoss page
    // although the last one was PersonBoss.
    UIManager::instance().CloseAllUI();  // it was left at another page
    WorldBossManager::instance().OpenbossByGroupID(2);
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIWorldBoss/WorldBoss/BossName"), "啸月狼主");
    world.Click("UIWorldBoss/WorldBoss/Levels(Clone)");  // the elder one
    world.Advance(0.3f);
    const std::string asked = world.Text("UICommonHint/Text");
    EXPECT_THAT(asked, testing::HasSubstr("旧营盘"));
    world.Advance(61);
    EXPECT_FALSE(world.IsShown("UICommonHint")) << "it goes by itself";
    // A question that runs out counts as a refusal, so the player must not have been moved.
    EXPECT_NE(Map(), kHills);

    world.Click("UIWorldBoss/WorldBoss/Levels(Clone)");
    world.Advance(0.3f);
    EXPECT_NE(world.Text("UICommonHint/Text"), asked);
    // The boss comes back while the question is still open. Accepting it afterwards must lead to
    // him all the same.
    gs2c_boss_info_update back;
    back.mutable_boss_info()->set_monster_data_id(kElder);
    back.mutable_boss_info()->set_state(1);
    back.mutable_boss_info()->set_line_id(3);
    world.link.Send(back);
    world.Advance(0.3f);
    EXPECT_TRUE(WorldBossManager::instance().GetData(kElder)->m_bAlive);
    world.Click("UICommonHint/RightButton");
    world.Advance(8);
    EXPECT_EQ(Map(), kHills);
}

TEST_F(BossesTest, TheBloodBossComesWhenAllWereActive) {
    BloodBossMgr& boss = BloodBossMgr::instance();
    EXPECT_EQ(boss.BloodBossState(), mBloodBossState::ActiveNotEnough);
    // The state above is still short of the score. The wait gives it time to reach the 600 that
    // the page then shows.
    world.Advance(16);
    Open("7");
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UIWorldBoss/BloodBoss/SliderValue"), "600/600");
    world.Click("UIWorldBoss/BloodBoss/Enter");
    world.Advance(8);
    EXPECT_EQ(Map(), 1131);
}

TEST_F(BossesTest, TheStateOfTheDayFollowsScoreAndHours) {
    BloodBossMgr& boss = BloodBossMgr::instance();
    const int32_t hour = Helpers::DTServerTime().Hour();
    // At ten o'clock at(-1, 1) gives "9,0;11,0", a span around the present hour; at(1, 2) lies
    // ahead and at(-2, -1) has passed.
    const auto at = [&](int32_t from, int32_t to) { return Format("{0},0;{1},0", hour + from, hour + to); };
    const struct {
        int32_t score;
        std::string hours;
        // The first case lies within the hours but has 599 of 600, so the score is what holds it
        // back. With exactly 600 the hours decide, and within them the state is CanNotEnter as
        // long as the boss is reported as not open.
        mBloodBossState state;
    } cases[] = {{599, at(-1, 1), mBloodBossState::ActiveNotEnough},
                 {600, at(1, 2), mBloodBossState::TimeNotReach},
                 {600, at(-2, -1), mBloodBossState::ActivityEnd},
                 {600, at(-1, 1), mBloodBossState::CanNotEnter}};
    for (const auto& each : cases) {
        boss.ReceiveBloodBossInfo(each.hours, 600);
        boss.ReceiveBloodBossOpenInfo(each.score, false);
        EXPECT_EQ(boss.BloodBossState(), each.state) << each.hours;
    }
    const int32_t ticket = boss.GetUseItem()->first, tickets = CountItems(*world.link.role, ticket);
    // The round without a ticket comes first, so that no question left over from the other round
    // can be mistaken for a new one.
    for (const bool hasTicket : {false, true}) {
        // The cast makes both branches void, as the conditional operator needs here.
        hasTicket ? GiveItem(world.link, ticket, tickets, 1) : (void)TakeItems(world.link, ticket, tickets);
        world.Advance(0.3f);
        // False and then true makes a fresh opening in each round. The question may follow it only
        // if the player holds a ticket.
        boss.ReceiveBloodBossOpenInfo(600, false);
        boss.ReceiveBloodBossOpenInfo(600, true);
        world.Advance(0.3f);
        EXPECT_EQ(world.IsShown("UICommonHint"), hasTicket);
    }
    world.Click("UICommonHint/LeftButton");
    world.Advance(0.3f);
    // There was no false in between, so this is the same opening. Having declined once, the player
    // must not be asked again.
    boss.ReceiveBloodBossOpenInfo(600, true);  // told again
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
}

TEST_F(BossesTest, ThoseWhoLiveCanBeSeenAlone) {
    Open();
    const auto shown = [&] { return ShownRowsBelow("UIWorldBoss/WorldBoss"); };
    EXPECT_EQ(shown(), 3);
    // One of the three shown is sent away for 3000 seconds, which leaves two once the filter is
    // on.
    WorldBossManager::instance().ChangeBossState(2107, 1, false, Helpers::serverTime() + 3000);
    world.Click("UIWorldBoss/WorldBoss/OnlyAlive");
    world.Advance(0.3f);
    EXPECT_EQ(shown(), 2);
}

// He stays in the list, and is asked about like any other who is away.
TEST_F(BossesTest, WhoFallsIsNotReplacedUnderTheFinger) {
    Open();
    world.Click("UIWorldBoss/WorldBoss/OnlyAlive");
    world.Advance(0.3f);
    // The filter is already on when he falls. Were the list rebuilt without him, another boss
    // would take his place and Go would lead to the wrong one.
    gs2c_boss_info_update fell;
    fell.mutable_boss_info()->set_monster_data_id(2133);
    fell.mutable_boss_info()->set_next_time(static_cast<int32_t>(Helpers::serverTime()) + 3000);
    world.link.Send(fell);
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UIWorldBoss/WorldBoss/BossName"), "白骨将军");
    world.Click("UIWorldBoss/WorldBoss/Go");
    world.Advance(0.3f);
    EXPECT_THAT(world.Text("UICommonHint/Text"), testing::HasSubstr("白骨将军"));
}

TEST_F(BossesTest, ABossOfOnesOwnIsFoughtInHisLair) {
    Open("4");
    EXPECT_EQ(world.Text("UIWorldBoss/PersonBoss/BossName"), "困雷大鹏");
    world.Click("UIWorldBoss/PersonBoss/GoPKButton");
    world.Advance(9);
    EXPECT_EQ(Map(), 1120);
    EXPECT_FALSE(world.IsShown("UIWorldBoss"));
    EXPECT_EQ(world.Text("UICopyInfoFace/TitleLabel"), "困雷大鹏");
    constexpr int32_t kHe = 2129;
    // The loop below would pass without checking anything if no monster were there, so that case
    // has to fail first.
    ASSERT_FALSE(MonsterManager::instance().dic().empty());
    for (const auto& [id, monster] : MonsterManager::instance().dic()) EXPECT_EQ(monster->Info()->m_configID, kHe);
}

TEST(OwnBosses, FallToWhomTheWindowCallsStrongEnough) {
    constexpr int32_t kThunderbird = 1219, kOther = 1211;
    // Each career gets a world of its own, so a fight can't profit from what an earlier one left
    // behind.
    for (const int32_t career : {1, 2, 3}) {
        PracticeWorld world(PracticeWorld::Who::Rich, career);
        DungeonRequests::Enter(kThunderbird, 1);
        // Steps of one second, at most 200, and it stops as soon as the finish window appears. The
        // check after it tells a victory from a fight that ran out of time.
        for (int32_t i = 0; i < 200 && !world.IsShown("UICopyMapFinishFace"); ++i) world.Advance(1);
        EXPECT_TRUE(world.IsShown("UICopyMapFinishFace")) << career;
        // The times are asked for anew after the fall. The other boss must keep his own shorter
        // rest and not take over that of the one just beaten.
        DungeonRequests::AskBossTimes();
        world.Advance(0.3f);
        EXPECT_LT(CopyMapManager::instance().Get(kOther)->SecondsUntilBack(), 400)
            << "another one rests from his own fall";
    }
}

TEST_F(BossesTest, WhoFellRestsForAWhile) {
    Open("4");
    // This one is resting from the start of the practice world, so the click must end in a message
    // instead of an entry.
    world.Find("UIWorldBoss/PersonBoss")->GetBelow<ChoiceList>()->Choose(1211);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    world.Click("UIWorldBoss/PersonBoss/GoPKButton");
    EXPECT_EQ(heard.Take(), "NewMessage(首领尚未归来)");
    EXPECT_TRUE(world.IsShown("UIWorldBoss"));
}

TEST_F(BossesTest, TheRingLeadsToAnAncientBossWhoIsThere) {
    constexpr int32_t kWolf = 2177, kBones = 2178;
    Open("6");
    EXPECT_EQ(world.Text("UIWorldBoss/AncientBoss/BossName"), "远古狼祖");  // the only one there
    // He is reported as away, with progress to show. His button must leave the window open,
    // whereas the wolf's closes it and changes the map.
    WorldBossManager::instance().ChangeOldBossState(kBones, 1, false, 41, 2);
    auto& list = *world.Find("UIWorldBoss/AncientBoss")->GetBelow<ChoiceList>();
    list.Choose(kBones);
    EXPECT_EQ(world.Text("UIWorldBoss/AncientBoss/Process/Label"), "13/30");  // rounded up
    world.Click("UIWorldBoss/AncientBoss/GoPKButton");
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UIWorldBoss"));
    list.Choose(kWolf);
    EXPECT_EQ(world.Text("UIWorldBoss/AncientBoss/Place"), "场景:寒泉荒径");
    world.Click("UIWorldBoss/AncientBoss/GoPKButton");
    world.Advance(9);
    EXPECT_EQ(Map(), kHills);
    EXPECT_FALSE(world.IsShown("UIWorldBoss"));
}

TEST_F(BossesTest, EliteMonstersAreFoundOnTheirMaps) {
    // Numbers aren't padded: 3907 is 1 hour, 5 minutes and 7 seconds, hence "1:5:7". Below an hour
    // the first part is left out, but the minutes stay even when they are 0.
    EXPECT_EQ(UIBTMonster::TimeText(59), "0:59");
    EXPECT_EQ(UIBTMonster::TimeText(3907), "1:5:7");
    Open("5");
    EXPECT_EQ(ShownRowsBelow("UIWorldBoss/BTMonster"), 2);
    // No row was clicked, so this flies to the monster the page chose by itself.
    world.Click("UIWorldBoss/BTMonster/GOTObtn");
    world.Advance(9);
    EXPECT_EQ(Map(), kHills);
}

TEST_F(BossesTest, AStayInTheHomeIsBoughtAndRunsOut) {
    BossHomeData& home = BossHomeData::instance();
    Open("2");
    EXPECT_EQ(world.Text("UIWorldBoss/BossHome/LeftCount"), "剩余次数：3/3");
    world.Click("UIWorldBoss/BossHome/GoPKButton");
    world.Advance(0.3f);
    EXPECT_THAT(world.Text("UICommonHint/Text"), testing::HasSubstr("10"));
    world.Click("UICommonHint/RightButton");
    world.Advance(9);
    EXPECT_EQ(Map(), 1115);
    EXPECT_EQ(home.Buynum(), 1);
    // A stay lasts 600 seconds. The bound leaves room for the seconds spent on the way in.
    EXPECT_GT(home.BossHomeTime(), 580);
    // The panel may be hidden, but if it is shown it must have a text.
    EXPECT_FALSE(world.IsShown("UICopyBossHome/Info") && world.Text("UICopyBossHome/Info").empty());

    AutoRealize::instance().BeginAutoFight(false, 0);
    // Every unit now needs 300 seconds to return, which gives the countdown a known start:
    // 00:04:5x after one second, 00:03:5x a minute later. The last digit is left out because the
    // exact second may vary.
    for (PracticeUnit& unit : PracticeTravel::Units(world.link)) unit.returns = 300;
    world.Advance(1);
    EXPECT_THAT(world.Text("UICopyBossHome/Info"), testing::HasSubstr("00:04:5"));
    gs2c_boss_home_status status;  // moves no countdown
    // Five seconds would end the stay almost at once if the status were taken for the countdown.
    status.set_rest_time(5);
    world.Advance(60);
    world.link.Send(status);
    world.Advance(0.3f);
    EXPECT_THAT(world.Text("UICopyBossHome/Info"), testing::HasSubstr("00:03:5"));
    // Together with the time already spent inside, this exceeds the 600 seconds, so the player has
    // to be back outside.
    world.Advance(560);
    EXPECT_EQ(Map(), 1003);
}

TEST_F(BossesTest, ALateAnswerLeadsNobodyIntoTheHome) {
    // A renewed instance knows no status yet, and the answer that would bring it is withheld. Go
    // is thus left waiting.
    BossHomeData::Renew();
    world.server.Treat(GameCode::cmd_gs2c_boss_home_status, {.times = 0});
    BossHomeData::instance().Go();
    world.Advance(10);
    world.server.Untreat(GameCode::cmd_gs2c_boss_home_status);
    // Opening the page brings the status after all. The old wish to go must have lapsed by then,
    // so no question may appear.
    Open("2");
    EXPECT_FALSE(world.IsShown("UICommonHint"));
    // Six seconds is too late to be led in, but the purchase itself still has to be counted.
    world.server.Treat(GameCode::cmd_gs2c_buy_boss_home, {.delay = 6});
    world.Click("UIWorldBoss/BossHome/GoPKButton");
    world.Advance(0.5f);
    world.Click("UICommonHint/RightButton");
    world.Advance(15);
    EXPECT_EQ(BossHomeData::instance().Buynum(), 1);
    EXPECT_EQ(Map(), 1003);
}

// The next one costs more, so the player has to see how many he has had.
TEST_F(BossesTest, AStayCountsWithoutAnAnswerAndAfterALogIn) {
    BossHomeData::instance().Go();
    world.Advance(0.5f);
    // The purchase reaches the server while its answer is lost. After the link is restored, the
    // time bought must be known nevertheless.
    world.server.Treat(GameCode::cmd_gs2c_buy_boss_home, {.times = 0});
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    world.LoseLink();
    world.Advance(1);
    EXPECT_GT(BossHomeData::instance().BossHomeTime(), 580);
    TestClient::ForgetUnwritten();
    EXPECT_EQ(BossHomeData::instance().Buynum(), 1);
    // The count must also outlive the session, since the next price depends on it.
    world.LogOut();
    EXPECT_EQ(BossHomeData::instance().Buynum(), 1);
}

TEST(NewRoles, BuyNoStayWhereTheyMayNotGo) {
    // A new role has not reached what the home demands, so Go must end before a price is offered.
    PracticeWorld world(PracticeWorld::Who::New);
    BossHomeData::instance().Go();
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
}

TEST_F(BossesTest, ALostLinkLeavesNothingOldOnThePages) {
    world.Advance(16);
    const GameCode answers[] = {GameCode::cmd_gs2c_bloodboss_open, GameCode::cmd_gs2c_get_privateboss_cd};
    // With these answers withheld the pages open without their data. Only a new request after the
    // link returns can fill them, which is what the last two checks look for.
    for (const GameCode answer : answers) world.server.Treat(answer, {.times = 0});
    for (const char* kind : {"4", "7"}) Open(kind);
    for (const GameCode answer : answers) world.server.Untreat(answer);
    world.LoseLink();
    world.Advance(1);
    EXPECT_EQ(world.Text("UIWorldBoss/BloodBoss/SliderValue"), "600/600");
    EXPECT_GT(CopyMapManager::instance().Get(1211)->SecondsUntilBack(), 0);
}

TEST_F(BossesTest, WhoComesBackStillHasHisStay) {
    // Two purchases in a row, the second made while already inside, add up to a stay long enough
    // to survive leaving and returning.
    for (int32_t i = 0; i < 2; ++i) {  // twenty minutes
        BossHomeData::instance().Go();
        world.Advance(0.3f);
        world.Click("UICommonHint/RightButton");
        world.Advance(9);
    }
    DungeonRequests::Leave();
    world.Advance(9);
    BossHomeData::Renew();  // as another log-in does
    // No button is clicked after this, so arriving on the map shows that the remaining time was
    // used and nothing was asked.
    BossHomeData::instance().Go();
    world.Advance(9);
    EXPECT_EQ(Map(), 1115) << world.Text("UICommonHint/Text");
}

TEST_F(BossesTest, AnotherPriceIsAnotherQuestion) {
    BossHomeData& home = BossHomeData::instance();
    // Both kinds of gold are added up, so a payment from either would be noticed.
    const int32_t gold = UIHelper::GetGold() + UIHelper::GetBindGold();
    home.Go();
    world.Advance(0.5f);
    const std::string first = world.Text("UICommonHint/Text");
    SceneHelper::Current().mapType = Map_Type::BossHome;  // where nobody is led in
    // This raises the count behind the open question, whose price is then outdated. Accepting it
    // must bring a new question and take no gold.
    home.BuySuccess();                                    // a late answer
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_NE(world.Text("UICommonHint/Text"), first);
    EXPECT_EQ(UIHelper::GetGold() + UIHelper::GetBindGold(), gold);
}

TEST_F(BossesTest, AfterTheLastPriceNothingIsOffered) {
    BossHomeData& home = BossHomeData::instance();
    // Three purchases use up the day. Price is then empty, and Go has nothing to ask.
    for (int32_t i = 0; i < 3; ++i) home.BuySuccess();
    EXPECT_FALSE(home.Price());
    home.Go();
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UICommonHint"));
    EXPECT_TRUE(home.IsTimeUseOut());
    // 86,400,000 milliseconds are 24 hours, so the clock stands on the next day.
    ServerClock::Set(ServerClock::Milliseconds() + 86'400'000);
    EXPECT_FALSE(home.IsTimeUseOut()) << "another day, another stay";
}

TEST_F(BossesTest, ACalledBossCanBeReachedForAWhile) {
    // Sends one announcement and returns whether the button is visible afterwards. Type 1 with
    // time left shows it, while type 0 with no time ends the summons.
    const auto call = [&](int32_t type, int32_t seconds) {
        gs2c_call_boss_info message;
        message.set_monster_id(2179);
        message.set_type(type);
        message.set_left_time(seconds);
        message.set_map_data_id(kHills);
        message.set_line_id(1);
        PracticeTravel::SetPlace(message, {46.9f, 0, 25.3f});
        world.link.Send(message);
        world.Advance(0.3f);
        return world.IsShown("SummonButton/Body");
    };
    EXPECT_FALSE(call(2, 60));  // not for everybody
    EXPECT_TRUE(call(1, 60));
    EXPECT_FALSE(call(0, 0));
    // No message ends this one: after four seconds the button has to notice by itself that its
    // three are over.
    EXPECT_TRUE(call(1, 3));
    world.Advance(4);
    EXPECT_FALSE(world.IsShown("SummonButton/Body"));
    call(1, 60);
    world.Click("SummonButton/Body");
    world.Advance(0.3f);
    // The end arrives while the question is open, which must withdraw it. The next round accepts
    // the same question with the boss still there.
    call(0, 0);  // he has fallen
    EXPECT_FALSE(world.IsShown("UICommonHint"));
    call(1, 60);
    world.Click("SummonButton/Body");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(9);
    EXPECT_EQ(Map(), kHills);
}
}  // namespace

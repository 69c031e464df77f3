/*
 * Plays dungeons through the real client against the practice server and checks what managers and
 * windows then show. The first test feeds its own table rows to a bare client; the others share a
 * PracticeWorld, where a test sends a request or clicks, lets time pass with Advance, and reads
 * texts, counts or the map. Since both sides are within reach, tests also change the server's
 * units directly, send its messages by hand, or have its answers dropped or doubled. The lengths
 * given to Advance matter: they have to cover loading, travel and the delays of windows.
 */
#include <gmock/gmock.h>

#include "combat/auto_realize.h"
#include "config/boss_tables.h"
#include "features/arena/arena_data.h"
#include "features/dungeons/challenge_result.h"
#include "features/dungeons/copy_data.h"
#include "features/dungeons/copy_finish_face.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/copy_window.h"
#include "features/dungeons/dungeon_requests.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/items_practice.h"
#include "player/player_data.h"
#include "player/player_practice.h"
#include "proto/arena.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/guild_activity.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/choice_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }

TEST(Dungeons, CountTheirEntries) {
    TestClient client;
    const TestRows<Copy_infoDefManager, Copy_infoDef> rows(
        {{.m_id = 1, .m_mapType = 2, .m_type = 1, .m_free_cd = 2, .m_vip_BuyCount = "0;1;2"},
         {.m_id = 2, .m_mapType = 2, .m_type = 1, .m_free_cd = 3},
         {.m_id = 3, .m_mapType = 2, .m_type = 0},
         {.m_id = 7, .m_cd_Id = 7, .m_mapType = 3, .m_type = 1},
         {.m_id = 8, .m_cd_Id = 7, .m_mapType = 3, .m_type = 1}});
    gs2c_all_copy_cd_info all;
    // Dungeon 2 isn't told and must fall back on its 3 free entries. 99 has no row and must do no
    // harm.
    for (const auto& [id, left] : {std::pair{1, 1}, {7, 4}, {99, 9}}) {
        player_copy_cd_info& info = *all.add_copy_cd_infos();
        info.set_copy_id(id);
        info.set_enter_cnt(1);
        info.set_remain_cnt(left);
        info.set_bought_cd_cnt(0);
    }
    client.Receive(all);
    const auto left = [](int32_t id) { return Dungeons().Get(id)->m_remainCount; };
    EXPECT_EQ((std::vector{left(1), left(2), left(7), left(8)}), (std::vector{1, 3, 4, 4}));  // 7 and 8 share theirs
    // A dungeon of m_type 0 has no entries to count and so isn't kept.
    EXPECT_FALSE(Dungeons().Get(3));
    EXPECT_EQ(Dungeons().GetList(3).size(), 2U);

    // The list "0;1;2" is read by VIP level: level 1 gives 1 and level 2 gives 2, while level 5
    // lies past its end and gives -1. Dungeon 2 has no list and stays at 0.
    for (const auto& [vip, buys] : {std::pair{1, 1}, {2, 2}, {5, -1}}) {
        Helpers::playerData().m_vipLevel = vip;
        Dungeons().VipLevelUp(vip);
        EXPECT_EQ(Dungeons().Get(1)->m_canBuyCount, buys) << vip;
        EXPECT_EQ(Dungeons().Get(2)->m_canBuyCount, 0);
    }
}

struct DungeonRoadTest : testing::Test {
    void Enter(int32_t dungeon) {
        // Tests that skip the window must set the current dungeon themselves.
        Dungeons().m_curItem = Dungeons().Get(dungeon);
        DungeonRequests::Enter(dungeon, 1);
        world.Advance(8);
        // A failed ASSERT only ends this helper; the test that called it goes on.
        ASSERT_EQ(Map(), Dungeons().Get(dungeon)->m_info->m_mapID);
    }
    // Spares the first living units, as many as but says. Of 16 living, KillAll(1) leaves 1 and
    // fells 15. A later KillAll() passes over the dead and takes the one that was spared.
    void KillAll(std::size_t but = 0) {
        AutoRealize::instance().BeginAutoFight(false, 0);  // the player himself has fought from his arrival on
        for (PracticeUnit& unit : PracticeTravel::Units(world.link)) {
            if (unit.IsDead()) continue;
            if (but)
                --but;
            else
                unit.returns = 1000;
        }
        // Gives the server a tick to count the dead and the client time to hear of it.
        world.Advance(0.5f);
    }
    static int32_t Map() { return GameGlobalData::instance().mapData().m_mapID; }
    PracticeWorld world;
};

TEST_F(DungeonRoadTest, AutomaticBattleFindsWhoIsOutOfSight) {
    constexpr int32_t kSteles = 1201;
    Dungeons().m_curItem = Dungeons().Get(kSteles);
    DungeonRequests::Enter(kSteles, 1);
    world.Advance(2);  // the map still loads
    std::vector<PracticeUnit>& units = PracticeTravel::Units(world.link);
    // Gathers all units on one spot before the client has loaded the map, so that the automatic
    // battle has to go and look for them.
    for (PracticeUnit& unit : units) unit.home = unit.place = unit.target = units.back().home;
    world.Advance(60);
    EXPECT_TRUE(Dungeons().m_isOver);
}

TEST_F(DungeonRoadTest, AutomaticBattleGoesToTheOneWhoIsJustOutOfSight) {
    constexpr int32_t kLair = 1219;
    DungeonRequests::Enter(kLair, 1);
    world.Advance(1);
    PracticeUnit& boss = PracticeTravel::Units(world.link).front();
    // The boss is moved 1000 away and then 999 back, so it ends 1 from where it began, after
    // having been out of sight in between.
    for (const float away : {1000.0f, -999.0f}) {
        boss.place = boss.target = boss.home += Vector3{0, 0, away};
        world.Advance(0.5f);
    }
    world.Advance(3);
    // The player was given no order, so a chosen target shows that the automatic battle found the
    // boss by itself.
    EXPECT_TRUE(GameGlobalData::instance().m_seleteChatacter);
}

TEST_F(DungeonRoadTest, AWonDungeonPaysOnTheWayOut) {
    constexpr int32_t kSteles = 1201, kOre = 43000007;
    const int32_t ore = UIHelper::GetItemNumber(kOre), gold = UIHelper::GetGold();
    UIManager::instance().OpenUI<UICopy>();
    world.Advance(0.5f);
    const int32_t left = Dungeons().Get(kSteles)->m_remainCount;
    world.Click("UICopy/Enter");
    world.Advance(8);
    ASSERT_EQ(Map(), 1102);
    EXPECT_FALSE(world.IsShown("UICopy"));
    EXPECT_EQ(Dungeons().Get(kSteles)->m_remainCount, left - 1);
    EXPECT_EQ(world.Text("UICopyInfoFace/TitleLabel"), Helpers::Language(Dungeons().Get(kSteles)->m_info->m_name));

    // One unit is left alive on purpose, to see that 15 of 16 isn't yet a victory.
    KillAll(1);
    EXPECT_THAT(world.Text("UICopyInfoFace/NumberLabel_1"), testing::HasSubstr("15/16"));
    EXPECT_FALSE(world.IsShown("UICopyInfoFace/Claims"));
    // Matches anything from 09:50 to 09:59, so the seconds spent on arriving don't matter.
    EXPECT_NE(world.Text("UICopyInfoFace/EndtimeLabel").find("09:5"), std::string::npos);
    KillAll();
    EXPECT_TRUE(world.IsShown("UICopyInfoFace/Claims"));
    // A refresh that comes after the victory must not take the claims away again.
    Raise(UIEventEnum::CopyMap_RefreshNumber);  // late news
    EXPECT_TRUE(world.IsShown("UICopyInfoFace/Claims"));

    world.Advance(2.5f);
    EXPECT_TRUE(world.IsShown("UICopyMapFinishFace/Won"));
    // Together these two ask for a time under ten seconds that isn't zero, which proves that it
    // was really measured.
    EXPECT_THAT(world.Text("UICopyMapFinishFace/Facts_1/Value"), testing::StartsWith("00:0"));
    EXPECT_NE(world.Text("UICopyMapFinishFace/Facts_1/Value"), "00:00");
    world.Click("UICopyMapFinishFace/Doublebutton");
    world.Advance(8);
    EXPECT_EQ(Map(), 1003);
    // The 20 are the doubled reward, bought for 50 gold. If Leave paid as well in spite of isPaid,
    // there would be more.
    EXPECT_EQ(UIHelper::GetItemNumber(kOre), ore + 20);
    EXPECT_EQ(UIHelper::GetGold(), gold - 50);
    EXPECT_TRUE(world.IsShown("Mission_Party/TaskButton"));
}

TEST_F(DungeonRoadTest, AVictoryThatWasLostWithTheLinkIsToldAgain) {
    constexpr int32_t kLair = 1219;
    Enter(kLair);
    // Drops both messages, so the server has a won run of which the client knows nothing.
    for (const GameCode lost : {GameCode::cmd_gs2c_copy_monster_count, GameCode::cmd_gs2c_copy_complete})
        world.server.Treat(lost, {.times = 0});
    KillAll();
    EXPECT_FALSE(Dungeons().m_isOver);
    for (const GameCode lost : {GameCode::cmd_gs2c_copy_monster_count, GameCode::cmd_gs2c_copy_complete})
        world.server.Untreat(lost);
    // Coming back counts as a new visit, on which Tick sends all counts and the completion once
    // more.
    world.LoseLink();
    world.Advance(3);
    EXPECT_THAT(world.Text("UICopyInfoFace/NumberLabel_1"), testing::HasSubstr("1/1"));
    EXPECT_TRUE(world.IsShown("UICopyMapFinishFace/Doublebutton"));
}

TEST_F(DungeonRoadTest, WhoWaitsIsLedOutWithThePlainReward) {
    constexpr int32_t kOre = 43000007;
    const int32_t ore = UIHelper::GetItemNumber(kOre);
    Enter(2027);
    KillAll();
    // Nothing is clicked, so the way out is taken without the player, and Leave gives the reward
    // once.
    world.Advance(75);
    EXPECT_EQ(Map(), 1003);
    EXPECT_EQ(UIHelper::GetItemNumber(kOre), ore + 20);

    Enter(2028);
    // Without this the player would fight on and might win. Here the time must run out, so that he
    // is led out and told that he lost.
    AutoRealize::instance().BeginAutoFight(false, 0);
    world.Advance(310);
    EXPECT_EQ(Map(), 1003);
    EXPECT_TRUE(world.IsShown("UICommonHint"));
}

TEST_F(DungeonRoadTest, MonstersFollowNobodyIntoASafePlace) {
    constexpr int32_t kDream = 2201;
    Enter(kDream);
    AutoRealize::instance().BeginAutoFight(false, 0);
    auto& units = PracticeTravel::Units(world.link);
    const auto monster = std::ranges::find(units, PracticeUnit::Kind::Monster, &PracticeUnit::kind);
    ASSERT_NE(monster, units.end());
    // Sets the place on the server's side, which is the one that decides whom a monster follows.
    PracticeTravel::Place(world.link) = {38, 0, 14};  // where he arrived
    // The anger is forced, so the test doesn't depend on the monster noticing the player first.
    monster->isAngry = true;
    world.Advance(1);
    EXPECT_FALSE(monster->isAngry);
}

TEST_F(DungeonRoadTest, ASharedPlaceIsEnteredOnceMore) {
    constexpr int32_t kShallows = 2101;
    Enter(kShallows);
    EXPECT_TRUE(world.IsShown("UICopyInfoFace/NumberLabel_2"));
    KillAll();
    world.Advance(2.5f);
    world.Click("UICopyMapFinishFace/AgainBtn");
    // Going again means one journey out and one back in, hence more than twice the 8 seconds that
    // one takes.
    world.Advance(18);
    EXPECT_EQ(Map(), 1103);
    // The map is the same before and after, so only the second entry and the cleared m_isOver show
    // that he left and came back.
    EXPECT_EQ(Dungeons().Get(kShallows)->m_enterCount, 2);
    EXPECT_FALSE(Dungeons().m_isOver);
}

TEST_F(DungeonRoadTest, OnceMoreCostsWhatIsSaidAndLeadsNobodyOutInVain) {
    constexpr int32_t kShallows = 2101, kTicket = 20000203;
    const std::string count = "UICopyMapFinishFace/CountLabel";
    // Enters three times, leaving before each entry but the first, which uses up the free entries.
    // The next one then has its price of 50 on the label.
    for (int32_t i = 0; i < 3; ++i) {
        if (i > 0) DungeonRequests::Leave();
        world.Advance(8);
        Enter(kShallows);
    }
    KillAll();
    world.Advance(2.5f);
    EXPECT_THAT(world.Text(count), testing::StartsWith("50"));
    // With neither tickets nor gold the purchase must fail, and it must fail before he is led out:
    // he stays on 1103 and gets a hint.
    TakeItems(world.link, kTicket, CountItems(*world.link.role, kTicket));
    Pay(world.link, PriceType::Gold, UIHelper::GetGold());
    world.Advance(0.5f);
    world.Click("UICopyMapFinishFace/AgainBtn");
    world.Advance(8);
    EXPECT_EQ(Map(), 1103);
    EXPECT_TRUE(world.IsShown("UICommonHint"));
    UICommonHint::TakeBack(UICommonHint::Number());

    // The new day clears the counts while the finish window is still open, and its label must
    // follow. Going again then uses a free entry, so m_buyCount stays 0.
    world.PassDays(1);
    EXPECT_EQ(world.Text(count), Helpers::Language(301802001, 0, 3));
    world.Click("UICopyMapFinishFace/AgainBtn");
    world.Advance(18);
    EXPECT_EQ(Map(), 1103);
    EXPECT_EQ(Dungeons().Get(kShallows)->m_buyCount, 0);
}

TEST_F(DungeonRoadTest, ASecondAnswerChangesNoMap) {
    constexpr int32_t kShallows = 2101;
    HeardEvents heard;
    heard.On<SceneEventEnum::SceneChangeOver>();
    const int32_t entered = Dungeons().Get(kShallows)->m_enterCount;
    // The answer arrives twice, 7 seconds apart, so the second one comes when the first journey
    // may already be over.
    world.server.Treat(GameCode::cmd_gs2c_pre_enter_copy_map, {.times = 2, .apart = 7});
    DungeonRequests::Enter(kShallows, 1);
    world.Advance(16);
    // The text holds every event heard, so a second change of map would make the comparison fail.
    EXPECT_EQ(heard.Take(), "SceneChangeOver");
    EXPECT_EQ(Dungeons().Get(kShallows)->m_enterCount, entered + 1);
    world.server.Treat(GameCode::cmd_gs2c_pre_leave_copy_map, {.times = 2, .apart = 7});
    DungeonRequests::Leave();
    world.Advance(16);
    EXPECT_EQ(heard.Take(), "SceneChangeOver");
}

TEST_F(DungeonRoadTest, TheWindowSaysWhyNot) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    const auto choose = [&](int32_t page, int32_t dungeon) {
        const auto panel = UIManager::instance().OpenUI<UICopy>();
        panel->SetCommand(ToText(page));
        world.Advance(0.4f);
        panel->MeshController()->m_list->Choose(dungeon);
        // Throws away what opening and choosing raised, so that only the answer to the click is
        // compared.
        heard.Take();
        world.Click("UICopy/Enter");
        world.Advance(0.4f);
    };
    choose(1, 1221);
    EXPECT_EQ(heard.Take(), Format("NewMessage({0})", Helpers::Language(70062)));  // the level

    constexpr int32_t kTicket = 20000203;
    // Without tickets the only way in is gold, so the hint has to name the price.
    TakeItems(world.link, kTicket, CountItems(*world.link.role, kTicket));
    choose(2, 2031);  // no free entries, but some for sale
    EXPECT_NE(world.Text("UICommonHint/Text").find("50"), std::string::npos);
    const int32_t gold = UIHelper::GetGold();
    world.Click("UICommonHint/RightButton");
    world.Advance(0.4f);
    // One entry was bought but not yet used: the count rises to 1 and the gold falls by 50.
    EXPECT_EQ(Dungeons().Get(2031)->m_remainCount, 1);
    EXPECT_EQ(UIHelper::GetGold(), gold - 50);
}

TEST_F(DungeonRoadTest, WhoLeavesLaterIsNotLedInAgain) {
    Enter(2101);
    KillAll();
    world.Advance(2.5f);
    // The client wants to go again, but never hears the answer that would let it leave. The plain
    // Leave that follows must drop that wish, or he would be led back into 1103.
    world.ClickUnheard("UICopyMapFinishFace/AgainBtn", GameCode::cmd_gs2c_pre_leave_copy_map);
    DungeonRequests::Leave();
    world.Advance(16);
    EXPECT_NE(Map(), 1103);
}

TEST_F(DungeonRoadTest, TheDreamlandWarnsBeforeItEnds) {
    Enter(2201);
    EXPECT_EQ(world.Text("UIcopyFairyland/CountDown"), Helpers::Language(30053, 9));
    gs2c_copy_left_time time;
    time.set_copy_id(2201);
    // From 70 seconds, the 5 and 3 that pass leave 62, still without a warning. During the next 30
    // the last minute begins, and warnings come at about 55, 45 and 35 left, which makes three.
    time.set_time(70);
    world.link.Send(time);
    world.Advance(5);
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    world.Advance(3);
    EXPECT_EQ(heard.Take(), "");
    world.Advance(30);
    const std::string warning = Format("NewMessage({0})", Helpers::Language(70331));
    EXPECT_EQ(std::ranges::count(Split(heard.Take(), ' '), warning), 3);  // among other news
}

TEST_F(DungeonRoadTest, TheArenaShowsItsEnd) {
    // Only the kind of map is changed, so the windows behave as in the arena without a journey
    // there.
    SceneHelper::Current().mapType = Map_Type::FightLand;
    UArenaData::instance().m_currentplayername = "云中客";
    Raise(UIEventEnum::OpenTarget);
    world.Advance(0.2f);
    EXPECT_EQ(world.Text("UICopyInfoFace/NumberLabel_1"), "击杀 云中客 [#worse]0[-]/1");
    // Shows a victory and then a defeat, so that nothing of the first may remain in the second.
    for (const bool isWon : {true, false}) {
        gs2c_end_arena end;
        end.mutable_msg()->set_name("");
        end.mutable_msg()->set_mirror_name("云中客");
        end.mutable_msg()->set_win(isWon);
        end.mutable_msg()->set_rank(0);
        end.set_coin(100);
        end.set_coin_id(80000001);
        end.set_exp(0);
        end.set_exp_id(80000005);
        world.link.Send(end);
        world.Advance(3);
        EXPECT_EQ(world.IsShown("UICopyMapFinishFace/Won"), isWon);
        // There are 100 coins but no experience, so one prop is enough; a clone would be an empty
        // second reward.
        EXPECT_TRUE(world.IsShown("UICopyMapFinishFace/Props"));
        EXPECT_FALSE(world.IsShown("UICopyMapFinishFace/Props(Clone)"));
        UIManager::instance().CloseUI<UICopyMapFinishFace>();
        world.Advance(0.3f);
    }
}

TEST_F(DungeonRoadTest, AFightWithoutAnEndOfItsOwnIsTold) {
    constexpr int32_t kScore = 100501031;
    Enter(2201);
    const int32_t there = Map();
    // Pretends to be on another kind of map and sends its ending there, so several fights can end
    // without a journey to each.
    const auto end = [&](Map_Type map, const auto& message) {
        SceneHelper::Current().mapType = map;
        world.link.Send(message);
        world.Advance(0.3f);
    };
    end(Map_Type::GuildPurgatory, gs2c_league_guild_purgatory_copy_award());
    EXPECT_TRUE(world.IsShown("UIChallengeResult/Won"));
    EXPECT_THAT(world.Text("UIChallengeResult/ScoreLabel"), testing::StartsWith("通关用时"));
    EXPECT_EQ(world.Text("UIChallengeResult/Countdown"), Helpers::Language(30119, 5));
    UIManager::instance().CloseUI<UIChallengeResult>();

    // Nothing of it is left for another fight: that one waits for the player.
    end(Map_Type::BloodBoss, gs2c_copy_complete());
    EXPECT_EQ(world.Text("UIChallengeResult/ScoreLabel"), Helpers::Language(kScore, 0));
    // Longer than the countdown of 5 seconds in the fight before. If that were still running, the
    // window would close or lead him out.
    world.Advance(8);
    ASSERT_TRUE(world.IsShown("UIChallengeResult"));
    EXPECT_EQ(Map(), there);
    world.Click("UIChallengeResult/LeaveBtn");
    world.Advance(8);
    EXPECT_EQ(Map(), 1003);
    end(Map_Type::KungFu, gs2c_copy_complete());
    EXPECT_TRUE(world.IsShown("UIChallengeResult"));
    EXPECT_FALSE(world.IsShown("UIChallengeResult/Facts_1"));
}

TEST_F(DungeonRoadTest, EntriesToldAnewReachWhatIsOpen) {
    constexpr int32_t kSteles = 1201;
    Enter(kSteles);
    gs2c_all_copy_cd_info all;
    player_copy_cd_info& info = *all.add_copy_cd_infos();
    info.set_copy_id(kSteles);
    info.set_enter_cnt(5);
    info.set_remain_cnt(7);
    info.set_bought_cd_cnt(0);
    world.link.Send(all);
    world.Advance(0.2f);
    // The list was told anew, and the current dungeon must be the very object that Get returns,
    // not an older one with stale counts.
    EXPECT_EQ(Dungeons().m_curItem, Dungeons().Get(kSteles));
    EXPECT_EQ(Dungeons().m_curItem->m_remainCount, 7);
}
}  // namespace

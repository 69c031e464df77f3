/*
 * Checks the treasure trial from two sides. The TrialTest cases feed messages straight to the
 * client and look at the ranking, the record and the requests it sends. The TrialRoad cases play
 * through the windows against the practice server, with time moved by world.Advance. Their steps
 * build on each other, so the order matters.
 */
#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/brave_trial/trial_ranking.h"
#include "features/mail/mail_manager.h"
#include "features/treasure_trial/fabao_trial_mgr.h"
#include "framework/helpers/helpers.h"
#include "items/items_practice.h"
#include "platform/widgets/markup.h"
#include "proto/fabao.pb.h"
#include "scene/scene_helper.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "ui/ui_message.h"

namespace {
FaBaoTrialMgr& Trial() { return FaBaoTrialMgr::instance(); }
std::vector<TrialRanking::Damage> Ranking() { return TrialRanking::Of(Activity_Type::FaBaoTrial).Sorted(); }

struct TrialTest : ItemsTest {
    void TellRecords(std::initializer_list<std::pair<const char*, int32_t>> records) {
        gs2c_get_fabao_trail_record message;
        for (const auto& [name, times] : records) {
            fabao_trail_record& each = *message.add_record_list();
            each.set_name(name);
            each.set_times(times);
        }
        client.Receive(message);
    }
};

TEST_F(TrialTest, RanksByDamage) {
    gs2c_fabao_trail_damage_infos all;
    for (const auto& [id, damage] : {std::pair{1, 50}, {2, 90}}) {
        fabao_trail_damage& each = *all.add_fabao_trail_damage_infos();
        each.set_player_id(id);
        each.set_damage(damage);
    }
    client.Receive(all);
    // The first message brings the whole list, these a single player each: 1 moves past 2 with its
    // 90, and 3 is added though the list never had it. Both were told 100, and 1 stays before 3.
    for (const auto& [id, damage] : {std::pair{1, 100}, {3, 100}}) {
        gs2c_fabao_trail_update_damage news;
        news.mutable_fabao_trail_damage_info()->set_player_id(id);
        news.mutable_fabao_trail_damage_info()->set_damage(damage);
        client.Receive(news);
    }
    std::vector<int64_t> players;
    for (const auto& each : Ranking()) players.push_back(each.player);
    EXPECT_EQ(players, (std::vector<int64_t>{1, 3, 2}));
}

TEST_F(TrialTest, OpeningsAreCountedAndRecorded) {
    Helpers::playerInfo().m_name = "乙";
    TellRecords({{"甲", 1}, {"乙", 3}, {"丙", 3}});
    // Rank counts from 1 by times: 乙 has 3, and 丙 with the same 3 comes later in the list. Rank 0
    // means not listed, as after the next message.
    EXPECT_EQ(Trial().OwnRecord().rank, 1);
    EXPECT_EQ(StripMarkup(Trial().GetItemsStr(3)), "养宝露x30 启灵玉x3");
    TellRecords({{"甲", 1}});
    EXPECT_EQ(Trial().OwnRecord().rank, 0);

    Trial().RequestFaBaoTrialRecord(false);
    Trial().RequestFaBaoTrialRecord(false);  // too soon
    // Sent takes out the message it finds, so true and then false together mean exactly one
    // request.
    EXPECT_TRUE(client.Sent<c2gs_get_fabao_trail_record>());
    EXPECT_FALSE(client.Sent<c2gs_get_fabao_trail_record>());
    heard.On<UIEventEnum::NewPopup>();
    // true opens with ingots; the second call is held back because the first has no answer yet.
    Trial().RequestGetFaBaoReward(true);
    Trial().RequestGetFaBaoReward(true);  // not twice
    EXPECT_TRUE(client.Sent<c2gs_fabao_trail_reward>());
    EXPECT_FALSE(client.Sent<c2gs_fabao_trail_reward>());
    gs2c_fabao_trail_reward done;
    done.set_times(3);
    client.Receive(done);
    // The answer counts as an opening with ingots, shows the popup and asks for the records again,
    // although a repeated request was too soon a moment ago.
    EXPECT_EQ(Trial().GetRewardGoldTimes(), 1);
    EXPECT_EQ(heard.Take(), "NewPopup");
    EXPECT_TRUE(client.Sent<c2gs_get_fabao_trail_record>());
}

// With the practice server: in by the one who leads the trial, ranked, out again; then the box.
TEST(TrialRoad, LeadsToTheHeavenBox) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIFaBaoTrialNPC");
    world.Advance(0.5f);
    world.Click("UIFaBaoTrialNPC/Enter");
    world.Advance(3);
    EXPECT_EQ(SceneHelper::s_currentMapType(), Map_Type::FaBaoTrial);
    // No damage yet: the player has no score, and the five ranked are the others. After the fight
    // there are six.
    EXPECT_EQ(world.Text("UIFaBaoTrial/Own/Score"), "--");
    EXPECT_EQ(Ranking().size(), 5u);
    EXPECT_EQ(world.Text("UIFaBaoTrial/Ranking_1/Score"), ToText(Ranking().front().damage));

    constexpr int32_t kOfTreasure = 9;
    AutoRealize::instance().BeginAutoFight(true, 30);
    world.Advance(6);
    // Slot 9 is pressed while the auto fight runs; a remaining time above 0 afterwards shows that
    // the skill went off.
    Raise(UIEventEnum::SkillButton, kOfTreasure);
    world.Advance(2);
    AutoRealize::instance().BeginAutoFight(false, 0);
    EXPECT_GT(MainCharacterSkills::instance().GetSlotSkill(kOfTreasure)->GetRemaining(), 0);
    EXPECT_EQ(Ranking().size(), 6u);
    EXPECT_NE(world.Text("UIFaBaoTrial/Own/Score"), "--");
    world.Click("Leave");
    world.Advance(0.5f);
    world.Click("UICommonHint/RightButton");
    world.Advance(3);
    EXPECT_EQ(SceneHelper::s_currentMapType(), Map_Type::World_Map);
    EXPECT_FALSE(world.IsShown("UIFaBaoTrial"));

    constexpr int32_t kOpen = 606802021, kClosed = 606802022;
    UIManager::instance().OpenAlone("UIFaBao", "7");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIFaBao/BtnOpen/Label"), Helpers::Language(kClosed));
    world.Advance(8 * 60);  // the box opens once it is over
    EXPECT_EQ(world.Text("UIFaBao/BtnOpen/Label"), Helpers::Language(kOpen));
    world.Click("UIFaBao/BtnOpen");
    world.Advance(1);
    EXPECT_EQ(Trial().OwnRecord().times, 1);

    // Without a key it takes ingots, each time more.
    constexpr int32_t kKey = 48000033, kReduced = 606802027;
    TakeItems(world.link, kKey, CountItems(*world.link.role, kKey));
    world.Advance(0.5f);
    // The last number is the price in tenths of the 100: 50 gives 5, 60 gives 6, 80 gives 8.
    EXPECT_EQ(world.Text("UIFaBao/mlabelUseItem"), Helpers::Language(kReduced, 100, 50, 5));
    world.Click("UIFaBao/BtnOpen");
    world.Advance(1);
    EXPECT_EQ(world.Text("UIFaBao/mlabelUseItem"), Helpers::Language(kReduced, 100, 60, 6));
    // The reward's reply is held for 6 seconds. At 5.2 the label still says 60 though the next
    // price is 80, so the second click must cost nothing; at 7.2 the gold is compared and the new
    // price has come.
    world.server.Treat(GameCode::cmd_gs2c_fabao_trail_reward, {.delay = 6});
    world.server.Treat(GameCode::cmd_gs2c_fabao_trail_gold_times, {.delay = 1});
    world.Click("UIFaBao/BtnOpen");
    world.Advance(5.2f);
    const int32_t gold = Helpers::playerData().m_gold;
    EXPECT_EQ(world.Text("UIFaBao/mlabelUseItem"), Helpers::Language(kReduced, 100, 60, 6));
    world.Click("UIFaBao/BtnOpen");  // it would take more than that
    world.Advance(2);
    EXPECT_EQ(Helpers::playerData().m_gold, gold);
    EXPECT_EQ(world.Text("UIFaBao/mlabelUseItem"), Helpers::Language(kReduced, 100, 80, 8));
    // A new day sets the paid openings back, and with them the price to 50.
    world.PassDays(1);
    world.Advance(1);
    EXPECT_EQ(world.Text("UIFaBao/mlabelUseItem"), Helpers::Language(kReduced, 100, 50, 5));
}

TEST(TrialRoad, EndsWithItsHourAndSendsThePrizes) {
    constexpr int32_t kTrial = 63;
    PracticeWorld world;
    UIManager::instance().OpenUI("UIFaBaoTrialNPC");
    world.Advance(0.5f);
    world.Click("UIFaBaoTrialNPC/Enter");
    world.Advance(3);
    AutoRealize::instance().BeginAutoFight(true, 30);
    world.Advance(10);
    // Counted before the event ends, so that mails already there don't matter: exactly one must be
    // added, and the player, still inside, must land on the world map.
    const std::size_t mails = MailManager::instance().data().size();
    EndEvent(world.link, kTrial);
    world.Advance(5);
    EXPECT_EQ(SceneHelper::s_currentMapType(), Map_Type::World_Map);
    EXPECT_EQ(MailManager::instance().data().size(), mails + 1);
}
}  // namespace

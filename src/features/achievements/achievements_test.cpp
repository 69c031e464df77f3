/*
 * Tests achievements, medals and chapters from the client's side. Tests with a PracticeWorld click
 * through the windows while the practice server answers; the others feed messages to a TestClient
 * by hand, so that states and the order of answers can be chosen exactly. Results are read from
 * ChengJiuManager, AchievementManager and the red dots. AchievementRules lays down small tables of
 * its own, so the numbers its tests expect follow from the rows shown there.
 */
#include <gmock/gmock.h>

#include "config/appearance_tables.h"
#include "features/achievements/achievement_manager.h"
#include "features/achievements/achievement_window.h"
#include "features/achievements/cheng_jiu_manager.h"
#include "features/titles/titles_practice.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "platform/widgets/button.h"
#include "player/player_practice.h"
#include "proto/achievement.pb.h"
#include "support/practice_world.h"
#include "support/sample_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
ChengJiuManager& Data() { return ChengJiuManager::instance(); }

// Everything that is due is taken; that completes a group, and the medal's next grade can be had.
TEST(Achievements, ClaimingAllLeadsToTheNextMedal) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIEquipHandbook")->SetCommand("2");
    world.Advance(0.5f);
    world.Click("UIEquipHandbook/GainBtn");
    world.Advance(0.5f);
    // Taken after the first gain, as the starting point for the comparison at the end. The next
    // grade has to be out of reach here, otherwise the later gain wouldn't prove that the claims
    // opened it.
    const int32_t held = Data().CurrentMedal()->m_id;
    EXPECT_FALSE(Data().CanGainMedal());
    world.Click("UIEquipHandbook/Achievements");
    world.Advance(0.3f);
    const int32_t points = Data().Point();
    world.Click("UIEquipHandbook/OneKey");
    world.Click("UIEquipHandbook/OneKey");
    world.Advance(3);
    EXPECT_FALSE(Data().HasReward());
    EXPECT_GT(Data().Point(), points);
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::Medal));
    world.Click("UIEquipHandbook/Medals");
    world.Advance(0.3f);
    world.Click("UIEquipHandbook/GainBtn");
    world.Advance(0.5f);
    // Medals of one career have consecutive ids, so one grade more is one id more.
    EXPECT_EQ(Data().CurrentMedal()->m_id, held + 1);
    world.LogOut();
    EXPECT_EQ(Data().CurrentMedal()->m_id, held + 1);
}

// A level brings a title, the title a chapter, the chapter its reward.
TEST(Achievements, ATitleCompletesAChapter) {
    PracticeWorld world(PracticeWorld::Who::New);
    // Looks the chapter up anew at each call, so the same expression gives the state before and
    // after the claim. It needs a big chapter 1 with at least one entry.
    const auto first = [] { return AchievementManager::instance().mInfo().find(1)->second.front().IsFinish; };
    EXPECT_EQ(first(), mAchievementChapterInfo::kOpen);
    GiveTitle(world.link, 1);
    GiveExperience(world.link, 12'000);  // the book opens with the level
    world.Advance(1);
    UIManager::instance().CloseAllUI();
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::Achievement));
    UIManager::instance().OpenUI("UIAchievement");
    world.Advance(0.5f);
    world.Click("UIAchievement/Claim");
    world.Advance(0.5f);
    EXPECT_EQ(first(), mAchievementChapterInfo::kClaimed);
    EXPECT_FALSE(XRedDotMgr::instance().IsShown(XRedDotEnum::Achievement));
}

// The first claim is granted, but its answer doesn't reach the client. The second is refused with
// result 1, because the practice server already has the chapter in its set. The client must still
// end up with the chapter claimed.
TEST(Achievements, ARefusedChapterIsLookedAtAnew) {
    PracticeWorld world(PracticeWorld::Who::New);
    GiveTitle(world.link, 1);
    GiveExperience(world.link, 12'000);
    world.Advance(1);
    UIManager::instance().OpenAlone("UIAchievement");
    world.Advance(0.5f);
    world.ClickUnheard("UIAchievement/Claim", GameCode::cmd_gs2c_request_achievement);  // he has it without knowing
    world.Click("UIAchievement/Claim");
    world.Advance(0.5f);
    EXPECT_EQ(AchievementManager::instance().mInfo().find(1)->second.front().IsFinish,
              mAchievementChapterInfo::kClaimed);
}

struct AchievementRules : testing::Test {
    // Career 2 makes 1000 + 100 * 2 = 1200 the first medal, which is the first row of medals
    // below.
    AchievementRules() { Helpers::playerInfo().m_career = 2; }
    // The state is the number of a mAchieveInfoState: 0 for None, 1 for HadGet, 2 for CanGet.
    void Tell(int32_t id, int32_t count, int32_t state) {
        gs2c_get_achieve_info_change message;
        achieve_infos& info = *message.add_achieve_info();
        info.set_id(id);
        info.set_count(count);
        info.set_state(state);
        client.Receive(message);
    }
    // Carries points but no achievements; the states told before have to survive it, as the medal
    // checks below rely on them.
    void Points(int32_t points) {
        gs2c_get_achieve_info message;
        message.set_achieve_point(points);
        client.Receive(message);
    }

    TestClient client;
    // Both achievements need a count of 3 and together make up group 5, which the first medal asks
    // for.
    const TestRows<AchievementDefManager, AchievementDef> achievements{
        {{.m_achieveID = 1, .m_achievegroupID = 5, .m_tpyedata = "3"},
         {.m_achieveID = 2, .m_achievegroupID = 5, .m_tpyedata = "3"}}};
    // The first medal needs 10 points, the second 20. The second asks for group 77, which has no
    // achievements.
    const TestRows<HonourDefManager, HonourDef> medals{
        {{.m_id = 1200, .m_next_id = 1201, .m_costitem = "9,10", .m_needachievegroup = 5},
         {.m_id = 1201, .m_pre_id = 1200, .m_costitem = "9,20", .m_needachievegroup = 77}}};
};

TEST(Achievements, TheBookWithSomethingLeftIsOpened) {
    TestClient client;
    Helpers::playerInfo().m_career = 1;
    UIManager::instance().OpenUI("UIAchievement");
    client.Advance(0.3f);
    gs2c_get_achievement_info info;  // told once it is open
    // With these four claimed, the second book, index 1, is the one expected to open.
    for (const int32_t chapter : {1, 2, 3, 4}) info.add_info()->set_id(chapter);
    client.Receive(info);
    client.Advance(0.3f);
    EXPECT_TRUE(client.Find("UIAchievement")->GetBelow<Achievement>()->m_books[1]->Value());
}

TEST_F(AchievementRules, AGroupCountsWhatIsDueBeforeWhatIsOpen) {
    using enum mAchieveInfoState;
    EXPECT_EQ(Data().CheckGroupBtnState(5), None);
    Tell(1, 3, 0);  // reached, though the server doesn't say so yet
    EXPECT_EQ(Data().CheckGroupBtnState(5), CanGet);
    Tell(1, 3, 1);
    // Achievement 2 stands at 2 of 3, so the group has nothing to claim but isn't finished either.
    Tell(2, 2, 0);
    EXPECT_EQ(Data().CheckGroupBtnState(5), None);
    Tell(2, 3, 1);
    EXPECT_EQ(Data().CheckGroupBtnState(5), HadGet);
    EXPECT_EQ(Data().CheckGroupBtnState(77), HadGet);  // nobody knows it
    // Group 5 is complete by now, so only the points decide: 9 is too few, 10 is enough.
    Points(9);
    EXPECT_FALSE(Data().CanGainMedal());
    Points(10);
    EXPECT_TRUE(Data().CanGainMedal());
    gs2c_get_medal_result gained;
    gained.set_id(1200);
    gained.set_retcode(1);
    client.Receive(gained);
    // With medal 1200 held the next is 1201, and the 10 points fall short of its 20.
    EXPECT_FALSE(Data().CanGainMedal());
    Points(20);
    EXPECT_TRUE(Data().CanGainMedal());
}

// Two claims on their way are answered in their order.
TEST_F(AchievementRules, EachClaimIsAnsweredForItself) {
    const TestRows<AchievementChapterDefManager, AchievementChapterDef> chapters(
        {{.m_chapterId = 1, .m_bigchapterID = 1}, {.m_chapterId = 2, .m_bigchapterID = 2}});
    // The only target belongs to chapter 99, so chapters 1 and 2 have none and count as reached
    // from the start.
    const TestRows<AchievementTargetDefManager, AchievementTargetDef> targets({{.m_id = 1, .m_chapterID = 99}});
    client.Receive(gs2c_get_achievement_info());
    const auto state = [](int32_t big) {
        return AchievementManager::instance().mInfo().find(big)->second.front().IsFinish;
    };
    EXPECT_EQ(state(1), mAchievementChapterInfo::kReached);
    AchievementManager::RequestGetAchievementReward(1);
    AchievementManager::RequestGetAchievementReward(2);
    gs2c_request_achievement answer;
    // The answers name no chapter, so they must be matched by order: the refusal belongs to
    // chapter 1, the grant to chapter 2. Matched the other way round, the two states below would
    // be swapped.
    answer.set_result(1);
    client.Receive(answer);
    answer.set_result(0);
    client.Receive(answer);
    EXPECT_EQ(state(1), mAchievementChapterInfo::kReached);
    EXPECT_EQ(state(2), mAchievementChapterInfo::kClaimed);
    EXPECT_EQ(AchievementManager::instance().FirstOpen(), 1);
}
}  // namespace

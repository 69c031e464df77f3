/*
 * Plays the guide in a practice world and checks which step opens, when it does, and what the
 * server hears of it. Some tests set the finished steps with InitOverGuide and fire triggers
 * themselves, others click and drag as a player would. Between the two they let time pass with
 * Advance, because steps open, wait and are reported over frames. UGuideData, AutoRealize and the
 * UI are reached through single instances, so a test builds its own world before it touches them.
 * The last test is about a function that a finished task unlocks.
 */
#include <gtest/gtest.h>

#include "combat/auto_realize.h"
#include "combat/main_character_skills.h"
#include "combat/skill_use_check.h"
#include "config/task_tables.h"
#include "features/guide/guide_data.h"
#include "features/guide/guide_practice.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/tasks/tasks_practice.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"
#include "platform/device/input.h"
#include "player/player_practice.h"
#include "proto/guide.pb.h"
#include "scene/click_check.h"
#include "scene/map_data.h"
#include "support/practice_world.h"
#include "support/story_player.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

TEST(Guide, EachStepPointsAtAControl) {
    PracticeWorld world;
    // A path into the skill window can only be found while that window is there, so it is opened
    // before the table is walked. Steps without a path pass.
    UIManager::instance().OpenUI("UISkill");
    world.Advance(1);
    for (const GuideDef& step : GuideDefManager::instance().data()) {
        EXPECT_TRUE(step.m_pos.empty() || UIRootInstrance::instance()->CheakPos(step.m_pos))
            << step.m_index << ": " << step.m_pos;
    }
}

TEST(Guide, LeadsAFirstTimerFromTheBeginningToHisFirstWalk) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    UGuideData& guide = UGuideData::instance();
    ASSERT_TRUE(world.IsShown("UIGuide/BeginBtn"));
    world.Click("UIGuide/BeginBtn");
    EXPECT_FALSE(guide.IsGuideIng);
    EXPECT_EQ(GuideStepsOf(*world.link.role), "");  // tells of the first step with the second

    // He is led to his first talk; after it he learns to walk.
    for (int i = 0; i < 40 && !guide.IsGuideIng; ++i) world.Advance(1);
    // The loop gives him up to 40 seconds and stops as soon as a step opens.
    ASSERT_TRUE(guide.IsGuideIng);
    world.Advance(1);
    world.Click("Control/Area");
    EXPECT_EQ(guide.CurrentGuideGroup()->m_index, UGuideData::kWalk);  // it must be pushed
    // The click before left the walking step open, since GuideTouch waits for a drag there. This
    // drag ends it, and the step that follows, 4, is opened by the same touch.
    world.Drag("Control/Area", {120, 60});
    world.Advance(1);
    EXPECT_EQ(guide.CurrentGuideGroup()->m_index, 4);
    // Step 3 is the walk and step 2 has not been shown, hence the gap. Step 4 is missing because
    // it is still on the screen.
    EXPECT_EQ(GuideStepsOf(*world.link.role), "_1_3@0");
    world.Click("UIGuide/OverBtn");
    EXPECT_FALSE(guide.IsGuideIng);
    guide.TriggerGuide(GuideTriggerType::AcceptTask, 10001);
    EXPECT_FALSE(guide.IsGuideIng);  // once is enough
    // OverBtn only ends step 4 and asks for no other. The report goes out a little later, so the
    // server's text is read after half a second.
    world.Advance(0.5f);
    EXPECT_EQ(GuideStepsOf(*world.link.role), "_1_3_4@0");
}

TEST(Guide, ReadsWhatIsDoneAndTellsItAgain) {
    constexpr std::pair<const char*, const char*> kCases[] = {
        {"_1_5@0", "_1_5_88@1"}, {"1_x_1@y", "_1_88@1"}, {"_3@2", ""}};  // flying was shown before
    // The comparison looks at the end of the text. "_1_5@0" gains step 88 and one showing of
    // flying, which gives "_1_5_88@1". In the second case "y" is no number and counts as 0, so
    // that text ends in "@1" too.
    for (const auto& [done, told] : kCases) {
        PracticeWorld world;
        UGuideData::instance().InitOverGuide(done);
        UGuideData::instance().TriggerFluGuide();
        UGuideData::instance().OverGuide();
        world.Advance(0.2f);
        EXPECT_EQ(GuideStepsOf(*world.link.role).ends_with(told), true) << GuideStepsOf(*world.link.role);
    }
}

TEST(Guide, LeavesTheWorldToTheNextRole) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    ASSERT_TRUE(UGuideData::instance().IsGuideIng);
    // While a step is open ClickCheck wants no check. Both are single instances that outlive the
    // role, so leaving it has to end the step, or the next role would start in the same state.
    EXPECT_FALSE(ClickCheck::instance()->NeedCheck());
    ::Run<LeaveRole>();
    EXPECT_FALSE(UGuideData::instance().IsGuideIng);
    EXPECT_TRUE(ClickCheck::instance()->NeedCheck());
}

TEST(Guide, EachLessonOfTheFirstLevelsCanBeDone) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    StoryPlayer player(world);
    ASSERT_TRUE(player.PlayUntilDone(10004)) << player.Standing();
    // The steps are listed in the order they ended, which is not that of their numbers: learning,
    // 14, comes before 12 and 13. The way home, 6, is missing because this player doesn't stand
    // about.
    EXPECT_EQ(player.done, (std::vector<int32_t>{3, 4, 5, 10, 11, 14, 12, 13}));
    EXPECT_TRUE(player.skipped.empty());
}

TEST(Guide, OnlyWhoStandsAboutIsShownTheWayHome) {
    constexpr int32_t kHunt = 10003, kWayHome = 6;
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    StoryPlayer player(world);
    bool hasStopped = false;
    player.eachSecond = [&] {
        const Tasks tasks = TaskManager::instance().getList();
        const auto hunt = std::ranges::find(tasks, kHunt, &Task::taskId);
        // Until the hunt can be handed in there is nothing to look at. Once he has been stopped
        // the check below no longer applies, since the step is then meant to be open.
        if (hasStopped || hunt == tasks.end() || (*hunt)->taskState() != TaskState::TaskCanComplete) return;
        EXPECT_FALSE(UGuideData::instance().IsGuideIng);
        const bool isHome = GameGlobalData::instance().mapData().m_mapID == (*hunt)->m_complete->transferId();
        // He must have reached the map where the task is handed in and still be on his way, so
        // that it is the stop that leaves him standing.
        if (!isHome || !AutoRealize::instance().IsOnJourney()) return;
        AutoRealize::instance().StopFindWay();
        // Nine seconds of standing still are enough for the step to open.
        world.Advance(9);
        hasStopped = true;
        EXPECT_TRUE(UGuideData::instance().IsGuideIng);
    };
    ASSERT_TRUE(player.PlayUntilDone(kHunt)) << player.Standing();
    EXPECT_EQ(player.done.back(), kWayHome);
}

TEST(Guide, TheLessonInFightingStopsNoFight) {
    PracticeWorld world;
    UGuideData::instance().InitOverGuide("_1@0");
    UGuideData::instance().TriggerGuide(GuideTriggerType::TaskEndPoint, 10003);
    world.Advance(1);
    // The fight begins while the step is already open, so ShowGuide didn't find it running when it
    // showed the step. The touch on Auto must end the step and yet leave the fight on.
    AutoRealize::instance().BeginAutoFight(true, 15);  // as the task does there
    world.Click("RightButtons/Auto");
    EXPECT_FALSE(UGuideData::instance().IsGuideIng);
    EXPECT_TRUE(AutoRealize::instance().AutoFightState());
}

TEST(Guide, ALessonWaitsForTheWindowAndTheHeroForTheLesson) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    const UGuideData& guide = UGuideData::instance();
    const auto place = [] { return Helpers::playerInfo().m_pos; };
    world.Click("UIGuide/BeginBtn");  // sends him to his first talk
    for (const char* window : {"UIMall", "UIChat"}) {
        UIManager::instance().OpenUI(window);
        UGuideData::instance().TriggerGuideByLevel(GuideTriggerType::ReachLevel, 4);
        world.Advance(0.2f);
        // The trigger came while the window was open, so the step is only kept waiting. It opens
        // within 0.2 seconds of the window's closing.
        EXPECT_FALSE(guide.IsGuideIng) << window;
        UIManager::instance().CloseUI(*UIManager::instance().GetUI(window));
        world.Advance(0.2f);
        ASSERT_TRUE(guide.IsGuideIng) << window;
        const Vector3 rest = place();
        world.Advance(2);
        // His way to the first talk isn't finished, but he stands still for as long as the step is
        // open.
        EXPECT_EQ(place(), rest);
        // A step shows one button or the other, and either ends it; he then walks on without being
        // told to.
        world.Click(world.IsShown("UIGuide/OpenBtn") ? "UIGuide/OpenBtn" : "UIGuide/OverBtn");
        world.Advance(0.2f);
        EXPECT_NE(place(), rest) << window;
    }
    // The journey that two lessons interrupted still arrives at its talk.
    world.Advance(4);
    EXPECT_TRUE(world.IsShown("UINpcTalk/Agree"));
}

// Makes the hero count as struck without a real enemy. The three stages of a blow are gone through
// in their order, use, effect and show, with the same numbers to tie them together.
static void StrikeHim() {
    constexpr int32_t kBlow = 900101;
    SkillUseCheckManager& blows = SkillUseCheckManager::instance();
    blows.Use(1, kBlow, 1);
    blows.Effect(1, 1, {SkillOutcome{.target = Helpers::playerInfo().m_ID}});
    blows.Show(1, 1);
}

TEST(Guide, ALessonBeginsOnceNobodyStrikesHim) {
    constexpr int32_t kHunt = 10003, kSkills = 10;
    PracticeWorld world;
    UGuideData& guide = UGuideData::instance();
    guide.InitOverGuide("_1_2@0");
    StrikeHim();
    guide.TriggerGuide(GuideTriggerType::TaskEndPoint, kHunt);  // which is over by then
    guide.TriggerGuideByLevel(GuideTriggerType::ReachLevel, 4);
    for (int i = 0; i < 3; ++i) {
        // Each check comes two seconds after a blow and before the next, so one blow must hold the
        // lesson back at least that long. Nine seconds without any let it in.
        world.Advance(2);
        EXPECT_FALSE(guide.IsGuideIng);
        StrikeHim();
    }
    world.Advance(9);
    ASSERT_TRUE(guide.IsGuideIng);
    EXPECT_EQ(guide.CurrentGuideGroup()->m_index, kSkills);
    guide.OverGuide();
    // Two steps were asked for. After the skills nothing may open, which shows that the step of
    // the finished hunt was dropped and not merely put off.
    world.Advance(1);
    EXPECT_FALSE(guide.IsGuideIng);
}

// He goes to the woods, is struck, stands down and then runs off as the lesson falls due. It may
// open only when nobody reaches him any more, because he stands still in it: six seconds later he
// must not count as struck. The two delays vary how long he stays before he runs.
TEST(Guide, ALessonLetsHimGetAwayFromThoseWhoRunAfterHim) {
    constexpr int32_t kWoods = 1004;
    for (const float delay : {1.0f, 2.5f}) {
        PracticeWorld world(PracticeWorld::Who::New);
        UGuideData& guide = UGuideData::instance();
        AutoRealize& hero = AutoRealize::instance();
        const SkillUseCheckManager& blows = SkillUseCheckManager::instance();
        guide.InitOverGuide("_1_2@0");
        hero.BeginFindWayAndReachTargetAutoFight({kWoods, {40, 0, 43}});
        for (int i = 0; i < 120 && !blows.IsHeroStruck(); ++i) world.Advance(0.5f);
        ASSERT_TRUE(blows.IsHeroStruck());
        hero.StandDown();
        world.Advance(delay);
        guide.TriggerGuideByLevel(GuideTriggerType::ReachLevel, 4);
        hero.BeginFindWay({kWoods, {36, 0, 12}});
        for (int i = 0; i < 60 && !guide.IsGuideIng; ++i) world.Advance(0.5f);
        ASSERT_TRUE(guide.IsGuideIng);
        world.Advance(6);
        EXPECT_FALSE(blows.IsHeroStruck()) << delay;
    }
}

TEST(Guide, ALessonThatHeCallsComesAtOnce) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    world.Click("UIGuide/BeginBtn");
    for (int i = 0; i < 40 && !world.IsShown("UINpcTalk/Agree"); ++i) world.Advance(0.5f);
    StrikeHim();
    world.Click("UINpcTalk/Agree");
    // He was struck a moment ago, which would hold back a step that starts by itself. This one
    // follows from his own click and doesn't wait.
    EXPECT_TRUE(UGuideData::instance().IsGuideIng);
}

TEST(Guide, ALessonStopsNoAutomaticBattle) {
    constexpr int32_t kWoods = 1004;
    PracticeWorld world(PracticeWorld::Who::New);
    UGuideData& guide = UGuideData::instance();
    guide.InitOverGuide("_1_2@0");
    AutoRealize::instance().BeginFindWayAndReachTargetAutoFight({kWoods, {40, 0, 30}});
    // He has up to two minutes to reach the place and begin the fight.
    for (int i = 0; i < 240 && !AutoRealize::instance().AutoFightState(); ++i) world.Advance(0.5f);
    Input::Press(Key::Space, true);  // he calls the lesson, so it comes at once
    guide.TriggerGuide(GuideTriggerType::TaskEndPoint, 10003);
    Input::Press(Key::Space, false);
    ASSERT_TRUE(guide.IsGuideIng);
    const int64_t learned = Helpers::playerInfo().m_exp;
    world.Advance(60);
    // ShowGuide passes the lesson in fighting over while the automatic battle runs. Experience
    // gained in the following minute shows that the battle went on.
    EXPECT_GT(Helpers::playerInfo().m_exp, learned);
}

TEST(Guide, WhoHasReadHisBookOnlyPlacesTheSkill) {
    PracticeWorld world;
    UGuideData& guide = UGuideData::instance();
    guide.InitOverGuide("_1_2@0");
    guide.TriggerGuideByLevel(GuideTriggerType::ReachLevel, 4);
    for (const char* button : {"BottomModule/Menu", "FunctionList/Skill"}) {
        world.Advance(1);
        world.Click(button);
    }
    world.Advance(1);
    // The two clicks end steps 10 and 11. Step 14, learning, comes next but is passed over because
    // no skill is left to learn, so 12 is on the screen.
    EXPECT_EQ(guide.CurrentGuideGroup()->m_index, 12);
}

// The offers in the corner place what they teach.
TEST(Guide, WhoHasPlacedAllHisSkillsIsNotAskedTo) {
    constexpr int32_t kNothing = -1;
    for (const bool hasPlaced : {false, true}) {
        PracticeWorld world;
        UGuideData& guide = UGuideData::instance();
        guide.InitOverGuide("_1_2@0");
        // An emptied slot leaves a skill without a place, so step 13 stays open after the last
        // click. With all of them placed, ShowGuide finds Unplaced() empty and passes it over.
        if (!hasPlaced) MainCharacterSkills::instance().SetSlot(1, kNothing);
        guide.TriggerGuideByLevel(GuideTriggerType::ReachLevel, 4);
        for (const char* button : {"BottomModule/Menu", "FunctionList/Skill", "UISkill/Pages_3"}) {
            world.Advance(1);
            world.Click(button);
        }
        world.Advance(1);
        EXPECT_EQ(guide.IsGuideIng, !hasPlaced);
    }
}

TEST(Guide, AFinishedTaskOpensTheRankings) {
    constexpr int32_t kBefore = 10005;
    PracticeWorld world(PracticeWorld::Who::New);
    GiveExperience(world.link, 3000);
    TasksOf(world.link).accepted = {{kBefore, 20}};
    world.LogOut();
    const auto isOpen = [] { return UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Ranking_Fun, false); };
    EXPECT_FALSE(isOpen());
    TaskMsg::SendCompleteTaskMsg(kBefore, 0, 0, 0);
    world.Advance(1);
    // Completing the task opens the rankings. The banner that says so is there within a second and
    // gone four seconds later.
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(world.Text("UnlockBanner/Text"), "排行");
    world.Advance(4);
    EXPECT_FALSE(world.IsShown("UnlockBanner/Text"));
}

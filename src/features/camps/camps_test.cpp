/*
 * Drives the camp windows through the practice server and checks both what they show and what the
 * managers hold. The world must advance after a press or a message before its effect can be read.
 * The expected numbers rest on the standing and counters that the practice server gives its rich
 * role.
 */
#include <gtest/gtest.h>

#include "features/camps/camp_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "proto/camp.pb.h"
#include "proto/chat.pb.h"
#include "proto/scene.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"

using namespace ProtoNetWorkMessage;

namespace {
// Places are in hundred-thousandths: an x of 38'50000 is 38.5, and the fixed y of 20'25000 is
// 20.25, which the client uses as z.
void Call(PracticeWorld& world, const char* name, int32_t x) {
    gs2c_chat_rescue call;
    call.set_name(name);
    call.set_kill_name("白鹭");
    call.set_map_data_id(1005);
    call.set_line_id(2);
    call.set_triangle_index(0);
    call.set_x(x);
    call.set_y(20'25000);
    world.link.Send(call);
    world.Advance(0.3f);
}
}  // namespace

// The first press counts; the guild opens with the camp.
TEST(Camps, AreChosenOnce) {
    PracticeWorld world(PracticeWorld::Who::New);
    EXPECT_EQ(CampManager::instance().m_campID, 0);
    UIManager::instance().OpenUI("UICamp");
    world.Advance(0.3f);
    world.Click("UICamp/Join");
    world.Advance(0.3f);
    world.Click("UISeleteCamp/Choices_2");
    // Pressed before the world moves on, so the first choice is still pending and this one sends
    // nothing.
    world.Click("UISeleteCamp/Choices_1");
    world.Advance(1);
    EXPECT_EQ(CampManager::instance().m_campID, 2);
    EXPECT_FALSE(world.IsShown("UISeleteCamp/Choices_1"));
}

TEST(Camps, TellTheWayToTheNextRank) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UICamp");
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UICamp/CampName"), Helpers::Language(500001));
    // Rank 5 of camp 1 aims at row 6, which asks for 4000 feats.
    EXPECT_EQ(world.Text("UICamp/Per"), "2600/4000");
    // The total comes fifth, after today, yesterday, this week and last week.
    EXPECT_EQ(world.Text("UICamp/Kills_5"), "286");
    EXPECT_EQ(world.Text("UICamp/Seat_6/Leaders"), Helpers::Language(902381));
}

// The second call waits behind the one on show; the jump leads to where the comrade stands, on his line.
TEST(Camps, LeadToAComradeInNeed) {
    PracticeWorld world;
    Call(world, "燕归", 38'50000);
    const std::string first = world.Text("UICampKillTips/Text");
    EXPECT_NE(first.find("燕归"), std::string::npos);
    Call(world, "小七", 40'00000);
    EXPECT_EQ(world.Text("UICampKillTips/Text"), first);
    UIManager::instance().CloseAllUI();  // for a window; by the next call it is an old story
    // The store gives out its newest call first, so this one is shown even if the earlier one
    // still waits.
    Call(world, "小七", 40'00000);
    EXPECT_NE(world.Text("UICampKillTips/Text").find("小七"), std::string::npos);
    world.Click("UICampKillTips/Go");
    EXPECT_FALSE(world.IsShown("UICampKillTips/Text"));
    world.Advance(10);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, 1005);
    const Vector3 place = MainCharacter::instance()->m_control->Object().Position();
    // The height is left out, since the call doesn't carry one.
    EXPECT_LT(Distance({place.x, 0, place.z}, {40, 0, 20.25f}), 1);
    EXPECT_FALSE(CampKillData::instance().GetCurData());
}

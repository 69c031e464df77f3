/*
 * Checks the open-server window and its competitions through what a player sees and what the
 * server sends. Four tests open the window in a PracticeWorld, press its buttons and read the
 * screen; one hands ready messages to a TestClient and asks ServerCompletitionManager directly.
 * World tests move the clock with Advance before they look, so that openings, clicks and answers
 * can take effect. The text given at opening is the number of a kind, so "1" is Type_Level and
 * "10" is Type_PeopleBossPk.
 */
#include <gtest/gtest.h>

#include "features/open_server/open_server_window.h"
#include "features/open_server/server_competition.h"
#include "framework/helpers/helpers.h"
#include "player/player_practice.h"
#include "proto/open_server.pb.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
using Type = OpenServerActivity_Type;

// Start and end are seconds relative to the server's present time, so -50 and 50 describe an entry
// that is running now. The pattern has a place {7} with no value and a lone brace, to see that
// neither spoils the text.
server_competition_data Entry(int32_t id, Type type, int32_t state, int32_t start, int32_t end) {
    server_competition_data entry;
    entry.set_id(id);
    entry.set_num(5);
    entry.set_isfinish(state);
    entry.set_type(static_cast<int32_t>(type));
    entry.set_start_time(static_cast<int32_t>(Helpers::serverTime()) + start);
    entry.set_end_time(static_cast<int32_t>(Helpers::serverTime()) + end);
    entry.set_conf_num(1);
    entry.set_des("第{0}关：{1}，{7}{");
    entry.set_condition("21");
    return entry;
}
// Writes id and state of what runs now, in the manager's order, so one comparison checks choice,
// order and state together.
std::string States(Type type) {
    std::string states;
    for (const ServerCompetition* entry : ServerCompletitionManager::instance().GetDataList(type))
        states += Format("{0}:{1} ", entry->id, entry->state);
    return states;
}
}  // namespace

TEST(OpenServer, APrizeIsClaimedAndItsKindStaysInView) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIOpenServerActivity", "1");
    world.Advance(0.5f);
    const std::string first = "UIOpenServerActivity/CompetitionPage/Goals";
    ASSERT_TRUE(world.IsShown(first + "/Take"));
    const auto isReminded = [] { return XRedDotMgr::instance().IsShown(XRedDotEnum::ServerCompletitionReminderLevel); };
    EXPECT_TRUE(isReminded());
    const int32_t before = UIHelper::GetBindCoin();
    // Pressed twice with no time passing in between: the coins below must rise by 5000 once, not
    // by 10000.
    world.Click(first + "/Take");
    world.Click(first + "/Take");
    world.Advance(0.5f);
    EXPECT_EQ(UIHelper::GetBindCoin(), before + 5000);
    EXPECT_FALSE(world.IsShown(first + "/Take"));  // the next one, which isn't reached
    EXPECT_FALSE(isReminded());
    // Names begin after 301200005, so Type_Level, which is 1, has the title 301200006.
    EXPECT_EQ(world.Text("UIOpenServerActivity/Head/Title"), Helpers::Language(301200006));
}

TEST(OpenServer, EachAnswerBelongsToItsClaim) {
    TestClient client;
    // Sent out of order on purpose. Entry 2 begins in ten seconds and entry 4 ended a second ago,
    // so neither may show up; entry 1 began before entry 3 and has to come first.
    gs2c_openserver_activity message;
    *message.add_data() = Entry(3, Type::Type_Dragon, 1, -50, 50);
    *message.add_data() = Entry(1, Type::Type_Dragon, 1, -60, 0);
    *message.add_data() = Entry(2, Type::Type_Dragon, 1, 10, 50);
    *message.add_data() = Entry(4, Type::Type_Wing, 1, -70, -1);
    client.Receive(message);
    EXPECT_EQ(States(Type::Type_Dragon), "1:1 3:1 ");  // by their days, both ends included
    EXPECT_FALSE(ServerCompletitionManager::instance().CanClaim(Type::Type_Wing));
    // The condition 21 is a treasure's level: (21 - 1) / 10 gives step 2, which fills {1}, while
    // {0} takes the entry's number 1.
    EXPECT_EQ(ServerCompletitionManager::instance().GetDataList(Type::Type_Dragon)[0]->Text(), "第1关：2，{");

    // Claimed in the order 3, 1, against the order of the list, so a reply that was matched by
    // position would mark the wrong entry.
    ServerCompletitionManager::instance().Claim(3);
    ServerCompletitionManager::instance().Claim(1);
    gs2c_complete_server_competition reply;
    reply.set_ret_code(0);
    client.Receive(reply);
    // The reply carries no id; it counts for the oldest claim, so entry 3 goes from 1 (Can) to 2
    // (Taken).
    EXPECT_EQ(States(Type::Type_Dragon), "1:1 3:2 ");
    reply.set_ret_code(1);
    // A refusal uses up the claim of entry 1 but leaves its state, which is why the kind can still
    // be claimed.
    client.Receive(reply);
    EXPECT_EQ(States(Type::Type_Dragon), "1:1 3:2 ");
    EXPECT_TRUE(ServerCompletitionManager::instance().CanClaim(Type::Type_Dragon));
}

// The answer to the window's question comes when the player has already chosen.
TEST(OpenServer, WhatWasTouchedStaysChosen) {
    PracticeWorld world;
    world.server.Treat(GameCode::cmd_gs2c_openserver_activity, {.delay = 2});
    UIManager::instance().OpenAlone("UIOpenServerActivity");
    world.Advance(0.5f);
    world.Find("UIOpenServerActivity")->GetBelow<ChoiceList>()->Choose(static_cast<int64_t>(Type::Type_Battle));
    // The first look comes before the delayed answer, the second after it has rebuilt the list.
    for (const float seconds : {0.5f, 3.0f}) {
        world.Advance(seconds);
        EXPECT_EQ(world.Text("UIOpenServerActivity/Head/Title"), Helpers::Language(301200007));
    }
}

// None of these answers names what it answers, and none may be missed: the second press finds out.
TEST(OpenServer, WhatWasTakenOrBoughtIsShownSoWithoutItsAnswer) {
    using enum GameCode;
    const struct {
        const char *page, *button;
        GameCode answer;
    } cases[] = {{"1", "CompetitionPage/Goals/Take", cmd_gs2c_complete_server_competition},
                 {"10", "PeopleBossPage/PKBtn", cmd_gs2c_award_people_boss},
                 {"14", "BundlesPage/Buy", cmd_gs2c_purchase_bundle}};
    for (const auto& each : cases) {
        // A late answer has to be enough by itself after one press. If none comes at all, the
        // answers are let through again and a second press must bring the truth.
        for (const bool comesLate : {true, false}) {
            PracticeWorld world;
            PracticeDeed::Tell(PracticeDeed::Kill, world.link, 2123, 1);  // the first group
            UIManager::instance().OpenAlone("UIOpenServerActivity", each.page);
            world.Advance(0.5f);
            world.server.Treat(each.answer, {.delay = 6, .times = comesLate ? 1 : 0});
            world.Click(each.button);
            world.Advance(7);
            world.server.Untreat(each.answer);
            if (!comesLate) world.Click(each.button);
            world.Advance(0.5f);
            EXPECT_FALSE(world.IsShown(each.button)) << each.page << (comesLate ? " late" : " never");
        }
    }
}

// Else what is sold on another page would come under his finger.
TEST(OpenServer, WhatEndsStaysInView) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIOpenServerActivity", "10");
    world.Advance(0.5f);
    world.PassDays(3);
    const auto all = OpenServerPage::Buttons();
    // Makes sure that the event has really left the list; otherwise the button still being shown
    // would prove nothing.
    EXPECT_EQ(std::ranges::find(all, Type::Type_PeopleBossPk, &OpenServerButton::type), all.end());
    EXPECT_TRUE(world.IsShown("PeopleBossPage/PKBtn"));
}

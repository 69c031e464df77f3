/*
 * Checks the team rules at two levels. The TeamTest cases feed server messages by hand into a
 * TestClient and then look at TeamManager, the messages heard, the hint on screen and the requests
 * sent. The TeamRoad cases let a PracticeWorld play the server and reach the same manager by
 * clicks through the windows. Time passes through Advance, so a hint or an answer is looked for
 * after a step of it. The managers are singletons shared by the cases, which is why the fixture
 * initialises them around each of its own.
 */
#include <gtest/gtest.h>

#include "features/chat/sms_data.h"
#include "features/prompts/new_tips_manager.h"
#include "features/team/across_cloud_arrow.h"
#include "features/team/team_manager.h"
#include "features/team/team_window.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "proto/chat.pb.h"
#include "proto/guild_activity.pb.h"
#include "proto/role.pb.h"
#include "proto/team.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "support/running_timers.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int64_t kSelf = 7;

// Prepares the manager, makes the player number 7 and starts listening for NewMessage. A case that
// cares for further events has to add them to heard itself. The destructor initialises the global
// data again, because the player's number was written into data that outlives the case.
struct TeamTest : testing::Test {
    TeamTest() {
        TeamManager::instance().Init();
        Helpers::playerInfo().m_ID = kSelf;
        heard.On<UIEventEnum::NewMessage>();
    }
    ~TeamTest() override { GameGlobalData::instance().Init(); }

    // Builds the server's whole picture of a team. Names come from the ids, so member 3 is p3 and
    // an expected text can be read off the list. The team id is 50, or 0 when the list is empty,
    // which stands for being in no team.
    static gs2c_team_info Info(int64_t leader, const std::vector<int64_t>& ids) {
        gs2c_team_info message;
        message.set_team_id(ids.empty() ? 0 : 50);
        message.set_leader_id(leader);
        message.set_leader_name(Format("p{0}", leader));
        message.set_member_size(static_cast<int32_t>(ids.size()));
        for (const int64_t id : ids) {
            team_member_info& member = *message.add_member_list();
            member.set_id(id);
            member.set_name(Format("p{0}", id));
        }
        return message;
    }
    void NearTeams(const std::vector<int64_t>& ids) {
        gs2c_team_info_list_nearby message;
        for (const int64_t id : ids) message.add_team_info_list()->set_team_id(id);
        client.Receive(message);
    }
    // Each successful Sent takes one message out, which ends the loop. A second call therefore
    // counts what was sent since the first.
    int CountApplications() {
        int count = 0;
        while (client.Sent<c2gs_team_apply>()) ++count;
        return count;
    }

    TestClient client;
    HeardEvents heard;
    TeamManager& team = TeamManager::instance();
};
}  // namespace

TEST_F(TeamTest, TheServersPictureReplacesTheMembers) {
    client.Receive(Info(1, {1, kSelf}));
    EXPECT_EQ(heard.Take(), "NewMessage(您加入了p1的队伍)");
    // The player was in the team already, so a picture with one more member must not welcome him a
    // second time.
    client.Receive(Info(1, {1, kSelf, 3}));
    EXPECT_EQ(heard.Take(), "");
    client.Receive(Info(1, {1, kSelf, 4}));  // one went, one came
    EXPECT_TRUE(team.HaveID(4));
    EXPECT_FALSE(team.HaveID(3));
    // The members stay the same and the lead passes from 1 to 7, so the change of leader alone has
    // to bring the message.
    client.Receive(Info(kSelf, {1, kSelf, 4}));
    EXPECT_EQ(heard.Take(), "NewMessage(p7成为了队长)");
    EXPECT_TRUE(team.IsTeamLeader());
    client.Receive(Info(0, {}));
    EXPECT_FALSE(team.HaveTeam());
    EXPECT_EQ(team.Count(), 0);
}

// Runs through who goes and why: 1 is a teammate, 7 the player himself, 99 somebody who was never
// in the team. Reason 0 is leaving, 1 being offline, 2 being sent away. The player's own leaving
// is silent, and a stranger's removal neither says anything nor costs the player his team.
TEST_F(TeamTest, WhoIsRemovedIsInNoTeam) {
    struct Case {
        int64_t who;
        int32_t reason;
        const char* told;
        bool isInTeam;
    };
    for (const Case& each : {Case{1, 0, "NewMessage(p1离开了队伍)", true},
                             {1, 1, "NewMessage(p1已离线，退出了队伍)", true},
                             {1, 2, "NewMessage(p1被请离了队伍)", true},
                             {kSelf, 0, "", false},
                             {kSelf, 1, "NewMessage(p7已离线，退出了队伍)", false},
                             {kSelf, 2, "NewMessage(您被请离了队伍)", false},
                             {99, 0, "", true}}) {
        SCOPED_TRACE(Format("{0} for {1}", each.who, each.reason));
        client.Receive(Info(kSelf, {1, kSelf, 3}));
        // Joining raises a message of its own. It is taken out here, so that the comparison below
        // sees what the removal said.
        heard.Take();
        gs2c_remove_team_member gone;
        gone.set_member_id(each.who);
        gone.set_reason(each.reason);
        client.Receive(gone);
        EXPECT_EQ(heard.Take(), each.told);
        EXPECT_EQ(team.HaveTeam(), each.isInTeam);
        EXPECT_FALSE(team.HaveID(each.who));
        // The next row must begin without a team, whatever this one left behind.
        team.Clear();
    }
}

TEST_F(TeamTest, ANewMapChangesTheTeamOnlyAfterAYes) {
    gs2c_change_team_set set;
    set.set_team_set(1);
    client.Receive(set);
    // Plays an arrival on a new map: the event, a moment for the question to appear, then a click
    // on the named button. An empty name leaves the question open.
    const auto arrive = [&](const char* answer) {
        Raise(SceneEventEnum::SceneChangeOver);
        client.Advance(0.3f);
        if (*answer) client.Click(Format("UICommonHint/{0}", answer));
    };
    arrive("");
    // The first arrival's question is still open when the second one comes. One refusal must
    // settle both.
    arrive("LeftButton");
    client.Advance(1);
    EXPECT_FALSE(client.IsShown("UICommonHint/Text"));  // nor about the map before
    EXPECT_FALSE(client.Sent<c2gs_team_info_list_nearby>());
    NearTeams({1, 2});  // as a window asks for them
    EXPECT_EQ(CountApplications(), 0);

    // A yes asks for the teams nearby, and the list that follows brings one application for each
    // of its two teams. The same list once more brings none, because a yes is good for one list.
    arrive("RightButton");
    EXPECT_TRUE(client.Sent<c2gs_team_info_list_nearby>());
    NearTeams({1, 2});
    EXPECT_EQ(CountApplications(), 2);
    NearTeams({1, 2});
    EXPECT_EQ(CountApplications(), 0);
    arrive("RightButton");
    client.Advance(6);  // whose answer was lost
    client.Receive(gs2c_servertime());
    // Six seconds after the yes the list is no longer taken as its answer, so a late one sends no
    // applications.
    NearTeams({1, 2});
    EXPECT_EQ(CountApplications(), 0);

    Raise(SceneEventEnum::SceneChangeOver);
    client.Advance(0.3f);
    // The box is ticked before the yes. That is what lets the last arrival of this case ask for
    // the teams without a question.
    client.Click("UICommonHint/Toggle");
    client.Click("UICommonHint/RightButton");
    // With a yes given and no team around to apply to, the player founds one himself.
    NearTeams({});
    EXPECT_TRUE(client.Sent<c2gs_team_create>());
    client.Sent<c2gs_team_info_list_nearby>();
    arrive("");  // no question any more
    EXPECT_TRUE(client.Sent<c2gs_team_info_list_nearby>());
}

// Two invitations are waiting and one question is on screen when the player gets into a team. A
// full second later nothing may be shown, which proves that the second invitation did not move up
// into the place of the first.
TEST_F(TeamTest, InvitationsGoOnceHeIsInATeam) {
    for (const int64_t id : {1, 2}) {
        gs2c_team_invite invitation;
        invitation.set_inviter_id(id);
        invitation.set_inviter_name(ToText(id));
        client.Receive(invitation);
    }
    client.Advance(0.3f);
    EXPECT_TRUE(client.IsShown("UICommonHint/Text"));
    client.Receive(Info(1, {1, kSelf}));
    client.Advance(1);
    EXPECT_FALSE(client.IsShown("UICommonHint/Text"));
}

TEST_F(TeamTest, AYesThatCameTooLateIsTold) {
    gs2c_team_invite invitation;
    invitation.set_inviter_id(2);
    invitation.set_inviter_name("燕归");
    client.Receive(invitation);
    client.Advance(0.3f);
    client.Click("UICommonHint/RightButton");
    // The refusal is filled with the id 2 and a code, without a name. The name in the message has
    // to come from the invitation received before.
    gs2c_team_invite_agree full;
    full.set_team_leader_id(2);
    full.set_ret_code(1);
    client.Receive(full);
    EXPECT_EQ(heard.Take(), "NewMessage(无法加入燕归的队伍)");
}

// Takes the reasons for refusing a call one at a time: not the leader, team full, no guild for the
// guild channel. Each team picture removes the reason before it, so the order of the steps
// matters.
TEST_F(TeamTest, OnlyALeaderWithRoomCallsForMembers) {
    const auto call = [&](ChatChannel_Type channel) {
        team.ShouPlayer(channel);
        return heard.Take();
    };
    client.Receive(Info(1, {1, kSelf}));
    heard.Take();
    EXPECT_EQ(call(ChatChannel_Type::Recruit), "NewMessage(只有队长可以操作)");
    // Five members are the most a team holds, the same five that stands in the call's text further
    // down.
    client.Receive(Info(kSelf, {1, kSelf, 3, 4, 5}));
    heard.Take();
    EXPECT_EQ(call(ChatChannel_Type::Recruit), "NewMessage(队伍已满)");
    client.Receive(Info(kSelf, {1, kSelf}));
    EXPECT_EQ(call(ChatChannel_Type::Faction), "NewMessage(您尚未加入帮会)");
    // Looked at after all three refusals, so it covers each of them.
    EXPECT_FALSE(client.Sent<c2gs_chat>());
    team.SetTeamTarget(101);
    EXPECT_EQ(call(ChatChannel_Type::Recruit), "NewMessage(招募信息已发布)");
    const auto sent = client.Sent<c2gs_chat>();
    ASSERT_TRUE(sent);
    // The name comes from target 101 and 2/5 from two members out of five. The team id is the 50
    // that Info puts in.
    EXPECT_EQ(sent->msg(), "【赤角兽王】队伍2/5，速来！");
    EXPECT_EQ(sent->team_id(), 50);
}

// Follows two calls on one clock. The first comes at 0 seconds, the second at 10, and the question
// about the first is opened then. At about 31 seconds the first has passed its thirty and its
// question is gone, while the second is 21 seconds old and can still be answered.
TEST_F(TeamTest, ACallWaitsHalfAMinute) {
    const auto call = [&](int64_t id) {
        gs2c_arrow_msg message;
        message.set_player_id(id);
        message.set_player_name("x[FF0000]");
        message.set_map_data_id(1004);
        client.Receive(message);
    };
    SceneObject::Create()->Add<RunningTimers>();
    AcrossCloudArrowManager& calls = AcrossCloudArrowManager::instance();
    heard.On<UIEventEnum::AddNewTips, UIEventEnum::RemoveTipsData>();
    call(1);
    client.Advance(10);
    call(2);
    calls.Show();
    client.Advance(0.3f);
    // The name carries something that looks like a colour tag. The expected text has a zero-width
    // space behind its bracket, so the tag does not reach the label in one piece.
    EXPECT_EQ(client.Text("UICommonHint/Text"), "【赤枫岭】x[\u200BFF0000] 发来召集，是否立即前往？");
    client.Advance(21);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
    calls.Show();
    client.Advance(0.3f);
    client.Click("UICommonHint/RightButton");
    const auto answer = client.Sent<c2gs_respond_arrow>();
    ASSERT_TRUE(answer);
    // Answering player 2 shows that the call that ran out was dropped from the queue and not
    // merely hidden.
    EXPECT_EQ(answer->player_id(), 2);
    calls.Show();  // nobody is left
    client.Advance(0.3f);
    EXPECT_FALSE(client.IsShown("UICommonHint"));
}

// Goes the whole way with clicks: found a team, take in an applicant, hand over the lead, leave,
// and join another by invitation.
TEST(TeamRoad, ATeamIsFoundedGrowsAndIsLeft) {
    PracticeWorld world;
    const TeamManager& team = TeamManager::instance();
    world.Click("Mission_Party/TeamButton");
    world.Advance(0.1f);
    world.Click("Mission_Party/CreateTeam");
    world.Advance(0.5f);
    ASSERT_TRUE(team.IsTeamLeader());
    EXPECT_TRUE(world.IsShown("UITeam/Cards_1/Captain"));
    EXPECT_TRUE(world.IsShown("UITeam/Cards_2/BtnAdd"));

    UIManager::instance().CloseAllUI();
    NewTipsManager::instance().ClearData();  // mails come before
    world.Advance(10);                       // somebody applies
    world.Click("NewTips/TipsObj");
    world.Advance(0.5f);
    world.Click("UITeam/RequestList/BtnInvitation");
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UITeam/RequestList/Tips"));
    world.Click("UITeam/RequestList/CloseButton");
    ASSERT_EQ(team.Count(), 2);
    EXPECT_EQ(world.Text("UITeam/Cards_2/Name"), "燕归");
    EXPECT_EQ(world.Text("Mission_Party/TeamButton/Label"), "队伍(2)");

    world.Click("UITeam/Cards_2");
    world.Advance(0.3f);
    // The second button hands the lead to the member on the second card. He then moves to the
    // first card, so the leader's place there is checked along with the role.
    world.Click("UIButtonList/Buttons_2");
    world.Advance(0.3f);
    EXPECT_FALSE(team.IsTeamLeader());
    EXPECT_EQ(world.Text("UITeam/Cards_1/Name"), "燕归");
    // The third toggle belongs to autoJoin in the window's list of settings. It has to be changed
    // before leaving, or the invitation below would not wait for the click on its question.
    world.Click("UITeam/Settings_3");  // he wants to be asked
    world.Click("UITeam/OutBtn");
    world.Advance(0.3f);
    EXPECT_FALSE(team.HaveTeam());
    world.Advance(10);  // somebody invites
    world.Click("UICommonHint/RightButton");
    world.Advance(0.3f);
    // Three counts the player himself, who joins two others.
    EXPECT_EQ(team.Count(), 3);
}

// With three applicants waiting, the second touch could take in the next one. A count of 2, the
// player and one applicant, shows that it did not.
TEST(TeamRoad, ADoubleTouchTakesOneIn) {
    PracticeWorld world;
    TeamManager& team = TeamManager::instance();
    team.CreateMyTeam();
    world.Advance(0.5f);
    for (const int64_t id : {905, 906, 907}) {
        gs2c_team_apply_add asks;
        asks.mutable_apply_info()->set_id(id);
        world.link.Send(asks);
    }
    world.Advance(0.5f);
    UITeam::Open(TeamPage::MyTeam);
    world.Advance(0.5f);
    world.Click("UITeam/RequestBtn");
    world.Advance(0.5f);
    world.Click("UITeam/RequestList/BtnInvitation");
    world.ClickAgain();
    world.Advance(0.5f);
    EXPECT_EQ(team.Count(), 2);
    world.Advance(10);  // one more asks
    EXPECT_TRUE(NewTipsManager::instance().Find(NewTipsType::Tips_Team));
    // Applications concern the team he led, so the tip announcing them has to go when he leaves
    // it.
    team.LeaveTeam();
    world.Advance(0.5f);
    EXPECT_FALSE(NewTipsManager::instance().Find(NewTipsType::Tips_Team));
}

// Four invited players and the player himself make five, which is kMost. No team is founded first:
// inviting is enough to get one. Accepting applicant 907 then finds no place, and he must stay on
// the list and not be lost.
TEST(TeamRoad, WhoFindsNoRoomWaits) {
    PracticeWorld world;
    TeamManager& team = TeamManager::instance();
    for (const int64_t id : {901, 902, 904, 905}) team.InvitePlayer(id);
    world.Advance(3);
    ASSERT_EQ(team.Count(), TeamManager::kMost);
    gs2c_team_apply_add asks;
    asks.mutable_apply_info()->set_id(907);
    world.link.Send(asks);
    UITeam::Open(TeamPage::MyTeam);
    world.Advance(0.5f);
    world.Click("UITeam/RequestBtn");
    world.Advance(0.5f);
    world.Click("UITeam/RequestList/BtnInvitation");
    world.Advance(0.5f);
    EXPECT_TRUE(team.GetRequestList().contains(907));
}

// The window asks for the team as it opens. Meanwhile he goes on.
TEST(TeamRoad, ALateAnswerTakesNothingBack) {
    PracticeWorld world;
    const TeamManager& team = TeamManager::instance();
    team.CreateMyTeam();
    world.Advance(0.5f);
    // Holds back the team picture for two seconds. The window asks for it on opening, and the
    // target is chosen about 0.8 seconds later, so the answer arrives after the choice.
    world.server.Treat(GameCode::cmd_gs2c_team_info, {.delay = 2});
    UITeam::Open(TeamPage::MyTeam);
    world.Advance(0.5f);
    world.Click("UITeam/TargetBtn");
    world.Advance(0.3f);
    world.Click("UITeam/TargetList/Targets");
    world.Advance(2);
    world.Click("UITeam/TargetList/CloseButton");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UITeam/TargetName"), "赤角兽王");

    // Returning to the first page asks for the team again, and the second page is opened before
    // the answer comes. When it does, the player must still be on the page he chose.
    world.Click("UITeam/Pages_1");
    world.Click("UITeam/Pages_2");
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UITeam/NearTeam"));
}

TEST(TeamRoad, WhoComesBackSeesHisTeamAsItIs) {
    PracticeWorld world;
    TeamManager::instance().InvitePlayer(902);
    world.Advance(2.5f);
    // From here news of a new member takes five seconds. After 2.5 the server has 904 in the team
    // while the client still counts 2, and that gap is what the lost link has to close.
    world.server.Treat(GameCode::cmd_gs2c_add_team_member, {.delay = 5});
    TeamManager::instance().InvitePlayer(904);
    world.Advance(2.5f);
    ASSERT_EQ(TeamManager::instance().Count(), 2);
    world.LoseLink();
    world.Advance(1);
    // The count is right before the delayed message was due, so it comes from a fresh picture of
    // the team and not from that message.
    EXPECT_EQ(TeamManager::instance().Count(), 3);
    world.LogOut();
    EXPECT_EQ(TeamManager::instance().Count(), 3);
}

TEST(TeamRoad, WhoStaysBehindCallsThePlayerBack) {
    PracticeWorld world;
    TeamManager::instance().InvitePlayer(902);
    world.Advance(2.5f);
    ASSERT_EQ(TeamManager::instance().Count(), 2);
    const auto map = [] { return GameGlobalData::instance().mapData().m_mapID; };
    // Remembered before the journey, because map reads the current map anew at each call.
    const int32_t home = map();
    PracticeTravel::Call(world.link, 1004);
    world.Advance(6);
    ASSERT_EQ(map(), 1004);
    // Gives the teammate who stayed behind time to send his call. The yes to it must lead back to
    // the first map.
    world.Advance(10);
    AcrossCloudArrowManager::instance().Show();
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(6);
    EXPECT_EQ(map(), home);
}

TEST(TeamRoad, WhoIsAroundCanBeInvitedAndSentAway) {
    PracticeWorld world;
    world.Click("Mission_Party/TeamButton");
    world.Click("Mission_Party/TeamButton");  // once more opens the window
    world.Advance(0.5f);
    world.Click("UITeam/Pages_4");
    world.Advance(0.3f);
    // The name is read before the invitation, to compare it later with the card of whoever joined.
    const std::string name = world.Text("UITeam/InvitationTeam/Rows/Name");
    world.Click("UITeam/InvitationTeam/BtnInvitation");
    world.Click("UITeam/InvitationTeam/BtnInvitation");  // not again at once
    world.Advance(2.5f);
    ASSERT_EQ(TeamManager::instance().Count(), 2);
    EXPECT_TRUE(world.IsShown("UITeam/InvitationTeam"));  // for the next one
    world.Click("UITeam/Pages_1");
    world.Advance(0.3f);
    EXPECT_EQ(world.Text("UITeam/Cards_2/Name"), name);
    world.Click("UITeam/Cards_2/BtnOut");
    world.Advance(0.5f);
    // Sending a member away asks first, so the team is still complete here and shrinks after the
    // yes.
    EXPECT_EQ(TeamManager::instance().Count(), 2);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_EQ(TeamManager::instance().Count(), 1);
}

/*
 * Checks the friend, enemy and application lists from two sides. The first three tests hand server
 * messages to a TestClient and read the order of FriendManager's lists, the events raised and the
 * requests sent. The later ones run a PracticeWorld, where clicks and typed text pass through the
 * real windows and Advance gives them time to act. The lists belong to singletons, so the tests
 * read them through Lists() whichever way they were filled.
 */
#include "features/character/player_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_manager.h"
#include "features/friends/friend_requests.h"
#include "features/mail/mail_manager.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "gtest/gtest.h"
#include "items/items_practice.h"
#include "proto/friend.pb.h"
#include "scene/map_data.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/players_practice.h"

using namespace ProtoNetWorkMessage;

namespace {
// A template, so that one helper fills any message type with these setters. Sex, strength and camp
// are the same for everybody, which leaves id, level, career and presence to tell players apart.
template <class Info>
void Set(Info& info, int64_t id, int32_t level, int32_t career, bool isOnline) {
    info.set_player_id(id);
    info.set_name("P" + ToText(id));
    info.set_level(level);
    info.set_career(career);
    info.set_sex(1);
    info.set_fight(10);
    info.set_camp_id(1);
    info.set_online(isOnline);
}
// Turns a list into text such as "4 3 1 2 ", with a space after the last id too, so one comparison
// checks order, count and duplicates.
std::string Ids(const FriendManager::List& list) {
    std::string ids;
    for (const FriendData& each : list) ids += ToText(each.m_friendId) + " ";
    return ids;
}
const FriendManager& Lists() { return FriendManager::instance(); }

TEST(Friends, AreKeptInOrderAndOnlyOnce) {
    TestClient client;
    HeardEvents heard;
    heard.On<UIEventEnum::BindEnemy>();
    gs2c_friend_list all;
    Set(*all.add_friend_list(), 1, 50, 2, true);
    Set(*all.add_friend_list(), 2, 80, 1, false);
    Set(*all.add_friend_list(), 3, 50, 1, true);
    Set(*all.add_friend_list(), 4, 60, 3, true);
    Set(*all.add_army_list(), 8, 1, 1, false);
    Set(*all.add_army_list(), 9, 1, 1, true);
    client.Receive(all);
    // Whoever is online comes first, then the higher level: 4 has level 60, and 2 is last in spite
    // of level 80 because he is offline. Of the two at level 50, 3 with career 1 stands before 1
    // with career 2.
    EXPECT_EQ(Ids(Lists().friends()), "4 3 1 2 ");
    EXPECT_EQ(Ids(Lists().enemydata()), "9 8 ");
    // A whole list raises a single event with 0, however many enemies it holds; a removal further
    // down names the enemy instead.
    EXPECT_EQ(heard.Take(), "BindEnemy(0)");

    // This update sets nothing but id and presence. The level must stay 60, and 4 falls behind 2,
    // who is offline as well but has level 80.
    gs2c_friend_update away;
    away.set_player_id(4);
    away.set_online(0);
    client.Receive(away);
    EXPECT_EQ(Ids(Lists().friends()), "3 1 2 4 ");
    EXPECT_EQ(Lists().friends().back().m_level, 60);

    // Adding somebody who is already in the list must replace his entry. He comes back at level 61
    // and online, so he leads again and appears once.
    gs2c_friend_add again;
    Set(*again.mutable_friend_(), 4, 61, 3, true);
    client.Receive(again);
    EXPECT_EQ(Ids(Lists().friends()), "4 3 1 2 ");
    gs2c_del_friend gone;
    gone.set_player_id(4);
    gone.set_ret_code(0);
    client.Receive(gone);
    EXPECT_EQ(Ids(Lists().friends()), "3 1 2 ");

    gs2c_del_army forgiven;
    forgiven.set_player_id(9);
    forgiven.set_ret_code(0);
    client.Receive(forgiven);
    // Only 8 is left among the enemies. The changes to friends in between raised no BindEnemy, so
    // the removal is the one event heard.
    EXPECT_FALSE(Lists().IsEnemy(9));
    EXPECT_EQ(heard.Take(), "BindEnemy(9)");
}

TEST(Friends, WhoAsksAgainKeepsHisPlace) {
    TestClient client;
    // Delivers one application as the server would; only id and level vary.
    const auto apply = [&](int64_t id, int32_t level) {
        gs2c_add_friend_to_be_adder message;
        Set(*message.mutable_friend_(), id, level, 1, true);
        client.Receive(message);
    };
    apply(1, 10);
    apply(2, 10);
    // The newest application stands first, so 1 and 2 give "2 1 ". When 1 asks again he is not
    // moved to the front, but his entry takes the new level 11.
    apply(1, 11);
    EXPECT_EQ(Ids(Lists().validate()), "2 1 ");
    EXPECT_EQ(Lists().validate()[1].m_level, 11);
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::MainFriend));
}

TEST(Friends, AreAskedForAfterEachLogIn) {
    TestClient client;
    client.Receive(gs2c_friend_list());
    // Takes out a request that may already have been sent, so that the next check sees only what
    // FirstRequestInit sends.
    client.Sent<c2gs_friend_list>();
    Lists().FirstRequestInit();
    EXPECT_FALSE(client.Sent<c2gs_friend_list>());
    ::Run<LeaveRole>();
    // Within one session the list is asked for once; leaving the role makes the request due again.
    Lists().FirstRequestInit();
    EXPECT_TRUE(client.Sent<c2gs_friend_list>());
}

struct SocialWindow : testing::Test {
    PracticeWorld world;

    // The page goes to the window as its command, as from the buttons that open it. The half
    // second lets it appear before a test clicks.
    void Open(const std::string& page) {
        UIManager::instance().OpenAlone("UISocial", page);
        world.Advance(0.5f);
    }
};

TEST_F(SocialWindow, AnswersApplicationsAndMakesFriends) {
    Open("Validate");
    const std::size_t before = Lists().friends().size();
    // With no applications, agreeing to all would prove nothing, so the test stops here.
    ASSERT_FALSE(Lists().validate().empty());
    world.Click("UISocial/AgreeAll");
    world.Advance(0.5f);
    EXPECT_TRUE(Lists().validate().empty());
    EXPECT_GT(Lists().friends().size(), before);

    world.Click("UISocial/Options_1");
    world.Click("UISocial/AddFriendBtn");
    // The space inside the typed name must be gone from what the field shows.
    world.Type("UISocial/AddFriend/Input", "南 山有鹿");
    EXPECT_EQ(world.Text("UISocial/AddFriend/Input/Label"), "南山有鹿");
}

TEST_F(SocialWindow, AFriendIsMadeByNameAndWrites) {
    Open("1");
    const std::size_t friends = Lists().friends().size(), mails = MailManager::instance().data().size();
    world.Click("UISocial/AddFriendBtn");
    world.Type("UISocial/AddFriend/Input", "南山有鹿");
    world.Click("UISocial/AddFriend/Sure");
    // Longer than the other waits, because the new friend's mail has to arrive as well.
    world.Advance(1.5f);
    EXPECT_EQ(Lists().friends().size(), friends + 1);
    // An assertion that stops the test, since front() below must not be called on an empty list.
    ASSERT_EQ(MailManager::instance().data().size(), mails + 1);
    EXPECT_EQ(MailManager::instance().data().front().sender, "南山有鹿");
}

TEST_F(SocialWindow, AFriendWhoComesOnlineMovesUp) {
    Open("1");
    // A copy, because the refresh reorders the list and a reference to its last place could then
    // mean somebody else.
    const FriendData last = Lists().friends().back();
    ASSERT_FALSE(last.IsOnline());
    // Online and at level 200 he should rise to the top row, whose name is read below.
    FriendManager::instance().FriendRefresh({.player = last.m_friendId, .level = 200, .online = 1});
    world.Advance(0.1f);
    EXPECT_NE(world.Text("UISocial/Items/Face/Name").find(last.m_name), std::string::npos);
}

TEST_F(SocialWindow, AWhisperLeadsBackToTheFriends) {
    Open("1");
    world.Click("UISocial/Items/Chat");
    world.Advance(0.5f);
    // The whisper puts the social window aside without ending it. The player's details then cover
    // the chat in the same way, and closing both in turn must bring the friends back.
    EXPECT_FALSE(world.IsShown("UISocial"));
    PlayerRequests::Look(PracticePlayers().front().id);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIChat"));
    world.Click("UIPlayerInfo/(Exit)Button");
    world.Click("UIChat/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UISocial"));
}

TEST_F(SocialWindow, ShowsWhatHasHappenedWhileItStoodAside) {
    Open("1");
    SMSManager::TalkTo("听雨眠");
    // Added while the chat covers the window. His level and presence put him first, so the top row
    // shows whether the list was refreshed on return.
    const FriendData newcomer{
        .m_friendId = 77, .m_name = "newcomer", .m_level = 200, .m_online = Online_State_Type::Online};
    FriendManager::instance().AddFriend(newcomer);
    world.Advance(0.5f);
    world.Click("UIChat/(Exit)Button");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UISocial/Items/Face/Name"), newcomer.m_name);
}

TEST_F(SocialWindow, AnAnswerThatTheLinkLostCounts) {
    Open("Validate");
    const std::size_t before = Lists().validate().size();
    // The answer to the click is held back, so the application can only vanish through what
    // happens after the link is lost.
    world.server.Treat(GameCode::cmd_gs2c_respond_add_friend, {.times = 0});
    world.Click("UISocial/Items/Agree");
    world.Advance(0.5f);
    world.LoseLink();
    world.Advance(1);
    EXPECT_EQ(Lists().validate().size(), before - 1);
}

TEST_F(SocialWindow, AnEnemyIsHuntedWhileHeIsOnLine) {
    constexpr int32_t kOrder = 40000013;
    Open("Enemy");
    const int32_t orders = Helpers::GetPileNumber(kOrder);
    // Clicks revenge on the top row and confirms the question. It waits first, so that the rows
    // show the latest change of the list.
    const auto hunt = [&] {
        world.Advance(0.5f);
        world.Click("UISocial/Items/Revenge");
        world.Advance(0.3f);
        world.Click("UICommonHint/RightButton");
        world.Advance(0.5f);
    };
    // Copied, because UpdateEnemyData changes the list while the loop walks over it.
    const FriendManager::List enemies = Lists().enemydata();
    const int64_t enemy = enemies.front().m_friendId;
    for (const FriendData& each : enemies) {
        FriendManager::instance().UpdateEnemyData({.player = each.m_friendId, .online = 0});
    }
    hunt();
    // With every enemy offline the confirmed hunt must cost no order.
    EXPECT_EQ(Helpers::GetPileNumber(kOrder), orders);
    // Now the only one online, he moves to the top row, which is the one that hunt clicks.
    FriendManager::instance().UpdateEnemyData({.player = enemy, .online = 1});
    hunt();
    EXPECT_EQ(Helpers::GetPileNumber(kOrder), orders - 1);
    EXPECT_FALSE(world.IsShown("UISocial"));
    // The order is spent at once, but the change of map needs time to finish.
    world.Advance(5);
    EXPECT_EQ(GameGlobalData::instance().mapData().m_mapID, 1004);
}

TEST(SocialWindowOfNewcomers, WhoCannotFlyKeepsHisRevengeOrder) {
    constexpr int32_t kOrder = 40000013;
    PracticeWorld world(PracticeWorld::Who::New);
    GiveItem(world.link, kOrder, 1, 0);
    UIManager::instance().OpenAlone("UISocial", "Enemy");
    world.Advance(0.5f);
    // The enemy is put online so that his absence cannot be what stops the hunt.
    FriendManager::instance().UpdateEnemyData({.player = Lists().enemydata().front().m_friendId, .online = 1});
    world.Advance(0.5f);
    world.Click("UISocial/Items/Revenge");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    // The one order given above is still there, so a refused flight must not use it up.
    EXPECT_EQ(Helpers::GetPileNumber(kOrder), 1);
}

TEST(SocialWindowOfNewcomers, ANoticeOfADefeatLeadsToTheEnemies) {
    PracticeWorld world(PracticeWorld::Who::New);
    SMSManager::instance().Add(ChatChannel_Type::System, "你在赤枫岭的林子里被陆小满击败了", SMS_SystemType::KILL);
    // Set before the chat opens, so that it starts on the channel holding the notice.
    SMSManager::instance().ChatChangeType = ChatChannel_Type::System;
    UIManager::instance().OpenUI("UIChat");
    world.Advance(0.5f);
    world.Click("UIChat/System/Text");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UISocial/Items/Revenge"));
}
}  // namespace

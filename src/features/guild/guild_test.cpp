/*
 * Tests the guild on two levels. Those on the fixture hand server messages straight to the client
 * and then look at what its managers hold and which requests it sent. The others run a practice
 * world, whose server keeps its own record of the guild and answers after a delay, so they click
 * or request, advance the time and only then compare. The managers are singletons, and both kinds
 * of test read their state there. Time must pass between an action and its check in the world,
 * while on the fixture a received message has taken effect by the next line.
 */
#include "combat/auto_realize.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_practice.h"
#include "features/guild/guild_requests.h"
#include "features/guild/guild_window.h"
#include "features/guild_boss/purgatory.h"
#include "features/guild_search/guild_find_info.h"
#include "features/guild_warehouse/guild_ware_house_mgr.h"
#include "features/guild_warehouse/guild_ware_house_requests.h"
#include "features/tasks/task_manager.h"
#include "features/tasks/task_requests.h"
#include "features/team/team_manager.h"
#include "framework/core/report_events.h"
#include "game/red_dots.h"
#include "items/items_practice.h"
#include "proto/guild.pb.h"
#include "proto/guild_activity.pb.h"
#include "proto/task.pb.h"
#include "scene/map_data.h"
#include "scene/map_practice.h"
#include "scene/scene_helper.h"
#include "support/heard_events.h"
#include "support/items_fixture.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
// kOwn has to be the id by which the client knows the player himself, since the tests tell his own
// removal from another's by it.
constexpr int64_t kOwn = 7, kOther = 8, kThird = 9;

// The helpers play the server: each fills a message and has the client receive it on the spot.
// Requests that go out meanwhile wait in client.Sent, which hands each over once.
struct GuildTest : ItemsTest {
    static GuildInfo& Guild() { return GuildInfo::instance(); }

    // Sends the guild first and its members after it, with the player among them in the same role,
    // so that his own role and his entry in the list agree. It may be called again after he has
    // lost a guild, which puts him into one anew.
    void BeIn(int64_t guild, int32_t role) {
        gs2c_get_league_info message;
        league_info& info = *message.mutable_league();
        info.set_league_id(guild);
        info.set_name("听雪楼");
        info.set_level(1);
        info.set_role(role);
        client.Receive(message);
        ListMembers({{kOwn, role}, {kOther, 2}, {kThird, 6}});
    }
    void ListMembers(const std::vector<std::pair<int64_t, int32_t>>& members) {
        gs2c_get_league_member message;
        for (const auto& [id, role] : members) {
            league_member& member = *message.add_members();
            member.set_id(id);
            member.set_role(role);
            member.set_online(-1);
        }
        client.Receive(message);
    }
    // Only the id is set; whatever else belongs to an applicant keeps its protobuf default.
    void Apply(int64_t id) {
        gs2c_notice_apply_league message;
        message.mutable_apply()->set_id(id);
        client.Receive(message);
    }
    // One item is enough to tell a kept warehouse from an emptied one: the count is 1 after this
    // and 0 once the membership ends.
    void StoreOne() {
        gs2c_get_league_items message;
        *message.add_items() = Info(1, 11012410, 0);
        client.Receive(message);
    }
    // The type says what became of the role with this id: 2 for removed, 3 for left, 5 for
    // dissolved, as the enum in WhoLeavesTakesNobodyAlong has them.
    void ChangeRole(int32_t type, int64_t id) {
        gs2c_op_role_league message;
        message.set_type(type);
        message.set_role_id(id);
        client.Receive(message);
    }
};
}  // namespace

// A property message that still names guild 3 must leave the members in place, while one that
// names guild 0 must clear role, members, applicants, warehouse and red dot together.
TEST_F(GuildTest, NothingOfItOutlivesTheMembership) {
    BeIn(3, League_Role::leader);
    Apply(20);
    StoreOne();
    // The dot has to be lit here, or its check at the end would pass without anything having been
    // cleared.
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::GuildMember));
    gs2c_player_property anew;  // as after a level-up
    anew.set_player_id(kOwn);
    anew.set_league_id(3);
    client.Receive(anew);
    EXPECT_TRUE(Guild().IsGuildMember(kOther));
    // Id 0 stands for no guild, so the same message now ends the membership.
    anew.set_league_id(0);
    client.Receive(anew);
    EXPECT_FALSE(Guild().HaveGuild());
    EXPECT_FALSE(Guild().checkLeagueLeader());
    EXPECT_FALSE(Guild().IsGuildMember(kOther));
    EXPECT_TRUE(Guild().m_applyInfo.empty());
    EXPECT_EQ(GuildWareHouseMgr::instance().GetWareHouseNum(), 0);
    EXPECT_FALSE(XRedDotMgr::instance().IsShown(XRedDotEnum::GuildMember));
}

// One message type reports both what happens to others and what happens to the player. The id
// decides whether a single member goes or the whole guild state does.
TEST_F(GuildTest, WhoLeavesTakesNobodyAlong) {
    // kLeft follows kRemoved and is therefore 3; kDissolved is set by hand because 4 is skipped.
    enum : int32_t { kRemoved = 2, kLeft, kDissolved = 5 };
    BeIn(3, League_Role::bottom);
    StoreOne();
    ChangeRole(kLeft, kOther);
    EXPECT_FALSE(Guild().IsGuildMember(kOther));
    // Another's leaving takes away his entry only; the warehouse belongs to the guild and stays.
    EXPECT_EQ(GuildWareHouseMgr::instance().GetWareHouseNum(), 1);
    (void)client.Sent<c2gs_get_league_member>();
    // The line above takes out any member request still waiting, so the one found below can only
    // come from this removal.
    ChangeRole(kRemoved, kThird);
    EXPECT_TRUE(client.Sent<c2gs_get_league_member>());

    HeardEvents told;
    told.On<UIEventEnum::NewMessage>();
    for (const int32_t own : {int32_t{kRemoved}, int32_t{kLeft}, int32_t{kDissolved}}) {
        // Each round ends without a guild, so the next has to begin by joining one and storing
        // something again.
        BeIn(3, League_Role::bottom);
        StoreOne();
        ChangeRole(own, kOwn);
        // Take also empties what was heard, so each round sees its own messages alone: none for 3,
        // at least one for 2 and for 5.
        EXPECT_EQ(told.Take().empty(), own == kLeft) << own;  // which he wished
        EXPECT_FALSE(Guild().HaveGuild()) << own;
        EXPECT_EQ(GuildWareHouseMgr::instance().GetWareHouseNum(), 0) << own;
    }
}

// The player's own role, the members' entries and the leader's name are kept apart. A single
// message has to reach all three, or the window would show two leaders or an outdated name.
TEST_F(GuildTest, AChangeOfTheLeadShowsInBoth) {
    BeIn(3, League_Role::leader);
    gs2c_change_leader_league message;
    message.set_new_leader_id(kOther);
    message.set_new_leader_name("燕归");
    message.set_old_leader_id(kOwn);
    client.Receive(message);
    EXPECT_EQ(Guild().m_role, League_Role::bottom);
    EXPECT_EQ(Guild().m_memberInfo.at(kOther).m_role, League_Role::leader);
    EXPECT_EQ(Guild().m_leaderName, "燕归");
}

// The same applicant arrives twice, first as a notice and then in the full list. The expected
// string is one event name, so a second announcement would make the comparison fail.
TEST_F(GuildTest, AnApplicantIsNewsOnce) {
    BeIn(5, League_Role::leader);
    HeardEvents heard;
    heard.On<UIEventEnum::AddNewTips>();
    Apply(kThird);
    gs2c_open_apply_league list;
    list.add_applys()->set_id(kThird);
    client.Receive(list);
    EXPECT_EQ(heard.Take(), "AddNewTips");
}

// Gold is reported once it is spent, and only for the player's own gift.
TEST_F(GuildTest, DonationsCount) {
    // Counts the reports and ignores what they carry; the parameters are there only to fit the
    // event.
    struct Reports : Tracked {
        int32_t count = 0;
        void Note(std::string, int32_t, double) { ++count; }
    } reports;
    Listen(ReportEventEnum::GoldPurchurse, &reports, &Reports::Note);
    constexpr int32_t kForIngots = 3;
    BeIn(3, League_Role::bottom);
    EXPECT_EQ(Guild().DonationsLeft(), 3);
    GuildRequests::Donate(kForIngots);
    GuildRequests::Donate(kForIngots);  // pressed twice
    // The first Sent takes the request out and the second finds none, which shows that the second
    // press sent nothing while the first was unanswered.
    EXPECT_TRUE(client.Sent<c2gs_devote_league>());
    EXPECT_FALSE(client.Sent<c2gs_devote_league>());
    gs2c_devote_league message;
    // With only the fund set, the message tells of another's gift: the fund becomes 500, but the
    // player still has his 3 donations and nothing is reported.
    message.set_league_fund(500);  // somebody else's
    client.Receive(message);
    EXPECT_EQ(std::tuple(Guild().m_fund, Guild().DonationsLeft(), reports.count), std::tuple(500, 3, 0));
    // The devote values are what marks the gift as his own. Now the donations left go from 3 to 2
    // and the single report is made.
    message.set_devote(40);
    message.set_total_devote(90);
    client.Receive(message);
    EXPECT_EQ(std::tuple(Guild().m_roleDevote, Guild().DonationsLeft(), reports.count), std::tuple(40, 2, 1));
}

// The answers here hold a page and guilds but nothing that names their search, so the client has
// to tell by their order that the first one belongs to the search that was replaced.
TEST_F(GuildTest, OnlyTheLatestSearchFillsTheList) {
    GuildFindInfoManager& guilds = GuildFindInfoManager::instance();
    // Gives the ids from first up to first + count - 1, each time as page 1, whatever was asked
    // for.
    const auto answer = [&](int64_t first, int32_t count) {
        gs2c_get_league_list message;
        message.set_page(1);
        for (int64_t id = first; id < first + count; ++id) message.add_league_list()->set_id(id);
        client.Receive(message);
    };
    guilds.Search(GuildButtonType::ALL);
    guilds.Search(GuildButtonType::Recommend);
    // This answers the search for ALL, which the one for Recommend has overtaken, so its ten
    // guilds must not appear.
    answer(1, 10);
    EXPECT_TRUE(guilds.m_findInfo.empty());
    answer(20, 10);
    // Ids 20 to 29 come a second time. The list already has them and stays at 10 rather than
    // growing to 20.
    answer(20, 10);  // asked for twice on a slow link
    EXPECT_EQ(guilds.m_findInfo.size(), 10);
    EXPECT_TRUE(guilds.HasMore());
    guilds.SendGuildFindInfo();
    // No answer comes for six seconds. The list must still count as unfinished, and the next
    // request must be able to go out instead of waiting for the lost one.
    client.Advance(6);  // lost
    EXPECT_TRUE(guilds.HasMore());
    guilds.SendGuildFindInfo();
    // Ids 29 to 35: 29 is known and six are new, so 10 becomes 16. Seven guilds are fewer than the
    // ten that left HasMore true, and that ends the list.
    answer(29, 7);  // one of them came before
    EXPECT_EQ(guilds.m_findInfo.size(), 16);
    EXPECT_FALSE(guilds.HasMore());
}

// The state of the reply is either kApplied or the level that the guild demands. A demand one
// above the player's own level must bring a message, while a plain application stays silent.
TEST_F(GuildTest, WhoIsTooLowForAGuildIsTold) {
    HeardEvents told;
    told.On<UIEventEnum::NewMessage>();
    gs2c_apply_league reply;
    reply.set_league_id(3);
    for (const int32_t state : {int32_t{GuildFindInfo::kApplied}, Helpers::playerInfo().m_level + 1}) {
        reply.set_state(state);
        client.Receive(reply);
        EXPECT_EQ(told.Take().empty(), state == GuildFindInfo::kApplied);
    }
}

// ---- As it is played

// A new player looks for a guild, is taken in, gives something, and leaves again.
TEST(Guild, TakesANewcomerIn) {
    PracticeWorld world(PracticeWorld::Who::New);
    Helpers::playerInfo().m_level = 10;
    EXPECT_FALSE(GuildInfo::instance().GetIsUnLock(true));  // and leads to the camps, which he needs first
    world.Advance(0.3f);
    world.Click("UISeleteCamp/Choices_1");
    world.Advance(0.5f);
    UIManager::instance().OpenUI<UIGuild>();
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIGuild/GuildName"));
    const auto isOfOtherCamp = [](const auto& guild) { return guild.second.m_camp == 2; };
    EXPECT_TRUE(std::ranges::none_of(GuildFindInfoManager::instance().m_findInfo, isOfOtherCamp));
    // The window begins with the player's camp alone; this click lifts the filter. Hence no guild
    // of camp 2 is found before it and some are after it.
    world.Click("UIGuild/OwnCamp");
    world.Advance(0.5f);
    EXPECT_TRUE(std::ranges::any_of(GuildFindInfoManager::instance().m_findInfo, isOfOtherCamp));
    world.Click("UIGuild/Guilds");
    world.Click("UIGuild/Join");
    world.Advance(0.5f);
    // The row says that he has applied, not that he is in. The guild takes him during the three
    // seconds that follow.
    EXPECT_EQ(world.Text("UIGuild/Guilds/Limit"), "已申请");
    world.Advance(3);
    EXPECT_EQ(world.Text("UIGuild/GuildName"), "听雪楼");
    // The donation costs coins, which a new player may lack. They come by way of the link, so the
    // client needs a moment before it can spend them.
    GiveCoins(world.link, 5000);
    world.Advance(0.3f);
    world.Click("UIGuild/BuildButton");
    world.Click("UIGuild/DonationPage/Button");
    world.Advance(0.5f);
    EXPECT_EQ(GuildInfo::instance().m_roleDevote, 10);
    world.Click("UIGuild/GuildMembers");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIGuild/Members/Name"), "长安故人来");
    EXPECT_EQ(GuildInfo::instance().m_memberInfo.size(), 22);  // the 21 that the list told, and he
    world.Click("UIGuild/ExitButton");
    world.Advance(0.3f);
    // The right button confirms that he leaves; another box then follows, which the centre button
    // closes.
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    world.Click("UICommonHint/CenterButton");
    world.Advance(0.5f);
    EXPECT_FALSE(GuildInfo::instance().HaveGuild());
    EXPECT_TRUE(world.IsShown("UIGuild/Join"));
}

// In each round the server does what is asked, but the link falls before its news gets through.
// The client can then know the outcome only if it fetches the guild's state afresh once it is
// connected again.
TEST(Guild, IsAsItIsAfterALostLink) {
    PracticeWorld world;
    const GuildInfo& guild = GuildInfo::instance();
    const GuildWareHouseMgr& store = GuildWareHouseMgr::instance();
    // News is held for 5 seconds and the link is cut after 0.5, so it cannot arrive on the old
    // link. The delay is lifted before the last wait, which lets the answers on the new link come
    // in time. Each message that would tell of the change must be named, or the test could pass
    // without any fresh request.
    const auto lose = [&](std::initializer_list<GameCode> news, const auto& request) {
        for (const GameCode each : news) world.server.Treat(each, {.delay = 5});
        request();
        world.Advance(0.5f);
        world.LoseLink();
        for (const GameCode each : news) world.server.Untreat(each);
        world.Advance(1);
    };
    // The text picks the window's page. In these tests 2 is the members, 3 the boss, 5 the
    // applicants, 7 the tasks, 8 the warehouse and 10 the purgatory.
    UIManager::instance().OpenAlone("UIGuild", "8");
    world.Advance(0.5f);
    const int32_t stored = store.GetWareHouseNum();
    lose({GameCode::cmd_gs2c_league_item_delete},
         [&] { GuildWareHouseRequests::Remove({store.GetWareHouseItemListRefresh().front()->ID()}); });
    EXPECT_EQ(store.GetWareHouseNum(), stored - 1);
    lose({GameCode::cmd_gs2c_apply_op_league, GameCode::cmd_gs2c_get_league_member},
         [] { GuildRequests::Answer(GuildRequests::Application::AcceptAll); });
    EXPECT_TRUE(guild.m_applyInfo.empty());
    EXPECT_EQ(guild.m_memberInfo.size(), 11);
    // Comes last because the rounds above need the guild that it ends.
    lose({GameCode::cmd_gs2c_op_role_league, GameCode::cmd_gs2c_player_single_property}, &GuildRequests::Dissolve);
    EXPECT_FALSE(guild.HaveGuild());
    EXPECT_TRUE(world.IsShown("UIGuild/Join"));
}

// The pages that were open when it was lost, before they had their answers.
TEST(Guild, ItsPagesAskAgainAfterALostLink) {
    PracticeWorld world;
    // Works like the helper of the test above, but what is held back are answers that an open page
    // waits for. Unless the page asks again after the link is back, it keeps showing what it had.
    const auto lose = [&](std::initializer_list<GameCode> answers, const auto& act) {
        for (const GameCode each : answers) world.server.Treat(each, {.delay = 5});
        act();
        world.Advance(0.5f);
        world.LoseLink();
        for (const GameCode each : answers) world.server.Untreat(each);
        world.Advance(2);
    };
    lose({GameCode::cmd_gs2c_get_league_items}, [] { UIManager::instance().OpenAlone("UIGuild", "8"); });
    EXPECT_EQ(world.Text("UIGuild/WHNum"), "8/48");
    // Either of these two messages could tell the page the new level, so both are held.
    lose({GameCode::cmd_gs2c_change_exchange_equip_level, GameCode::cmd_gs2c_update_exchange_equip_info},
         [] { GuildWareHouseMgr::setEquipLevel(4); });
    EXPECT_EQ(world.Text("UIGuild/LabelLV"), "4");
    UIManager::instance().OpenAlone("UIGuild", "7");
    world.Advance(0.5f);
    // The whole dialogue belongs inside the act, because the request goes out only with the
    // confirming click, and that must fall under the delay.
    lose({GameCode::cmd_gs2c_complete_task}, [&] {
        world.Click("UIGuild/FinishBtn");
        world.Advance(0.3f);
        world.Click("UICommonHint/RightButton");
    });
    EXPECT_FALSE(world.IsShown("UIGuild/FinishBtn"));
}

// Only the server's record of the role is changed, so the client still believes that he may set
// the level and sends the request. Whatever it shows meanwhile, it must be back at the old level
// after the refusal.
TEST(Guild, ARefusedExchangeLevelGoesBack) {
    PracticeWorld world;
    const int32_t before = GuildInfo::instance().limit_lvl;
    GuildOf(*world.link.role).role = League_Role::role2;  // which he hasn't heard yet
    // The reply is held for 6 seconds and 7 are advanced below, so the check comes after it.
    world.server.Treat(GameCode::cmd_gs2c_change_exchange_equip_level, {.delay = 6});
    GuildWareHouseMgr::setEquipLevel(before + 1);
    world.Advance(7);
    EXPECT_EQ(GuildInfo::instance().limit_lvl, before);
}

TEST(Guild, TakesGiftsAndHasTasksAgainOnAnotherDay) {
    PracticeWorld world;
    const GuildInfo& guild = GuildInfo::instance();
    const int32_t task = TaskManager::instance().GetGuildTaskList().front();
    // In spite of its name this is more than a query, and the acceptance needs its half second
    // before the task can be completed.
    TaskManager::instance().GetGuildTaskState(task);  // accepts it
    world.Advance(0.5f);
    TaskMsg::SendCompleteTaskMsg(task, 0, 0, 1);
    world.Advance(0.5f);
    EXPECT_TRUE(TaskManager::instance().IsCompleteTask(task));
    // If a gift were not counted, HavCanDonation would stay true and the loop would not end. The
    // ASSERT inside leaves the test in that case.
    while (guild.HavCanDonation()) {
        const int32_t left = guild.DonationsLeft();
        GuildRequests::Donate(1);
        world.Advance(0.5f);
        ASSERT_EQ(guild.DonationsLeft(), left - 1);
    }
    // Donations and completed tasks are both counted by the day, so a day's change must give back
    // the full number of gifts and open the task again.
    world.PassDays(1);
    EXPECT_EQ(guild.DonationsLeft(), guild.GetDonationTimesTotal());
    EXPECT_FALSE(TaskManager::instance().IsCompleteTask(task));
}

// He has looked at one of them, and lost the lead meanwhile.
TEST(Guild, ComesBackToItsApplicants) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIGuild", "5");
    world.Advance(0.5f);
    world.Click("UIGuild/Applicants/Button");
    world.Advance(0.5f);
    ASSERT_TRUE(world.IsShown("UIPlayerInfo"));
    // The window is dereferenced here, so the ASSERT above has to end the test first if it did not
    // open.
    UIManager::instance().CloseUI(*UIManager::instance().GetUI("UIPlayerInfo"));
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIGuild/Applicants"));
    // He hands the lead to member 902 while the applicants are shown. The leader's switch must
    // vanish from the open page without its being opened anew.
    GuildRequests::HandOver(902);
    world.Advance(0.5f);
    EXPECT_FALSE(world.IsShown("UIGuild/AutoAgree"));
    // This leads from the applicants to the members. There the button must be gone, since he may
    // no longer come back by it.
    world.Click("UIGuild/Applybutton");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIGuild/Members"));
    EXPECT_FALSE(world.IsShown("UIGuild/Applybutton"));
}

TEST(Guild, DestroysOnlyWhatIsTickedNow) {
    PracticeWorld world;
    const GuildWareHouseMgr& store = GuildWareHouseMgr::instance();
    UIManager::instance().OpenAlone("UIGuild", "8");
    world.Advance(0.5f);
    const int32_t stored = store.GetWareHouseNum();
    // Opens the dialog anew on each call, then touches the given parts in order. A tick that
    // survived from an earlier opening would therefore show its effect in a later call.
    const auto destroy = [&](std::initializer_list<const char*> touches) {
        world.Click("UIGuild/OneKeyDestroy");
        for (const char* each : touches) world.Click(each);
        world.Advance(0.5f);
    };
    destroy({"UIGuild/Destroy/Choices", "UIGuild/Destroy/Button"});  // and thinks better of it
    // Confirms with nothing ticked. Had the choice from the cancelled round been kept, items would
    // be lost here.
    destroy({"UIGuild/Destroy/SureDestroy"});
    EXPECT_EQ(store.GetWareHouseNum(), stored);
    // The same confirmation with a tick does destroy something, which proves that the round before
    // failed for want of a tick and not because the button is dead.
    destroy({"UIGuild/Destroy/Choices", "UIGuild/Destroy/SureDestroy"});
    EXPECT_LT(store.GetWareHouseNum(), stored);
}

// The leader ends his guild, founds another one and lets the first applicant in.
TEST(Guild, IsFounded) {
    PracticeWorld world;
    const GuildInfo& guild = GuildInfo::instance();
    GuildRequests::Dissolve();
    world.Advance(0.5f);
    // The dissolved guild leaves a box on the screen, which has to be closed before the guild
    // window is used.
    world.Click("UICommonHint/CenterButton");
    UIManager::instance().OpenUI<UIGuild>();
    world.Advance(0.5f);
    world.Click("UIGuild/Found");
    // The name holds a text tag, and the founding must go through with it all the same.
    world.Type("UIGuild/CreateInterFace/Name", "[b]山外");
    world.Click("UIGuild/CreateInterFace/Create");
    world.Advance(0.5f);
    EXPECT_TRUE(guild.HaveGuild());
    EXPECT_EQ(guild.m_role, League_Role::leader);
    // The first applicant comes some time after the founding, and eleven seconds are enough for
    // him. The ASSERT keeps the click on his row from being tried when he is missing.
    world.Advance(11);
    ASSERT_EQ(guild.m_applyInfo.size(), 1);
    UIManager::instance().GetUI<UIGuild>()->SetCommand("5");
    world.Advance(0.5f);
    world.Click("UIGuild/Applicants/Agree");
    world.Advance(0.5f);
    // The founder and the one he has just let in.
    EXPECT_EQ(guild.m_memberInfo.size(), 2);
    EXPECT_TRUE(guild.m_applyInfo.empty());
}

// The ingots go for the task that was asked about, and the guild is one further.
TEST(Guild, FinishesATaskForIngots) {
    PracticeWorld world;
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("7");
    world.Advance(0.5f);
    const int32_t ingots = Helpers::playerData().m_gold, done = GuildInfo::instance().m_guildTaskNum;
    // Remembered before the click, so that the checks below ask about this very task even if the
    // list moves on.
    const int32_t first = TaskManager::instance().GetGuildTaskList().front();
    // Read from the server's record, because the point is what the server credits and not what the
    // window shows.
    const int32_t devote = GuildOf(*world.link.role).totalDevote;
    world.Click("UIGuild/FinishBtn");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_TRUE(TaskManager::instance().IsCompleteTask(first));
    EXPECT_LT(Helpers::playerData().m_gold, ingots);
    EXPECT_EQ(GuildInfo::instance().m_guildTaskNum, done + 1);
    EXPECT_EQ(GuildOf(*world.link.role).totalDevote, devote + 40);  // twice its reward
    EXPECT_FALSE(world.IsShown("UIGuild/FinishBtn"));
}

// Nobody has offered it, and no task leads to it: the guild's list does.
TEST_F(GuildTest, TheNextTaskOfTheListBeginsByItself) {
    constexpr int32_t kTasks[] = {14001, 14002};
    BeIn(3, League_Role::bottom);
    gs2c_init_task_list mine;
    mine.add_accepted_list()->set_task_data_id(kTasks[0]);
    // Calling mutable_progress_list makes the progress part present in the message, even though
    // its count is 0.
    mine.mutable_accepted_list(0)->mutable_progress_list()->set_cur_count(0);
    client.Receive(mine);
    gs2c_guild_task list;
    for (const int32_t id : kTasks) {
        guild_task_info& task = *list.add_guild_task_list();
        // The rank is the id itself, so 14001 stands before 14002 and the second is what must
        // follow when the first is done.
        task.set_task_data_id(id);
        task.set_task_rank(id);
    }
    client.Receive(list);
    gs2c_complete_task done;
    done.set_task_data_id(kTasks[0]);
    done.set_ret_code(0);
    client.Receive(done);
    const auto next = client.Sent<c2gs_accept_task>();
    ASSERT_TRUE(next);
    EXPECT_EQ(next->task_data_id(), kTasks[1]);
    // The request for 14002 was taken out above; another one here would mean that the task was
    // accepted twice.
    EXPECT_FALSE(client.Sent<c2gs_accept_task>());
}

// Progress alone must not disturb the player: neither the step he is looking at nor another window
// he has open. Only when the task is fulfilled and the screen is free does the guild window come
// up by itself.
TEST(Guild, ShowsWhereAFulfilledTaskIsHandedIn) {
    PracticeWorld world;
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("7");
    world.Advance(0.5f);
    const std::string reached = world.Text("UIGuild/RewardLabel");
    world.Click("UIGuild/Marks/Steps(Clone)");
    const std::string looksAt = world.Text("UIGuild/RewardLabel");
    EXPECT_NE(looksAt, reached);
    // One step of progress does not fulfil the task, so the reward he chose to look at must stay
    // instead of jumping back to the one reached.
    TaskManager::instance().ProgressUpdate(TaskManager::instance().GetGuildTaskList().front(), 1);
    EXPECT_EQ(world.Text("UIGuild/RewardLabel"), looksAt);
    UIManager::instance().CloseAllUI();
    UIManager::instance().OpenAlone("UIForge");
    // 1000 is more than the task asks for, so it is fulfilled while the forge is open. Three
    // seconds later the forge must still be there.
    TaskManager::instance().ProgressUpdate(TaskManager::instance().GetGuildTaskList().front(), 1000);
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIForge"));
    UIManager::instance().CloseAllUI();
    world.Advance(1.5f);
    EXPECT_TRUE(world.IsShown("UIGuild/HandInBtn"));
    EXPECT_FALSE(world.IsShown("UIGuild/FinishBtn"));  // nobody pays for what is done
}

TEST(Guild, ATaskIsHuntedForUntilItCanBeHandedIn) {
    PracticeWorld world;
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("7");
    world.Advance(0.5f);
    const std::string name = world.Text("UIGuild/Detail/Name");
    world.Click("UIGuild/GotoBtn");
    // Gives the hunt up to 300 seconds, a second at a time, and stops as soon as the task can be
    // handed in. A hunt that never ends fails the check below instead of hanging the test.
    for (int32_t i = 0; i < 300 && !world.IsShown("UIGuild/HandInBtn"); ++i) world.Advance(1);
    EXPECT_TRUE(world.IsShown("UIGuild/HandInBtn"));
    // The page must still show the task that was hunted for, and the automatic fight must have
    // stopped with it.
    EXPECT_EQ(world.Text("UIGuild/Detail/Name"), name);
    EXPECT_FALSE(AutoRealize::instance().AutoFightState());
}

// Two things hold the window back, an automatic fight and the stay in a dungeon. The test lifts
// them one after the other and expects the window only when both are gone.
TEST(Guild, AFulfilledTaskShowsItselfOnceHeRests) {
    constexpr int32_t kLair = 1219;
    PracticeWorld world;
    TaskManager& tasks = TaskManager::instance();
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("7");
    world.Advance(0.5f);
    const int32_t done = tasks.GetGuildTaskList().front();
    world.Click("UIGuild/List/Tasks(Clone)");
    UIManager::instance().CloseAllUI();
    DungeonRequests::Enter(kLair, 1);
    world.Advance(2);
    AutoRealize::instance().BeginAutoFight(true, 15);
    // Fulfilled in the middle of the fight, so the news has to be kept until he is free.
    tasks.ProgressUpdate(done, 1000);
    world.Advance(3);
    EXPECT_FALSE(world.IsShown("UIGuild"));
    // The fight is over, but he is still in the dungeon; even ten seconds of rest there must not
    // bring the window.
    AutoRealize::instance().BeginAutoFight(false, 0);
    world.Advance(10);
    EXPECT_FALSE(world.IsShown("UIGuild"));
    PracticeTravel::LeadOut(world.link);
    world.Advance(3);
    EXPECT_TRUE(world.IsShown("UIGuild/HandInBtn"));
    UIManager::instance().CloseAllUI();
    world.Advance(3);
    EXPECT_FALSE(world.IsShown("UIGuild"));  // once is enough
}

// A piece goes into the warehouse and comes back; meanwhile the bag's touches store, and afterwards they don't.
TEST(Guild, StoresForItsMembers) {
    PracticeWorld world;
    const GuildWareHouseMgr& store = GuildWareHouseMgr::instance();
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("8");
    world.Advance(0.5f);
    const int32_t before = store.GetWareHouseNum();
    EXPECT_GT(before, 0);
    world.Click("UIGuild/EquipItem");
    world.Advance(0.3f);
    // The first button of the item's box depends on where the item was touched: from the bag's
    // side it stores, from the warehouse's side, further down, it takes out.
    world.Click("UIGoodsTips/First");
    world.Advance(0.5f);
    EXPECT_EQ(store.GetWareHouseNum(), before + 1);
    world.Click("UIGuild/WareHouseItem");
    world.Advance(0.3f);
    world.Click("UIGoodsTips/First");
    world.Advance(0.5f);
    EXPECT_EQ(store.GetWareHouseNum(), before);
    UIManager::instance().CloseUI<UIGuild>();
    world.Advance(0.5f);
    // The menu must be back at the character once the window closes, or a touch in the bag would
    // go on storing.
    EXPECT_EQ(Helpers::instance().CURRENT_PACKAGELEFT, PackageLeftMenu::Menu_Character);
}

// The leader hands over, stores something and puts the player out, who has his menu open.
TEST(Guild, ShowsAtOnceWhatOthersDo) {
    PracticeWorld world;
    // Sends a message as the server would, with no request from the player before it, and leaves
    // the open window half a second to follow.
    const auto hear = [&](const google::protobuf::Message& message) {
        world.link.Send(message);
        world.Advance(0.5f);
    };
    const Ref<UIGuild> window = UIManager::instance().OpenUI<UIGuild>();
    world.Advance(0.5f);
    gs2c_change_leader_league change;
    change.set_new_leader_id(902);
    change.set_new_leader_name("燕归");
    change.set_old_leader_id(Helpers::playerInfo().m_ID);
    hear(change);
    EXPECT_EQ(world.Text("UIGuild/LeaderName"), "燕归");
    EXPECT_FALSE(world.IsShown("UIGuild/NoticeBtn"));
    window->SetCommand("8");
    world.Advance(0.5f);
    const std::string stored = world.Text("UIGuild/WHNum");
    gs2c_league_item_add news;
    *news.mutable_item() = NewPracticeItem(world.link, 11012660);
    hear(news);
    EXPECT_NE(world.Text("UIGuild/WHNum"), stored);
    window->SetCommand("2");
    world.Advance(0.5f);
    world.Click("UIGuild/Members(Clone)");
    world.Advance(0.3f);
    ASSERT_TRUE(world.IsShown("UIButtonList"));
    gs2c_op_role_league out;
    // Type 2 with the player's own id means that he himself was put out. The open menu offers
    // actions on a member of a guild he is no longer in, so it has to close too.
    out.set_type(2);
    out.set_role_id(Helpers::playerInfo().m_ID);
    hear(out);
    EXPECT_FALSE(world.IsShown("UIButtonList"));
}

// However long ago the page was looked at; an officer who raises the guild's level meanwhile disturbs nothing.
TEST(GuildPurgatory, TimesTheFightAlone) {
    PracticeWorld world;
    const GuildPurgatoryManager& purgatory = GuildPurgatoryManager::instance();
    GuildPurgatoryManager::RequestGuildPurgatoryInfo();
    world.Advance(900);
    gs2c_league_guild_purgatory_copy_wave wave;
    wave.set_wave(7);
    world.link.Send(wave);
    world.Advance(60);
    GuildPurgatoryManager::RequestGuildPurgatoryInfo();
    world.Advance(65);
    EXPECT_EQ(purgatory.m_currentWave, 7);
    world.link.Send(gs2c_league_guild_purgatory_copy_award());
    world.Advance(0.5f);
    EXPECT_NE(purgatory.SuccessStr.find(Helpers::Language(30053, 2)), std::string::npos) << purgatory.SuccessStr;
}

TEST(GuildPurgatory, IsFoughtWaveByWave) {
    PracticeWorld world;
    const GuildPurgatoryManager& purgatory = GuildPurgatoryManager::instance();
    // The map's type alone is not enough, as the scene may still be changing when it is already
    // set.
    const auto isThere = [] {
        return SceneHelper::s_currentMapType() == Map_Type::GuildPurgatory && !SceneHelper::IsChanging();
    };
    TeamManager::instance().InvitePlayer(902);
    world.Advance(2.5f);
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("10");
    world.Advance(0.5f);
    const int32_t tries = purgatory.m_surplus;
    world.Click("UIGuild/Promote");
    world.Advance(0.5f);
    // The promotion is counted before the fight begins, and the purgatory is entered only after
    // the confirmation that follows.
    EXPECT_EQ(purgatory.m_spendPromote, 1);
    world.Click("UIGuild/MainButton");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    for (int32_t i = 0; i < 20 && !isThere(); ++i) world.Advance(1);
    ASSERT_TRUE(isThere());
    // Each round waits a second for its wave, checks the number and then fells all units, which is
    // what calls the next wave. After the last one the result must appear.
    for (int32_t wave = 1; wave <= GuildPurgatoryManager::maxWave(); ++wave) {
        world.Advance(1);
        EXPECT_EQ(purgatory.m_currentWave, wave);
        for (PracticeUnit& unit : PracticeTravel::Units(world.link)) {
            unit.hp = 0;
            // Puts the return of the fallen far beyond the length of the test, so that none of
            // them comes back among a later wave.
            unit.returns = 3600;
        }
    }
    world.Advance(1);
    EXPECT_TRUE(world.IsShown("UIChallengeResult/Won"));
    // The tries left are asked for again, so that the number compared is the server's after the
    // fight.
    GuildPurgatoryManager::RequestGuildPurgatoryInfo();
    world.Advance(0.3f);
    EXPECT_EQ(purgatory.m_surplus, tries - 1);
}

// A boss is called at the guild's cost, fought in the hall, and its victor led out again.
TEST(Guild, BeatsItsBoss) {
    constexpr int32_t kTown = 1003, kHall = 1104, kDefeated = 2;
    PracticeWorld world;
    const GuildInfo& guild = GuildInfo::instance();
    // Reads the map anew at each call, as the loops below wait for it to change.
    const auto map = [] { return GameGlobalData::instance().mapData().m_mapID; };
    UIManager::instance().OpenUI<UIGuild>()->SetCommand("3");
    world.Advance(0.5f);
    const int32_t fund = guild.m_fund;
    world.Click("UIGuild/BeginBtn");
    world.Advance(0.3f);
    world.Click("UICommonHint/RightButton");
    world.Advance(0.5f);
    EXPECT_LT(guild.m_fund, fund);
    // The same button has two uses: the first click called the boss and was paid from the fund,
    // and this one leads to the hall.
    world.Click("UIGuild/BeginBtn");
    for (int32_t i = 0; i < 20 && map() != kHall; ++i) world.Advance(1);
    ASSERT_EQ(map(), kHall);
    world.Advance(2);
    for (PracticeUnit& unit : PracticeTravel::Units(world.link)) {
        unit.hp = 0;
        unit.returns = 3600;
    }
    world.Advance(1);
    EXPECT_EQ(guild.m_copyInfo.at(1), kDefeated);
    // Nothing is clicked here: the victor must be brought back to the town by himself within 30
    // seconds.
    for (int32_t i = 0; i < 30 && map() != kTown; ++i) world.Advance(1);
    EXPECT_EQ(map(), kTown);
}

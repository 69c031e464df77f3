/*
 * Plays the chat through its widgets against a practice server, then checks the lines in
 * SMSManager, the events raised or what the windows show. The ChatWindow tests open the chat on a
 * chosen channel, type, click Send and let the world's time run, since answers arrive as it
 * passes. The other tests start from the chat strip, follow links in somebody's line, mask texts
 * and time the three banners. SMSManager and UIManager are single instances, so each step meets
 * what the one before has left in them.
 */
#include "combat/auto_realize.h"
#include "features/chat/marquee.h"
#include "features/chat/sms_manager.h"
#include "features/team/team_manager.h"
#include "features/team/team_requests.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "gtest/gtest.h"
#include "items/item.h"
#include "net/servers.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/label.h"
#include "proto/chat.pb.h"
#include "support/heard_events.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

namespace {
struct ChatWindow : testing::Test {
    PracticeWorld world;

    // The channel is set before the window opens, because Chat::Show takes its tab from
    // ChatChangeType.
    void Open(ChatChannel_Type channel) {
        SMSManager::instance().ChatChangeType = channel;
        UIManager::instance().OpenUI("UIChat");
        world.Advance(0.5f);
    }
    void Say(std::string_view text) {
        world.Type("UIChat/Input", text);
        world.Click("UIChat/Send");
        world.Advance(0.3f);
    }
    // The channel must have a line already: back() on an empty list is undefined.
    const SMSData& Last(ChatChannel_Type channel) { return *SMSManager::instance().data(channel).back(); }
};

TEST_F(ChatWindow, WhatIsSaidComesBackAsTheOwnLine) {
    Open(ChatChannel_Type::Current);
    Say("有人吗");
    EXPECT_EQ(Last(ChatChannel_Type::Current).text, "有人吗");
    EXPECT_TRUE(Last(ChatChannel_Type::Current).self);
    EXPECT_EQ(world.Text("UIChat/Input/Label"), "");
    EXPECT_TRUE(world.IsShown("UIChat/This"));
}

// The first line goes down with the link. If its text counted as heard all the same, Chat::Say
// would keep the second one as a local line, and the last line would be the player's own.
TEST_F(ChatWindow, WhatTheLinkLostCanBeSaidAgain) {
    Open(ChatChannel_Type::Faction);
    world.Type("UIChat/Input", "有人吗");
    world.Click("UIChat/Send");
    world.LoseLink();
    world.Advance(2.5f);
    Say("有人吗");
    world.Advance(4);
    EXPECT_FALSE(Last(ChatChannel_Type::Faction).self);  // somebody has heard it
}

// SendOnClick returns at the connection check, before it empties the field.
TEST_F(ChatWindow, WhatIsTypedWaitsForTheLink) {
    Open(ChatChannel_Type::Current);
    MapServer::instance().DisConnect();
    Say("有人吗");
    EXPECT_EQ(world.Text("UIChat/Input/Label"), "有人吗");
}

// Without a team the input is hidden, so InsertItem has to move to the world channel before it
// inserts the link.
TEST_F(ChatWindow, AThingIsShownWhereItCanBeSeen) {
    Open(ChatChannel_Type::Team);  // he has none
    Raise(ChatBroadcast::Chat_InsertItem, std::make_shared<Item>(44000001));
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UIChat/Input"));
}

TEST_F(ChatWindow, AnAnnouncementWithoutItsWordsIsNotShown) {
    HeardEvents heard;
    heard.On<UIEventEnum::NewMessage>();
    ProtoNetWorkMessage::gs2c_chat_system notice;
    notice.set_display_type(1);
    notice.set_channel_id(1);
    notice.set_code(2);
    world.link.Send(notice);
    world.Advance(0.3f);
    EXPECT_EQ(heard.Take(), "");
}

// Nothing tells the window about the team here; Chat::Frame notices the change by asking
// WhatIsMissing again.
TEST_F(ChatWindow, ItsLineComesAndGoesWithTheTeam) {
    Open(ChatChannel_Type::Team);
    EXPECT_FALSE(world.IsShown("UIChat/Send"));
    TeamRequests::Create();
    world.Advance(0.3f);
    EXPECT_TRUE(world.IsShown("UIChat/Send"));
    TeamManager::instance().LeaveTeam();
    world.Advance(0.3f);
    EXPECT_FALSE(world.IsShown("UIChat/Send"));
}

// The second click is refused while the first link still stands in the text.
TEST_F(ChatWindow, APlaceGoesAlongOnce) {
    Open(ChatChannel_Type::Current);
    world.Click("UIChat/InsertPlace");
    world.Click("UIChat/InsertPlace");
    world.Click("UIChat/Send");
    world.Advance(0.3f);
    const std::string& said = Last(ChatChannel_Type::Current).text;
    EXPECT_TRUE(said.starts_with("[[url=32,1003,")) << said;
    // The one link begins at index 1, after the bracket of its name, so a search from index 3
    // finds "[url" only if there is a second link. The closing "[/url]" does not match.
    EXPECT_EQ(said.find("[url", 3), std::string::npos);
}

// Public text and whispers have a draft and a link each, so sending the whisper resets the private
// link and leaves the place alone. Channels_4 is the fourth of kTabs, Current.
TEST_F(ChatWindow, APlaceWaitsInItsDraftWhileAWhisperIsAnswered) {
    Open(ChatChannel_Type::Current);
    world.Click("UIChat/InsertPlace");
    SMSManager::TalkTo("听雨眠");
    world.Advance(0.5f);
    Say("来吗");
    world.Click("UIChat/Channels_4");
    world.Click("UIChat/Send");
    world.Advance(0.3f);
    const std::string& said = Last(ChatChannel_Type::Current).text;
    EXPECT_TRUE(said.starts_with("[[url=32,1003,")) << said;
}

TEST_F(ChatWindow, AWhisperWaitsBehindATip) {
    HeardEvents heard;
    heard.On<UIEventEnum::AddNewTips, UIEventEnum::RemoveTipsData>();
    SMSManager::instance().AddWhisper(
        {.channel = ChatChannel_Type::Private, .id = 902, .name = "听雨眠", .text = "在吗"});
    EXPECT_EQ(heard.Take(), "AddNewTips");
    Open(ChatChannel_Type::Private);
    EXPECT_EQ(heard.Take(), "RemoveTipsData(3)");
    SMSManager::instance().AddWhisper(
        {.channel = ChatChannel_Type::Private, .id = 902, .name = "听雨眠", .text = "在吗"});
    EXPECT_EQ(heard.Take(), "");
    // The chat stays on the private channel but is no longer active, which is enough for
    // AddWhisper to raise a tip again. When the mall closes, Chat::Enabled reads the whispers and
    // takes the tip away.
    UIManager::instance().OpenInstead("UIMall");  // which he closes again
    SMSManager::instance().AddWhisper(
        {.channel = ChatChannel_Type::Private, .id = 902, .name = "听雨眠", .text = "在吗"});
    EXPECT_EQ(heard.Take(), "AddNewTips");
    UIManager::instance().CloseUI(*UIManager::instance().GetUI("UIMall"));
    EXPECT_EQ(heard.Take(), "RemoveTipsData(3)");
}

TEST_F(ChatWindow, WhisperersAreAnsweredAndNeverTalkToThemselves) {
    HeardEvents heard;
    SMSManager::TalkTo("听雨眠");
    world.Advance(0.5f);
    Say("来吗");
    world.Advance(2.5f);
    const auto& lines = SMSManager::instance().data(ChatChannel_Type::Private);
    // A copy of the pointer, to compare with later; lines itself is a reference and follows the
    // store.
    const auto answer = lines.back();
    EXPECT_EQ(lines[lines.size() - 2]->recver, "听雨眠");
    EXPECT_EQ(answer->name, "听雨眠");
    // MaySend looks at the pause before it looks at the name, so without this the whisper could be
    // refused for the wrong reason.
    SMSManager::instance().saidAt.clear();
    world.Erase("UIChat/Name");
    world.Type("UIChat/Name", Helpers::playerInfo().m_name);
    Say("喂");
    EXPECT_EQ(lines.back(), answer);
}
}  // namespace

TEST(ChatStrip, OpensTheChatBeforeAnybodyHasSpoken) {
    PracticeWorld world(PracticeWorld::Who::New);
    world.Click("MinChat/Strip");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIChat/Send"));
    EXPECT_FALSE(world.IsShown("MinChat/Strip"));  // the chat would cover half of it
    world.Click("UIChat/Channels_1");              // the world's, from level 10 on
    world.Type("UIChat/Input", "有人吗");
    world.Click("UIChat/Send");
    world.Advance(0.5f);
    // MaySend refuses for the level before SendOnClick counts the horns, so a new player is not
    // asked to buy one.
    EXPECT_FALSE(world.IsShown("UIQuickBuy"));
}

// Whoever is shown a place or a thing can go there, or look at it.
TEST(ChatLinks, LeadToThePlaceAndToTheThing) {
    PracticeWorld world(PracticeWorld::Who::New);
    SMSManager& chat = SMSManager::instance();
    chat.Add({.channel = ChatChannel_Type::Current,
              .id = 902,
              .name = "听雨眠",
              .text = "我在 [url=32,1003,40,30]这儿[/url]，捡到 [url=32,7]焚天刃[/url]",
              .career = 3});
    chat.ChatChangeType = ChatChannel_Type::Current;
    UIManager::instance().OpenUI("UIChat");
    world.Advance(0.5f);
    // Somebody else's line is shown under That, the player's own under This.
    world.ClickLink("UIChat/That/Text", "32,1003,40,30");
    EXPECT_TRUE(AutoRealize::instance().AutoMoveState());
    world.Advance(4);
    const Vector3 self = MainCharacter::instance()->m_control->Object().Position();
    // Height is left out of the distance, as the link names only x and z.
    EXPECT_LT(Distance({self.x, 0, self.z}, {40, 0, 30}), 2);
    world.ClickLink("UIChat/That/Text", "32,7");
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("UIEquipmentTips") || world.IsShown("UIGoodsTips"));
}

TEST(ChatTexts, AreMaskedBetweenTheirMarks) {
    const ChatLink link = ChatLink::ToItem(7, "焚天刃", 5, 0);
    const std::string sent = link.Machining("换" + link.Placeholder() + "吗", ChatChannel_Type::World);
    // The link starts with the number of its channel, World = 2, followed by the item's id.
    EXPECT_NE(sent.find("[url=2,7]"), std::string::npos);
    EXPECT_EQ(ChatText::Mask(sent), sent);
    // Colour marks stay whole and a word is found even across one, while "[外挂]" is no mark and is
    // masked inside its brackets.
    EXPECT_EQ(ChatText::Mask("[外挂]外[-]挂[FF0000]外挂[-]*"), "[**]**[-][FF0000]**[-]*");
    // Once the placeholder is gone from the text, the link no longer belongs to it.
    EXPECT_FALSE(link.StandsIn("换吗"));
}

// What runs gives way to the next; what stands is read to its end.
TEST(Banners, ShowOneAnnouncementAtATime) {
    PracticeWorld world;
    MarqueeData& waiting = MarqueeData::instance();
    const auto shows = [&](const char* banner, float later) {
        world.Advance(later);
        return world.Text(banner + std::string("/Label"));
    };
    // The first texts come at 0 s and the second at 0.1 s, and the horn opens at 0.2 s. "二" runs
    // at 0.3 s because it replaced "一". The standing "一" has its 2 s, so it is there at 1.7 s and
    // gone at 2.3 s. The horn keeps "一" for 3 s, so it still shows at 2.4 s and has changed by 3.4
    // s.
    for (const char* each : {"一", "二"}) {
        waiting.Push(each);
        waiting.PushOther(each);
        waiting.PushHorn(each);
        world.Advance(0.1f);
    }
    UIManager::instance().OpenUI<UIHorn>();
    EXPECT_EQ(shows("UIMarquee", 0.1f), "二");
    EXPECT_EQ(world.Find("UIMarquee/Label")->Get<Label>()->FinalAlpha(), 1);  // whatever its ground is
    EXPECT_EQ(shows("UIMarqueeOther", 1.4f), "一");
    EXPECT_EQ(shows("UIMarqueeOther", 0.6f), "二");
    EXPECT_EQ(shows("UIHorn", 0.1f), "一");
    EXPECT_EQ(shows("UIHorn", 1), "二");
}

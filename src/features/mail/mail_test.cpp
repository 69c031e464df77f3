/*
 * Tests the mail page together with the manager and the practice server. The first test checks the
 * wording of the remaining time alone; the others open the social window in a practice world,
 * click through it and compare the stored mails or the shown texts. Every step is followed by some
 * simulated time, since requests, replies and the refresh of the page don't happen within the
 * click.
 */
#include "features/mail/mail_manager.h"
#include "features/mail/mail_page.h"
#include "features/mail/mail_practice.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "gtest/gtest.h"
#include "items/items_practice.h"
#include "platform/objects/scene_object.h"
#include "proto/mail.pb.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

namespace {
TEST(Mail, TellsHowLongItStays) {
    TestClient client;
    // Pairs of seconds left and the expected text, mostly at the borders: exactly a day is 1 day,
    // an hour and one second are already 2 hours, and a time that has passed reads like 0.
    const std::pair<int64_t, const char*> cases[] = {{90000, "剩余2天"},  {86400, "剩余1天"}, {3601, "剩余2小时"},
                                                     {3600, "剩余1小时"}, {59, "剩余1分钟"},  {0, "剩余0分钟"},
                                                     {-5, "剩余0分钟"}};
    for (const auto& [left, text] : cases) EXPECT_EQ(MailItem::ExpireTime(Helpers::serverTime() + left), text);
}

struct MailWindow : testing::Test {
    PracticeWorld world;
    // Refers to the manager's own list, so its size follows each change. Sizes to compare with
    // must be copied beforehand.
    const std::vector<MailItemData>& mails = MailManager::instance().data();

    MailWindow() {
        // 2 is the value of Social_Type::Mail, so the window opens on the mails.
        UIManager::instance().OpenAlone("UISocial", "2");
        world.Advance(0.5f);
    }
    // Sends the message straight to the client and doesn't put the mail into the practice box, so
    // the server wouldn't find its id.
    void Write(const char* title, int64_t id) {
        gs2c_mail_info message;
        message.mutable_mail()->set_id(id);
        message.mutable_mail()->set_title(title);
        world.link.Send(message);
        world.Advance(0.5f);
    }
};

TEST_F(MailWindow, ANewMailLeavesTheOneThatIsRead) {
    const std::string title = mails.front().title;
    EXPECT_EQ(world.Text("UISocial/MailTitle"), title);
    // Opening the page chose the first mail, and the reply has already marked it as read.
    EXPECT_TRUE(mails.front().m_isOpen);
    Write("news", 77);
    EXPECT_EQ(mails.front().mailId, 77);
    EXPECT_FALSE(mails.front().m_isOpen);
    // The new mail stands in front now, but the choice follows the id and not the row.
    EXPECT_EQ(world.Text("UISocial/MailTitle"), title);
    EXPECT_TRUE(XRedDotMgr::instance().IsShown(XRedDotEnum::MainMail));
}

TEST_F(MailWindow, GoodsAreTakenAndTheirMailsGo) {
    const auto withGoods = [&] {
        return std::ranges::count_if(mails, [](const MailItemData& mail) { return !mail.m_attachment.empty(); });
    };
    const std::size_t before = mails.size();
    world.Click("UISocial/Receive");
    world.Advance(0.5f);
    EXPECT_EQ(mails.size(), before - 1);
    // Counted after the single mail was taken, so the last check measures what the second button
    // alone has done.
    const auto waiting = withGoods();
    world.Click("UISocial/Receives");
    world.Advance(0.5f);
    EXPECT_LT(withGoods(), waiting);  // what finds no room in the bag stays
}

TEST_F(MailWindow, MoneyNeedsNoRoomInTheBag) {
    // The swords fill the bag to its last cell. The coins have to arrive nevertheless, as they
    // need no cell.
    constexpr int32_t kCoins = 80000004, kSword = 11012101;
    while (FreeCells(*world.link.role) > 0) GiveItem(world.link, kSword, 1, 1);
    SendPracticeMail(world.link, {.title = "pay", .items = {{kCoins, 100}}});
    world.Advance(0.5f);
    const std::size_t before = mails.size();
    // The new mail is on top but isn't chosen by itself, so its row has to be clicked first.
    world.Click("UISocial/List/Rows");
    world.Advance(0.5f);
    world.Click("UISocial/Receive");
    world.Advance(0.5f);
    EXPECT_EQ(mails.size(), before - 1);
}

TEST_F(MailWindow, EachIsReadFromItsStart) {
    std::string lines;
    // Long enough for the text to be scrolled.
    for (int32_t i = 0; i < 40; ++i) lines += "line\n";
    // The one sent last stands on top, so "first" is sent second and takes the first row.
    for (const char* title : {"second", "first"}) SendPracticeMail(world.link, {.title = title, .content = lines});
    world.Advance(0.5f);
    const auto choose = [&](const char* row) {
        world.Click(row);
        world.Advance(0.5f);
        return world.Find("UISocial/Information/Text")->Position().y;
    };
    const float start = choose("UISocial/List/Rows");
    world.Drag("UISocial/Information/Scroll", {0, 300});
    world.Advance(0.5f);
    // The first mail was scrolled away from its start; the second must still begin at the height
    // where the first one began.
    EXPECT_NEAR(choose("UISocial/List/Rows(Clone)"), start, 0.01f);
    EXPECT_EQ(world.Text("UISocial/MailTitle"), "second");
}

TEST_F(MailWindow, OpensThoughTheFirstAnswerWasLost) {
    SendPracticeMail(world.link, {.title = "news"});
    world.Advance(0.5f);
    world.Click("UISocial/List/Rows");
    // Cut right after the click, before time goes on, so the request to read gets no answer. The
    // page has to ask again within the 8 seconds for the title to show.
    world.LoseLink();
    world.Advance(8);
    EXPECT_EQ(world.Text("UISocial/MailTitle"), "news");
}

TEST_F(MailWindow, ASecondPressLeavesTheNextMail) {
    // Three mails, so that after the first deletion there is another one that a second press could
    // hit.
    for (int32_t i = 0; i < 3; ++i) SendPracticeMail(world.link, {.title = "news"});
    world.Advance(0.5f);
    const std::size_t before = mails.size();
    const auto choose = [&] {
        world.Click("UISocial/List/Rows");
        world.Advance(0.5f);
    };
    const auto press = [&] {
        world.Click("UISocial/Delete");
        world.Advance(0.5f);
        return mails.size();
    };
    choose();
    EXPECT_EQ(press(), before - 1);
    // The same number as before: the list has moved on by itself, and the press is refused.
    EXPECT_EQ(press(), before - 1);
    choose();
    // A choice by hand allows the button again, and one more mail goes.
    EXPECT_EQ(press(), before - 2);
}
}  // namespace

/*
 * Redeems the good code through the page and waits for the practice server's mail.
 */
#include <gtest/gtest.h>

#include "features/mail/mail_manager.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(GiftCodes, AreAnsweredByMail) {
    PracticeWorld world;
    UIManager::instance().OpenAlone("UIRewardActivity", "7");
    world.Advance(0.5f);
    const std::size_t before = MailManager::instance().data().size();
    world.Type("GiftCodePage/Input", "QINGLAN2026");
    world.Click("GiftCodePage/Redeem");
    world.Advance(1);
    // Compared with the count taken before, so mail that was already there doesn't matter.
    EXPECT_EQ(MailManager::instance().data().size(), before + 1);
}

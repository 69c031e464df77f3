/*
 * Tests the download gift from the waiting window to the claim, and the adverts through the
 * switch, the toggle and the turn of the day. Both work through the real windows and advance the
 * clock between a click and its check.
 */
#include <gtest/gtest.h>

#include "features/adverts/ads_panel.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/system_control.h"
#include "platform/device/preferences.h"
#include "support/practice_world.h"
#include "support/recorded_host.h"
#include "ui/ui_manager.h"

namespace {
TEST(DownloadReward, TheGiftIsTakenOnceAndItsButtonGoes) {
    PracticeWorld world;
    Host::SetServices(std::make_shared<RecordedHost>());
    UIManager::instance().OpenUI("UIDownload");
    world.Advance(0.5f);
    EXPECT_EQ(world.Text("UIDownload/ProcessLabel"), "57%");
    world.Click("UIDownload/Button");  // too early
    // The window asks for the progress every three seconds, so six are enough for new answers; the
    // click before must have left it open.
    world.Advance(6);
    EXPECT_FALSE(Helpers::HasDownload);
    EXPECT_EQ(world.Text("UIDownload/ProcessLabel"), "100%");
    world.Click("UIDownload/Button");
    world.Advance(0.5f);
    EXPECT_TRUE(Helpers::HasDownload);
    Raise(UIEventEnum::TopRightOpen);
    world.Advance(0.5f);
    EXPECT_TRUE(world.IsShown("TopRightButtons/Report"));
    EXPECT_FALSE(world.IsShown("TopRightButtons/Download"));
}

TEST(Adverts, AreSparedForTheRestOfTheDayAlone) {
    TestClient client;
    const auto isOffered = [&] {
        UIAds::Offer("http://127.0.0.1:1");
        client.Advance(0.3f);
        const bool isOpen = client.IsShown("UIAds");
        UIManager::instance().CloseAllUI();
        client.Advance(0.3f);
        return isOpen;
    };
    EXPECT_FALSE(isOffered());  // switched off
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::Ads), 1);
    EXPECT_TRUE(isOffered());
    // isOffered closes the window after looking, so it is opened once more for the clicks.
    UIAds::Offer("http://127.0.0.1:1");
    client.Advance(0.5f);
    client.Click("UIAds/Toggle");
    client.Click("UIAds/(Exit)Button");
    // What was not written away is lost here; the flag and the time must both outlive it.
    TestClient::ForgetUnwritten();
    EXPECT_FALSE(isOffered());
    const int64_t aYearAgo = Helpers::DTServerTime().AddDays(-365).ToUnixSeconds();
    // The flag is still set and only the time is moved back, which shows that the day decides and
    // not the flag alone.
    Preferences::Set("ads_opentime", ToText(aYearAgo * 1000));
    EXPECT_TRUE(isOffered());
    // Switches the adverts off again, as the test found them.
    SystemControlManager::Set(static_cast<int32_t>(SystemSwitch::Ads), 0);
}
}  // namespace

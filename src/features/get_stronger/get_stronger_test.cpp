/*
 * Opens the window on one type, presses a way's button and expects the talk window of the right
 * person within 40 steps of 0.5 each.
 */
#include <gtest/gtest.h>

#include "support/practice_world.h"
#include "ui/ui_manager.h"

TEST(GetStronger, LeadsToWhoeverSellsOrBuysWhatItSpeaksOf) {
    struct Way {
        const char *kind, *somebody;
    };
    for (const auto& [kind, somebody] : {Way{"1", "铁匠·老孟"}, {"8", "行商·陆九斤"}}) {
        PracticeWorld world;
        UIManager::instance().OpenUI("UIStrong")->SetCommand(kind);
        world.Advance(0.5f);
        world.Click("UIStrong/StrongList/Button");
        for (int i = 0; i < 40 && !world.IsShown("UINpcTalk"); ++i) world.Advance(0.5f);
        EXPECT_EQ(world.Text("UINpcTalk/Name"), somebody);
    }
}

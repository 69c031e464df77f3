/*
 * Sends a list of states through the test client and checks the defaults and what changed.
 */
#include "game/system_control.h"

#include <gtest/gtest.h>

#include "proto/main_screen.pb.h"
#include "support/test_client.h"

TEST(SystemControl, TakesWhatTheServerSaysAndSkipsWhatItDoesNotKnow) {
    TestClient client;
    EXPECT_FALSE(SystemControlManager::IsOpen(SystemSwitch::Ads));
    EXPECT_TRUE(SystemControlManager::IsOpen(SystemSwitch::ShouChong));
    ProtoNetWorkMessage::gs2c_icon_state message;
    // 999 has no entry and is skipped, yet 110 after it is still taken.
    for (const auto& [id, state] : {std::pair(101, 0), {999, 1}, {110, 2}}) {
        auto& entry = *message.add_icon_state_list();
        entry.set_id(id);
        entry.set_state(state);
    }
    client.Receive(message);
    EXPECT_FALSE(SystemControlManager::IsOpen(SystemSwitch::ShouChong));
    EXPECT_TRUE(SystemControlManager::IsOpen(SystemSwitch::Ads));
    // The states are static and outlive the client, so the defaults are put back for other tests.
    SystemControlManager::Set(101, 1);
    SystemControlManager::Set(110, 0);
}

/*
 * Checks the password of a quick registration through the form's own button. The sign sent must
 * differ from one made of the device's public name, stay the same on a second try, and change once
 * the device's stored files are gone.
 */
#include "features/login/login_mgr.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "game/local_save.h"
#include "net/network_helper.h"
#include "platform/device/files.h"
#include "platform/device/host.h"
#include "proto/login.pb.h"
#include "support/test_client.h"
#include "ui/ui_manager.h"

using namespace ProtoNetWorkMessage;

// The account is named after the device, for everyone to see.
TEST(QuickRegistration, HasAPasswordThatNobodyCanGuessFromTheName) {
    TestClient client;
    UIManager::instance().OpenUI("UILogin");
    ls2c_hide offer;
    offer.set_hide(1);
    client.Receive(offer);
    client.Advance(0.5f);
    const auto sign = [&] {
        client.Click("UILogin/Tourist");
        NetworkHelper::CloseHoldOn();
        const c2ls_register_test request = client.Sent<c2ls_register_test>().value();
        EXPECT_EQ(request.account(), Host::DeviceId());
        // The name cut to twelve characters, as long as QuickPassword's result, would be the
        // obvious guess.
        EXPECT_NE(request.sign(), LocallySaveFile::PasswordSign(request.account().substr(0, 12)));
        return request.sign();
    };
    const std::string first = sign();
    EXPECT_EQ(sign(), first);  // the server knows a returning device by it
    std::filesystem::remove_all(Files::PersistentFolder());
    EXPECT_NE(sign(), first);
}

#include "framework/core/define.h"

#include <gtest/gtest.h>

TEST(Define, SettingsFillTheAddresses) {
    Define::ReadSettings();
    EXPECT_EQ(Define::IPCheckWeb, Define::IP + "/banben/login_version/index.php");
    EXPECT_EQ(Define::ClientVersion, "090");
}

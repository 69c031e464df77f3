#include "ui/ui_helper.h"

#include <gtest/gtest.h>

#include "support/test_client.h"
#include "ui/ui_manager.h"

TEST(UIHelperTest, WritesAmountsTimesAndStatesAsPlayersReadThem) {
    const TestClient client;
    const std::pair<std::string, const char*> cases[] = {
        {UIHelper::MoneyTransform(9999, true), "9999"},
        {UIHelper::MoneyTransform(234567, true), "23.45万"},
        {UIHelper::MoneyTransform(234567, false), "234567"},
        {UIHelper::GetEnoughMoney(500, 300), "[ff0000]500/300[-]"},
        {UIHelper::GetEnoughMoney(300, 300), "[09E127]300/300[-]"},
        {UIHelper::GetCost(3, 5), "[ff0000]3/5[-]"},
        {UIHelper::GetCost(20000, 5), "[09E127]20000/5[-]"},
        {UIHelper::ChangeTime(90061, false), "1天1小时1分1秒"},
        {UIHelper::ChangeTime(59999, true), "0小时0分59秒"},
        {UIHelper::GetServerState(100, true), "[cccccc]维护[-]"},
        {UIHelper::GetServerState(10, true), "[00ff00]新服[-]"},
        {UIHelper::GetServerState(10, false), "[ff0000]火爆[-]"},
        {UIHelper::GetServerState(1, false), ""},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(UIHelperTest, TheUsualDialogsAskAndClose) {
    TestClient client;
    UIHelper::ShowNoCoin();
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("UICommonHint/Text"), "金币不足");
    EXPECT_EQ(client.Text("UICommonHint/CenterButton"), "确定");
    client.Click("UICommonHint/CenterButton");
    EXPECT_FALSE(client.IsShown("UICommonHint"));

    std::string answer;
    UIHelper::ShowHintOkCancal(
        "really?", [&] { answer = "no"; }, [&] { answer = "yes"; });
    client.Click("UICommonHint/RightButton");
    EXPECT_EQ(answer, "yes");
    UIHelper::ShowNoGold();
    client.Click("UICommonHint/LeftButton");
    EXPECT_FALSE(client.IsShown("UICommonHint"));
}

/*
 * Checks both forms of the second look on a small layout: one button changes its picture, the
 * other shows a frame. The first is also clicked, to see that it still hears touches.
 */
#include "ui/button_parts.h"

#include <gtest/gtest.h>

#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "support/test_client.h"
#include "support/test_layouts.h"
#include "ui/ui_manager.h"

namespace {
struct Buttons : UIWindowBase<> {};

// What looks off is touched like any other, and its look outlasts the touch.
TEST(ButtonPartsTest, TheSecondLookIsAFrameOrAnotherPicture) {
    TestClient client;
    // Has to be there before OpenUI, which opens the window by this name.
    const TestLayouts layouts{{"Buttons", R"(
        <Panel name="Buttons">
          <Button name="Join" text="join" w="300"><OffLook color="gold"/></Button>
          <Sprite name="Tab" sprite="tab" y="200" touch="true">
            <ScaleButton back="." absent="m_text" objSelect="Frame" clickSpriteName="btn_off"/>
            <Node name="Frame" active="false"/>
          </Sprite>
        </Panel>)"}};
    UIManager::instance().OpenUI<Buttons>();
    client.Advance(0.3f);
    const auto look = [&](const char* path) { return client.Find(path)->Get<ScaleButton>(); };
    const auto picture = [&](const char* path) { return client.Find(path)->Get<Sprite>(); };

    int clicks = 0;
    picture("Buttons/Join")->Object().Get<Button>()->onClick.Add([&] { ++clicks; });
    look("Buttons/Join")->ClickState();
    client.Click("Buttons/Join");
    EXPECT_EQ(clicks, 1);
    // Still the second picture after the click, because ShowBack gave it to the Button as its
    // normal sprite.
    EXPECT_EQ(picture("Buttons/Join")->SpriteName(), "btn_off");
    // The width from the layout, which the change of picture must not touch.
    EXPECT_EQ(picture("Buttons/Join")->Width(), 300);
    look("Buttons/Join")->NormalState();
    EXPECT_EQ(picture("Buttons/Join")->SpriteName(), "btn_plain");

    look("Buttons/Tab")->ClickState();
    EXPECT_TRUE(client.IsShown("Buttons/Tab/Frame"));
    // The frame wins: the picture stays, although a clickSpriteName is set too.
    EXPECT_EQ(picture("Buttons/Tab")->SpriteName(), "tab");
    look("Buttons/Tab")->NormalState();
    EXPECT_FALSE(client.IsShown("Buttons/Tab/Frame"));
    UIManager::instance().DelAllUI();
}
}  // namespace

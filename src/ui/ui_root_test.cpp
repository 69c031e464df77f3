/*
 * Drives whole windows through a TestClient, which clicks, drags and lets time pass, and checks
 * what the player would then see. The first three tests go to the UI root: which layer takes
 * touches while the guide looks, a drag that turns a figure, and the point at which a widget was
 * touched. The last one follows the loading window together with a hint that is opened during it.
 */
#include "ui/ui_root.h"

#include <gtest/gtest.h>

#include "platform/widgets/button.h"
#include "platform/widgets/widget.h"
#include "platform/world/camera.h"
#include "support/test_client.h"
#include "support/test_layouts.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_loading.h"
#include "ui/ui_manager.h"

namespace {
struct UIPlain : UIWindowBase<> {};
}  // namespace

TEST(UIRootTest, WhileTheGuideLooksOnItsLayerNothingElseTakesTouches) {
    TestClient client;
    const TestLayouts layouts{{"UIPlain", "<Window/>"}};
    UIRootInstrance* root = UIRootInstrance::instance();
    UIManager::instance().OpenUI<UIPlain>();
    client.Advance(0.5f);
    root->CheakGuideCamera(true);
    // The window is shown by now, so the click fails because the button isn't on the guide's
    // layer; the same click passes once it is.
    EXPECT_ANY_THROW(client.Click("UIPlain/(Exit)Button"));
    client.Find("UIPlain/(Exit)Button")->SetLayer(UIRootInstrance::kGuideLayer);
    client.Click("UIPlain/(Exit)Button");
    EXPECT_FALSE(client.IsShown("UIPlain"));
    root->CheakGuideCamera(false);
    // The closed window's button can still be found and has kept the guide's layer. It goes back
    // first, or the last click would look for it on the wrong layer.
    client.Find("UIPlain/(Exit)Button")->SetLayer(UIRootInstrance::kLayer);
    UIManager::instance().OpenUI<UIPlain>();
    client.Click("UIPlain/(Exit)Button");
    EXPECT_FALSE(client.IsShown("UIPlain"));
}

TEST(UIRootTest, ADragAcrossTheMarkerTurnsItsTarget) {
    TestClient client;
    SceneObject* figure = SceneObject::Create("figure");
    UIRootInstrance::instance()->UseMouse(100, 0, 0, figure);
    client.Drag("SpinMouse", {80, 0});
    EXPECT_NE(figure->LocalEuler().y, 0);
    UIRootInstrance::instance()->UnUseMouse();
    EXPECT_FALSE(client.IsShown("SpinMouse"));
}

TEST(UIRootTest, ATouchIsToldFromTheWidgetsUpperLeftCorner) {
    TestClient client;
    SceneObject* object = SceneObject::Create("stick", UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
    object->SetLayer(UIRootInstrance::kLayer);
    object->SetLocalPosition({300, 0, 0});
    auto* widget = object->Add<Widget>();
    // The odd width matters: half of 101 is 50.5 and the test expects 50, a whole number. The even
    // height gives 30 exactly.
    widget->SetSize(101, 60);
    object->Add<BoxCollider>();
    client.Click("stick");
    const Vector2 point = GetTouchPoint(*widget);
    EXPECT_NEAR(point.x, 50, 0.01f);
    EXPECT_NEAR(point.y, 30, 0.01f);
}

TEST(UILoadingTest, ShowsItsProgressAndEndsWithItsClosing) {
    TestClient client;
    UIManager& manager = UIManager::instance();
    // The second round shows that the loading window opens again after it was closed for good.
    for (int i = 0; i < 2; ++i) {
        const Ref<UILoading> loading = manager.OpenUI<UILoading>();
        loading->SetPer(0.3f);
        client.Advance(0.2f);
        EXPECT_FLOAT_EQ(client.Find("Loading/Bar")->Get<Slider>()->Value(), 0.3f);
        EXPECT_NE(client.Text("Loading/Tips1"), "");
        bool isAnswered = false;
        manager.OpenUI<UICommonHint>()->SetHint(HintType::Notice, "lost", "ok", [&] { isAnswered = true; });
        client.Advance(0.2f);
        client.Click("UICommonHint/CenterButton");
        EXPECT_TRUE(isAnswered);
        UICommonHint::Close();
        manager.CloseAllUI();
        // CloseAllUI has to spare the loading window; only the CloseUI that names it ends it, and
        // then the reference turns empty too.
        EXPECT_TRUE(loading);
        manager.CloseUI<UILoading>();
        EXPECT_FALSE(loading);
        EXPECT_FALSE(manager.GetUI<UILoading>());
    }
}

/*
 * Checks how panels open, close, step aside, stack and load, by driving the shared manager as game
 * code does. The fixture supplies layouts under class names and a client whose time the tests
 * advance, so what happens at once can be told from what waits for a layout or an animation. The
 * manager is a singleton that outlives a test, so the fixture deletes its panels afterwards. An
 * expectation placed before an Advance must stay there, or it no longer shows that the effect is
 * immediate.
 */
#include <gtest/gtest.h>

#include "framework/core/ui_events.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/touch.h"
#include "platform/world/camera.h"
#include "scene/click_check.h"
#include "support/test_client.h"
#include "support/test_layouts.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

namespace {
struct WindowA : UIWindowBase<> {};
struct WindowB : UIWindowBase<> {};
struct SmallPanel : UIPanelBase<> {};
// IsIgnoreClose keeps it up when OpenInstead sends windows and small panels aside.
struct Overlay : UIPanelBase<> {
    bool IsIgnoreClose() const override { return true; }
};
struct UISkill : UIWindowBase<> {};
// Has no entry in the fixture's layouts, so its loading can't succeed.
struct NoLayout : UIWindowBase<> {};
// Writes commands and page turns into one string, so a test sees their order as well as their
// arrival.
struct PagesControl : UIPanelControl {
    void SetCommand(const std::string& command) override { pages += command; }
    void Turn(const std::string& page, int32_t times) { pages += Format("{0}{1} ", page, times); }
    std::string pages;
};
struct Pages : UIWindowBase<PagesControl> {};
// Registered like a panel but derived from Component alone: a known name that still must not open.
struct NoPanel : Component {};
SCRIPT(WindowB, (), ())
SCRIPT(NoPanel, (), ())

struct UIManagerTest : testing::Test {
    TestClient client;
    TestLayouts layouts{
        {"WindowA", "<Panel name='WindowA'><Panel name='List' depth='5'/></Panel>"},
        {"WindowB", "<Panel name='WindowB' depth='10'><Panel name='List' depth='12'/></Panel>"},
        {"SmallPanel", "<Panel script='UIPanelControl' box='NormalBox' IsJoinPanel='true' boxV='300,200,0'/>"},
        {"Overlay", "<Panel name='Overlay' depth='6000'/>"},
        {"UISkill", "<Panel name='UISkill'/>"},
        {"Pages", "<Panel name='Pages'><Node name='Page' template='true'><Scroll/></Node></Panel>"}};
    UIManager& manager = UIManager::instance();

    // This body runs before the members are destroyed, so the client and the layouts still exist
    // while the panels go.
    ~UIManagerTest() override { manager.DelAllUI(); }
    // Reads two places that must agree, the top anchor and the click check. A mismatch fails the
    // test, yet the anchor's answer is still returned.
    bool IsMainScreenFree() const {
        const bool controls = UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Top)->IsActive();
        EXPECT_EQ(controls, ClickCheck::instance()->NeedCheck());
        return controls;
    }
    // False for a hidden panel and equally for one never opened or already deleted; where the
    // difference matters, ask GetUI.
    template <class T>
    bool IsUp() {
        const IUIPanel* panel = manager.GetUI<T>();
        return panel && panel->Object().IsActive();
    }
    std::vector<int32_t> Depths(IUIPanel* panel) const {
        std::vector<int32_t> depths;
        for (const DrawPanel* each : panel->Object().AllBelow<DrawPanel>()) depths.push_back(each->Depth());
        return depths;
    }
};
}  // namespace

TEST_F(UIManagerTest, APanelKeepsItsClassNameAndItsLayoutBelowIt) {
    const Ref<WindowA> panel = manager.OpenUI<WindowA>();
    EXPECT_FALSE(panel->IsLoaded());
    client.Advance(0.2f);
    EXPECT_TRUE(panel->IsLoaded());
    EXPECT_TRUE(UIRootInstrance::instance()->CheakPos("Anchor(Center)/WindowA/WindowA(Clone)/List"));
    manager.CloseUI<WindowA>();
    EXPECT_FALSE(IsUp<WindowA>());
    EXPECT_EQ(manager.OpenUI<WindowA>(), panel.Get());
    manager.DelUI<WindowA>();
    EXPECT_FALSE(manager.GetUI<WindowA>());
    // The Ref turns empty with the deletion, so a holder can notice that its panel is gone.
    EXPECT_FALSE(panel);
}

// Repeated openings must reuse the one collider; its size is the layout's boxV, not a default.
TEST_F(UIManagerTest, APanelMayAskForOneBoxAgainstTouches) {
    for (int i = 0; i < 3; ++i) {
        manager.OpenUI<SmallPanel>();
        client.Advance(0.2f);
    }
    const auto boxes = manager.GetUI<SmallPanel>()->Object().AllBelow<BoxCollider>();
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_EQ(boxes[0]->Size(), (Vector3{300, 200, 0}));
}

TEST_F(UIManagerTest, ByNameOnlyPanelsOpen) {
    IUIPanel* panel = manager.OpenUI("WindowB");
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel, manager.GetUI<WindowB>());
    // Three ways to fail: an empty name, an unknown class, and a registered class that is no
    // panel.
    for (const char* name : {"", "NoSuchClass", "NoPanel"}) EXPECT_FALSE(manager.OpenUI(name)) << name;
}

TEST_F(UIManagerTest, TheMainScreenIsFreeExactlyWhileNoShieldingPanelIsUp) {
    manager.OpenUI<SmallPanel>();
    EXPECT_TRUE(IsMainScreenFree());
    manager.OpenUI<WindowA>();
    manager.OpenUI<WindowB>();
    manager.CloseUI<WindowA>();
    EXPECT_FALSE(IsMainScreenFree());
    // No time passes before the next check: the main screen must be free as soon as the closing
    // starts, not when its animation ends.
    manager.CloseUI<WindowB>(PanelShowStyle::CenterScaleBigNomal);
    EXPECT_TRUE(IsMainScreenFree());  // though the small one is still there
    manager.OpenUI<WindowA>();
    manager.CloseAllUI();
    EXPECT_TRUE(IsMainScreenFree());
    manager.OpenUI<WindowA>();
    manager.DelAllUI();
    EXPECT_TRUE(IsMainScreenFree());
}

// The way is WindowA with SmallPanel, then UISkill, then WindowB. Closing a waiting panel takes it
// out of the way, and whatever waited for it then waits for the panel that had replaced it.
// Deleting the last one counts as closing it.
TEST_F(UIManagerTest, WhatStepsAsideComesBackWithoutWhatWasClosedMeanwhile) {
    const WindowA* first = manager.OpenUI<WindowA>();
    manager.OpenUI<SmallPanel>();
    manager.OpenUI<Overlay>();
    manager.OpenInstead<UISkill>();
    manager.OpenInstead<WindowB>();
    EXPECT_FALSE(IsUp<WindowA>() || IsUp<SmallPanel>() || IsUp<UISkill>());
    EXPECT_TRUE(IsUp<Overlay>());
    manager.CloseUI<SmallPanel>();
    manager.CloseUI<UISkill>();
    EXPECT_FALSE(IsUp<WindowA>());  // now it waits for the last one
    manager.DelUI<WindowB>();
    EXPECT_TRUE(IsUp<WindowA>() && first->IsShow());
    EXPECT_FALSE(IsUp<SmallPanel>() || IsUp<UISkill>());
    EXPECT_FALSE(IsMainScreenFree());
}

// UISkill opens a second time while it is itself waiting for WindowB. Its old place must be
// dropped, or the two would wait for each other; the way back is then WindowB, WindowA, main
// screen.
TEST_F(UIManagerTest, AWayInACircleEnds) {
    manager.OpenUI<WindowA>();
    manager.OpenInstead<UISkill>();
    manager.OpenInstead<WindowB>();
    manager.OpenInstead<UISkill>();
    manager.CloseUI<UISkill>();
    EXPECT_TRUE(IsUp<WindowB>());
    manager.CloseUI<WindowB>();
    EXPECT_TRUE(IsUp<WindowA>());
    manager.CloseUI<WindowA>();
    EXPECT_TRUE(IsMainScreenFree());
}

TEST_F(UIManagerTest, TheWayBackBelongsToOneOpening) {
    const WindowA* first = manager.OpenUI<WindowA>();
    manager.OpenInstead<WindowB>();
    manager.CloseAllUI();
    EXPECT_FALSE(first->IsShow());
    manager.OpenUI<WindowB>();
    // This closing would bring WindowA back if CloseAllUI had left the old entry behind.
    manager.CloseUI<WindowB>();
    EXPECT_FALSE(IsUp<WindowA>());
}

TEST_F(UIManagerTest, APanelWithoutLayoutEnds) {
    manager.OpenUI<NoLayout>();
    // The shield is up before the layout is known, so a failed load has to take it down again.
    EXPECT_FALSE(IsMainScreenFree());
    client.Advance(0.2f);
    EXPECT_TRUE(IsMainScreenFree());
    EXPECT_FALSE(manager.GetUI<NoLayout>());
}

// What is said to a panel before its layout arrives is kept and delivered in order, unless the
// panel closes first. After the deletion, 2 and Turn(a, 5) wait together and 3 goes straight
// through: 2, then a5 with its space, then 3.
TEST_F(UIManagerTest, ACommandWaitsForTheLayoutAndEndsWithTheClosing) {
    Pages* panel = manager.OpenUI<Pages>();
    panel->SetCommand("1");
    panel->Tell(&PagesControl::Turn, "forgotten", 1);
    manager.CloseUI<Pages>();
    manager.OpenUI<Pages>();
    client.Advance(0.2f);
    EXPECT_EQ(panel->MeshController()->pages, "");
    manager.DelUI<Pages>();
    // The pointer must be fetched anew, since DelUI destroyed the panel it named.
    panel = manager.OpenUI<Pages>();
    panel->SetCommand("2");
    panel->Tell(&PagesControl::Turn, "a", 5);
    // Tell and SetCommand can wait for the layout; reaching through MeshController can't and
    // throws.
    EXPECT_THROW(panel->MeshController()->Close(), AbsentError);
    client.Advance(0.2f);
    panel->SetCommand("3");
    EXPECT_EQ(panel->MeshController()->pages, "2a5 3");
}

TEST_F(UIManagerTest, AnOpeningEndsTheAnimationOfTheLastClosing) {
    manager.OpenUI<WindowA>(PanelShowStyle::CenterScaleBigNomal);
    client.Advance(0.5f);
    manager.CloseUI<WindowA>(PanelShowStyle::CenterScaleBigNomal);
    client.Advance(0.1f);
    // The panel stays active while its closing animation runs. The half second after reopening
    // would let a leftover end of that closing hide it, or leave it shrunken.
    EXPECT_TRUE(IsUp<WindowA>());
    manager.OpenUI<WindowA>();
    client.Advance(0.5f);
    EXPECT_TRUE(IsUp<WindowA>());
    EXPECT_EQ(manager.GetUI<WindowA>()->Object().LocalScale(), (Vector3{1, 1, 1}));
    for (const auto style : {PanelShowStyle::CenterScaleBigNomal, PanelShowStyle::LeftToSlide}) {
        manager.CloseUI<WindowA>(style);
        client.Advance(0.7f);
        EXPECT_FALSE(IsUp<WindowA>());
        manager.OpenUI<WindowA>(style);
        client.Advance(0.7f);
        EXPECT_TRUE(IsUp<WindowA>());
        EXPECT_EQ(manager.GetUI<WindowA>()->Object().LocalPosition(), Vector3{});
    }
    manager.CloseUI<WindowA>(PanelShowStyle::LeftToSlide);
    client.Advance(0.2f);
    manager.OpenUI<WindowA>();
    // Checked without advancing: a plain opening puts a half-slid panel back at once.
    EXPECT_EQ(manager.GetUI<WindowA>()->Object().LocalPosition(), Vector3{});
}

// SmallPanel opens twice but must count once, or the camera would go on running after both panels
// are gone. Closing and deleting both release it.
TEST_F(UIManagerTest, TheSecondCameraRunsWhileAHighPanelIsOpen) {
    const auto runs = [] { return UIRootInstrance::instance()->UICamera2->Object().IsActive(); };
    manager.OpenUI<SmallPanel>(PanelShowStyle::Nomal, EUICameraType::High);
    manager.OpenUI<SmallPanel>(PanelShowStyle::Nomal, EUICameraType::High);
    manager.OpenUI<Overlay>(PanelShowStyle::Nomal, EUICameraType::High);
    manager.CloseUI<SmallPanel>();
    EXPECT_TRUE(runs());
    manager.DelUI<Overlay>();
    EXPECT_FALSE(runs());
    // The camera is chosen anew at each opening; the earlier High must not stick.
    EXPECT_EQ(manager.OpenUI<SmallPanel>()->Object().Layer(), 5);
}

// Layout depths matter by their distances. WindowA's 0 and 5 become 1 and 6; WindowB's 10 and 12
// keep their gap of 2 and follow directly as 7 and 9. A smaller z is nearer to the viewer, so it
// has to fall as depth rises.
TEST_F(UIManagerTest, EachWindowLiesAboveThoseBeforeIt) {
    IUIPanel* a = manager.OpenUI<WindowA>();
    client.Advance(0.2f);
    IUIPanel* b = manager.OpenUI<WindowB>();
    client.Advance(0.2f);
    const auto z = [](IUIPanel* panel) { return panel->Object().Child(0)->LocalPosition().z; };
    EXPECT_EQ(Depths(a), (std::vector<int32_t>{1, 6}));
    EXPECT_EQ(Depths(b), (std::vector<int32_t>{7, 9}));
    EXPECT_LT(z(b), z(a));

    // The lower one leaves and comes back on top.
    manager.CloseUI(*a);
    // Leaving the stack gives back the depths of the layout, so the next joining starts from clean
    // values.
    EXPECT_EQ(Depths(a), (std::vector<int32_t>{0, 5}));
    manager.OpenUI<WindowA>();
    EXPECT_GE(Depths(a)[0], Depths(b)[1]);
    EXPECT_LT(z(a), z(b));

    // Also when one with a single panel came in between.
    IUIPanel* single = manager.OpenUI<UISkill>();
    client.Advance(0.2f);
    manager.CloseUI(*a);
    manager.OpenUI<WindowA>();
    EXPECT_GE(Depths(a)[0], Depths(single)[0]);
    manager.CloseUI(*single);

    // So does what a window makes only now.
    IUIPanel* pages = manager.OpenUI<Pages>();
    client.Advance(0.2f);
    pages->Object().Child(0)->Find("Page")->SetActive(true);
    EXPECT_GT(Depths(pages)[1], Depths(pages)[0]);
    manager.CloseUI(*pages);

    // Depths must not grow with the number of joinings. The last i is 999, odd, so WindowB ends on
    // top. The limits keep the windows behind the overlay, whose z is below -5700.
    for (int i = 0; i < 1000; ++i) manager.JoinPanel(*(i % 2 == 0 ? a : b)->Object().Child(0));
    EXPECT_LT(Depths(b)[1], 5100);
    EXPECT_GT(Depths(b)[0], Depths(a)[0]);
    EXPECT_GT(z(b), -5300);

    IUIPanel* overlay = manager.OpenUI<Overlay>();
    client.Advance(0.2f);
    EXPECT_LT(z(overlay), -5700);  // in front of the figures, too
}

/*
 * Runs the widget shortcuts on scene objects inside a TestClient, covering clicks bound by path,
 * missing parts, copies, fades and the conversion of positions. Every test makes its client before
 * any scene object. Panel gathers clicks in a string and HeardLog gathers log lines, so silence
 * can be checked as well as effects.
 */
#include "framework/helpers/ui_common_method.h"

#include <gmock/gmock.h>

#include "platform/world/camera.h"
#include "support/heard_log.h"
#include "support/test_client.h"

using testing::ElementsAre;

namespace {
class Panel : public Component {
public:
    // Records the sender's path, which shows both that this handler ran and which object it was
    // given.
    void Clicked(SceneObject* sender) { clicked += sender->Path() + ";"; }
    void Other(SceneObject*) { clicked += "other;"; }
    std::string clicked;
};
}  // namespace

TEST(UICommonMethod, ReachesWidgetsAndSkipsWhatIsMissing) {
    TestClient client;
    auto* panel = SceneObject::Create("panel")->Add<Panel>();
    SceneObject* item = SceneObject::Create("Item3", &panel->Object());
    SceneObject* button = SceneObject::Create("Btn", item);
    auto* label = button->Add<Label>();

    UICommonMethod::SetUiEventListenerClick(panel, "Item{0}/Btn", Callback(panel, &Panel::Other), 3);
    UICommonMethod::SetUiEventListenerClick(panel, "Item{0}/Btn", Callback(panel, &Panel::Clicked), 3);
    // There is no Item4, so this binding has to vanish. The second one has replaced the first on
    // Item3, and a single click must therefore leave exactly one entry.
    UICommonMethod::SetUiEventListenerClick(panel, "Item{0}/Btn", Callback(panel, &Panel::Other), 4);
    button->Get<Listener>()->OnClick();
    EXPECT_EQ(panel->clicked, "panel/Item3/Btn;");
    UICommonMethod::ClearUIEventListener(button);
    // Clearing takes the whole listener off the object, not just its callback.
    EXPECT_FALSE(button->Get<Listener>());

    EXPECT_EQ(UICommonMethod::FindComponent<Label>(panel, "Item3/Btn"), label);
    EXPECT_FALSE(UICommonMethod::FindComponent<Label>(panel, "Item4/Btn"));
    const HeardLog log;
    UICommonMethod::SetLabel(button, "剑");
    EXPECT_EQ(label->Text(), "剑");
    // The object is there and only the Label is missing, which stays silent despite the warning
    // flag.
    UICommonMethod::SetLabel(item, "no label here", true);
    UICommonMethod::SetLabel(nullptr, "nobody");
    UICommonMethod::SetSprite(item, "no sprite here");
    // An empty Ref turns into an empty Node, which Hide skips.
    UICommonMethod::Hide(Ref<Label>());
    EXPECT_TRUE(HeardLog::Lines().empty());
    UICommonMethod::SetLabel(nullptr, "nobody", true);
    UICommonMethod::SetLabel(nullptr, Color{}, "nobody");
    // One line comes from the warning flag, the other from the overload with a colour, which warns
    // unasked.
    EXPECT_EQ(HeardLog::Lines().size(), 2u);

    // A place other than the origin, so that a copy left at a default position would be noticed.
    item->SetLocalPosition({5, 6, 0});
    SceneObject* copy = UICommonMethod::CreateNewObj(item);
    EXPECT_EQ(copy->Parent(), &panel->Object());
    EXPECT_EQ(copy->LocalPosition(), item->LocalPosition());
}

TEST(UICommonMethod, FadesVisibleWidgetsOnly) {
    TestClient client;
    SceneObject* panel = SceneObject::Create("panel");
    Label* labels[2];
    // The reference to the pointer lets the loop fill the array itself.
    for (Label*& label : labels) label = SceneObject::Create("label", panel)->Add<Label>();
    labels[0]->Object().SetActive(false);
    // The first label is inactive, so the returned tween must sit on the second.
    EXPECT_EQ(&UICommonMethod::TweenAlphaBegin(panel, 0.5f, 0)->Object(), &labels[1]->Object());
    // Longer than the fade of half a second, so the end value is reached.
    client.Advance(1);
    EXPECT_EQ(labels[0]->Alpha(), 1);
    EXPECT_EQ(labels[1]->Alpha(), 0);
    panel->SetActive(false);
    // With the parent inactive no label is visible, and there is no tween to return.
    EXPECT_FALSE(UICommonMethod::TweenAlphaBegin(panel, 0.5f, 1));
}

TEST(UICommonMethod, TurnsPixelsIntoInterfacePlaces) {
    TestClient client;
    // Before UiRoot::Make there is no camera, which gives the zero vector.
    EXPECT_EQ(UICommonMethod::GetWorldPos({100, 50}), Vector3{});
    UiRoot::Make();
    const Vector3 place = UICommonMethod::GetWorldPos({100, 50});
    EXPECT_NE(place, Vector3{});
    // Going there and back checks both conversions without fixing the interface's scale; the
    // tolerance takes up float rounding.
    const Vector3 pixels = UICommonMethod::GetScreenPos(place);
    EXPECT_NEAR(pixels.x, 100, 0.1f);
    EXPECT_NEAR(pixels.y, 50, 0.1f);
}

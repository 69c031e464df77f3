/*
 * Drives the widgets as a player would and checks what they report and where they end up. The
 * fixture builds the interface under a TestClient, hangs new objects at the middle anchor and
 * turns units into pixels; tests then touch, type and let time pass with client.Advance. Recorder
 * gathers what handlers say in the order in which they ran. Waits between taps matter, since taps
 * close together may count as one.
 */
#include <gmock/gmock.h>

#include "platform/assets/sheet.h"
#include "platform/device/input.h"
#include "platform/objects/clock.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/widgets.h"
#include "platform/world/bodies.h"
#include "platform/world/camera.h"
#include "support/test_client.h"

using testing::ElementsAre;

namespace {
// A component, so that Callback can bind its methods like those of a window. Each call adds one
// entry, and comparing the whole list checks the order and that nothing came twice.
class Recorder : public Component {
public:
    std::vector<std::string> heard;
    void Plain() { heard.emplace_back("plain"); }
    void Again() { heard.emplace_back("again"); }
    void OnToggle(Toggle* toggle) { heard.push_back(toggle->Object().Name() + (toggle->Value() ? " on" : " off")); }
    void OnObject(SceneObject* object) { heard.push_back("object " + object->Name()); }
    void OnPress(SceneObject*, bool pressed) { heard.emplace_back(pressed ? "down" : "up"); }
};

class WidgetsTest : public testing::Test {
protected:
    // Members are built in the order of their declaration: client stands first, so the interface
    // is made when it already exists, and record comes after center because Add hangs it there.
    // Moving a declaration would break this.
    WidgetsTest()
        : center(UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)")), record(Add<Recorder>("Recorder")) {}

    template <class T>
    T* Add(const char* name, SceneObject* parent = nullptr, Vector2 place = {}) {
        // The place is set before the component is added, so one that reads it in Created begins
        // with the right value.
        SceneObject* object = SceneObject::Create(name, parent ? parent : center);
        object->SetLocalPosition({place.x, place.y, 0});
        return object->Add<T>();
    }
    template <class T>
    T* AddTouched(const char* name, Vector2 place = {}) {
        // A widget is 100 × 100 units unless told otherwise, so a touched area reaches 50 units to
        // each side of its place. Taps below count on that.
        Widget* area = Add<Widget>(name, nullptr, place);
        area->Object().Add<BoxCollider>();
        return area->Object().Add<T>();
    }
    // Pixels of a point of the interface; the screen is 1280 × 720.
    static Vector2 Pixels(float x, float y) { return {640 + x * 2 / 3, 360 + y * 2 / 3}; }
    static void Tap(float x, float y) {
        Pointer::Touch(0, Pixels(x, y), true);
        Pointer::Touch(0, Pixels(x, y), false);
    }
    void TapAfter(float seconds, float x, float y) {
        client.Advance(seconds);
        Tap(x, y);
    }

    TestClient client;
    SceneObject* center;
    Recorder* record;
};

// ---- Labels

TEST_F(WidgetsTest, BracketsThatAreNoTagAreText) {
    // Tags vanish, other brackets stay. The outer pair of the first case holds a link and a
    // colour, a name such as Main is no tag, five digits are no colour, and a closing tag or
    // bracket without its partner stays as text.
    const struct {
        const char *text, *plain;
    } cases[] = {
        {"[[url=2,7][FFFFFF]Sword[-][/url]]", "[Sword]"},
        {"[FFE3B4][Main][-]", "[Main]"},
        {"[u]a[ff000080]b[/u]c[-][-]d", "abcd"},
        {"[#better]a[-] [#none]", "a [#none]"},
        {"[12345]x[/b] [", "[12345]x[/b] ["},
    };
    for (const auto& each : cases) EXPECT_EQ(StripMarkup(each.text), each.plain);
    EXPECT_EQ(StripMarkup(Literal("[ABCDEF]x")), "[ABCDEF]x");  // a player may bear that name

    // Colours nest: each [-] goes back to the one around it, so d has colour 0 of b again, and -1
    // stands for none.
    const MarkedText marked = ReadMarkup("a[ff0000]b[00ff00]c[-]d[-]e");
    std::vector<int> colors;
    for (const auto& mark : marked.characters) colors.push_back(mark.color);
    EXPECT_THAT(colors, ElementsAre(-1, 0, 1, 0, -1));
}

TEST_F(WidgetsTest, LabelSizeFollowsTheTextAtOnce) {
    auto* label = Add<Label>("Label");
    // Three characters make 84 units, 28 each. A wrap width of 60 then holds two of them, 56
    // units, and the third needs a second line.
    label->SetText("一二三");
    EXPECT_EQ(label->Width(), 84);
    const int32_t line = label->Height();
    label->SetWrapWidth(60);
    EXPECT_EQ(label->Width(), 60);
    EXPECT_EQ(label->Height(), 2 * line);
    label->SetText("一二。");  // no line begins with a full stop
    EXPECT_EQ(label->Height(), 2 * line);
    label->SetText("a\nb\nc");
    EXPECT_EQ(label->Height(), 3 * line);

    label->SetWrapWidth(0);
    label->SetText("一[url=3,5]二[/url]");
    // The text is 56 wide around its middle, so the first character spans -28 to 0 and the second
    // 0 to 28. The two points are their centres, and the link covers the second alone.
    EXPECT_EQ(label->LinkAt(label->Object().World().Point({14, 0, 0})), "3,5");
    EXPECT_EQ(label->LinkAt(label->Object().World().Point({-14, 0, 0})), "");
}

// ---- Touches

TEST_F(WidgetsTest, AClickRunsToggleButtonListenerGuestsInThisOrder) {
    auto* toggle = AddTouched<Toggle>("Tab");
    SceneObject& object = toggle->Object();
    auto* button = object.Add<Button>();
    // Handlers are set in another order than the expected one, so the list below can't come from
    // the order of registration.
    Listener::Of(&object)->onClick = Callback(record, &Recorder::OnObject);
    Listener::Of(&object)->onPress = Callback(record, &Recorder::OnPress);
    ClickGuests::Add(&object, [this](SceneObject*) { record->heard.emplace_back("guest"); });
    toggle->onChange.Add(Callback(record, &Recorder::OnToggle));
    button->onClick.Add(Callback(record, &Recorder::Plain));
    button->onClick.Add(Callback(record, &Recorder::Plain));  // only once
    Tap(0, 0);
    EXPECT_THAT(record->heard, ElementsAre("down", "up", "Tab on", "plain", "object Tab", "guest"));

    record->heard.clear();
    Listener::Of(&object)->onClick = nullptr;
    button->onClick.Set(Callback(record, &Recorder::Again));
    TapAfter(1, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre("down", "up", "Tab off", "again", "guest"));

    record->heard.clear();
    button->SetEnabled(false);
    Tap(0, 0);
    EXPECT_TRUE(record->heard.empty());
    EXPECT_EQ(Pointer::Under(), &object);  // it still covers what is behind
}

TEST_F(WidgetsTest, AButtonReturnsToItsNormalLook) {
    auto* button = AddTouched<Button>("Button");
    auto* picture = Add<Sprite>("Picture", &button->Object());
    button->m_picture = picture;
    button->m_label = Add<Label>("Label", &button->Object());
    button->m_disabledSprite = "btn_off";
    button->SetNormalSprite("btn_main");
    button->SetEnabled(false);
    EXPECT_EQ(picture->SpriteName(), "btn_off");
    // A normal sprite given while the button is off is kept for later and doesn't show yet. The
    // clone, taken in that state, must know it as well.
    button->SetNormalSprite("btn_plain");
    EXPECT_EQ(picture->SpriteName(), "btn_off");
    auto* copy = button->Object().Clone(center)->Get<Button>();
    copy->SetEnabled(true);
    EXPECT_EQ(copy->m_picture->SpriteName(), "btn_plain");
    EXPECT_EQ(copy->m_label->GetColor(), Color());
    Pointer::Touch(0, Pixels(0, 0), true);
    client.Advance(0.1f);
    EXPECT_NEAR(copy->Object().LocalScale().x, 0.95f, 1e-4f);
    copy->Object().SetLocalScale({2, 2, 2});  // whoever scales it meanwhile has the last word
    Pointer::Touch(0, Pixels(0, 0), false);
    client.Advance(0.1f);
    EXPECT_EQ(copy->Object().LocalScale().x, 2);
}

TEST_F(WidgetsTest, AClickIsLostWhenTheFingerLeavesOrTheObjectHides) {
    auto* button = AddTouched<Button>("Button");
    button->onClick.Add(Callback(record, &Recorder::Plain));
    Pointer::Touch(0, Pixels(0, 0), true);
    // 200 units to the right is well outside the button, which ends at 50. The second press stays
    // on it, but the object is hidden before the release.
    Pointer::Touch(0, Pixels(200, 0), true);
    Pointer::Touch(0, Pixels(200, 0), false);
    Pointer::Touch(0, Pixels(0, 0), true);
    button->Object().SetActive(false);
    Pointer::Touch(0, Pixels(0, 0), false);
    EXPECT_TRUE(record->heard.empty());
}

TEST_F(WidgetsTest, TheTopmostColliderIsMetAndHandlersMayDestroyTheWindow) {
    auto* lower = AddTouched<Button>("Lower");
    auto* upper = AddTouched<Button>("Upper");
    lower->onClick.Add(Callback(record, &Recorder::Plain));
    // The first handler destroys its own button in the middle of the click; the second must still
    // be run, although the button is gone.
    upper->onClick.Add([upper] { upper->Object().DestroyNow(); });
    upper->onClick.Add(Callback(record, &Recorder::Again));
    Tap(0, 0);
    EXPECT_THAT(record->heard, ElementsAre("again"));
    TapAfter(1, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre("again", "plain"));
    lower->Object().Get<Widget>()->SetDepth(-1);
    AddTouched<Button>("Deeper")->Object().Get<Widget>()->SetDepth(-2);
    Tap(0, 0);
    EXPECT_EQ(Pointer::Under(), &lower->Object());
}

TEST_F(WidgetsTest, ADoubleTapDoesWhatOneTapDoes) {
    auto* lower = AddTouched<Button>("Lower");
    auto* upper = AddTouched<Button>("Upper");
    lower->onClick.Add(Callback(record, &Recorder::Plain));
    // The first tap uncovers the lower button. The second one follows 0.25 seconds later and may
    // still be meant for the upper, so it must not reach the lower.
    upper->onClick.Add([upper] { upper->Object().SetActive(false); });
    Tap(0, 0);
    TapAfter(0.25f, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre());
    TapAfter(0.25f, 0, 0);
    TapAfter(0.25f, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre("plain"));
    // With m_repeats close taps count one by one: these two, 0.25 and 0.1 seconds after the last,
    // bring the count from 1 to 3.
    lower->m_repeats = true;
    TapAfter(0.25f, 0, 0);
    TapAfter(0.1f, 0, 0);
    EXPECT_EQ(record->heard.size(), 3u);
}

TEST_F(WidgetsTest, ATapIsLostOnWhatHasJustTakenAnothersPlace) {
    auto* row = AddTouched<Button>("Row");
    row->onClick.Add(Callback(record, &Recorder::Plain));
    Meaning::Set(row->Object(), 1);
    client.Advance(1);
    // The row now means something else, and a tap 0.2 seconds later may still be aimed at the old
    // one, so it is lost. At 0.7 seconds the new meaning is taken as seen.
    Meaning::Set(row->Object(), 2);
    TapAfter(0.2f, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre());
    TapAfter(0.5f, 0, 0);
    EXPECT_THAT(record->heard, ElementsAre("plain"));
    client.Advance(0.25f);
    // This change follows 0.25 seconds after a tap that counted, so it is taken as that tap's
    // result and the next tap isn't held back.
    Meaning::Set(row->Object(), 3);  // the next step, as the tap has brought it
    TapAfter(0.25f, 0, 0);
    EXPECT_EQ(record->heard.size(), 2u);
}

// ---- Values

TEST_F(WidgetsTest, OneToggleOfAGroupIsOnAndBothTellTheirChange) {
    auto* first = AddTouched<Toggle>("First");
    auto* second = AddTouched<Toggle>("Second", {200, 0});
    for (Toggle* toggle : {first, second}) {
        toggle->SetGroup(7);
        toggle->onChange.Add(Callback(record, &Recorder::OnToggle));
    }
    // They stand in one window.
    SceneObject* window = SceneObject::Create("Window", center);
    first->Object().SetParent(window);
    second->Object().SetParent(window);
    // Set quietly, so the record begins with the tap. The one that goes off speaks before the one
    // that comes on.
    first->SetQuietly(true);
    Tap(200, 0);
    EXPECT_THAT(record->heard, ElementsAre("First off", "Second on"));
    Tap(200, 0);  // one must stay on
    EXPECT_EQ(Toggle::Active(7), second);
}

TEST_F(WidgetsTest, ChangesAreToldOnceWithTheLabelUpToDate) {
    auto* label = Add<Label>("Label");
    auto* field = Add<InputField>("Field");
    field->m_label = label;
    // The limit cuts 12345 to 1234 before anyone is told, and the label is written before the
    // handler reads it.
    field->m_limit = 4;
    std::vector<std::string> told;
    field->onChange.Add([&] {
        told.push_back(label->Text());
        field->SetValue("own");  // counts, but is not told again
    });
    field->SetValue("12345");
    EXPECT_THAT(told, ElementsAre("1234"));
    EXPECT_EQ(field->Value(), "own");
    field->SetValue("own");
    field->SetQuietly("x");
    EXPECT_EQ(told.size(), 1u);
    EXPECT_EQ(label->Text(), "x");
}

TEST_F(WidgetsTest, TextIsTypedAndErasedAtTheCaret) {
    InputField* field = AddTouched<InputField>("Field");
    field->m_label = Add<Label>("Label");
    // The limit counts characters, not bytes: the five in 青岚ab客 fill it, although three of them
    // take three bytes each.
    field->m_limit = 5;
    Tap(0, 0);
    const auto press = [](std::initializer_list<Key> keys) {
        for (const Key key : keys) Input::Press(key, true), Input::Press(key, false);
    };
    Input::Type("青岚客");
    // From the end at 3 the caret goes to 1 and back to 2, so the next text lands before the last
    // character.
    press({Key::Left, Key::Left, Key::Right});
    Input::Type(
        "a\xE9\x9D\n"
        "b\xFF");  // pasted: broken characters and line ends are left out
    EXPECT_EQ(field->Value(), "青岚ab客");
    Input::Type("c");  // no room
    press({Key::Backspace, Key::Delete, Key::Delete});
    EXPECT_EQ(field->Value(), "青岚a");
    press({Key::Home, Key::Backspace, Key::Delete});
    Input::Type("x");
    press({Key::End});
    Input::Type("y");
    EXPECT_EQ(field->Value(), "x岚ay");
    press({Key::Left, Key::Left});
    field->SetValue("new");  // by code: on from its end
    Input::Type("!");
    EXPECT_EQ(field->Value(), "new!");
}

TEST_F(WidgetsTest, ALongLineShowsItsPartAroundTheCaret) {
    InputField* field = AddTouched<InputField>("Field");
    auto* label = Add<Label>("Label");
    field->m_label = label;
    // Four of the seven characters fit. End shows the last four; five steps left put the caret at
    // 2, and the shown part moves back just far enough, from 3 to 2.
    field->m_room = 4 * label->FontSize();
    field->SetValue("一二三四五六七");
    EXPECT_EQ(label->Text(), "一二三四");
    Tap(0, 0);
    Input::Press(Key::End, true);
    EXPECT_EQ(label->Text(), "四五六七");
    for (int i = 0; i < 5; ++i) Input::Press(Key::Left, true);
    EXPECT_EQ(label->Text(), "三四五六");
}

TEST_F(WidgetsTest, InWrappedTextTheCaretStandsOnItsLine) {
    InputField* field = AddTouched<InputField>("Field");
    auto* label = Add<Label>("Label");
    field->m_label = label;
    field->m_caret = SceneObject::Create("Caret", &field->Object());
    // Six characters at three a line make two lines. Home goes to the start of the first and End
    // to the end of the second, so they differ by a line in height and three characters in width.
    label->SetWrapWidth(3 * label->FontSize());
    field->SetValue("一二三四五六");
    Tap(0, 0);
    const auto caret = [&](Key key) {
        Input::Press(key, true);
        return field->m_caret->LocalPosition();
    };
    const Vector3 begin = caret(Key::Home), end = caret(Key::End);
    EXPECT_LT(end.y, begin.y - 20);  // a line below
    EXPECT_NEAR(end.x - begin.x, 3 * label->FontSize(), 1);
}

TEST_F(WidgetsTest, TheFirstKeyReplacesAProposalAndNoneReachesACoveredField) {
    InputField* field = AddTouched<InputField>("Field");
    field->m_label = Add<Label>("Label");
    field->Propose("听雨眠");
    Tap(0, 0);
    Input::Type("燕");
    Input::Type("归");
    EXPECT_EQ(field->Value(), "燕归");
    SceneObject* veil = SceneObject::Create("Veil", center);
    veil->Add<BoxCollider>()->SetBox({}, {500, 500, 0});
    veil->Add<Widget>()->SetDepth(50);
    Input::Type("x");
    Input::Press(Key::Backspace, true);
    EXPECT_EQ(field->Value(), "燕归");
    veil->Destroy();
    client.Advance(0.1f);
    Input::Type("x");
    EXPECT_EQ(field->Value(), "燕归x");
}

TEST_F(WidgetsTest, AButtonThatIsSwitchedOffWhileHeldHearsOfItsRelease) {
    Button* button = AddTouched<Button>("Button");
    std::vector<bool> heard;
    // The press was heard, so the release must be too, or the listener would think the button
    // still held. A press that begins after the switch isn't heard at all.
    Listener::Of(&button->Object())->onPress = {button, [&](SceneObject*, bool pressed) { heard.push_back(pressed); }};
    const Vector2 middle{Screen::Width() / 2.0f, Screen::Height() / 2.0f};
    Input::Put(0, middle, true);
    button->SetEnabled(false);
    Input::Put(0, middle, false);
    EXPECT_THAT(heard, ElementsAre(true, false));
    Input::Put(0, middle, true);
    Input::Put(0, middle, false);
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(WidgetsTest, TheTabKeyGoesToThePanelsNextField) {
    AddTouched<InputField>("Account");
    // Has no collider for a tap to meet, so the Tab key brings the selection here. The second
    // round shows that the last field leads back to the first.
    auto* password = SceneObject::Create("Password", center)->Add<InputField>();
    Tap(0, 0);
    InputField* account = InputField::Selected();
    ASSERT_TRUE(account);
    for (const InputField* next : {password, account}) {
        Input::Press(Key::Tab, true);
        Input::Press(Key::Tab, false);
        EXPECT_EQ(InputField::Selected(), next);
    }
}

TEST_F(WidgetsTest, ACountStaysWhenItsFieldIsCleared) {
    auto* picker = SceneObject::Create("Picker", center)->Add<CountPicker>();
    auto* field = AddTouched<InputField>("Field");
    picker->m_input = field;
    picker->Created();
    picker->SetBounds(1, 50);
    Tap(0, 0);
    field->SetValue("");
    field->Type("7");
    EXPECT_EQ(picker->Value(), 7);
    // 70 lies above the upper bound, so the count becomes 50 and the field is rewritten to match.
    field->Type("0");
    EXPECT_EQ(picker->Value(), 50);
    EXPECT_EQ(field->Value(), "50");
    field->SetValue("");
    Tap(500, 500);
    EXPECT_EQ(picker->Value(), 50);
    EXPECT_EQ(field->Value(), "50");
}

TEST_F(WidgetsTest, ADropDownClosesOnUseAndElsewhere) {
    auto* drop = AddTouched<DropDown>("Drop");
    drop->SetEntries({"a", "b", "c"});
    drop->onChange.Add([&] { record->heard.push_back(drop->Value()); });
    Tap(0, 0);
    ASSERT_TRUE(drop->IsOpen());
    // From the middle of the button: 50 to its lower edge, a gap of 8 and one and a half rows of
    // 56, which is the middle of the second entry.
    Tap(0, -50 - 8 - 56 * 1.5f);
    EXPECT_FALSE(drop->IsOpen());
    EXPECT_EQ(drop->Index(), 1);
    Tap(0, 0);
    Tap(600, 0);
    EXPECT_FALSE(drop->IsOpen());
    EXPECT_THAT(record->heard, ElementsAre("b"));
}

TEST_F(WidgetsTest, ADropDownAtTheFootOpensUpwards) {
    // The screen ends at -540. Below the button, which reaches to -450, are 90 units, and five
    // rows need 280, so the list goes up and its last entry lies nearest to the button.
    auto* drop = AddTouched<DropDown>("Drop", {0, -400});
    drop->SetEntries({"a", "b", "c", "d", "e"});
    Tap(0, -400);
    Tap(0, -400 + 50 + 8 + 56 * 0.5f);
    EXPECT_EQ(drop->Value(), "e");
}

// ---- Places

TEST_F(WidgetsTest, GridsAndTablesSkipHiddenChildrenAndWaitForTheFramesEnd) {
    auto* grid = Add<Grid>("Grid");
    grid->perLine = 2;
    grid->cellWidth = 10, grid->cellHeight = 20;
    std::vector<SceneObject*> cells;
    for (const char* name : {"a", "b", "c", "d"}) cells.push_back(SceneObject::Create(name, &grid->Object()));
    // The hidden b takes no cell: c moves up beside a, and d begins the second line at -20.
    cells[1]->SetActive(false);
    int layouts = 0;
    grid->onLaidOut = [&] { ++layouts; };
    grid->Request();
    grid->Request();
    EXPECT_EQ(layouts, 0);
    client.Advance(0.01f);
    EXPECT_EQ(layouts, 1);
    EXPECT_EQ(cells[2]->LocalPosition(), (Vector3{10, 0, 0}));
    EXPECT_EQ(cells[3]->LocalPosition(), (Vector3{0, -20, 0}));

    auto* table = Add<Table>("Table");
    table->gap = {5, 7};
    table->columns = 2;
    // The first column is 100 wide and the first row 100 high, from their largest cells. The
    // second cell begins at 105 and has its middle at 130; the third begins at -107 and has its
    // middle at -137.
    for (const int32_t width : {100, 50, 60}) Add<Widget>("cell", &table->Object())->SetSize(width, width);
    table->LayOut();
    const auto& row = table->Object().Children();
    EXPECT_EQ(row[0]->LocalPosition(), (Vector3{50, -50, 0}));
    EXPECT_EQ(row[1]->LocalPosition(), (Vector3{130, -25, 0}));
    EXPECT_EQ(row[2]->LocalPosition(), (Vector3{30, -137, 0}));
}

TEST_F(WidgetsTest, ScrollingMovesThePanelAndItsClipAgainstIt) {
    auto* panel = Add<DrawPanel>("View");
    panel->SetClip({}, {100, 100});
    auto* view = panel->Object().Add<ScrollView>();
    // 300 high around -100, the content reaches from 50 to -250 and its top meets the top of the
    // clip. The 200 that don't fit are how far the panel can move.
    SceneObject& content = Add<Widget>("Content", &panel->Object(), {0, -100})->Object();
    content.Get<Widget>()->SetSize(100, 300);
    content.Add<BoxCollider>();
    content.Add<Button>()->onClick.Add(Callback(record, &Recorder::Plain));
    view->ResetPosition();
    EXPECT_EQ(view->ContentBounds().max.y, 50);
    view->SetDragAmount(0, 1);
    EXPECT_EQ(panel->Object().LocalPosition().y, 200);
    EXPECT_EQ(panel->ClipOffset().y, -200);
    EXPECT_FALSE(view->KeepInBounds(true));

    view->ResetPosition();
    Pointer::Touch(0, Pixels(0, 0), true);
    // Six steps of 6 units. The first one starts the drag and is not counted, which leaves 30.
    for (int i = 1; i <= 6; ++i) Pointer::Touch(0, Pixels(0, static_cast<float>(i) * 6), true);
    EXPECT_TRUE(view->IsDragging());
    Pointer::Touch(0, Pixels(0, 36), false);
    EXPECT_TRUE(record->heard.empty());                        // the list moved, nothing was clicked
    EXPECT_NEAR(panel->Object().LocalPosition().y, 30, 0.1f);  // from where the drag was one
    client.Advance(3);
    EXPECT_FALSE(view->KeepInBounds(true));
    EXPECT_EQ(Pointer::Find(Pixels(0, 80)), nullptr);  // clipped away

    view->ResetPosition();
    Input::Hover(Pixels(0, 0));
    // A wheel step is 96 units: -1 gives 96, -5 more would give 576 and stops at 200, 1 goes back
    // to 104 and 9 ends at 0.
    for (const auto& [steps, place] : {std::pair(-1.0f, 96.0f), {-5.0f, 200.0f}, {1.0f, 104.0f}, {9.0f, 0.0f}}) {
        Input::Wheel(steps);
        EXPECT_NEAR(panel->Object().LocalPosition().y, place, 0.01f);
    }
}

TEST_F(WidgetsTest, AThingIsDraggedOutOfItsListOntoAnother) {
    class Skill : public DragItem {
    public:
        // A class inside a function can't have static data members, so the name lives in a
        // function. It is shared, so a dragged copy can report into it as well.
        static std::string& DroppedOn() {
            static std::string name;
            return name;
        }
        void OnDragDropRelease(SceneObject* surface) override { DroppedOn() = surface ? surface->Name() : "nothing"; }
    };
    auto* panel = Add<DrawPanel>("List");
    panel->SetClip({}, {100, 100});
    panel->Object().Add<ScrollView>();
    SceneObject& item = Add<Widget>("Item", &panel->Object())->Object();
    item.Add<BoxCollider>();
    item.Add<Skill>();
    AddTouched<Button>("Slot", {300, 0});
    client.Drag("Item", {300, 0});
    EXPECT_EQ(Skill::DroppedOn(), "Slot");
    client.Drag("Item", {400, 300});
    EXPECT_EQ(Skill::DroppedOn(), "nothing");
    EXPECT_EQ(panel->Object().ChildCount(), 1u);  // the copies are gone, the item stays
    client.Drag("Item", {0, 60});                 // along the list, which shows all already
    EXPECT_EQ(Skill::DroppedOn(), "nothing");
    Skill::DroppedOn().clear();
    // At 300 high the item no longer fits the clip of 100, so the same drag scrolls the list and
    // drops nothing.
    item.Get<Widget>()->SetSize(100, 300);
    client.Drag("Item", {0, 60});
    EXPECT_EQ(Skill::DroppedOn(), "");
}

// ---- Tweens

TEST_F(WidgetsTest, ATweenFinishesOnceAlsoWithNothingLeftToMove) {
    SceneObject* object = SceneObject::Create("Moved", center);
    auto* tween = TweenPosition::Begin(object, 0.2f, {100, 0, 0});
    tween->SetOnFinished(Callback(record, &Recorder::Plain));
    client.Advance(0.1f);
    EXPECT_NEAR(object->LocalPosition().x, 50, 20);
    tween->SetOnFinished(Callback(record, &Recorder::Again));  // in place of the first
    client.Advance(0.2f);
    EXPECT_THAT(record->heard, ElementsAre("again"));
    // Even at the end a play runs through Advance, so the finish action comes with the next step
    // and not inside PlayForward.
    tween->PlayForward();  // it stands there already
    EXPECT_EQ(record->heard.size(), 1u);
    client.Advance(0.1f);
    EXPECT_EQ(record->heard.size(), 2u);

    tween->PlayReverse();
    client.Advance(0.1f);
    object->SetActive(false);  // jumps to its end: what follows doesn't wait until it is shown again
    client.Advance(0.04f);
    EXPECT_EQ(object->LocalPosition().x, 0);
    EXPECT_EQ(record->heard.size(), 3u);
    tween->PlayForward();  // hidden from the start: at its end at once, finished next frame
    EXPECT_EQ(object->LocalPosition().x, 100);
    client.Advance(0.04f);
    EXPECT_EQ(record->heard.size(), 4u);
}

TEST_F(WidgetsTest, SlidesAwayAndBackToWhereTheLayoutPutIt) {
    auto* slide = Add<Widget>("Bar", nullptr, {10, 20})->Object().Add<Slide>();
    slide->away = {0, 330};
    slide->Leave();
    client.Advance(0.1f);
    slide->Return();  // turned on its way
    client.Advance(0.1f);
    // Turned twice on its way, it must still know its first home: 330 below 20 is -310.
    slide->Leave();
    client.Advance(0.4f);
    EXPECT_EQ(slide->Object().LocalPosition(), Vector3(10, -310, 0));
    slide->Return();
    slide->Object().SetActive(false);
    client.Advance(0.04f);
    EXPECT_EQ(slide->Object().LocalPosition(), Vector3(10, 20, 0));
}

// ---- Screens of other shapes

TEST_F(WidgetsTest, WindowsFitScreensOfEveryShape) {
    AssetStore::Get().Load<Layout>("Example")->Instantiate(center)->SetName("Example");
    auto* picture = Add<Widget>("Picture", nullptr, {30, 30});
    picture->SetSize(1920, 1080);
    picture->Object().Add<SpansScreen>()->height = true;
    // One screen narrower than 16 : 9, one wider, and last the usual one, which the lines after
    // the loop count on.
    for (const auto& [width, height] : {std::pair{1440, 1080}, {3000, 700}, {1280, 720}}) {
        Screen::SetSize(width, height);
        client.Advance(0.3f);
        EXPECT_NO_THROW(client.Drag("Example/(Exit)Button", {0, 0})) << width;
        const Vector2 pixels{static_cast<float>(width), static_cast<float>(height)};
        const Vector4 edges = picture->Edges();
        const Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
        const Vector3 low = camera.WorldToScreen(picture->Object().World().Point({edges.x, edges.y, 0}));
        const Vector3 high = camera.WorldToScreen(picture->Object().World().Point({edges.z, edges.w, 0}));
        // Both corners must lie on or beyond the edges of the screen; half a pixel is left for
        // rounding. The picture began 30 units off the middle, so this checks its place too.
        EXPECT_LE(std::max(low.x, low.y), 0.5f) << width;
        EXPECT_GE(std::min(high.x - pixels.x, high.y - pixels.y), -0.5f) << width;
    }
    // 1280 × 720 shows 960 units to each side, so a button from 1050 to 1150 is out of reach.
    AddTouched<Button>("Beside", {1100, 0});
    EXPECT_THROW(client.Click("Beside"), std::runtime_error);
}

// ---- The example window, as a player uses it

TEST_F(WidgetsTest, AWindowWorksUnderTheFinger) {
    AssetStore::Get().Load<Layout>("Example")->Instantiate(center)->SetName("Example");
    client.Advance(0.3f);
    EXPECT_TRUE(client.IsShown("Example/BagTab/On"));
    client.Click("Example/Tab_2");
    EXPECT_FALSE(client.IsShown("Example/BagTab/On"));
    client.Click("Example/Amount/Plus");
    EXPECT_EQ(client.Text("Example/Amount/Input"), "2");
    // The press itself counts once, from 2 to 3, and after 0.3 seconds nothing more has come. Held
    // longer it repeats, and once lifted the number must stand still.
    client.Hold("Example/Amount/Plus");
    client.Advance(0.3f);
    EXPECT_EQ(client.Text("Example/Amount/Input"), "3");
    client.Advance(0.5f);
    client.Lift();
    const std::string counted = client.Text("Example/Amount/Input");
    EXPECT_GT(ReadInt(counted), 10);
    client.Advance(0.5f);
    EXPECT_EQ(client.Text("Example/Amount/Input"), counted);
    client.Type("Example/Search", "剑");
    EXPECT_EQ(client.Text("Example/Search/Label"), "剑");
    client.Click("Example/Quality");
    client.Click("Example/Quality/List/2");
    EXPECT_EQ(client.Text("Example/Quality/Label"), "史诗以上");
    const Vector3 icon = Scene::Find("UI Root/Camera")
                             ->Get<Camera>()
                             ->WorldToScreen(client.Find("Example/Slots/Weapon/Cell")->Position());
    EXPECT_EQ(Pointer::Find({icon.x, icon.y})->Name(), "Weapon") << "a row is chosen by its icon too";
    EXPECT_THROW(client.Click("Example/ListRow_7"), std::runtime_error);
    client.Drag("Example/Slots/Weapon", {0, 300});
    client.Advance(1);
    EXPECT_LT(client.Find("Example/Slots")->Get<DrawPanel>()->ClipOffset().y, -50);
    EXPECT_THROW(client.Click("Example/Slots/Weapon/NoSuchNode"), std::runtime_error);
}

// ---- Pictures

TEST_F(WidgetsTest, WhatWasHiddenWhileTheSheetBeganAnewIsDrawnFromIt) {
    Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
    auto* hidden = Add<Label>("Hidden");
    hidden->SetText("山");
    // Drawn once, so the label has quads that point into the first sheet. It is hidden when the
    // new one begins, and 水 stands before its own character there, which may therefore lie
    // elsewhere than before.
    BuildUiDrawList(camera);
    hidden->Object().SetActive(false);
    Sheet::SetDensity(0.5f);
    Add<Label>("First")->SetText("水山");
    BuildUiDrawList(camera);
    hidden->Object().SetActive(true);
    const std::vector<UiVertex>& drawn = BuildUiDrawList(camera).vertices;
    // Three characters of four corners each. Entry 0 begins the label that is shown again and
    // entry 8 the second character of First: the same sign, so the same place in the sheet.
    ASSERT_EQ(drawn.size(), 12u);
    EXPECT_EQ(drawn[0].uv, drawn[8].uv);
    // The density belongs to Sheet and not to this test, so it is put back for those that follow.
    Sheet::SetDensity(1);
}

TEST_F(WidgetsTest, OnlyWhatChangedIsDrawnAnewInTheOrderOfDepth) {
    Camera& camera = *Scene::Find("UI Root/Camera")->Get<Camera>();
    auto* back = Add<Sprite>("Back");
    back->SetSprite("btn_main");
    auto* text = Add<Label>("Text");
    text->SetText("一");
    auto* front = Add<Sprite>("Front");
    front->SetSprite("btn_plain");
    const UiDrawList& list = BuildUiDrawList(camera);
    EXPECT_EQ(list.batches.size(), 1u);  // pictures and characters share a texture
    EXPECT_EQ(list.vertices.size(), 12u);
    const uint32_t version = list.version;
    BuildUiDrawList(camera);
    EXPECT_EQ(list.version, version);

    EXPECT_TRUE(BuildUiDrawList(*SceneObject::Create("Main Camera")->Add<Camera>()).vertices.empty());

    const Color32 red{255, 0, 0, 255};
    front->SetColor({1, 0, 0, 1});
    // Below the others, front is now drawn first, so its colour stands in entry 0.
    front->SetDepth(-1);
    BuildUiDrawList(camera);
    EXPECT_NE(list.version, version);
    EXPECT_EQ(list.vertices[0].color, red);
    center->Add<Widget>()->SetAlpha(0.5f);  // fades all below
    BuildUiDrawList(camera);
    EXPECT_EQ(list.vertices[0].color.a, 127);
    center->SetActive(false);
    EXPECT_TRUE(BuildUiDrawList(camera).vertices.empty());
}
}  // namespace

TEST_F(WidgetsTest, RaysOfTheWorldMeetTheInterface) {
    // The area covers 50 to 150 across and 0 to 100 upwards, so (110, 60) meets it and (300, 60)
    // doesn't. Layer 5 is the one that Make gives the interface; a mask for layer 8 finds nothing.
    AddTouched<Listener>("Control", {100, 50});
    const Camera& camera = Need(UiRoot::Make()->Find("Camera")->Get<Camera>());
    const auto hits = CastRayForAll(camera.ScreenRay(Pixels(110, 60)), 500, 1 << 5);
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(hits[0].object->Name(), "Control");
    EXPECT_TRUE(CastRayForAll(camera.ScreenRay(Pixels(110, 60)), 500, 1 << 8).empty());
    EXPECT_TRUE(CastRayForAll(camera.ScreenRay(Pixels(300, 60)), 500, 1 << 5).empty());
}

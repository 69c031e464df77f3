/*
 * Turns XML layouts into trees of scene objects and checks what comes out: bound script fields,
 * wired clicks, reported faults, measured places, and which widget the pointer meets. The scripts
 * declared here are registered through SCRIPT, so that the markup can name them and bind their
 * fields and operations. A test either reads the fault list of a parsed layout or instantiates it
 * and inspects the live objects. Where a change is expected to move something, the loop must run
 * before the result is measured. Each test keeps a TestClient alive for its whole length.
 */
#include <gmock/gmock.h>

#include "platform/objects/loop.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/lifted.h"
#include "platform/widgets/widgets.h"
#include "support/test_client.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class LayoutTestRow : public Component {
public:
    Ref<Label> m_name;
    static inline int created = 0;
    // Adds 100 instead of 1 when the field isn't bound yet, so a total of 1 proves both that this
    // ran once and that m_name was filled beforehand.
    void Created() override { created += m_name ? 1 : 100; }
};
class LayoutTestWindow : public Component {
public:
    Ref<Label> Title;
    // One field gathers several nodes: count="3" in the markup yields OpponentsName_1 to
    // OpponentsName_3, in that order.
    std::vector<Ref<Label>> OpponentsName;
    Ref<LayoutTestRow> m_row;
    Ref<SceneObject> m_page;
    int32_t m_kind = 0;
    std::vector<std::string> clicked;
    void OnRow(SceneObject* row) { clicked.push_back(row->Name()); }
    void OnAsk() { clicked.emplace_back("ask"); }
};
// Fields come first, then operations. A field finds its node by name without the prefix, so m_name
// is filled from the node called Name.
SCRIPT(LayoutTestRow, (m_name), ())
SCRIPT(LayoutTestWindow, (Title, OpponentsName, m_row, m_page, m_kind), (OnRow, OnAsk))

std::vector<std::string> FaultsOf(std::string_view xml) {
    // Each fault becomes its line, a space and its text. Markup that can't be parsed throws out of
    // here rather than adding to the list.
    std::vector<std::string> faults;
    const auto layout = Layout::Read("Test.xml", xml);
    for (const LayoutFault& fault : layout->Faults()) {
        faults.push_back(ToText(fault.line) + " " + fault.text);
    }
    return faults;
}

TEST(LayoutTest, AllLayoutsAreWithoutFault) {
    const TestClient client;
    for (const std::string& path : AssetStore::Get().Paths()) {
        // Only paths without a folder are checked, and those that don't load as a Layout are
        // passed over.
        if (path.find('/') != path.npos) continue;
        const auto layout = AssetStore::Get().Load<Layout>(path);
        if (!layout) continue;
        for (const LayoutFault& fault : layout->Faults()) {
            // ADD_FAILURE doesn't end the test, so one run lists the faults of all the layouts.
            ADD_FAILURE() << fault.file << ":" << fault.line << ": " << fault.text;
        }
    }
}

TEST(LayoutTest, FieldsOperationsAndTemplatesFindTheirNodes) {
    const TestClient client;
    const auto layout = Layout::Read("Test.xml", R"(
        <Node script="LayoutTestWindow" kind="3" page="Pages/Second">
          <Label name="Title" text="t"/>
          <Row name="Opponents"> <Label name="OpponentsName" count="3" text="n$i"/> </Row>
          <Touch name="Row" template="true" script="LayoutTestRow" click="OnRow">
            <Label name="Name" text="row"/>
            <Label name="Title" text="of the row"/>
          </Touch>
          <Node name="Pages"> <Node name="Second"/> </Node>
          <Button name="Ask" click="OnAsk"/>
        </Node>)");
    // The row holds a second label named Title, yet this is no clash: it lies under a script of
    // its own and the window keeps the "t" one.
    EXPECT_THAT(layout->Faults(), IsEmpty());
    // The counter is static and outlives a test, so it starts from zero here.
    LayoutTestRow::created = 0;
    SceneObject* root = layout->Instantiate(UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)"));
    auto* window = root->Get<LayoutTestWindow>();
    EXPECT_EQ(window->m_kind, 3);
    EXPECT_EQ(window->Title->Text(), "t");
    // Stops the test on a wrong size, since the next lines index element 2.
    ASSERT_EQ(window->OpponentsName.size(), 3u);
    EXPECT_EQ(window->OpponentsName[2]->Text(), "n3");
    EXPECT_EQ(window->OpponentsName[2]->Object().Name(), "OpponentsName_3");
    EXPECT_EQ(window->m_page->Path(), root->Path() + "/Pages/Second");

    // An empty row hears nothing; a copy is whole, and its click reaches the window.
    SceneObject& row = window->m_row->Object();
    // A template starts without its content: no children and no Created call. Cloning gives the
    // copy that content, while the template itself gets its two labels when it is switched on
    // further down.
    EXPECT_EQ(LayoutTestRow::created, 0);
    EXPECT_EQ(row.ChildCount(), 0u);
    SceneObject* copy = row.Clone(row.Parent());
    copy->SetActive(true);
    EXPECT_EQ(LayoutTestRow::created, 1);
    EXPECT_EQ(copy->Get<LayoutTestRow>()->m_name->Text(), "row");
    copy->Notify(WidgetNotice::Click);
    row.SetActive(true);
    EXPECT_EQ(row.ChildCount(), 2u);
    root->Find("Ask")->Notify(WidgetNotice::Click);
    EXPECT_THAT(window->clicked, ElementsAre("Row(Clone)", "ask"));
}

TEST(LayoutTest, EveryFaultIsToldWithItsLine) {
    const TestClient client;
    EXPECT_THAT(
        FaultsOf(R"(<Node script="LayoutTestWindow" absent="m_row;m_page">
          <Label name="Title" colour="red" size="big"/>
          <Lable/>
          <Sprite name="OpponentsName" click="OnNothing"/>
          <Node script="NoSuchScript"/>
          <Label name="Title" text="$title"/>
          <Button text="99999"/>
        </Node>)"),
        testing::UnorderedElementsAre(
            "2 Title has no attribute colour", "2 size=\"big\" can't be read",
            "3 no widget, part or component is named Lable", "5 no component class is named NoSuchScript",
            "6 $title stands for nothing here", "1 LayoutTestWindow::Title has two nodes of its name",
            "1 LayoutTestWindow::OpponentsName finds nothing of its kind on OpponentsName",
            "4 no script around it offers OnNothing", testing::StartsWith("7 no text has the id 99999 (Parts.xml:")));
    // An unclosed element is an exception, not an entry in the fault list.
    EXPECT_THROW(FaultsOf("<Node>\n<Label>\n</Node>"), std::runtime_error);
}

TEST(LayoutTest, NodesKeepToTheSidesThatTheyName) {
    const TestClient client;
    const auto layout = Layout::Read("Test.xml", R"(
        <Node w="400" h="200">
          <Widget name="Corner" x="10" y="20" w="100" h="50"/>
          <Widget name="Far" right="10" bottom="20" w="100" h="50"/>
          <Widget name="Middle" w="50%" h="100%-40"/>
          <Label name="Text" text="一二" x="50" y="30"/>
          <Row name="Buttons" right="0" y="0" gap="10"> <Widget w="50" h="20" count="2"/> </Row>
          <Grid name="Cells" x="0" y="0" perLine="2" cell="60"> <Widget w="50" h="50" count="4"/> </Grid>
          <Grid name="Copies" x="0" y="0" cell="60"> <Widget name="Copy" w="50" h="50" template="true"/> </Grid>
        </Node>)");
    SceneObject* root = layout->Instantiate();
    // The template is switched on and the loop stepped before anything is measured; otherwise
    // Copies would have no cell to show.
    root->Find("Copies/Copy")->SetActive(true);
    Loop::Get().Step(0.02f);
    // Bounds are centred on the root with y upwards. Half of 400 by 200 is added or subtracted to
    // measure from the top left corner with y downwards: a left edge at -190 becomes 10, a top
    // edge at 80 becomes 20.
    const auto place = [&](const char* path) {
        const Bounds bounds = WidgetBounds(*root->Find(path), *root);
        return std::vector<float>{bounds.min.x + 200, 100 - bounds.max.y, bounds.Size().x, bounds.Size().y};
    };
    EXPECT_THAT(place("Corner"), ElementsAre(10, 20, 100, 50));
    // 400 - 10 - 100 = 290 and 200 - 20 - 50 = 130.
    EXPECT_THAT(place("Far"), ElementsAre(290, 130, 100, 50));
    // Without a side named, the widget is centred: 50% of 400 is 200, leaving 100 at the left; 200
    // - 40 is 160, leaving 20 above.
    EXPECT_THAT(place("Middle"), ElementsAre(100, 20, 200, 160));
    // For a label, y gives the middle of its height: 30 - 38 / 2 = 11.
    EXPECT_THAT(place("Text"), ElementsAre(50, 11, 56, 38));
    // Two widgets of 50 and a gap of 10 make 110, and right="0" puts the left edge at 290.
    EXPECT_THAT(place("Buttons"), ElementsAre(290, 0, 110, 20));
    // Cells are 60 apart, so the second of two ends at 60 + 50 = 110 in both directions.
    EXPECT_THAT(place("Cells"), ElementsAre(0, 0, 110, 110));
    EXPECT_THAT(place("Copies"), ElementsAre(0, 0, 50, 50));
}

class LayoutTestControl : public Component {
public:
    std::vector<Ref<Label>> m_slot;
    Ref<Label> mTitleInput;
    int closed = 0;
    virtual void Close() { ++closed; }
};
class LayoutTestOwnControl : public LayoutTestControl {
public:
    // Adds 10 where the base adds 1, so the total tells which Close ran and how often.
    void Close() override { closed += 10; }
};
// The extending script lists no fields of its own, yet these must still be bound on it.
SCRIPT(LayoutTestControl, (m_slot, mTitleInput), (Close))
SCRIPT(LayoutTestOwnControl, (), (Close))

TEST(LayoutTest, AScriptTakesThePlaceOfTheOneThatItExtends) {
    const TestClient client;
    const auto layout = Layout::Read("Test.xml", R"(
        <Node with="LayoutTestControl" script="LayoutTestOwnControl">
          <Label name="Slot_10"/> <Label name="Slot_2"/> <Label name="Slot_1"/>
          <Label name="TitleInput"/>
          <Button name="Exit" click="Close"/>
        </Node>)");
    EXPECT_THAT(layout->Faults(), IsEmpty());
    SceneObject* root = layout->Instantiate();
    // The script replaces the base component given by with, rather than standing beside it.
    EXPECT_EQ(root->AllBelow<LayoutTestControl>().size(), 1u);
    auto* control = root->Get<LayoutTestControl>();
    root->Find("Exit")->Notify(WidgetNotice::Click);
    EXPECT_EQ(control->closed, 10);
    EXPECT_EQ(control->mTitleInput->Object().Name(), "TitleInput");
    std::string order;
    for (const auto& slot : control->m_slot) order += slot->Object().Name() + " ";
    // Slots are ordered by the number in their name, neither as written (10, 2, 1) nor
    // alphabetically (1, 10, 2).
    EXPECT_EQ(order, "Slot_1 Slot_2 Slot_10 ");
}

TEST(LayoutTest, RowsAndColumnsMakeRoomForWhatChangesInThem) {
    TestClient client;
    const auto layout = Layout::Read("Test.xml", R"(
        <Node w="400" h="400">
          <Column name="All" x="0" y="0">
            <Column name="Texts"> <Label name="Text" w="100" text="一"/> <Widget name="Line" w="100" h="10"/> </Column>
            <Widget name="Foot" w="100" h="20"/>
          </Column>
        </Node>)");
    SceneObject* root = layout->Instantiate(UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)"));
    const SceneObject& foot = *root->Find("All/Foot");
    const float before = foot.LocalPosition().y;
    Label& text = *root->Find("All/Texts/Text")->Get<Label>();
    // Taken while the text has one line, so it is the height of a single line.
    const auto line = static_cast<float>(text.Height());
    text.SetText("一\n二\n三");
    client.Advance(0.03f);
    // Three lines instead of one push the foot down by two line heights, through both nested
    // columns. y points upwards, hence the minus.
    EXPECT_EQ(foot.LocalPosition().y, before - 2 * line);
    root->Find("All/Texts/Line")->SetActive(false);
    client.Advance(0.03f);
    // A hidden child gives up its room, so the foot rises by the 10 of Line.
    EXPECT_EQ(foot.LocalPosition().y, before - 2 * line + 10);
}

TEST(LayoutTest, WhatLiesInsideGoesUpAndDownWithIt) {
    TestClient client;
    const auto layout = Layout::Read("Test.xml", R"(
        <Panel w="400" h="400">
          <Panel name="Low" depth="3"> <Panel depth="90"> <Touch name="OfLow" with="Button"/> </Panel> </Panel>
          <Panel name="High" depth="4">
            <Touch name="Raised" depth="5"> <Touch name="InRaised" with="Button" depth="-1"/> </Touch>
            <Touch name="Beside" with="Button" depth="3"/>
          </Panel>
        </Panel>)");
    SceneObject* root = layout->Instantiate(UiRoot::Make()->Find("Camera/Anchor/Panel/Anchor(Center)"));
    client.Advance(0.03f);
    // Half the UI size, turned from units into pixels. All the touch areas overlap there, so depth
    // alone decides which is met.
    const Vector2 middle = UiRoot::Size() * (0.5f / UiRoot::UnitsPerPixel());
    const auto met = [&] { return Pointer::Find(middle)->Name(); };
    // Depth counts within the enclosing panel: the inner 90 doesn't lift OfLow out of Low, whose 3
    // is below High's 4.
    EXPECT_EQ(met(), "Raised");
    root->Find("High/Raised")->Get<BoxCollider>()->SetEnabled(false);
    // InRaised has depth -1 but goes up with its parent's 5, so it still beats Beside at 3.
    EXPECT_EQ(met(), "InRaised");
    root->Find("High")->Get<DrawPanel>()->SetDepth(2);
    EXPECT_EQ(met(), "OfLow");

    SceneObject* beside = root->Find("High/Beside");
    // Beside stays a child of High, now at depth 2, but is drawn above Low. Low's depth changes
    // afterwards to show that the lift follows it.
    Lifted::Above(*root->Find("Low")->Get<DrawPanel>(), beside);
    root->Find("Low")->Get<DrawPanel>()->SetDepth(5);
    EXPECT_EQ(met(), "OfLow") << "what lies in panels on the veil stays above";
    root->Find("Low")->Children()[0]->SetActive(false);
    EXPECT_EQ(met(), "Beside");
    Lifted::End(beside);
    // With the lift ended, Beside falls back to its 3 under InRaised, and the panel it was lifted
    // with is gone.
    EXPECT_EQ(met(), "InRaised");
    EXPECT_EQ(beside->Get<DrawPanel>(), nullptr);
}
}  // namespace

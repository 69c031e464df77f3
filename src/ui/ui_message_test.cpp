/*
 * Drives the message and popup panels with raised UI events and simulated time, then checks which
 * lines are up and where they stand. The MessageTest cases run on a TestClient and open their
 * panels themselves; the Messages cases run in a PracticeWorld, where UIMessage is looked up by
 * name among other panels. A case lets enough time pass for the layout, raises its events,
 * advances the clock a little further and reads the lines back from the nodes below the panel.
 * Both the lengths of the steps and the order of events matter to the expected counts and places.
 */
#include "ui/ui_message.h"

#include <gmock/gmock.h>

#include "framework/core/ui_events.h"
#include "platform/widgets/draw_panel.h"
#include "platform/widgets/label.h"
#include "scene/scene_helper.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

using testing::ElementsAre;

namespace {
struct MessageTest : testing::Test {
    TestClient client;
    UIManager& manager = UIManager::instance();

    // The lines on the screen, oldest first, with their places.
    std::vector<std::pair<std::string, Vector3>> Lines(IUIPanel* panel) {
        std::vector<std::pair<std::string, Vector3>> lines;
        for (const UIMessageNode* node : panel->Object().AllBelow<UIMessageNode>(false)) {
            const UIMessageNodeControl* shown = node->MeshController();
            // A node whose control isn't there yet gives an empty text, so that it still counts as
            // a line.
            lines.emplace_back(shown ? shown->m_table->Text() : "", node->Object().LocalPosition());
        }
        return lines;
    }
    static void Say(const char* text) { Raise(UIEventEnum::NewMessage, text); }
};
}  // namespace

TEST_F(MessageTest, NewLinesPushThoseOfTheirLaneUpAndFadeAfterFourSeconds) {
    UIMessage* panel = manager.OpenUI<UIMessage>();
    Say("early");  // shown once the layout is there
    client.Advance(2);
    Say("second");
    Raise(UIEventEnum::NewMessageWithType, "gain", mMessageType::Left);
    client.Advance(0.3f);
    using Line = std::pair<std::string, Vector3>;
    // The two plain lines share the lane at x 100, so "second" at y -210 has pushed "early" up by
    // 30 to -180. "gain" has its own lane at x -560 and moves neither of them.
    EXPECT_THAT(Lines(panel),
                testing::UnorderedElementsAre(Line{"early", {100, -180, 0}}, Line{"second", {100, -210, 0}},
                                              Line{"gain", {-560, -210, 0}}));
    // Messages have to stay readable over every stacked window, hence a depth beyond the highest
    // that the window stack gives.
    for (const UIMessageNode* node : panel->Object().AllBelow<UIMessageNode>(false)) {
        EXPECT_GT(node->MeshController()->m_table->Panel()->Depth(), WindowStack::kHighestDepth);
    }
    // By now "early" was raised 4.5 seconds ago and is gone, while "second" and "gain" are 2.5
    // seconds old and remain. Two more seconds bring those to 4.5 as well.
    client.Advance(2.2f);
    EXPECT_EQ(Lines(panel).size(), 2);
    client.Advance(2);
    EXPECT_EQ(Lines(panel).size(), 0);
    Say("third");  // in a node that was used before
    client.Advance(0.3f);
    EXPECT_THAT(Lines(panel), ElementsAre(Line{"third", {100, -210, 0}}));
}

TEST_F(MessageTest, AWindowKeepsItsPagesFree) {
    UIMessage* panel = manager.OpenUI<UIMessage>();
    client.Advance(2);
    Raise(UIEventEnum::NewMessageWithType, "first", mMessageType::Left);
    client.Advance(0.3f);
    // "first" is already up when the window opens, so the check covers a line that must move out
    // of the way as well as one that arrives later.
    manager.OpenUI("UISystem");
    Raise(UIEventEnum::NewMessageWithType, "second", mMessageType::Left);
    client.Advance(1);
    const auto lines = Lines(panel);
    ASSERT_EQ(lines.size(), 2);
    constexpr float kWindowsFoot = -480;
    for (const auto& [text, place] : lines) EXPECT_LT(place.y, kWindowsFoot) << text;
    EXPECT_GT(lines[0].second.x, lines[1].second.x);  // the newest comes first
}

TEST_F(MessageTest, BesideAWindowGainsDontCoverRefusals) {
    UIMessage* panel = manager.OpenUI<UIMessage>();
    manager.OpenUI("UISystem");
    client.Advance(2);
    for (const char* gain : {"herb", "ore", "gem", "sword", "ring", "scroll"}) {
        Raise(UIEventEnum::NewMessageWithType, gain, mMessageType::Left);
    }
    Say("the bag is full");
    client.Advance(3.5f);
    // The starting values are far outside the screen on the wrong side: if no gain or no refusal
    // is found, the checks against -700 and 780 fail instead of passing by accident.
    float gainsEnd = -10000, refusalBegins = 10000;
    constexpr float kScreensFoot = -540;
    for (const UIMessageNode* node : panel->Object().AllBelow<UIMessageNode>(false)) {
        const Vector3 place = node->Object().LocalPosition();
        // Lines pushed below the foot of the screen can't be seen, so they may not count as
        // covering anything.
        if (place.y < kScreensFoot) continue;
        // The refusal is centred on its place, so its left edge lies half a width before it. A
        // gain begins at its place and ends a full width after it.
        if (node->MeshController()->m_table->Text() == "the bag is full")
            refusalBegins = place.x - node->Width() / 2;
        else
            gainsEnd = std::max(gainsEnd, place.x + node->Width());
    }
    EXPECT_GT(gainsEnd, -700);
    EXPECT_LT(gainsEnd, refusalBegins);
    EXPECT_LT(refusalBegins, 780);
}

TEST_F(MessageTest, ABurstComesOneByOne) {
    UIMessage* panel = manager.OpenUI<UIMessage>();
    client.Advance(2);
    for (const char* text : {"1", "2", "3", "4", "5"}) Say(text);
    // The first line appears within the event itself, without any time passing; the others wait
    // their turn. One frame later some are still waiting, and half a second is enough for all
    // five.
    EXPECT_EQ(Lines(panel).size(), 1);
    client.Advance(1.0f / 30);
    EXPECT_LT(Lines(panel).size(), 5);
    client.Advance(0.5f);
    EXPECT_EQ(Lines(panel).size(), 5);
}

TEST_F(MessageTest, EqualOnesThatWaitAreAddedUp) {
    UIMessage* panel = manager.OpenUI<UIMessage>();
    client.Advance(2);
    // "first" goes up at once, the rest wait and are merged by text: herb 2 + 1 + 2 makes ×5, and
    // "full", which has no number, counts as one each and becomes ×2. "herbs" is another text and
    // stays apart.
    for (const char* text : {"first", "herb ×2", "full", "herb ×1", "herb ×2", "full", "herbs"}) Say(text);
    client.Advance(0.5f);
    std::vector<std::string> texts;
    for (const auto& [text, place] : Lines(panel)) texts.push_back(text);
    EXPECT_THAT(texts, testing::UnorderedElementsAre("first", "herb ×5", "full ×2", "herbs"));
}

TEST_F(MessageTest, AHiddenPanelHearsNothingAndAShownOneOnce) {
    UIPopup* panel = manager.OpenUI<UIPopup>();
    // Takes the panel by reference, so that after the reopening below it reads the new panel and
    // not the deleted one.
    const auto raise = [&] {
        Raise(UIEventEnum::NewPopup, Popup{"done", 0});
        client.Advance(0.5f);
        return Lines(panel).size();
    };
    manager.CloseUI<UIPopup>();
    EXPECT_EQ(raise(), 0);
    manager.OpenUI<UIPopup>();
    // Opening a panel that is already open must not make it listen twice, or the next event would
    // give two lines.
    manager.OpenUI<UIPopup>();
    client.Advance(1);
    EXPECT_EQ(raise(), 1);
    manager.DelUI<UIPopup>();
    panel = manager.OpenUI<UIPopup>();
    client.Advance(1);
    EXPECT_EQ(raise(), 1);
}

TEST(Messages, GainsRiseAboveTheJoystick) {
    PracticeWorld world;
    Raise(UIEventEnum::NewMessageWithType, "gain", mMessageType::Left);
    world.Advance(0.5f);
    const auto* line = UIManager::instance().GetUI("UIMessage")->Object().GetBelow<UIMessageNode>(false);
    ASSERT_TRUE(line);
    // The same place as in the bare client: with the whole main screen around it, the lane of
    // gains doesn't shift.
    EXPECT_EQ(line->Object().LocalPosition(), (Vector3{-560, -210, 0}));
}

TEST(Messages, GainsKeepClearOfTheChatAndOfALoadingScreen) {
    PracticeWorld world;
    UIManager::instance().OpenUI("UIChat");
    world.Advance(2);
    const auto gain = [](const char* text) { Raise(UIEventEnum::NewMessageWithType, text, mMessageType::Left); };
    for (const char* text : {"herb", "ore"}) gain(text);
    world.Advance(0.5f);
    const auto lines = [] {
        return UIManager::instance().GetUI("UIMessage")->Object().AllBelow<UIMessageNodeControl>(false);
    };
    ASSERT_EQ(lines().size(), 2);
    constexpr float kChatsEdge = 0;
    for (const auto* line : lines()) {
        // The band's place is relative to its line, and the line's node carries the offset in the
        // lane, so both are added. Half the band's width to the left of that is its left edge.
        const float middle = line->Object().Parent()->LocalPosition().x + line->m_band->Object().LocalPosition().x;
        EXPECT_GE(middle - static_cast<float>(line->m_band->Width()) / 2, kChatsEdge);
    }
    SceneHelper::ChangeSceneByShoes();
    gain("gem");
    // Time moves on before each check, and the check runs only while the change goes on. "gem" was
    // raised during the change, so it has to be held back and then appear exactly once, neither
    // lost nor doubled.
    for (world.Advance(0.1f); SceneHelper::IsChanging(); world.Advance(0.1f)) EXPECT_EQ(lines().size(), 0);
    world.Advance(0.5f);
    EXPECT_EQ(std::ranges::count(lines(), "gem", [](const auto* line) { return line->m_table->Text(); }), 1);
}

TEST(Messages, RefusalsStandAboveWhatIsOfferedToWear) {
    PracticeWorld world(PracticeWorld::Who::FirstTimer);
    world.Click("UIGuide/BeginBtn");
    world.Advance(1);
    // Makes sure that the offer is really up; otherwise the refusal's usual place would prove
    // nothing.
    ASSERT_TRUE(world.IsShown("UIEquipmentTips/Go"));
    Raise(UIEventEnum::NewMessage, "refusal");
    world.Advance(0.5f);
    const auto* line = UIManager::instance().GetUI("UIMessage")->Object().GetBelow<UIMessageNode>(false);
    ASSERT_TRUE(line);
    EXPECT_EQ(line->Object().LocalPosition(), (Vector3{100, -210, 0}));
}

/*
 * Checks that a press or touch shows up in one frame call and one fixed step, however the two fall
 * together. A watching component writes down what each call sees; the tests report input, drive
 * the loop by hand and compare the records.
 */
#include "platform/device/input.h"

#include <gtest/gtest.h>

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

namespace {
// Writes down what frame calls and fixed steps see of the space key and of finger 0.
class InputWatcher : public Component {
public:
    std::string frames, steps;
    void Frame() override { frames += See(); }
    void FixedStep() override { steps += See(); }
    // v is a key that went down, ^ one that went up; the letters are the initials of the touch
    // phases in their order. Every call adds a space, so calls that saw nothing count as well.
    static std::string See() {
        std::string seen = Input::WentDown(Key::Space) ? "v" : Input::WentUp(Key::Space) ? "^" : "";
        for (const Touch& touch : Input::Touches()) seen += "BMSEC"[static_cast<int>(touch.phase)];
        return seen + " ";
    }
};

class InputTest : public testing::Test {
protected:
    void SetUp() override {
        Loop::Get().Close();  // what earlier tests left, parts of a step too
        watcher = SceneObject::Create()->Add<InputWatcher>();
        // Lets the watcher run once before its records are emptied.
        Loop::Get().Step(0.02f);
        watcher->frames = watcher->steps = "";
    }
    void TearDown() override {
        Input::Release();
        watcher->Object().DestroyNow();
        for (int i = 0; i < 3; ++i) Loop::Get().Step(0.02f);
    }
    InputWatcher* watcher = nullptr;
};
}  // namespace

TEST_F(InputTest, AnEdgeIsSeenInItsFrameAndByExactlyOneFixedStep) {
    Input::Press(Key::Space, true);
    Input::Put(0, {5, 5}, true);
    Loop::Get().Step(0.05f);   // two steps
    Loop::Get().Step(0.005f);  // none
    Input::Press(Key::Space, false);
    Input::Put(0, {6, 5}, true);
    Loop::Get().Step(0.001f);  // none
    Input::Put(0, {6, 5}, false);
    Loop::Get().Step(0.03f);  // two
    Loop::Get().Step(0.02f);
    EXPECT_EQ(watcher->frames, "vB S ^M E  ");
    // Five steps. The finger moved in a frame without a step and lifted before the next one, so
    // that step sees the end and no M.
    EXPECT_EQ(watcher->steps, "vB S ^E   ");
}

TEST_F(InputTest, AQuickTapIsToldAsTwoMoments) {
    Input::Put(0, {5, 5}, true);
    // At the same place, so that no move comes between.
    Input::Put(0, {5, 5}, false);
    for (int i = 0; i < 3; ++i) Loop::Get().Step(0.02f);
    EXPECT_EQ(watcher->frames, "B E  ");
    EXPECT_EQ(watcher->steps, "B E  ");
}

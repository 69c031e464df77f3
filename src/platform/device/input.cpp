/*
 * Turns what the window or a test reports into state that frame calls and fixed steps can ask for.
 * Put, Press and the others change the shared state at once and stamp the change with the next
 * frame and the next fixed step. The queries then compare these stamps with the clock, so nothing
 * has to be reset after a frame. Widgets and the selected input field don't wait for that: they
 * are told within the same call.
 */
#include "platform/device/input.h"

#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/touch.h"

namespace {

// A moment, as the frame calls and as the fixed steps count it.
struct Moment {
    // -1 stands for never.
    int64_t frame = -1, step = -1;

    static Moment Next() { return {Clock::FrameCount() + 1, Clock::FixedStepCount() + 1}; }
    // Two changes of one finger within a frame are told one after the other.
    static Moment NextAfter(const Moment& other) {
        // With the frame count at 7, a finger that comes down is stamped 8. If it lifts before the
        // next frame, that gives 9 rather than 8, so both are seen. Steps are counted the same way
        // on their own.
        const Moment next = Next();
        return {std::max(next.frame, other.frame + 1), std::max(next.step, other.step + 1)};
    }
    // Below 0: still to come; 0: now; above: over.
    int64_t Age() const { return Clock::InFixedStep() ? Clock::FixedStepCount() - step : Clock::FrameCount() - frame; }
    bool IsNow() const { return frame >= 0 && Age() == 0; }
};

// isDown changes with the report, while the moments may still lie ahead; Touches has to bring the
// two together.
struct Finger {
    Vector2 position;
    Moment began, moved, ended;
    bool isDown = false, isCancelled = false;
};

// isHeld too changes at once, before WentDown or WentUp tells of it.
struct KeyState {
    Moment down, up;
    bool isHeld = false;
};

struct State {
    Finger fingers[Input::kFingers];
    KeyState keys[static_cast<int>(Key::Count)];
    Vector2 position;
    // The last key change or the last finger that left; a finger coming down doesn't count.
    Moment acted;
    void (*source)() = nullptr;
    // What Touches returns points in here, so the next call overwrites it.
    Touch touches[Input::kFingers];
};
State g;

void AskSource() {
    if (g.source) g.source();
}
const FrameHook kAsk(FrameMoment::Input, AskSource);

// A finger that isn't down is left as it is, so ending one twice doesn't stamp it again.
void End(Finger& finger, bool isCancelled) {
    if (!finger.isDown) return;
    finger.isDown = false;
    finger.isCancelled = isCancelled;
    g.acted = Moment::Next();
    finger.ended = Moment::NextAfter(finger.began);
}

// A value out of range lands on the first or last entry instead of outside the array. The entry of
// Key::None stays untouched, as Press turns it away.
KeyState& StateOf(Key key) { return g.keys[std::clamp(static_cast<int>(key), 0, static_cast<int>(Key::Count) - 1)]; }

// Keys reach a field only while a finger would: a dialog over it keeps them away.
InputField* TypedInto() {
    InputField* field = InputField::Selected();
    const BoxCollider* collider = field ? field->Object().Get<BoxCollider>() : nullptr;
    // A field without a collider can't be covered and takes the keys.
    return !collider || Reach::IsFree(*collider) ? field : nullptr;
}

// Two keys for one direction count once, and opposite ones cancel out: Left and A give -1, and
// with D added 0.
float Axis(Key less, Key lessToo, Key more, Key moreToo) {
    if (InputField::Selected()) return 0;
    const float down = Input::IsHeld(less) || Input::IsHeld(lessToo) ? 1.0f : 0.0f;
    const float up = Input::IsHeld(more) || Input::IsHeld(moreToo) ? 1.0f : 0.0f;
    return up - down;
}

}  // namespace

std::span<const Touch> Input::Touches() {
    std::size_t count = 0;
    for (int32_t i = 0; i < kFingers; ++i) {
        const Finger& finger = g.fingers[i];
        // Skips a finger that never touched, and one whose beginning is still to come.
        if (finger.began.frame < 0 || finger.began.Age() < 0) continue;
        // isDown alone isn't enough: in the first frame of a quick tap it is already false, but
        // the end is stamped one frame later, so the finger still shows as Began.
        const bool hasEnded = !finger.isDown && finger.ended.Age() >= 0;
        if (hasEnded && finger.ended.Age() > 0) continue;
        // The later tests win: an end hides a beginning, and a beginning hides a move. A move and
        // an end that fall into one fixed step are thus seen as the end only.
        TouchPhase phase = finger.moved.IsNow() ? TouchPhase::Moved : TouchPhase::Stationary;
        if (finger.began.Age() == 0) phase = TouchPhase::Began;
        if (hasEnded) phase = finger.isCancelled ? TouchPhase::Cancelled : TouchPhase::Ended;
        g.touches[count++] = {i, finger.position, phase};
    }
    return {g.touches, count};
}

Vector2 Input::Position() { return g.position; }
bool Input::IsHeld(Key key) { return StateOf(key).isHeld; }
bool Input::WentDown(Key key) { return StateOf(key).down.IsNow(); }
bool Input::WentUp(Key key) { return StateOf(key).up.IsNow(); }
float Input::Horizontal() { return Axis(Key::Left, Key::A, Key::Right, Key::D); }
float Input::Vertical() { return Axis(Key::Down, Key::S, Key::Up, Key::W); }
// An age below 0 counts too, so this holds from the report itself to the end of the frame that
// sees it.
bool Input::HasActed() { return g.acted.frame >= 0 && g.acted.Age() <= 0; }
void Input::SetSource(void (*ask)()) { g.source = ask; }

void Input::Put(int32_t index, Vector2 pixels, bool isDown) {
    if (index < 0 || index >= kFingers) return;
    Finger& finger = g.fingers[index];
    g.position = pixels;
    // Compared with the old position, which is therefore overwritten only below. Coming down
    // somewhere else is a beginning, not a move.
    if (isDown && !finger.isDown) {
        finger.isDown = true;
        // A finger that returns within the frame in which it lifted begins one frame after that
        // end.
        finger.began = Moment::NextAfter(finger.ended);
    } else if (isDown && pixels != finger.position) {
        finger.moved = Moment::Next();
    }
    finger.position = pixels;
    if (!isDown) End(finger, false);
    Pointer::Touch(index, pixels, isDown);
}

void Input::Cancel(int32_t index) {
    if (index >= 0 && index < kFingers) End(g.fingers[index], true);
    Pointer::Cancel(index);
}

void Input::Hover(Vector2 pixels) {
    g.position = pixels;
    Pointer::Hover(pixels);
}

void Input::Wheel(float steps) {
    const SceneObject* under = Pointer::Find(g.position);
    if (auto* list = under ? under->GetAbove<ScrollView>() : nullptr) list->OnWheel(steps);
}

void Input::Press(Key key, bool isDown) {
    KeyState& state = StateOf(key);
    // Stands before the test for repeats, so that a held Backspace or arrow key goes on working in
    // the field. Submitting needs the first press, for which isHeld must still have its old value
    // here.
    if (InputField* field = isDown ? TypedInto() : nullptr) {
        constexpr int32_t kAll = 100'000;
        if (key == Key::Backspace || key == Key::Delete) field->Erase(key == Key::Backspace);
        if (key == Key::Left || key == Key::Right) field->MoveCaret(key == Key::Left ? -1 : 1);
        if (key == Key::Home || key == Key::End) field->MoveCaret(key == Key::Home ? -kAll : kAll);
        if (key == Key::Tab) field->SelectNext();
        if (!state.isHeld && (key == Key::Return || key == Key::KeypadEnter)) field->Submit();
    }
    // A repeat or a release without a press leaves no stamp, so each press gives one WentDown.
    if (key == Key::None || state.isHeld == isDown) return;
    state.isHeld = isDown;
    (isDown ? state.down : state.up) = g.acted = Moment::Next();
}

void Input::Type(std::string_view text) {
    if (InputField* field = TypedInto()) field->Type(text);
}
void Input::Compose(std::string_view text) {
    if (InputField* field = TypedInto()) field->Compose(text);
}

// Goes through Cancel and Press, so that widgets hear of it and held keys still get their WentUp.
// Fingers and keys that were not down get no stamp. The count starts at 1 to pass over Key::None.
void Input::Release() {
    for (int32_t index = 0; index < kFingers; ++index) Cancel(index);
    for (int key = 1; key < static_cast<int>(Key::Count); ++key) Press(static_cast<Key>(key), false);
    Compose({});
}

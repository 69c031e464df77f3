#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "platform/base/math.h"

enum class TouchPhase : int32_t { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int32_t finger = 0;
    Vector2 position;  // pixels from the lower left
    TouchPhase phase = TouchPhase::Stationary;
};

enum class Key : int32_t {
    None,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Digit0,
    Digit1,
    Digit2,
    Digit3,
    Digit4,
    Digit5,
    Digit6,
    Digit7,
    Digit8,
    Digit9,
    Left,
    Right,
    Up,
    Down,
    Space,
    Return,
    KeypadEnter,
    Escape,
    Tab,
    Backspace,
    Delete,
    Home,
    End,
    Shift,
    Control,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    Count
};

// Fingers, mouse and keys. What comes or goes is seen by the frame calls of one frame, and by one fixed step: the next.
namespace Input {
inline constexpr int32_t kFingers = 10;

// The fingers on the screen, with those that just left it. The mouse's left button is finger 0.
std::span<const Touch> Touches();
// Where the mouse is, or the finger that moved last.
Vector2 Position();

bool IsHeld(Key key);
bool WentDown(Key key);
bool WentUp(Key key);
// -1 to 1, from the arrow keys and WASD; a text that is being typed keeps them still.
float Horizontal();
float Vertical();
// The player has just let go of something or pressed a key: what is said now answers him.
bool HasActed();

// What happened, told by the window or a test. Widgets under a finger and the selected input field answer at once;
// frame calls and fixed steps see it from the next frame on.
void Put(int32_t finger, Vector2 pixels, bool isDown);
void Cancel(int32_t finger);
void Hover(Vector2 pixels);
void Wheel(float steps);           // away from the player, over the list under the mouse
void Press(Key key, bool isDown);  // again without a release: the key repeats, which only typing hears
void Type(std::string_view text);
void Compose(std::string_view text);  // a character that isn't chosen yet in the input method
// All fingers and keys are let go, as when the window loses the keyboard.
void Release();
// Called first in every frame; asks the window for what happened.
void SetSource(void (*ask)());
}  // namespace Input

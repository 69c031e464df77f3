#pragma once
#include <string>
#include <string_view>

#include "platform/base/math.h"

class SceneObject;

// What a player does and sees. Paths may leave out levels: "UIArena/ChangeBtn" is the nearest ChangeBtn below the
// nearest UIArena. What is hidden, or covered by something else, can't be touched: that fails with its name.
class TestPlayer {
public:
    void Click(std::string_view path);                // once it has stood there long enough to be meant
    void ClickAgain();                                // the same place at once, whatever lies there by now
    void Drag(std::string_view path, Vector2 units);  // to the right and up
    // One finger that stays: meanwhile the test lets time pass.
    void Hold(std::string_view path);
    void Move(Vector2 units);
    void Lift();
    void ClickLink(std::string_view path, std::string_view target);  // in the label there
    void Type(std::string_view path, std::string_view text);
    void Erase(std::string_view path);        // all of it, with the backspace key
    std::string Text(std::string_view path);  // of the label there, mark-up included
    bool IsShown(std::string_view path);
    SceneObject* Find(std::string_view path);  // fails where there is none

private:
    Vector2 m_finger;  // pixels
};

/*
 * Turns the drag of a finger into a direction to walk. Press brings the ring under the finger and
 * clears the old offset, Drag sums up the movements and raises ControlKey_Move with a vector of
 * length 1, and FixedStep repeats it while the finger rests. Lifting the finger, a scene change
 * and disabling all end in DragEnd.
 */
#include "features/main_screen/control_key.h"

#include "combat/auto_realize.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/touch.h"
#include "platform/widgets/tween.h"
#include "ui/ui_root.h"

SCRIPT(ControlKey, (m_Joy, m_key), ())
static const MainScreenPart s_part{"Control", UIAnchorEnum::BottomLeft};

void ControlKey::Created() {
    m_home = m_Joy->LocalPosition();
    Listener* touches = Listener::Of(&Object());
    touches->onPress = {this, &ControlKey::Press};
    touches->onDrag = {this, &ControlKey::Drag};
    Listen(SceneEventEnum::SceneChange, this, &ControlKey::Stop);
    SetFaint(true);
}

void ControlKey::SetFaint(bool isFaint) {
    constexpr float kFades = 0.25f, kFaint = 0.6f;
    TweenAlpha::Begin(m_Joy, kFades, isFaint ? kFaint : 1);
}

void ControlKey::Press(SceneObject*, bool isPressed) {
    if (!isPressed) return DragEnd();
    m_isPress = Helpers::instance().m_isJoykeyPress = true;
    m_dirOff = {};
    m_dir = {};
    m_Joy->SetPosition(Pointer::LastHit());
    SetFaint(false);
    AutoRealize::instance().ChangeMind();
}

void ControlKey::Drag(SceneObject*, Vector2 delta) {
    constexpr float kReach = 195;
    // A scene change can end the drag while the finger is still down; its movements then count for
    // nothing until the next press.
    if (!m_isPress) return;
    if (UIRootInstrance::instance()->bIsBottomFlag) Raise(UIEventEnum::BottomBtns, false, {});
    m_dirOff = m_dirOff + delta;
    const float length = m_dirOff.Length();
    m_dir = length > 0 ? Vector3{m_dirOff.x / length, m_dirOff.y / length, 0} : Vector3{};
    // The knob stops at 195 but the offset grows on: 300 to the right and 100 back leave 200, so
    // the knob is still at the edge.
    m_key->SetLocalPosition(m_dir * std::min(length, kReach));
    Raise(UIEventEnum::ControlKey_Move, m_dir);
}

// Whoever stands again after a blow goes on.
void ControlKey::FixedStep() {
    if (m_isPress && m_dir != Vector3{}) Raise(UIEventEnum::ControlKey_Move, m_dir);
}

void ControlKey::DragEnd() {
    // Several ways lead here, so only the first after a press raises the stop event.
    if (!std::exchange(m_isPress, false)) return;
    Helpers::instance().m_isJoykeyPress = false;
    m_key->SetLocalPosition({});
    m_Joy->SetLocalPosition(m_home);
    SetFaint(true);
    Raise(UIEventEnum::ControlKey_Stop);
}

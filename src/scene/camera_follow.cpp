/*
 * Places the camera at a fixed direction and a variable distance from its target in each fixed
 * step, and turns it towards a point above the target. Events change that distance, start a shake
 * or switch the grey picture. Zooming and walking share m_length: a zoom sets it, and walking
 * starts a return to the resting distance that FixedStep then carries out.
 */
#include "scene/camera_follow.h"

#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "platform/objects/smooth_move.h"
#include "platform/world/camera.h"
#include "scene/clear_view.h"
#include "scene/screen_effects.h"
#include "units/unit_records.h"

namespace {
constexpr float kRest = 17, kNearest = 8, kFarthest = 24, kTooFar = 22;
constexpr Vector3 kLooksAbove{0, 2, 0};
constexpr float kShakeTick = 0.03f, kShake = 0.02f;
}  // namespace

void CameraFollow::Follow(SceneObject& target) {
    Need(Camera::Main()).Object().GetOrAdd<CameraFollow>()->SetTag(&target);
    constexpr Vector3 kDir = GameDefaultSet::s_cameraDir;
    // The view's flat direction measured against the x axis: looking along z gives 90 - 90 = 0, so
    // the joystick needs no turn.
    GameDefaultSet::s_cameraAngle = Angle({1, 0, 0}, {kDir.x, 0, kDir.z}) - 90;
    GameDefaultSet::s_controlKeyRotoation = Quaternion::AngleAxis(GameDefaultSet::s_cameraAngle, {0, 1, 0});
}

void CameraFollow::Started() {
    Object().GetOrAdd<SmoothMove>();
    Object().GetOrAdd<ClearView>();
    Listen(SceneEventEnum::Camera_Shake, this, &CameraFollow::ShakeStart);
    Listen(SceneEventEnum::Camera_Zoom, this, &CameraFollow::Zoom);
    Listen(SceneEventEnum::Camera_Gray, this, &CameraFollow::Gray);
    Listen(UIEventEnum::ControlKey_Move, this, &CameraFollow::ResetCamera);
}

void CameraFollow::Destroyed() {
    TimeTaskManager::instance().RemoveTask(m_taskOver);
    TimeTaskManager::instance().RemoveTask(m_taskShake);
}

void CameraFollow::SetTag(SceneObject* target) {
    m_tag = target;
    m_dir = GameDefaultSet::s_cameraDir;
    // Moves the camera at once instead of leaving it at the old place until the next step.
    FixedStep();
}

void CameraFollow::FixedStep() {
    if (m_tag) {
        const Vector3 target = m_tag->Position();
        Object().SetPosition(target + m_dir * m_length - Vector3{0, m_downLength, 0});
        Object().LookAt(target + kLooksAbove);
        // Added after LookAt, so a shake shifts the picture without turning it.
        if (m_isShake) Object().SetPosition(Object().Position() + m_shakeVec);
    }
    if (!m_resetCamera) return;
    const float share = m_resetCounter.GetPassTime() * 0.5f;
    m_resetCamera = share <= 1;
    // The share reaches 1 after 2 seconds. Then the exact kRest is set, because ResetCamera
    // compares with it for equality.
    m_length = m_resetCamera ? Lerp(m_length, kRest, share) : kRest;
}

void CameraFollow::Zoom(float length) {
    m_resetCamera = false;
    m_length -= length;
    if (m_length < kNearest) m_length = kNearest;
    if (m_length > kFarthest) m_length = kTooFar;
    // The nearer, the lower: at a length of 8 the share is 0.2 and the camera sinks by 2.4; at 16
    // it no longer sinks.
    m_downLength = Lerp(3, 0, (m_length - 6) / 10);
}

void CameraFollow::ResetCamera(const Vector3& /*joystick*/) {
    // A joystick held down must not restart the counter, or the return would never end.
    if (m_length == kRest || m_resetCamera) return;
    m_resetCamera = true;
    m_resetCounter.ResetCounter();
}

void CameraFollow::Gray(bool on) {
    // Switching off does not create the effect where there has been none.
    if (on || Object().Get<AfterDraw>()) Object().GetOrAdd<AfterDraw>()->SetEnabled(on);
}

void CameraFollow::ShakeStart(int32_t time, int32_t range) {
    auto& timers = TimeTaskManager::instance();
    // The end of an earlier shake would otherwise cut this one short.
    timers.RemoveTask(m_taskOver);
    timers.RemoveTask(m_taskShake);
    const float seconds = static_cast<float>(time) * 0.001f;
    m_isShake = true;
    m_firstShake = false;
    m_shakeVec = {};
    m_shakeRange = static_cast<float>(range) * 0.01f;
    m_taskOver = timers.AddTask(Callback(this, &CameraFollow::ShakeOver), seconds);
    m_taskShake = timers.AddTask(Callback(this, &CameraFollow::Shake), seconds, kShakeTick);
}
void CameraFollow::ShakeOver() { m_isShake = false; }
void CameraFollow::Shake() {
    // The first call merely sets the flag; the shift stays zero until the second.
    if (!std::exchange(m_firstShake, true)) return;
    m_shakeVec =
        Vector3{Random::Range(0.0f, kShake), Random::Range(0.0f, kShake), Random::Range(0.0f, kShake)} * m_shakeRange;
}

#pragma once
#include "framework/time/time_task.h"
#include "framework/time/timers.h"

// Keeps the scene's camera at a fixed angle behind the own character.
class CameraFollow : public Component {
public:
    static constexpr int32_t kOrder = 200;  // after the units

    // Puts the scene's main camera behind it. The joystick's directions then are those of the view.
    static void Follow(SceneObject& target);

    void SetTag(SceneObject* target);
    void ShakeStart(int32_t time, int32_t range);  // milliseconds, percent
    void Zoom(float length);                       // nearer by so much
    void Gray(bool on);                            // the player is dead
    void ResetCamera(const Vector3& joystick);     // whoever walks sees as usual

    void Started() override;
    void FixedStep() override;
    void Destroyed() override;

private:
    void Shake();
    void ShakeOver();

    Ref<SceneObject> m_tag;
    Vector3 m_dir;
    float m_length = 17, m_downLength = 0;
    bool m_isShake = false, m_firstShake = false, m_resetCamera = false;
    Vector3 m_shakeVec;
    float m_shakeRange = 1;
    TimeTaskManager::Task m_taskOver, m_taskShake;
    TimeCounter m_resetCounter;
};

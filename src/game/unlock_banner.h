#pragma once
#include "framework/time/timers.h"
#include "platform/objects/component.h"

class Label;
class ParticleScaleControl;
class SceneObject;

// Announces a feature that a finished task unlocked: the banner grows, stays three seconds and shrinks away.
class UIUnlockFunctionShow : public Component {
public:
    void Ref(int32_t taskId);

    void Created() override;
    void Frame() override;

    ::Ref<Label> m_text;
    ::Ref<ParticleScaleControl> m_control;
    ::Ref<SceneObject> m_go;

private:
    void RefLevel(int32_t level);
    void SetScale(float scale);

    TimeCounter m_counter;
    bool m_work = false;
};

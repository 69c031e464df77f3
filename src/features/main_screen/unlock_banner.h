#pragma once
#include "framework/time/timers.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;

// Announces a feature that a finished task unlocked: the banner grows, stays three seconds and shrinks away.
class UIUnlockFunctionShow : public Component {
public:
    static void Announce(int32_t taskId);  // is finished: what it opens, if anything
    void Ref(int32_t taskId);

    void Created() override;
    void Frame() override;

    ::Ref<Label> m_text;
    ::Ref<SceneObject> m_go;

private:
    void RefLevel(int32_t level);
    void SetScale(float scale);

    TimeCounter m_counter;
    bool m_work = false, m_isSeen = false;
    static inline ::Ref<UIUnlockFunctionShow> s_shown;
};

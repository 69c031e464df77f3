#include "framework/time/timers.h"

#include "platform/objects/scene_object.h"
#include "platform/objects/script.h"

Timer::Timer(float maxTime, Callback<void()> endAction) {
    if (!(maxTime > 0)) return;
    m_enbled = true;
    m_endAction = std::move(endAction);
    m_timer = TimeTaskManager::instance().AddTask(Callback(this, &Timer::EndDevice), maxTime);
}

Timer::Timer(float updateTime, float maxTime, Callback<void()> updateAction, Callback<void()> endAction) {
    if (!(updateTime > 0 && maxTime > 0)) return;
    m_enbled = true;
    m_updateAction = std::move(updateAction);
    m_endAction = std::move(endAction);
    m_timer = TimeTaskManager::instance().AddTask(Callback(this, &Timer::UpdateDevice), maxTime, updateTime,
                                                  Callback(this, &Timer::EndDevice));
}

void Timer::Destroy() {
    if (std::exchange(m_enbled, false)) TimeTaskManager::instance().RemoveTask(m_timer);
}

// An action may end this timer's owner, so it is called last and as a copy.
void Timer::UpdateDevice() {
    if (!m_enbled) return;
    const auto action = m_updateAction;
    action();
}
void Timer::EndDevice() {
    if (!std::exchange(m_enbled, false)) return;
    const auto action = m_endAction;
    action();
}

// Shows its object only some time after the scene did.
class Delay : public Component {
public:
    float delayTime = 1;

    void Started() override {
        Object().SetActive(false);
        CallLater(delayTime, Callback(this, &Delay::DelayFunc));
    }
    void DelayFunc() { Object().SetActive(true); }
};
SCRIPT(Delay, (delayTime), ())

// A time that scenes note on an object; nothing ends by it.
class DestroyThisTimed : public Component {
public:
    float destroyTime = 0;
};
SCRIPT(DestroyThisTimed, (destroyTime), ())

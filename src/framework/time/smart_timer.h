#pragma once
#include "framework/core/singletons.h"

enum class TimeEventType : int32_t {
    Time,             // game time
    IngoreTimeScale,  // real time since the start
    RealServerTime    // the same, shifted by the smart timer's serverTimeDiff
};

// A countdown that reads its clock in every frame: missed intervals are not made up. The usual one:
//     SmartTimer::instance()->Subscribe(left, false, TimeEventType::IngoreTimeScale)
//         ->SetIntervalTime(1, {})->OnUpdate(Callback(this, &Discount::ShowTime))->Start();
// One without any callback is dropped at the next frame.
class TimeEvent : public std::enable_shared_from_this<TimeEvent> {
public:
    using Handle = std::shared_ptr<TimeEvent>;
    using EventCallback = Callback<void(Handle)>;

    void Init(float callTime, int32_t eventGlobalID, TimeEventType timeType);

    Handle SetIntervalTime(float intervalCallTime, EventCallback onUpdate);
    Handle OnUpdate(EventCallback callback);
    Handle OnUpdate(Callback<void()> callback);
    Handle OnComplete(EventCallback callback);
    Handle OnComplete(Callback<void()> callback);
    Handle Start();   // with the first update at once
    Handle Single();  // ends every other event that shares a callback with this one
    Handle Delay() { return Single(); }
    Handle SetPause(bool /*pauseState*/) { return shared_from_this(); }  // countdowns don't pause

    bool CallbackEqual(const TimeEvent& other) const;
    void Reset();
    bool Execute();  // true once it is over

    int32_t elapsedTimeRound() const { return static_cast<int32_t>(std::nearbyint(elapsedTime)); }
    int32_t surplusTimeRound() const { return static_cast<int32_t>(std::nearbyint(surplusTime)); }

    // As of the last update.
    float elapsedTime = 0;
    float surplusTime = 0;
    int32_t id = 0;

private:
    double Now() const;
    void Call(const EventCallback& withEvent, const Callback<void()>& empty);
    template <class C>
    Handle Set(C& place, C callback);

    double mStartTime = 0, mEndTime = 0, mNextTriggerTime = 0;
    float mUpdateIntervalTime = 0;
    bool mHasEventCallback = false;
    TimeEventType mTimeEventType = TimeEventType::Time;
    EventCallback mOnCompleteCallback, mOnUpdateCallback;
    Callback<void()> mOnEmptyCompleteCallback, mOnEmptyUpdateCallback;
};

class SmartTimer : public SceneSingleInstanceDontDestroy<SmartTimer> {
public:
    static constexpr const char* kName = "SmartTimer";

    // The time is in seconds from now, or a Unix time.
    TimeEvent::Handle Subscribe(double callTimeFromNow, bool useTimestamp, TimeEventType eventType);
    void SingleSet(const TimeEvent& timeEvent);
    void Frame() override;

    float serverTimeDiff = 0;

private:
    std::vector<TimeEvent::Handle> mTimeMonitors;
};

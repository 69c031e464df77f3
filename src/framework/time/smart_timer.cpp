/*
 * Keeps a list of countdowns and checks each against its clock once a frame. Subscribe puts an
 * event into the list, the chained setters give it callbacks, and Frame executes it until it
 * reports that it is over. Reset is how an event ends outside that walk: it clears the callback
 * flag, and the next Frame then drops the event.
 */
#include "framework/time/smart_timer.h"

#include "framework/time/time_utility.h"
#include "platform/objects/clock.h"

void TimeEvent::Init(float callTime, int32_t eventGlobalID, TimeEventType timeType) {
    mTimeEventType = timeType;
    mStartTime = Now();
    // Until an interval or Start moves it, the first trigger is the end itself, so a lone update
    // callback runs once, together with completion.
    mEndTime = mNextTriggerTime = mStartTime + static_cast<double>(callTime);
    id = eventGlobalID;
}

double TimeEvent::Now() const { return mTimeEventType == TimeEventType::Time ? Clock::Time() : Clock::RealTime(); }

template <class C>
TimeEvent::Handle TimeEvent::Set(C& place, C callback) {
    place = std::move(callback);
    // Set even for an empty callback, so SetIntervalTime(1, {}) already keeps the event in the
    // list.
    mHasEventCallback = true;
    return shared_from_this();
}
TimeEvent::Handle TimeEvent::SetIntervalTime(float intervalCallTime, EventCallback onUpdate) {
    mUpdateIntervalTime = intervalCallTime;
    // The cap brings a last update at the end: 5 seconds at an interval of 2 trigger at 2, 4 and
    // 5.
    mNextTriggerTime = std::min(mStartTime + static_cast<double>(intervalCallTime), mEndTime);
    return Set(mOnUpdateCallback, std::move(onUpdate));
}
TimeEvent::Handle TimeEvent::OnUpdate(EventCallback callback) { return Set(mOnUpdateCallback, std::move(callback)); }
TimeEvent::Handle TimeEvent::OnUpdate(Callback<void()> callback) {
    return Set(mOnEmptyUpdateCallback, std::move(callback));
}
TimeEvent::Handle TimeEvent::OnComplete(EventCallback callback) {
    return Set(mOnCompleteCallback, std::move(callback));
}
TimeEvent::Handle TimeEvent::OnComplete(Callback<void()> callback) {
    return Set(mOnEmptyCompleteCallback, std::move(callback));
}

TimeEvent::Handle TimeEvent::Start() {
    mNextTriggerTime = std::min(mStartTime, mEndTime);
    const Handle self = shared_from_this();
    if (Execute()) Reset();  // over before it began; the next frame drops it
    return self;
}

TimeEvent::Handle TimeEvent::Single() {
    if (!mHasEventCallback) PlatformLog(LogKind::Error, "请在设置完回调函数再使用Single功能");
    SmartTimer::instance()->SingleSet(*this);
    return shared_from_this();
}

bool TimeEvent::CallbackEqual(const TimeEvent& other) const {
    // Empty callbacks never match; otherwise two events that both lack, say, a completion would
    // count as twins.
    const auto same = [](const CallbackCore& a, const CallbackCore& b) { return a && a == b; };
    return same(mOnCompleteCallback, other.mOnCompleteCallback) ||
           same(mOnEmptyCompleteCallback, other.mOnEmptyCompleteCallback) ||
           same(mOnUpdateCallback, other.mOnUpdateCallback) ||
           same(mOnEmptyUpdateCallback, other.mOnEmptyUpdateCallback);
}

void TimeEvent::Reset() {
    mUpdateIntervalTime = 0;
    id = 0;
    mStartTime = mEndTime = 0;
    mHasEventCallback = false;
    mOnCompleteCallback = mOnUpdateCallback = {};
    mOnEmptyCompleteCallback = mOnEmptyUpdateCallback = {};
}

// A failing callback costs neither the other countdowns nor this one.
void TimeEvent::Call(const EventCallback& withEvent, const Callback<void()>& empty) {
    Guard("a countdown", [&] {
        // The references point at members, which a Reset from inside the callback would clear
        // while it runs; the copy keeps it alive.
        const auto call = withEvent;
        call(shared_from_this());
    });
    Guard("a countdown", [&] {
        const auto call = empty;
        call();
    });
}

bool TimeEvent::Execute() {
    if (!mHasEventCallback) return true;
    if (!(mNextTriggerTime <= Now())) return false;
    // Stored before the callbacks run, since they read the rounded values from the event.
    elapsedTime = static_cast<float>(Now() - mStartTime);
    surplusTime = static_cast<float>(mEndTime - Now());
    Call(mOnUpdateCallback, mOnEmptyUpdateCallback);
    if (mNextTriggerTime < mEndTime) {
        // Counted from the time that really passed, not from the planned trigger: an update due at
        // 1 that comes at 1.3 is followed by one at 2.3.
        mNextTriggerTime = std::min(mStartTime + static_cast<double>(elapsedTime + mUpdateIntervalTime), mEndTime);
        return false;
    }
    Call(mOnCompleteCallback, mOnEmptyCompleteCallback);
    return true;
}

TimeEvent::Handle SmartTimer::Subscribe(double callTimeFromNow, bool useTimestamp, TimeEventType eventType) {
    if (useTimestamp) callTimeFromNow -= static_cast<double>(TimeUtility::nowToTimestamp());
    if (eventType == TimeEventType::RealServerTime) callTimeFromNow += static_cast<double>(serverTimeDiff);
    auto event = std::make_shared<TimeEvent>();
    // Narrowed to float only once it is a span: a Unix time near 1.7 billion would be rounded to
    // steps of 128 seconds.
    event->Init(static_cast<float>(callTimeFromNow), 0, eventType);
    return mTimeMonitors.emplace_back(std::move(event));
}

void SmartTimer::SingleSet(const TimeEvent& timeEvent) {
    for (const auto& other : mTimeMonitors) {
        // Reset rather than erased, because a callback may get here while Frame is walking the
        // list by index.
        if (other.get() != &timeEvent && other->CallbackEqual(timeEvent)) other->Reset();
    }
}

void SmartTimer::Frame() {
    for (std::size_t i = 0; i < mTimeMonitors.size();) {  // callbacks may add events
        const auto event = mTimeMonitors[i];
        if (!event->Execute()) {
            ++i;
            continue;
        }
        event->Reset();
        // The index stays, as the next event has moved into this place.
        mTimeMonitors.erase(mTimeMonitors.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

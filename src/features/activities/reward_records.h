#pragma once
#include "features/activities/activity_data.h"
#include "framework/time/time_task.h"

// Its page shows how long it goes on. Only the server knows who has reached what.
class TimedActivityData : public RewardUsualActivityDataBase {
public:
    explicit TimedActivityData(const ActivityDef& def) : RewardUsualActivityDataBase(def) { m_isHaveCountdown = true; }
};
// The server counts something for the player, until the activity ends.
class CountingActivityData : public TimedActivityData {
public:
    explicit CountingActivityData(const ActivityDef& def) : TimedActivityData(def) { m_total = 0; }
    std::string content() const override;  // and how much it is by now
};

// What was claimed can be reached anew, by the next payment.
class SinglePaycheckActivityData : public TimedActivityData {
public:
    using TimedActivityData::TimedActivityData;
    void RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool isRefreshPanel) override;
};

// A gift with a window of its own.
class BigGiftActivityData : public RewardActivityDataBase {
public:
    using RewardActivityDataBase::RewardActivityDataBase;
    std::string name() const override;
    void WillOpen(int32_t startTime, int32_t endTime) override;
};

// Reached by what the player is or has: the client sees that by itself, the server only tells what was claimed.
class OwnGoalActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
    void Look();  // what he has reached by now
    static void Look(Activity_Type type);
    void Open() override;

protected:
    virtual bool IsMet(const PrizeData& prize) const { return prize.condition() <= Reached().value_or(0); }
    virtual bool CanBeLost() const { return false; }
};

// There from the first day, gone once all is claimed.
class LastingGoalActivityData : public OwnGoalActivityData {
public:
    explicit LastingGoalActivityData(const ActivityDef& def) : OwnGoalActivityData(def) { m_isShow = true; }
    void Read() override;

protected:
    void LookAtPrizes() override;
};
class UpgradeLevelActivityData : public LastingGoalActivityData {
public:
    using LastingGoalActivityData::LastingGoalActivityData;
    std::optional<int32_t> Reached() const override;

protected:
    bool IsMet(const PrizeData& prize) const override;  // some want rebirths too
};
class WingActivityData : public LastingGoalActivityData {
public:
    using LastingGoalActivityData::LastingGoalActivityData;
    std::optional<int32_t> Reached() const override;  // the wings' stage
};
class TitleActivityData : public LastingGoalActivityData {
public:
    using LastingGoalActivityData::LastingGoalActivityData;
    std::optional<int32_t> Reached() const override { return std::nullopt; }

protected:
    bool IsMet(const PrizeData& prize) const override;  // its condition is a title
};

class FightingActivityData : public LastingGoalActivityData {
public:
    using LastingGoalActivityData::LastingGoalActivityData;
    std::optional<int32_t> Reached() const override;

protected:
    bool CanBeLost() const override { return true; }
};

// For the time in the game today, in seconds.
class OnlineActivityData : public OwnGoalActivityData {
public:
    explicit OnlineActivityData(const ActivityDef& def);
    ~OnlineActivityData() override;
    std::optional<int32_t> Reached() const override;
    std::string Lacking(const PrizeData& prize) const override;  // the time that is left

protected:
    void LookAtPrizes() override;

private:
    TimeTaskManager::Task m_timer;
};

#pragma once
#include <memory>
#include <string>

#include "features/activities/activity_types.h"
#include "platform/base/ref.h"

struct ActivityDef;

// An activity as the game server runs it.
class ActivityDataBase : public Tracked, public std::enable_shared_from_this<ActivityDataBase> {
public:
    // The record that its kind needs.
    static std::shared_ptr<ActivityDataBase> Build(const ActivityDef& def);
    explicit ActivityDataBase(const ActivityDef* def);
    virtual ~ActivityDataBase() = default;

    int32_t id() const { return m_id; }
    virtual std::string name() const { return m_name; }
    const std::string& activityTime() const { return m_activityTime; }  // when it runs, in words
    std::string details() const;
    int32_t level() const;  // from which the player takes part
    const ActivityDef* def() const { return m_def; }
    ActivityState_Type state() const { return m_state; }
    void SetState(ActivityState_Type state) { m_state = state; }
    ActivityTab_Type tabType() const;
    bool isShow() const;                          // in the windows
    bool reminder() const { return m_reminder; }  // it has something to claim
    void SetReminder(bool reminder) { m_reminder = reminder; }

    virtual void WillOpen(int32_t /*startTime*/, int32_t /*endTime*/) {}  // server time in seconds
    virtual void Open() {}
    virtual void Close() {}

protected:
    const ActivityDef* m_def;
    int32_t m_id = 0;
    std::string m_name, m_activityTime;
    ActivityState_Type m_state = ActivityState_Type::Close;
    bool m_isShow = false, m_reminder = false;
};

// Gives rewards for as long as the server says, from the moment it says so.
class RewardUsualActivityDataBase : public ActivityDataBase {
public:
    using ActivityDataBase::ActivityDataBase;
    void WillOpen(int32_t startTime, int32_t endTime) override;
    void Open() override;
    void Close() override;

    int32_t m_startTime = 0, m_endTime = 0;
};
class UsualRewardActivityData : public RewardUsualActivityDataBase {
public:
    using RewardUsualActivityDataBase::RewardUsualActivityDataBase;
};

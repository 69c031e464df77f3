#pragma once
#include <memory>
#include <string>

#include "features/activities/activity_types.h"

struct ActivityDef;

// An activity as the game server runs it.
class ActivityDataBase : public std::enable_shared_from_this<ActivityDataBase> {
public:
    explicit ActivityDataBase(const ActivityDef* def);
    virtual ~ActivityDataBase() = default;

    int32_t id() const { return m_id; }
    virtual std::string name() const { return m_name; }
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
    std::string m_name;
    ActivityState_Type m_state = ActivityState_Type::Close;
    bool m_isShow = false, m_reminder = false;
};

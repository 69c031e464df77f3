#pragma once
#include "features/activities/activity_data.h"
#include "framework/core/singletons.h"

// The timed events of the game server. Until it told when it opened, there are none.
class ActivityManager : public SingleInstance<ActivityManager> {
public:
    std::shared_ptr<ActivityDataBase> GetActivity(int32_t id) const;
    std::shared_ptr<ActivityDataBase> GetActivity(Activity_Type type) const;  // the first of its kind
    const OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>>& data() const { return m_activity; }
    bool IsOpenActivity(int32_t id) const;  // 0 always is

    int32_t openServerTime() const { return m_openServerTime; }  // Unix seconds; 0 until the server told it
    void SetOpenServerTime(int32_t time);

private:
    OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>> m_activity;
    int32_t m_openServerTime = 0;
};

#pragma once
#include "features/activities/activity_data.h"
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_active_info;
}

// The timed events of the game server. Until it told when it opened, there are none.
class ActivityManager : public SingleInstance<ActivityManager> {
public:
    std::shared_ptr<ActivityDataBase> GetActivity(int32_t id) const;
    std::shared_ptr<ActivityDataBase> GetActivity(Activity_Type type) const;  // the first of its kind
    const OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>>& data() const { return m_activity; }
    template <class Data>
    std::shared_ptr<Data> Get(Activity_Type type) const {
        return std::dynamic_pointer_cast<Data>(GetActivity(type));
    }
    bool IsOpenActivity(int32_t id) const;                                   // 0 always is
    void SetActivity(const ProtoNetWorkMessage::gs2c_active_info& message);  // some open, or close

    static void ReqPreEnterActivityMap(int32_t id);

    int32_t openServerTime() const { return m_openServerTime; }  // Unix seconds; 0 until the server told it
    void SetOpenServerTime(int32_t time);

    std::shared_ptr<ActivityDataBase> notice;  // the one that opened last, or will next

private:
    OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>> m_activity;
    int32_t m_openServerTime = 0;
};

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
    // The same as its own record class; null when it is none.
    //     if (const auto fund = ActivityManager::instance().Get<GrowthFundActivityData>(Activity_Type::GrowthFund)) …
    template <class Data>
    std::shared_ptr<Data> Get(Activity_Type type) const {
        return std::dynamic_pointer_cast<Data>(GetActivity(type));
    }
    const OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>>& data() const { return m_activity; }
    bool IsOpenActivity(int32_t id) const;  // 0 always is

    // What a tab of the windows lists. Some kinds can be switched off by the server.
    std::vector<std::shared_ptr<ActivityDataBase>> GetTabActivity(ActivityTab_Type tab) const;
    static bool IsSwitchedOn(Activity_Type type);
    static void SkipToDailyActivity(const std::shared_ptr<ActivityDataBase>& data);  // opens the window there
    static void GoToEvent(const std::shared_ptr<ActivityDataBase>& event);  // from the main screen, while it runs
    static void SkipToRewardActivity(const std::shared_ptr<ActivityDataBase>& data);

    // By the server's word.
    void SetActivity(const ProtoNetWorkMessage::gs2c_active_info& message);  // some open, or close
    void ChangeState(int32_t activityId, int32_t prizeIndex, ActivityPrizeState_Type state);
    int32_t openServerTime() const { return m_openServerTime; }  // Unix seconds; 0 until the server told it
    void SetOpenServerTime(int32_t time);                        // after other rows: the activities follow them
    void RowsHaveChanged() { m_hasNewRows = true; }
    int32_t onlineTime() const;           // seconds that the player spent in the game today
    void SetOnlineTime(int32_t seconds);  // by now
    // One that no row of the table makes: the sign-in, the gifts of seven days. Not where its id is taken.
    void Add(const std::shared_ptr<ActivityDataBase>& activity);

    static void ReqPreEnterActivityMap(int32_t id);

    std::shared_ptr<ActivityDataBase> notice;  // the one that opened last, or will next

private:
    OrderedMap<int32_t, std::shared_ptr<ActivityDataBase>> m_activity;
    std::vector<int32_t> m_added;  // the ids of those that no row makes
    int32_t m_openServerTime = 0;
    bool m_hasNewRows = false;
    std::optional<int64_t> m_cameOnline;  // Unix seconds, less what was before
};

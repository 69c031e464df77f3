#pragma once
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"

struct Daily_goalDef;
struct Liveness_awardDef;
namespace ProtoNetWorkMessage {
class daily_goal_info;
class gs2c_all_daily_goal_info;
}  // namespace ProtoNetWorkMessage

// One of the day's goals: something that the game offers anyway, so many times for points.
struct DailyInfoData {
    explicit DailyInfoData(const Daily_goalDef& def);

    bool IsDone() const;
    bool IsUnlock() const;  // the player may go there
    bool GetIsOnTime(const DateTime& now) const;
    bool GetIsUseYuanBao() const;  // by spending: nobody is reminded of that
    bool IsWaiting() const;        // he could do it now

    const Daily_goalDef* m_def;
    int32_t DoneCount = 0;          // rounds
    int32_t m_hasConditionNum = 0;  // of the one under way
    std::string timeStr;            // "10:00-12:00;19:30-21:00"; empty: at any time

private:
    std::vector<std::pair<int32_t, int32_t>> m_hours;  // seconds of the day
};

// The day's goals, and the chests that their points open.
class DailyManager : public SingleInstance<DailyManager> {
public:
    DailyManager();

    const OrderedMap<int32_t, DailyInfoData>& Goals() const { return m_goals; }  // those that are offered, by id
    int32_t Liveness() const { return m_points; }
    int32_t MostLiveness() const;  // of the last chest
    bool IsClaimed(const Liveness_awardDef& chest) const;
    bool CanClaim(const Liveness_awardDef& chest) const;
    static void Claim(const Liveness_awardDef& chest);

    // By the server's word.
    void InitNetMsg(const ProtoNetWorkMessage::gs2c_all_daily_goal_info& message);
    void InitNetMsg(const ProtoNetWorkMessage::daily_goal_info& goal);
    void SetLiveness(int32_t points);
    void SetLivenessAward(int32_t mask);

private:
    OrderedMap<int32_t, DailyInfoData> m_goals;
    int32_t m_points = 0;
    uint32_t m_claimed = 0;
};

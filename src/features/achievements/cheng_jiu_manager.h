#pragma once
#include <string>

#include "framework/core/singletons.h"

struct AchievementDef;
struct HonourDef;

enum class mAchieveInfoState : int32_t { None, HadGet, CanGet };

// An achievement, as the server counts it.
struct mAchieveInfo {
    const AchievementDef* mDef = nullptr;
    int32_t count = 0;
    mAchieveInfoState state = mAchieveInfoState::None;

    bool IsReached() const;
};

// Achievements by group, the points that they bring, and the medal that these and a whole group lead to.
class ChengJiuManager : public SingleInstance<ChengJiuManager> {
public:
    using Group = std::vector<mAchieveInfo>;
    ChengJiuManager();
    const OrderedMap<int32_t, Group>& Groups() const { return m_groups; }
    mAchieveInfoState CheckGroupBtnState(int32_t group) const;
    bool HasReward() const;

    int32_t Point() const { return m_point; }
    const HonourDef* CurrentMedal() const;  // null without one
    const HonourDef* NextMedal() const;     // null at the top
    bool CanGainMedal() const;

    // From the server.
    void SetChengJiuPoint(int32_t point);
    void SetMedal(int32_t id);
    void RefrshChengJiu(int32_t id, int32_t count, mAchieveInfoState state);
    void SetAchieveInfoHadGet(int32_t id);

    static void RequestAchieveInfo();
    static bool RequestGetReward(int32_t id);  // false while another one is being claimed
    static bool IsClaiming();
    static void RequestMedal(int32_t id);
    int32_t m_refusals = 0;  // of claims

private:
    mAchieveInfo* Find(int32_t id);

    OrderedMap<int32_t, Group> m_groups;
    int32_t m_medal = 0, m_point = 0;
};

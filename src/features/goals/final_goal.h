#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

// The great goals of a server's first days, and of the days after two were joined: one after the other, each for some
// days.
struct FinalGoalInfo {
    enum Type : int32_t { Fight = 1, Purgatory, Boss, GetGold, BastionWin };
    enum State : int32_t { None, Have, Can };  // Have: its reward was taken
    enum Model : int32_t { Wing = 1, Weapon, Clothe };
    int32_t id = 0, type = 0;
    int32_t openDay = 0, days = 0;  // the first day is 1
    int32_t target = 0, group = 0;  // the latter of a boss
    PropList rewards;
    std::string title, condition, award;  // the condition has a place for how far the player is
    int32_t modelType = 0, power = 0;
    std::string model;  // for the player's class and sex
    int32_t progress = 0, told = None;

    int32_t Reached() const;
    State state() const;  // by what the player is now
};

class FinalGoalMgr : public SingleInstance<FinalGoalMgr> {
public:
    enum FinalOrMerge : int32_t { FinalGoal = 1, MergeGoal };

    static void RequestFinalGoalcfg();
    static void RequestMergeGoalcfg();  // only while two servers' joining is celebrated
    static void RequestInfo(FinalOrMerge type);
    static void RequestGetReward(int32_t id, FinalOrMerge type);

    const FinalGoalInfo* GetCurrent(FinalOrMerge type) const;  // the first that isn't done; null when none runs
    int64_t EndOf(const FinalGoalInfo& goal, FinalOrMerge type) const;  // Unix seconds
    bool GetCanGetReward(FinalOrMerge type) const;                      // or there is one that he hasn't seen
    void SetReminder(FinalOrMerge type);                                // he looks at them

    template <class Message>
    void ReceiveCfg(const Message& message, FinalOrMerge type);
    template <class Message>
    void ReceiveInfo(const Message& message, FinalOrMerge type);
    static void ReceiveGetReward(int32_t errcode, FinalOrMerge type);

private:
    struct Series {
        std::vector<FinalGoalInfo> goals;  // by their ids
        bool isSeen = false;
    };
    const Series& Of(FinalOrMerge type) const { return type == FinalGoal ? m_final : m_merge; }
    Series& Of(FinalOrMerge type) { return type == FinalGoal ? m_final : m_merge; }
    bool IsRunning(const FinalGoalInfo& goal, FinalOrMerge type) const;

    Series m_final, m_merge;
};

#pragma once
#include "ui/prop_data.h"

enum class RoundTaskState : int32_t { None, Have, Can };  // under way, its reward was taken, or can be

enum class RoundTaskConditionType : int32_t {
    Recharge = 1,
    FinishDailyTask,
    KillBoss,
    GetGold,
    GuildPurgatory,
    Lottery,
    Activity,
    SingleCopy,
    SpendMoney,
    KillMonster,
    CollectionProp,
    FindNPC,
    OnLineTime,
    ChatTimes,
    GetProp,
    GetLevelUpSystemExp,
    GetSkillExp,
    PrayTimes,
    FunctionPlay
};

struct Round_taskDef;

// One of the tasks that the player was dealt.
class mRoundTask {
public:
    // An unknown id is logged; the task has no reward then and is never done.
    mRoundTask(int32_t taskId, int32_t progress, int32_t state, double told);
    void SetState(int32_t state);
    void SetProgress(int32_t progress,
                     double told);  // of what the server told just then; minutes online go on by themselves
    bool Refresh();                 // those minutes; true when there are more
    int32_t Target() const;         // in minutes for those

    int32_t mID;
    const Round_taskDef* mDef;
    RoundTaskConditionType mtaskType{};
    RoundTaskState mtaskState{};
    int32_t mProgress = 0;
    PropList mPropDataList;

private:
    void Check();
    int32_t m_seconds = 0;  // online, as the server told it at m_told
    double m_told = 0;
};

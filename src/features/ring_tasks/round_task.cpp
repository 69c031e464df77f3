/*
 * Turns what the server tells about one task into what the client shows: its rewards, its progress
 * and whether it can be claimed. Time online arrives in seconds and is carried on from the moment
 * it was told, in whole minutes. State has to be set before progress, because reaching the target
 * lifts only a task that is still under way.
 */
#include "features/ring_tasks/round_task.h"

#include "config/task_tables.h"
#include "features/tasks/task_award.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"

namespace {
constexpr int32_t kPoints = 80000026, kExperience = 80000005, kMinute = 60;
}

mRoundTask::mRoundTask(int32_t taskId, int32_t progress, int32_t state, double told)
    : mID(taskId), mDef(Round_taskDefManager::instance().GetDataByID(taskId)) {
    if (!mDef) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("找不到配置：{0}", taskId));
        return;
    }
    mtaskType = static_cast<RoundTaskConditionType>(mDef->m_conditionType);
    if (mDef->m_award_integral > 0)
        mPropDataList.push_back(std::make_shared<PropData>(kPoints, mDef->m_award_integral));
    if (mDef->m_awardexp > 0) mPropDataList.push_back(std::make_shared<PropData>(kExperience, mDef->m_awardexp));
    const PropList items = TaskAwards::Of(mDef->m_awardItems, mDef->m_zhanShiAwardItems, mDef->m_faShiAwardItems,
                                          mDef->m_daoShiAwardItems);
    mPropDataList.insert(mPropDataList.end(), items.begin(), items.end());
    SetState(state);
    SetProgress(progress, told);
}

int32_t mRoundTask::Target() const {
    if (!mDef) return 0;
    return mtaskType == RoundTaskConditionType::OnLineTime ? mDef->m_condition1 / kMinute : mDef->m_condition1;
}

void mRoundTask::SetState(int32_t state) {
    mtaskState = static_cast<RoundTaskState>(state);
    // A claim sets the state alone, and the progress is then shown as full.
    if (mtaskState == RoundTaskState::Have) mProgress = Target();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RoundTask);
}
void mRoundTask::SetProgress(int32_t progress, double told) {
    mProgress = progress;
    m_seconds = progress;
    m_told = told;
    // Comes before the check: for time online mProgress still holds seconds here, and 1750 against
    // a target of 30 minutes would pass as done.
    Refresh();
    Check();
}
bool mRoundTask::Refresh() {
    if (mtaskType != RoundTaskConditionType::OnLineTime) return false;
    const auto minutes = static_cast<int32_t>(m_seconds + Helpers::time() - m_told) / kMinute;
    // Stores the new minutes and compares them with the old in one step.
    const bool isMore = std::exchange(mProgress, minutes) != minutes;
    Check();
    return isMore;
}
void mRoundTask::Check() {
    // A task whose reward was taken never goes back to Can.
    if (mtaskState != RoundTaskState::None || !mDef || mProgress < Target()) return;
    mtaskState = RoundTaskState::Can;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RoundTask);
}

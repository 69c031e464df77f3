#include "features/activities/activity_data.h"

#include "config/activity_tables.h"
#include "features/activities/daily_activity_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"

std::shared_ptr<ActivityDataBase> ActivityDataBase::Build(const ActivityDef& def) {
    switch (static_cast<Activity_Type>(def.m_detailType)) {
        case Activity_Type::Feast: return std::make_shared<FeastActivityData>(&def);
        case Activity_Type::KungFu: return std::make_shared<KungFuActivityData>(&def);
        case Activity_Type::ExorciseDemons: return std::make_shared<ExorciseDemonsActivityData>(&def);
        case Activity_Type::BraveTrials:
        case Activity_Type::FaBaoTrial: return std::make_shared<BraveTrialsActivityData>(&def);
        case Activity_Type::FamTreasure:
        case Activity_Type::RuneStoneActivity: return std::make_shared<FamTreasureActivityData>(&def);
        case Activity_Type::MonsterSiege:
        case Activity_Type::CarriageDoubleReward:
        case Activity_Type::EatChicken: return std::make_shared<DailyUsualActivityDataBase>(&def);
        case Activity_Type::DiscountMall:
        case Activity_Type::HappyReward:
        case Activity_Type::MergeGoal:
        case Activity_Type::RoundTask: return std::make_shared<UsualRewardActivityData>(&def);
        default: return std::make_shared<ActivityDataBase>(&def);
    }
}

ActivityDataBase::ActivityDataBase(const ActivityDef* def) : m_def(def) {
    if (!def) return;
    m_id = def->m_iD;
    m_name = Helpers::Language(def->m_name);
    if (def->m_time != 0) m_activityTime = Helpers::Language(def->m_time);
}
std::string ActivityDataBase::details() const {
    return m_def && m_def->m_details != 0 ? Helpers::Language(m_def->m_details) : "";
}
int32_t ActivityDataBase::level() const { return m_def ? m_def->m_level : 0; }

void RewardUsualActivityDataBase::WillOpen(int32_t startTime, int32_t endTime) {
    m_startTime = startTime;
    m_endTime = endTime;
    Open();
}
void RewardUsualActivityDataBase::Open() {
    m_state = ActivityState_Type::Open;
    Raise(UIEventEnum::ActivityRewardOpen, m_id);
}
void RewardUsualActivityDataBase::Close() {
    m_state = ActivityState_Type::Close;
    Raise(UIEventEnum::ActivityRewardClose, m_id);
}

ActivityTab_Type ActivityDataBase::tabType() const {
    return m_def ? static_cast<ActivityTab_Type>(m_def->m_type) : ActivityTab_Type::None;
}
bool ActivityDataBase::isShow() const { return m_isShow || (m_def && m_def->m_alwaysShow == 1); }

#include "features/treasure_trial/fabao_trial_panels.h"

#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "features/treasure_trial/fabao_trial_mgr.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "units/unit_records.h"

SCRIPT(FaBaoTrial, (), ())
SCRIPT(UIFaBaoTrialNPC, (), ())
SCRIPT(FaBaoTrialRank, (m_rank, m_name, m_score), ())
SCRIPT(FaBaoTrialActivity, (mCountdown, m_rankList, mRank), ())
static const MapGoal s_goal{"UIFaBaoTrial", {Map_Type::FaBaoTrial}};

namespace {
std::shared_ptr<BraveTrialsActivityData> TrialOfTreasures() {
    return ActivityManager::instance().Get<BraveTrialsActivityData>(Activity_Type::FaBaoTrial);
}
// "1:02:05", "2:05".
std::string TimeText(int64_t seconds) {
    const auto two = [](int64_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    const int64_t hours = seconds / 3600, minutes = seconds % 3600 / 60;
    return (hours > 0 ? ToText(hours) + ":" + two(minutes) : ToText(minutes)) + ":" + two(seconds % 60);
}
}  // namespace

// ---- The way in

std::shared_ptr<BraveTrialsActivityData> FaBaoTrial::Trial() const { return TrialOfTreasures(); }
void FaBaoTrial::Refuse(bool isOpen) const {
    constexpr int32_t kLevelTooLow = 606802025, kNotOpen = 606802026;
    Helpers::Say(isOpen ? kLevelTooLow : kNotOpen);
}

// ---- On the map

void FaBaoTrialRank::SetInfo(int32_t rank, const std::string& name, int32_t damage) {
    const auto number = [](int32_t value) { return value == 0 ? "--" : ToText(value); };
    m_rank->SetText(number(rank));
    m_name->SetText(Literal(name));
    m_score->SetText(number(damage));
}

void FaBaoTrialActivity::Created() {
    Listen(UIEventEnum::UpdateFaBaoTrailRanking, this, &FaBaoTrialActivity::UpdateRanking);
}
void FaBaoTrialActivity::Open() {
    TargetBase::Open();
    Raise(ChatBroadcast::HideChat);
    UpdateRanking();
}
void FaBaoTrialActivity::Frame() {
    const auto trial = TrialOfTreasures();
    if (trial) mCountdown->SetText(TimeText(std::max<int64_t>(trial->endTime() - Helpers::serverTime(), 0)));
}

void FaBaoTrialActivity::UpdateRanking() {
    const GamePlayerInfo& self = Helpers::playerInfo();
    std::vector<FaBaoTrialMgr::Damage> list = FaBaoTrialMgr::instance().GetFaBaoDamageList();
    const auto own = std::ranges::find(list, self.m_ID, &FaBaoTrialMgr::Damage::player);
    const bool isRanked = own != list.end();
    mRank->SetInfo(isRanked ? static_cast<int32_t>(own - list.begin()) + 1 : 0, self.m_name,
                   isRanked ? own->damage : 0);
    for (std::size_t i = 0; i < m_rankList.size(); ++i) {
        m_rankList[i]->Object().SetActive(i < list.size());
        if (i < list.size()) m_rankList[i]->SetInfo(static_cast<int32_t>(i) + 1, list[i].name, list[i].damage);
    }
}

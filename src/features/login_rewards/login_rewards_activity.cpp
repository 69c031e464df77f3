/*
 * Works out from two masks which log-in days can be claimed, were missed or are still to come.
 * SetReached also notes the last day of log-in, against which IsMissed compares, and GetGold gives
 * the price read from the settings.
 */
#include "features/login_rewards/login_rewards_activity.h"

#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "framework/helpers/helpers.h"
#include "net/variants.h"

namespace {
using enum ActivityPrizeState_Type;

template <void (NewServiceLoginActivityData::*kTake)(int32_t)>
void Tell(int32_t mask) {
    const auto days = ActivityManager::instance().Get<NewServiceLoginActivityData>(Activity_Type::NewServiceLogin);
    if (days) (days.get()->*kTake)(mask);
}
const ActivityRecord<NewServiceLoginActivityData> kRecord{Activity_Type::NewServiceLogin};
const Variants kNumbers{
    Variants::OfRole,
    {{22, &Tell<&NewServiceLoginActivityData::SetReached>}, {23, &Tell<&NewServiceLoginActivityData::SetClaimed>}}};
}  // namespace

NewServiceLoginActivityData::NewServiceLoginActivityData(const ActivityDef& def) : TimedActivityData(def) {
    const GlobalVariableDef* settings = Helpers::globalVariable();
    if (!settings || settings->m_repairLogin.empty()) return;
    int32_t prizeIndex = 0;
    // Semicolons and commas both separate: "5;10,20" prices prizes 1, 2 and 3. An unreadable cost
    // becomes 0.
    for (const std::string& cost : Split(Replace(settings->m_repairLogin, ";", ","), ','))
        m_gold[++prizeIndex] = ReadInt(cost).value_or(0);
}

int32_t NewServiceLoginActivityData::GetGold(int32_t prizeIndex) const {
    const auto found = m_gold.find(prizeIndex);
    return found == m_gold.end() ? 0 : found->second;
}
bool NewServiceLoginActivityData::IsMissed(const PrizeData& day) const {
    // With 4 as the last day, an unreached day 2 is missed but day 5 is merely to come.
    return day.prizeState() == Not && day.condition() < m_loginNum;
}

void NewServiceLoginActivityData::Close() {
    m_loginNum = 0;
    TimedActivityData::Close();
}

void NewServiceLoginActivityData::SetReached(int32_t mask) {
    // The last set bit wins, so the prizes must stand in ascending order. An empty mask leaves
    // m_loginNum alone.
    for (const auto& day : m_prize) {
        if (PrizeStates::HasBit(mask, *day)) m_loginNum = day->prizeIndex();
    }
    ChangeStates([=](const PrizeData& day) {
        return day.prizeState() == Yet ? Yet : PrizeStates::HasBit(mask, day) ? Can : Not;
    });
    ShowChange();  // a day may be missed now that wasn't there yet
}
void NewServiceLoginActivityData::SetClaimed(int32_t mask) {
    // An unset bit changes nothing, so a claim is never taken back here.
    ChangeStates([=](const PrizeData& day) { return PrizeStates::HasBit(mask, day) ? Yet : day.prizeState(); });
}

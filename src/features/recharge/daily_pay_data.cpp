/*
 * Works out which recharge rewards can be claimed and which recharge window to offer. Tiers depend
 * on the last claimed id, the rewards for several days on a flag of their own. Sorting,
 * GetCanGetReward and MyTurn build on both.
 */
#include "features/recharge/daily_pay_data.h"

#include "game/session_order.h"
#include "game/system_control.h"

using State = PayPrizeState_Type;

static const Step s_leaveFirst{LeaveRole::FirstPayManager, &FirstPayManager::Empty};
static const Step s_leaveDaily{LeaveRole::DailyPayData, &DailyPayData::Empty};

State DailyPayData::StateOf(const Tier& tier) const {
    if (tier.id <= CurrentLevel) return State::Yet;
    // Finds the first unclaimed tier, which relies on the order by id. With tier 2 claimed and
    // enough paid for 3 and 4, only 3 can be claimed.
    const auto next = std::ranges::find_if(m_dailyData, [this](const Tier& each) { return each.id > CurrentLevel; });
    return next != m_dailyData.end() && next->id == tier.id && tier.total <= CurrentPayTotal ? State::Can : State::Cant;
}
State DailyPayData::StateOf(const Days& days) const {
    return days.isClaimed ? State::Yet : days.day <= mTotalRechargeDay ? State::Can : State::Cant;
}

std::vector<DailyPayData::Days> DailyPayData::GetDailyTotalRechargeList() const {
    std::vector<Days> list = mDailyTotalRechargeList;
    // Indexed by the state's number, so states must stay within 0 to 2.
    constexpr int32_t kOrder[] = {1, 0, 2};  // by state
    std::ranges::stable_sort(list, {}, [&](const Days& days) { return kOrder[static_cast<int32_t>(StateOf(days))]; });
    return list;
}

bool DailyPayData::GetCanGetReward() const {
    const auto waits = [this](const auto& each) { return StateOf(each) == State::Can; };
    return std::ranges::any_of(m_dailyData, waits) || std::ranges::any_of(mDailyTotalRechargeList, waits);
}
bool DailyPayData::MyTurn() const {
    // Comparing an id with a count requires tier ids that run from 1 without gaps.
    return CurrentLevel != static_cast<int32_t>(m_dailyData.size()) || GetCanGetReward();
}

const char* FirstPayManager::WindowToOffer(bool heedsSwitches) {
    const auto isOpen = [&](SystemSwitch entry) { return !heedsSwitches || SystemControlManager::IsOpen(entry); };
    if (instance().first.IsOffered() && isOpen(SystemSwitch::ShouChong)) return "UIFirstPay";
    if (DailyPayData::instance().MyTurn() && isOpen(SystemSwitch::MeiRiChongZhi)) return "UIDailyPay";
    return "UIVipPrepaid";
}

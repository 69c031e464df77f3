#include "features/recharge/daily_pay_data.h"
#include "features/recharge/first_pay_manager.h"
#include "framework/core/ui_events.h"
#include "game/red_dots.h"
#include "net/processers.h"
#include "net/variants.h"
#include "proto/recharge.pb.h"

using namespace ProtoNetWorkMessage;

static const RedDotRule s_daily{XRedDotEnum::DailyFirstPay, [] {
                                    const auto& daily = FirstPayManager::instance().daily;
                                    return daily.IsOffered() && daily.prizeState == PayPrizeState_Type::Can;
                                }};
static const RedDotRule s_tiers{XRedDotEnum::RechargeDailyPay,
                                [] { return DailyPayData::instance().GetCanGetReward(); }};

namespace {
using State = PayPrizeState_Type;

template <class Message>
FirstPayData Read(const Message& message) {
    FirstPayData data{message.price(), message.gold_num(), {}, 0};
    for (const award_type& award : message.items()) {
        data.props.push_back(std::make_shared<PropData>(award.award_id(), award.award_num()));
        if (award.is_show() == 1) data.weaponModel = award.award_id();
    }
    return data;
}

void OnFirst(const gs2c_get_first_pay_award& message) {
    FirstPayManager::instance().first.data = Read(message);
    Raise(UIEventEnum::FirstPayInit);
    Raise(UIEventEnum::FirstPayStateChange);
}
void OnDaily(const gs2c_get_everyday_first_pay_award& message) {
    FirstPayManager::instance().daily.data = Read(message);
    Raise(UIEventEnum::DailyFirstPayInit);
    Raise(UIEventEnum::FirstPayStateChange);
}

// Two bits: earned, claimed.
void SetFirst(int32_t state) {
    FirstPayManager::instance().first.prizeState = (state & 3) == 1   ? State::Can
                                                   : (state & 3) == 3 ? State::Yet
                                                                      : State::Cant;
    Raise(UIEventEnum::FirstPayBtnState);
    Raise(UIEventEnum::FirstPayStateChange);
}
void SetDaily(int32_t state) {
    FirstPayManager::instance().daily.prizeState = static_cast<State>(state);
    Raise(UIEventEnum::DailyFirstPayBtnState);
    Raise(UIEventEnum::FirstPayStateChange);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::DailyFirstPay);
}

void OnTiers(const gs2c_daily_recharge_data& message) {
    auto& tiers = DailyPayData::instance().m_dailyData;
    tiers.clear();
    for (const daily_recharge_data& tier : message.data()) tiers.push_back({tier.id(), tier.total()});
    std::stable_sort(tiers.begin(), tiers.end(), [](const auto& a, const auto& b) { return a.id < b.id; });
}
void OnToday(const gs2c_daily_recharge_info& message) {
    DailyPayData& data = DailyPayData::instance();
    data.CurrentPayTotal = message.daily_money();
    data.CurrentLevel = message.daily_reward_id();
    Raise(UIEventEnum::FirstPayStateChange);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RechargeDailyPay);
}

const Processers kGifts{{GameCode::cmd_gs2c_get_first_pay_award, OnFirst},
                        {GameCode::cmd_gs2c_get_everyday_first_pay_award, OnDaily},
                        {GameCode::cmd_gs2c_daily_recharge_data, OnTiers},
                        {GameCode::cmd_gs2c_daily_recharge_info, OnToday}};
const Variants kStates{Variants::OfRole, {{5, SetFirst}, {47, SetDaily}}};
}  // namespace

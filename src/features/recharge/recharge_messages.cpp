/*
 * Takes in what the server tells about recharge gifts, and sends the claims. What a gift contains
 * and how far the player has got come in separate messages, stored in FirstPayManager and
 * DailyPayData; handlers that store something end with HasChanged. A claim alters nothing here by
 * itself: the new state arrives from the server, either as a variant or after the handler of the
 * reply has asked for it.
 */
#include "features/recharge/daily_pay_data.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "net/variants.h"
#include "proto/recharge.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

// The state can arrive before the contents. IsOffered also demands the contents, so the dot
// doesn't point to a gift that can't be shown yet.
static const RedDotRule s_daily{XRedDotEnum::DailyFirstPay, [] {
                                    const auto& daily = FirstPayManager::instance().daily;
                                    return daily.IsOffered() && daily.prizeState == PayPrizeState_Type::Can;
                                }};
static const RedDotRule s_tiers{XRedDotEnum::RechargeDailyPay,
                                [] { return DailyPayData::instance().GetCanGetReward(); }};

namespace {
using State = PayPrizeState_Type;

// Windows and buttons look again, whichever message came first.
void HasChanged() {
    Raise(UIEventEnum::FirstPayStateChange);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::DailyFirstPay);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RechargeDailyPay);
}

// ---- First recharges

template <class Message>
FirstPayData Read(const Message& message) {
    FirstPayData data{message.price(), message.gold_num(), {}, 0};
    for (const award_type& award : message.items()) {
        data.props.push_back(std::make_shared<PropData>(award.award_id(), award.award_num()));
        // If several items are marked, the last one is shown. If none is, weaponModel stays 0 and
        // the window falls back on its chest.
        if (award.is_show() == 1) data.weaponModel = award.award_id();
    }
    return data;
}

void OnFirst(const gs2c_get_first_pay_award& message) {
    FirstPayManager::instance().first.data = Read(message);
    HasChanged();
}
void OnDaily(const gs2c_get_everyday_first_pay_award& message) {
    FirstPayManager::instance().daily.data = Read(message);
    HasChanged();
}

// Two bits: earned, claimed.
void SetFirst(int32_t state) {
    // 1 is earned and 3 is earned and claimed. 0 and 2 lack the earned bit and count as not
    // earned; higher bits are masked off, so 5 reads as 1.
    FirstPayManager::instance().first.prizeState = (state & 3) == 1   ? State::Can
                                                   : (state & 3) == 3 ? State::Yet
                                                                      : State::Cant;
    HasChanged();
}
void SetDaily(int32_t state) {
    // Not bits as in SetFirst: the number is the enum's own value, so claimed is 2 here and 3
    // there.
    FirstPayManager::instance().daily.prizeState = static_cast<State>(state);
    HasChanged();
}

// ---- The tiers of a day

// "item,count,…;…"; the third part may be empty, but what has fewer is none.
PropList ReadTier(std::string_view cell) {
    // "40000001,5,1;80000004,5000,1" gives 5 of the first item and 5000 of the second. The third
    // part must be present but is not read, and an unreadable number becomes 0.
    PropList rewards;
    for (const std::string& piece : Split(cell, ';')) {
        const std::vector<std::string> parts = Split(piece, ',');
        if (parts.size() != 3) continue;
        rewards.push_back(std::make_shared<PropData>(ReadInt(parts[0]).value_or(0), ReadInt(parts[1]).value_or(0)));
    }
    return rewards;
}

void OnTiers(const gs2c_daily_recharge_data& message) {
    auto& tiers = DailyPayData::instance().m_dailyData;
    tiers.clear();
    for (const daily_recharge_data& tier : message.data()) {
        tiers.push_back({tier.id(), tier.total(), ReadTier(tier.rewards())});
    }
    // Puts the tiers in order of id, whatever order the server sent them in.
    std::ranges::stable_sort(tiers, {}, &DailyPayData::Tier::id);
    HasChanged();
}
void OnToday(const gs2c_daily_recharge_info& message) {
    DailyPayData::instance().CurrentPayTotal = message.daily_money();
    DailyPayData::instance().CurrentLevel = message.daily_reward_id();
    HasChanged();
}
void AskForToday() { MapServer::instance().Send(c2gs_daily_recharge_info()); }

// ---- Several days

void AskForDays() { MapServer::instance().Send(c2gs_mrcz_info()); }

void OnDays(const gs2c_mrcz_cfg& message) {
    auto& list = DailyPayData::instance().mDailyTotalRechargeList;
    list.clear();
    for (const mrcz_cfg_s2c& each : message.cfgs()) {
        constexpr int32_t kUnit = 10000;
        DailyPayData::Days days{.id = each.id()};
        const auto condition = TableHelper::GetListIntArray(each.condition());
        // "3,600000" means 3 days, and 600000 / 10000 = 60 as the money. A condition without two
        // numbers leaves both fields at their defaults.
        if (!condition.empty() && condition[0].size() > 1) {
            days.day = condition[0][0];
            days.money = condition[0][1] / kUnit;
        }
        const std::string* const own[] = {&each.zhanshi_rewards(), &each.fashi_rewards(), &each.daoshi_rewards()};
        const int32_t career = Helpers::playerInfo().m_career;
        std::vector<const std::string*> cells{&each.rewards()};
        // Career 1 adds own[0] to the common rewards. Other values than 1 to 3 must not reach the
        // array and get the common rewards only.
        if (career >= 1 && career <= 3) cells.push_back(own[career - 1]);
        for (const std::string* cell : cells) {
            for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(*cell)) {
                if (pair.size() > 1) days.rewards.push_back(std::make_shared<PropData>(pair[0], pair[1]));
            }
        }
        list.push_back(std::move(days));
    }
    HasChanged();
    // Must follow the filling of the list: OnProgress sets isClaimed on its entries, and the
    // rebuilt ones know nothing of earlier claims.
    AskForDays();
}
void OnProgress(const gs2c_mrcz_info& message) {
    DailyPayData& data = DailyPayData::instance();
    data.mTotalRechargeDay = message.fininshed_days();
    for (DailyPayData::Days& days : data.mDailyTotalRechargeList) {
        // Written for each entry, claimed or not, so a flag from before is cleared once the server
        // stops naming its id.
        days.isClaimed = std::ranges::find(message.got_rewards(), days.id) != message.got_rewards().end();
    }
    HasChanged();
}
void OnDaysClaimed(const gs2c_mrcz_get_reward& reply) {
    constexpr int32_t kUnknown = 1, kTooFew = 2, kTaken = 3;
    if (reply.errcode() == kUnknown) DebugHelper::LogError(DebugTypeEnum::GameLogicLog, "配置不对");
    if (reply.errcode() == kTooFew) Helpers::Say(305700007);
    if (reply.errcode() == kTaken) Helpers::Say(305700008);
    // Asked on success and on refusal alike, since the reply says nothing about which rewards are
    // now claimed.
    AskForDays();
}

const Processers kGifts{{GameCode::cmd_gs2c_get_first_pay_award, OnFirst},
                        {GameCode::cmd_gs2c_get_everyday_first_pay_award, OnDaily},
                        {GameCode::cmd_gs2c_daily_recharge_data, OnTiers},
                        {GameCode::cmd_gs2c_daily_recharge_info, OnToday},
                        {GameCode::cmd_gs2c_daily_recharge_reward,
                         [](const gs2c_daily_recharge_reward&) { AskForToday(); }},  // which tells what became of it
                        {GameCode::cmd_gs2c_mrcz_cfg, OnDays},
                        {GameCode::cmd_gs2c_mrcz_info, OnProgress},
                        {GameCode::cmd_gs2c_mrcz_get_reward, OnDaysClaimed}};
// Variant 5 carries the state of the first gift of all, 47 that of the day's gift.
const Variants kStates{Variants::OfRole, {{5, SetFirst}, {47, SetDaily}}};
const Inquiry kEnter{EnterRole::DailyPayData,
                     [] {
                         // The progress of the several days is not asked for here, as OnDays does
                         // that once the rewards are in.
                         MapServer::instance().Send(c2gs_mrcz_cfg());
                         AskForToday();
                     },
                     Inquiry::Daily};
}  // namespace

void FirstPayManager::Claim(const Gift& gift) {
    c2gs_get_first_pay_award request;
    request.set_id(gift.id);
    // The command named is that of a variant being set, not a reply to the claim: the outcome
    // shows when SetFirst or SetDaily gets the new state.
    SendOnce(request, {GameCode::cmd_gs2c_variant_data_set});
}
void DailyPayData::GetRechargeReward(int32_t tier) {
    c2gs_daily_recharge_reward request;
    request.set_daily_reward_id(tier);
    SendOnce(request, {GameCode::cmd_gs2c_daily_recharge_reward});
}
void DailyPayData::GetDailyTotalPayReward(int32_t days) {
    c2gs_mrcz_get_reward request;
    // Despite its name the argument goes out as the entry's id, not as a number of days. In the
    // practice tables id 2 stands for 3 days.
    request.set_id(days);
    SendOnce(request, {GameCode::cmd_gs2c_mrcz_get_reward});
}

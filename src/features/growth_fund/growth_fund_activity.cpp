/*
 * Keeps the state of a fund that is bought once and pays out at set levels and rebirths. The
 * server's numbers come in through kNumbers and the player's own changes through the watches, and
 * both lead to the prize states being worked out again. Until the purchase, LookAtPrizes handles
 * the reminder by whether the player could buy.
 */
#include "features/growth_fund/growth_fund_activity.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "features/activities/prize_states.h"
#include "framework/helpers/helpers.h"
#include "net/variants.h"
#include "player/player_data.h"
#include "player/player_watch.h"

namespace {
using enum ActivityPrizeState_Type;

// Does nothing while the activity is not there, so the callbacks below need no check of their own.
template <class Call>
void WithFund(const Call& call) {
    const auto fund = ActivityManager::instance().Get<GrowthFundActivityData>(Activity_Type::GrowthFund);
    if (fund) call(*fund);
}
void LookAgain() {
    WithFund([](GrowthFundActivityData& fund) { fund.Look(); });
}

const ActivityRecord<GrowthFundActivityData> kRecord{Activity_Type::GrowthFund};
// 83 says whether the fund is bought, 84 which prizes are claimed, one bit for each.
const Variants kNumbers{
    Variants::OfRole,
    {{83, [](int32_t state) { WithFund([=](GrowthFundActivityData& fund) { fund.SetIsBuy(state == 1); }); }},
     {84, [](int32_t mask) { WithFund([=](GrowthFundActivityData& fund) { fund.SetClaimed(mask); }); }}}};

const PlayerWatch kLevel{Property_Type::Level, &LookAgain};
const PlayerWatch kRebirth{Property_Type::ZSLevel, &LookAgain};
const PlayerWatch kVip{Property_Type::VipLevel, &LookAgain};
const PlayerWatch kIngots{Currency_Type::Shoe_Type, &LookAgain};

// Both must hold: a prize with condition 60 and param1 1 stays out of reach at level 70 without a
// rebirth.
bool HasReached(const PrizeData& prize) {
    return prize.condition() <= Helpers::level() && prize.param1() <= Helpers::playerData().m_zsLevel;
}
}  // namespace

// Without valid terms it has no price, and nobody can buy it.
void GrowthFundActivityData::Read() {
    RewardUsualActivityDataBase::Read();
    // Cleared before parsing, so that bad terms leave a price of 0 and not the one read earlier.
    m_vipLevel = m_price = m_gold = 0;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    // Either separator will do: "3;1000;5000" and "3,1000,5000" both mean VIP level 3, price 1000
    // and 5000 paid back in all.
    const std::vector<std::string> terms = Split(Replace(settings ? settings->m_vip_fund : "", ";", ","), ',');
    if (terms.size() != 3) return;
    m_vipLevel = ReadInt(terms[0]).value_or(0);
    m_price = ReadInt(terms[1]).value_or(0);
    m_gold = ReadInt(terms[2]).value_or(0);
}

std::string GrowthFundActivityData::content() const { return Format(m_content, m_price, m_gold); }
std::optional<int32_t> GrowthFundActivityData::Reached() const { return Helpers::level(); }
std::string GrowthFundActivityData::Note(const PrizeData& prize) const {
    return !m_isBuy && HasReached(prize) ? "买下基金即可领取" : "";
}

// ---- What the player has reached

void GrowthFundActivityData::Look() {
    const bool isEntitled = m_isBuy && Helpers::playerData().m_vipLevel >= m_vipLevel;
    // A claimed prize stays Yet, since only the server's mask tells of claims. Without the fund or
    // the VIP level, the && keeps the states from being touched.
    const bool isChanged = isEntitled && ChangeStates([](const PrizeData& prize) {
                               return prize.prizeState() == Yet ? Yet : HasReached(prize) ? Can : Not;
                           });
    LookAtPrizes();
    if (!isChanged) ShowChange();  // how far he is, and whether he may buy it
}
void GrowthFundActivityData::Open() {
    RewardUsualActivityDataBase::Open();
    Look();
}
void GrowthFundActivityData::SetIsBuy(bool isBuy) {
    m_isBuy = isBuy;
    Look();
}
void GrowthFundActivityData::SetClaimed(int32_t mask) {
    // A mask that comes before the purchase is known is dropped, so number 83 has to arrive ahead
    // of 84.
    if (!m_isBuy) return;
    ChangeStates([=](const PrizeData& prize) {
        return !HasReached(prize) ? Not : PrizeStates::HasBit(mask, prize) ? Yet : Can;
    });
}

// Whoever could afford it once is reminded until he has bought it.
void GrowthFundActivityData::LookAtPrizes() {
    if (m_isBuy) return RewardUsualActivityDataBase::LookAtPrizes();
    const PlayerData& player = Helpers::playerData();
    // This branch only switches the reminder on; ingots falling below the price later leave it as
    // it was. A price of 0 means the terms were not valid.
    if (isShow() && m_price > 0 && player.m_vipLevel >= m_vipLevel && player.m_gold >= m_price) SetReminder(true);
}

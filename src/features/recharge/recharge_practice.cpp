/*
 * Plays the server for recharges: pretended payments from the chat, and claims of first gifts, VIP
 * awards, daily tiers and several-day rewards. Each role has one PracticePayments; Today fetches
 * it and clears the daily part when the date has changed, so what depends on the day must go
 * through it. Recharge raises the sums and tells the client, and the claim handlers check the
 * record, mark it, give the items and answer. The tables sent to the client are the same ones from
 * which the claims are paid out.
 */
#include "features/recharge/recharge_practice.h"

#include "config/shop_tables.h"
#include "features/activities/activities_practice.h"
#include "features/chat/chat_practice.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/character.pb.h"
#include "proto/recharge.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Nobody takes real money here: whoever says "充值 300" in the chat has paid 300.
namespace {
struct PracticePayments {
    bool isNew = true;
    int32_t total = 0, day = 0, today = 0;
    int32_t first = 0, firstToday = 0;        // 1 earned, then claimed: 3 and 2
    int32_t awards = 0, dailyAward = 1;       // of VIP levels: a bit for each; 1 while today's waits
    int32_t tier = 0, days = 0, claimed = 0;  // today's last tier; days with a recharge, a bit for each claimed
};

// For kToday needed is a sum of money, for kDays a number of days with a recharge.
struct Tier {
    int32_t id, needed;
    const char* rewards;
};
// Each reward needs its third number, because the client's ReadTier drops pieces that don't have
// exactly three parts. The several-day rewards below are read as pairs and do without.
constexpr Tier kToday[] = {{1, 60, "40000001,5,1;80000004,5000,1"},
                           {2, 300, "40000001,15,1;45000001,5,1;80000004,20000,1"},
                           {3, 980, "30060002,2,1;45000001,10,1;80000011,100,1"},
                           {4, 2000, "30060003,1,1;47100006,5,1;80000011,300,1"},
                           {5, 5000, "30010003,2,1;40000001,99,1;80000011,800,1"}};
// The sum a day must reach to count as a day with a recharge.
constexpr int32_t kDailyLeast = 60;
constexpr Tier kDays[] = {{1, 1, "40000001,10;80000004,10000"},
                          {2, 3, "30020002,1;45000001,8"},
                          {3, 7, "30060003,1;80000011,500"},
                          {4, 15, "30010003,1;80000011,1500"}};
constexpr const char* kOwnWeapon[] = {"11012301,1", "12012301,1", "13012301,1"};
constexpr const char* kFirst = "40000001,20;45000001,10;80000011,100";
constexpr const char* kFirstToday = "40000001,5;50000001,20;80000004,8000";

// A career below 1 gets the first weapon and one above 3 the last, so the index stays within the
// table.
const char* OwnWeapon(const PracticeRole& role) { return kOwnWeapon[std::clamp(role.career, 1, 3) - 1]; }

PracticePayments& PaymentsOf(PracticeRole& role) {
    constexpr int32_t kRichTotal = 12600;
    auto& paid = role.Of<PracticePayments>();
    // Sets the starting total once. Since isNew is cleared below, later payments are not
    // overwritten.
    if (paid.isNew && role.isRich) paid.total = kRichTotal;
    paid.isNew = false;
    return paid;
}
PracticePayments& Today(PracticeRole& role) {
    PracticePayments& paid = PaymentsOf(role);
    // Whole days of 86,400,000 milliseconds; only a change of this number matters.
    const auto day = static_cast<int32_t>(PracticeServer::Now() / 86'400'000);
    if (paid.day != day) {
        paid.day = day;
        // Only what belongs to one day is cleared. The total, the first gift, the VIP levels' bits
        // and the days with their claims go on.
        paid.today = paid.firstToday = paid.tier = 0;
        paid.dailyAward = 1;
    }
    return paid;
}

void Give(PracticeLink& link, std::string_view cell) {
    for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(cell)) {
        // Only the first two numbers are used, so the three-part cells of kToday work as well as
        // pairs.
        if (pair.size() > 1) GiveItem(link, pair[0], pair[1], 1);
    }
}

// ---- What the client is told

void TellStates(PracticeLink& link) {
    const PracticePayments& paid = Today(*link.role);
    // 5 and 47 are what the client's SetFirst and SetDaily read; 17 carries the bits of the VIP
    // levels and 42 whether today's VIP award waits.
    TellOfRole(link, {{5, paid.first}, {17, paid.awards}, {42, paid.dailyAward}, {47, paid.firstToday}});
}
void TellToday(PracticeLink& link) {
    gs2c_daily_recharge_info info;
    info.set_daily_money(Today(*link.role).today);
    info.set_daily_reward_id(Today(*link.role).tier);
    link.Send(info);
}
void TellDays(PracticeLink& link) {
    const PracticePayments& paid = Today(*link.role);
    gs2c_mrcz_info info;
    info.set_fininshed_days(paid.days);
    for (const Tier& tier : kDays) {
        // The bit is the id itself, not one less: a claimed of 6, binary 110, means that ids 1 and
        // 2 are taken.
        if (paid.claimed >> tier.id & 1) info.add_got_rewards(tier.id);
    }
    link.Send(info);
}
void TellProperty(PracticeLink& link, Property_Type property, int32_t value) {
    gs2c_player_single_property message;
    message.set_type(static_cast<int32_t>(property));
    message.set_value(value);
    link.Send(message);
}

template <class Message>
void Offer(PracticeLink& link, std::string_view cell, bool showsWeapon) {
    constexpr int32_t kPrice = 6, kGold = 60;
    Message gift;
    gift.set_price(kPrice);
    gift.set_gold_num(kGold);
    const auto add = [&](std::string_view rewards, bool isShown) {
        for (const std::vector<int32_t>& pair : TableHelper::GetListIntArray(rewards)) {
            award_type& award = *gift.add_items();
            award.set_award_id(pair.at(0));
            award.set_award_num(pair.at(1));
            award.set_is_show(isShown);
        }
    };
    // The weapon alone is marked as shown, so the client takes it as weaponModel. Without one, as
    // in the day's gift, the field stays 0.
    if (showsWeapon) add(OwnWeapon(*link.role), true);
    add(cell, false);
    link.Send(gift);
}

// Sent unasked when a role is welcomed. The several-day rewards are missing here because the
// client asks for them itself.
const PracticeWelcome kWelcome{22, [](PracticeLink& link) {
                                   gs2c_daily_recharge_data tiers;
                                   for (const Tier& each : kToday) {
                                       daily_recharge_data& tier = *tiers.add_data();
                                       tier.set_id(each.id);
                                       tier.set_total(each.needed);
                                       tier.set_rewards(each.rewards);
                                   }
                                   link.Send(tiers);
                                   TellToday(link);
                                   Offer<gs2c_get_first_pay_award>(link, kFirst, true);
                                   Offer<gs2c_get_everyday_first_pay_award>(link, kFirstToday, false);
                                   TellStates(link);
                               }};
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    if (!hasPassed) return;
    // TellToday goes through Today, which clears the old day's sums before they are read, so the
    // client hears of the fresh ones.
    TellToday(link);
    TellStates(link);
}};

// ---- Paying

std::vector<void (*)(PracticeLink&)>& Followers() {
    // Made at the first call, so a PracticeRecharge built during static initialisation in another
    // source file finds the list ready, whatever the order.
    static std::vector<void (*)(PracticeLink&)> followers;
    return followers;
}

void Recharge(PracticeLink& link, int32_t amount) {
    constexpr int32_t kMost = 1'000'000;
    amount = std::min(amount, kMost);
    PracticePayments& paid = Today(*link.role);
    // Read before the total grows, to tell below whether this payment raised the level.
    const int32_t vip = VipLevelOf(*link.role);
    // Must stand before today's sum is raised. The day counts once, when the sum passes 60: after
    // 30, a payment of 40 counts it, and a further 100 doesn't count it again.
    if (paid.today < kDailyLeast && paid.today + amount >= kDailyLeast) ++paid.days;
    paid.total += amount;
    paid.today += amount;
    // Sets the earned bit only, so a gift already claimed stays at 3.
    paid.first |= 1;
    // Moves on from 0 alone; a gift claimed today, at 2, is not opened again by a second payment.
    if (paid.firstToday == 0) paid.firstToday = 1;
    GiveCoins(link, amount, PriceType::Gold);
    if (VipLevelOf(*link.role) != vip) TellProperty(link, Property_Type::VipLevel, VipLevelOf(*link.role));
    TellProperty(link, Property_Type::TotalTreasure, paid.total);
    TellStates(link);
    TellToday(link);
    TellDays(link);
    // The followers run once the record is complete and the client told, and saving comes after
    // them, so changes they make to the role come before it.
    for (const auto follow : Followers()) follow(link);
    link.server.Save();
}
const PracticeWord kWord{"充值", &Recharge};

// ---- Claims

void ClaimVip(PracticeLink& link, const c2gs_get_vip_award& request) {
    constexpr int32_t kOfLevel = 1;
    if (!link.role) return;
    PracticePayments& paid = Today(*link.role);
    const int32_t level = request.vip_level(), vip = VipLevelOf(*link.role);
    const VipDef* def = nullptr;
    for (const VipDef& each : VipDefManager::instance().data()) {
        if (each.m_viplevel == level) def = &each;
    }
    // Level 3 gives bit 4. The clamp only keeps the shift between 0 and 14 for whatever level is
    // asked; levels below 1 or above the player's own are refused in isOwed.
    const int32_t bit = 1 << (std::clamp(level, 1, 15) - 1);
    gs2c_get_vip_award reply;
    reply.set_type(request.type());
    reply.set_vip_level(level);
    const bool isOfLevel = request.type() == kOfLevel;
    // A level's award can be had once for each level up to the player's own, so at level 5 that of
    // 3 is still open. The daily one is given for the present level only, once a day.
    const bool isOwed = def && level > 0 && level <= vip &&
                        (isOfLevel ? (paid.awards & bit) == 0 : level == vip && paid.dailyAward == 1);
    // The order matters: Pay is called only for a level's award that is owed and has a price. The
    // daily award costs nothing.
    const bool isPaid = isOwed && (!isOfLevel || def->m_buygold == 0 || Pay(link, PriceType::Gold, def->m_buygold));
    reply.set_ret_code(isPaid ? 0 : 1);
    if (isPaid) {
        if (isOfLevel)
            paid.awards |= bit;
        else
            paid.dailyAward = 0;
        Give(link, isOfLevel ? def->m_awardItems : def->m_awardItems_everyday);
    }
    // Sent before the reply, so the client has the new bits when it handles the answer, and sent
    // after a refusal too.
    TellStates(link);
    link.Send(reply);
}

void ClaimFirst(PracticeLink& link, const c2gs_get_first_pay_award& request) {
    constexpr int32_t kEver = 1, kOfDay = 3;
    if (!link.role) return;
    PracticePayments& paid = Today(*link.role);
    // Exactly 1 means earned and not claimed. A second claim meets 3 here, or 2 for the day's
    // gift, and gives nothing.
    if (request.id() == kEver && paid.first == 1) {
        paid.first = 3;
        Give(link, OwnWeapon(*link.role));
        Give(link, kFirst);
    } else if (request.id() == kOfDay && paid.firstToday == 1) {
        paid.firstToday = 2;
        Give(link, kFirstToday);
    }
    // This is the only answer to the claim, given or not; the client takes the result from the
    // variants.
    TellStates(link);
}

void ClaimTier(PracticeLink& link, const c2gs_daily_recharge_reward& request) {
    if (!link.role) return;
    PracticePayments& paid = Today(*link.role);
    gs2c_daily_recharge_reward reply;
    reply.set_ret_code(1);
    for (const Tier& tier : kToday) {
        // Tiers are claimed strictly in order: with 300 paid and none claimed, 2 is refused until
        // 1 is taken. A tier claimed already fails the same test.
        if (tier.id != request.daily_reward_id() || tier.id != paid.tier + 1 || tier.needed > paid.today) continue;
        paid.tier = tier.id;
        Give(link, tier.rewards);
        reply.set_ret_code(0);
        break;
    }
    link.Send(reply);
}

void TellDaysRewards(PracticeLink& link, const c2gs_mrcz_cfg&) {
    if (!link.role) return;
    gs2c_mrcz_cfg reply;
    for (const Tier& each : kDays) {
        mrcz_cfg_s2c& tier = *reply.add_cfgs();
        tier.set_id(each.id);
        // Makes "3,600000" for the second entry. The client divides the money by 10000 and gets
        // back 60.
        tier.set_condition(Format("{0},{1}", each.needed, kDailyLeast * 10000));
        tier.set_rewards(each.rewards);
        // The second entry alone brings a weapon. All three careers' cells are filled and the
        // client picks its own; ClaimDays must give the matching one.
        tier.set_zhanshi_rewards(each.id == 2 ? kOwnWeapon[0] : "");
        tier.set_fashi_rewards(each.id == 2 ? kOwnWeapon[1] : "");
        tier.set_daoshi_rewards(each.id == 2 ? kOwnWeapon[2] : "");
    }
    link.Send(reply);
}
void ClaimDays(PracticeLink& link, const c2gs_mrcz_get_reward& request) {
    constexpr int32_t kUnknown = 1, kTooFew = 2, kTaken = 3;
    if (!link.role) return;
    PracticePayments& paid = Today(*link.role);
    const auto* tier = std::ranges::find(kDays, request.id(), &Tier::id);
    gs2c_mrcz_get_reward reply;
    // The unknown id must be tested first, since the other tests read the entry. A reward taken
    // already is reported as such before the days are compared.
    reply.set_errcode(tier == std::end(kDays)               ? kUnknown
                      : (paid.claimed >> tier->id & 1) != 0 ? kTaken
                      : tier->needed > paid.days            ? kTooFew
                                                            : 0);
    if (reply.errcode() == 0) {
        // The same bit that TellDays reads, so the client's next request for its progress shows
        // the reward as claimed.
        paid.claimed |= 1 << tier->id;
        Give(link, tier->rewards);
        if (tier->id == 2) Give(link, OwnWeapon(*link.role));
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_get_vip_award, ClaimVip},
    {GameCode::cmd_c2gs_get_first_pay_award, ClaimFirst},
    {GameCode::cmd_c2gs_daily_recharge_reward, ClaimTier},
    {GameCode::cmd_c2gs_daily_recharge_info,
     [](PracticeLink& link, const c2gs_daily_recharge_info&) {
         if (link.role) TellToday(link);
     }},
    {GameCode::cmd_c2gs_mrcz_cfg, TellDaysRewards},
    {GameCode::cmd_c2gs_mrcz_info,
     [](PracticeLink& link, const c2gs_mrcz_info&) {
         if (link.role) TellDays(link);
     }},
    {GameCode::cmd_c2gs_mrcz_get_reward, ClaimDays},
};

}  // namespace

// Adds a function that Recharge calls after each payment, in the order of registration. There is
// no removal, so it must stay callable.
PracticeRecharge::PracticeRecharge(void (*after)(PracticeLink&)) { Followers().push_back(after); }

// The total doesn't depend on the day, so it is read without the daily reset that PaidToday gets
// through Today.
int32_t PaidBy(PracticeRole& role) { return PaymentsOf(role).total; }
int32_t PaidToday(PracticeLink& link) { return Today(*link.role).today; }
// The highest level whose m_money the total reaches, or 0 if it reaches none. Taking the maximum
// makes the order of the table's rows irrelevant.
int32_t VipLevelOf(PracticeRole& role) {
    int32_t level = 0;
    for (const VipDef& def : VipDefManager::instance().data()) {
        if (def.m_money <= PaidBy(role)) level = std::max(level, def.m_viplevel);
    }
    return level;
}

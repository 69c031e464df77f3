/*
 * Plays the server's part of the sign-in for practice and tests. Each role has a PracticeMonth,
 * told as four numbers on welcome, moved on by a new day and changed by Sign. Its bits and day
 * numbers follow the same rules as SIDM's, so both sides stay in step.
 */
#include <bit>

#include "config/activity_tables.h"
#include "features/activities/activities_practice.h"
#include "features/daily_goals/daily_goals_practice.h"
#include "features/recharge/recharge_practice.h"
#include "items/items_practice.h"
#include "proto/welfare.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
struct PracticeMonth {
    int32_t order = 1;
    uint32_t days = 0, granted = 0;  // bit i for day i
};

// The rich one has been here for ten days.
const PracticeWelcome kWelcome{4, [](PracticeLink& link) {
                                   auto& month = link.role->Of<PracticeMonth>();
                                   // 0x7FE has bits 1 to 10 set, so ten days are signed and day 11
                                   // is open, with the awards for 3 and 7 days granted. Days of 0
                                   // mark a month not yet begun, so later signing isn't
                                   // overwritten.
                                   if (link.role->isRich && month.days == 0) month = {11, 0x7FE, 1U << 3 | 1U << 7};
                                   TellOfRole(link, {{53, static_cast<int32_t>(month.days)},
                                                     {54, month.order},
                                                     {59, std::popcount(month.days)},
                                                     {60, static_cast<int32_t>(month.granted)}});
                               }};

const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    enum : int32_t { kDay = 1, kMonth };
    constexpr int32_t kLast = 28;
    auto& month = link.role->Of<PracticeMonth>();
    if (!hasPassed) return;
    const bool isOver = month.order == kLast;
    if (isOver) month = {};
    // The day moves on if it was signed, just as in SIDM::ResetByDay. After day 28 the month
    // starts again instead, signed or not.
    if (!isOver && (month.days >> month.order & 1) != 0) ++month.order;
    gs2c_reset_sign_in_award reset;
    reset.set_type(isOver ? kMonth : kDay);
    link.Send(reset);
}};

void Sign(PracticeLink& link, const c2gs_get_sign_in_award& request) {
    if (!link.role) return;
    auto& month = link.role->Of<PracticeMonth>();
    const SignInActivityDef* day = SignInActivityDefManager::instance().GetDataByID(request.order());
    gs2c_get_sign_in_award reply;
    reply.set_order(request.order());
    // True becomes 1, a refusal: for a day without a row, a day other than the current one, or one
    // already signed.
    reply.set_ret_code(!day || request.order() != month.order || (month.days >> month.order & 1) != 0);
    link.Send(reply);
    if (reply.ret_code() != 0) return;
    CountGoal(link, PracticeGoalId::SignIn);

    month.days |= 1U << month.order;
    GiveRewards(link, day->m_awardItems);
    // The doubling for VIPs is the same award given a second time.
    if (day->m_vip_double > 0 && day->m_vip_double <= VipLevelOf(*link.role)) GiveRewards(link, day->m_awardItems);
    const int32_t count = std::popcount(month.days);
    // The extra award is found by the number of signed days, used as a row's id: the third signed
    // day looks in row 3.
    const SignInActivityDef* more = SignInActivityDefManager::instance().GetDataByID(count);
    if (!more || more->m_c_awardItems.empty()) return;
    month.granted |= 1U << count;
    GiveRewards(link, more->m_c_awardItems);
    gs2c_continue_sign_in_award granted;
    // The field named order carries the count of days here, and the client hands it to
    // SerialSignInSuccess as such.
    granted.set_order(count);
    link.Send(granted);
}
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_get_sign_in_award, Sign}};
}  // namespace

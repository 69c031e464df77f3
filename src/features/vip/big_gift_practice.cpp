/*
 * Plays the server's part for the gifts. StateOf works out a gift's state from the role's recharge
 * day, its taken gifts and its level; Tell sends these states, and Claim tests the same state
 * before it hands anything out. Only the day and the taken ids are stored, so a new day or level
 * shows at the next request without further bookkeeping.
 */
#include "features/activities/activities_practice.h"
#include "features/recharge/recharge_practice.h"
#include "items/items_practice.h"
#include "proto/recharge.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The gift of a recharge waits at once, its second part from the next day on; those for levels when they are reached.
namespace {
enum : int32_t { kNotYet = -1, kWaits, kTaken };
constexpr int32_t kToday = 52001, kTomorrow = 52002, kForLevels[] = {53001, 53002};

struct PracticeBigGifts {
    int32_t day = 0;  // of the recharge; 0 for none
    std::set<int32_t> taken;
};
// Counts whole days, so the day changes at a fixed time and not 24 hours after the recharge.
int32_t Day() { return static_cast<int32_t>(PracticeServer::Now() / 86'400'000); }

int32_t StateOf(PracticeLink& link, int32_t gift) {
    const auto& gifts = link.role->Of<PracticeBigGifts>();
    const auto prize = PracticePrize(gift);
    if (!prize) return kNotYet;
    // Comes before the conditions, so that a taken gift stays taken whatever the day or level.
    if (gifts.taken.contains(gift)) return kTaken;
    if (gift == kToday) return gifts.day != 0 ? kWaits : kNotYet;
    // With a recharge on day 20000 the gift isn't ready while Day() is 20000, and waits from 20001
    // on.
    if (gift == kTomorrow) return gifts.day != 0 && gifts.day < Day() ? kWaits : kNotYet;
    return link.role->level >= prize->m_condition ? kWaits : kNotYet;
}

void Tell(PracticeLink& link) {
    gs2c_special_gift_info info;
    const auto add = [&](int32_t gift) {
        gift_info& each = *info.add_gift_infos();
        each.set_gift_id(gift);
        each.set_gift_state(StateOf(link, gift));
    };
    // Before a recharge these aren't named, so that their button leads there.
    if (link.role->Of<PracticeBigGifts>().day != 0) {
        add(kToday);
        add(kTomorrow);
    }
    for (const int32_t gift : kForLevels) add(gift);
    link.Send(info);
}

const PracticeRecharge kRecharge{[](PracticeLink& link) {
    auto& gifts = link.role->Of<PracticeBigGifts>();
    const auto prize = PracticePrize(kToday);
    // Set only once: a later recharge would otherwise move the day and put off the second gift
    // again.
    if (gifts.day == 0 && prize && PaidToday(link) >= prize->m_condition) gifts.day = Day();
    Tell(link);
}};

void Claim(PracticeLink& link, const c2gs_special_gift_reward& request) {
    enum : int32_t { kClaimed, kNotReached, kNotToday, kTakenBefore };
    if (!link.role) return;
    const int32_t state = StateOf(link, request.gift_id());
    gs2c_special_gift_reward reply;
    // An id without a prize is kNotYet in StateOf, and so is refused as kNotReached.
    reply.set_errcode(state == kWaits                  ? kClaimed
                      : state == kTaken                ? kTakenBefore
                      : request.gift_id() == kTomorrow ? kNotToday
                                                       : kNotReached);
    if (reply.errcode() == kClaimed) {
        link.role->Of<PracticeBigGifts>().taken.insert(request.gift_id());
        // The prize exists here, since StateOf gives kWaits only after it has found one.
        GiveRewards(link, PracticePrize(request.gift_id())->m_awardItems);
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_special_gift_info,
                                [](PracticeLink& link, const c2gs_special_gift_info&) {
                                    if (link.role) Tell(link);
                                }},
                               {GameCode::cmd_c2gs_special_gift_reward, Claim}};
}  // namespace

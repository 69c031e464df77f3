/*
 * Plays the server's part for the experience purchases. A role's state holds the day's purchases,
 * the ingots spent in all and the claimed days as bits. Buying and claiming settle their return
 * code first, change the state only on success and answer with the code alone; the counters go out
 * when the client asks for the info.
 */
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "items/items_practice.h"
#include "player/player_practice.h"
#include "proto/welfare.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
// Of the server, from 1.
int32_t DayOf(PracticeRole& role) {
    // The clock is brought from milliseconds to seconds first. Three hours after the opening it is
    // day 1, and after 86400 seconds day 2.
    return static_cast<int32_t>((PracticeServer::Now() / 1000 - OpenedAt(role)) / 86400) + 1;
}

struct PracticeRefining {
    int32_t bought = 0, spent = 0, claimed = 0;
};
PracticeRefining& RefiningOf(PracticeRole& role) {
    constexpr int32_t kOfRich = 620;
    auto& refining = role.Of<PracticeRefining>();
    // Gives the rich role a sum to claim from before it has bought anything. It is done on each
    // access, so the handlers agree on the sum whichever runs first.
    if (role.isRich && refining.spent == 0) refining.spent = kOfRich;
    return refining;
}

void Buy(PracticeLink& link, const c2gs_exp_refine_buy&) {
    enum : int32_t { kDone, kNoGold, kTooOften };
    if (!link.role) return;
    PracticeRefining& refining = RefiningOf(*link.role);
    const auto prices = ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::ExpRefineCost);
    const auto next = static_cast<std::size_t>(refining.bought);
    gs2c_exp_refine_buy reply;
    // The order of the tests matters: the end of the table is checked before prices[next] is read,
    // and Pay, which takes the ingots, is reached only if a purchase is left.
    reply.set_ret_code(next >= prices.size()                          ? kTooOften
                       : !Pay(link, PriceType::Gold, prices[next][0]) ? kNoGold
                                                                      : kDone);
    if (reply.ret_code() == kDone) {
        ++refining.bought;
        // The index was taken before the count rose, so price and experience still come from the
        // row that was paid for.
        refining.spent += prices[next][0];
        GiveExperience(link, prices[next][1]);
    }
    link.Send(reply);
}

void Claim(PracticeLink& link, const c2gs_exp_refine_getreward& request) {
    enum : int32_t { kDone, kTaken, kNotYet };
    if (!link.role) return;
    PracticeRefining& refining = RefiningOf(*link.role);
    const auto claims =
        ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::ExpRefineCanBuyDayAndGetRewardPer);
    const auto claim = std::ranges::find_if(claims, [&](const auto& each) { return each[0] == request.day(); });
    // The remainder is taken before the shift: day 4 gives 1 << 4 = 16, the bit that the client's
    // SetState tests. It also keeps a large day from shifting too far.
    const int32_t bit = 1 << request.day() % 32;
    gs2c_exp_refine_getreward reply;
    reply.set_ret_code((refining.claimed & bit) != 0                                ? kTaken
                       : claim == claims.end() || request.day() > DayOf(*link.role) ? kNotYet
                                                                                    : kDone);
    // Only kDone may go on to read the claim found, for the other codes include the case where
    // there is none.
    if (reply.ret_code() == kDone) {
        refining.claimed |= bit;
        // Rounded up as in Claim::Ingots, so the same share and sum pay what the window shows:
        // 1000 of 620 gives 62.
        GiveCoins(link, (int64_t{(*claim)[1]} * refining.spent + 9999) / 10000, PriceType::Gold);
    }
    link.Send(reply);
}

const PracticeNewDay kAnew{[](PracticeLink& link, bool hasPassed) {
    // Only the day's purchases start again; what was spent and claimed counts for the whole offer.
    if (hasPassed) RefiningOf(*link.role).bought = 0;
}};
const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_exp_refine_info,
     [](PracticeLink& link, const c2gs_exp_refine_info&) {
         if (!link.role) return;
         const PracticeRefining& refining = RefiningOf(*link.role);
         gs2c_exp_refine_info reply;
         reply.set_buy_times(refining.bought);
         reply.set_buy_money(refining.spent);
         reply.set_reward_flag(refining.claimed);
         reply.set_buy_days(DayOf(*link.role));
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_exp_refine_buy, Buy},
    {GameCode::cmd_c2gs_exp_refine_getreward, Claim},
};
}  // namespace

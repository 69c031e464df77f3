/*
 * Answers for the server in the two exchange activities of a practice role. On entering, the role
 * is told how often it has taken each prize of the plain exchange; the limited one is told on
 * request, together with the day's gifts. TakeGift changes the gift states that Tell reports, and
 * both reach them through GiftsOf. The numbers of times taken come from TimesTaken.
 */
#include "config/activity_tables.h"
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kExchange = static_cast<int32_t>(Activity_Type::Exchange);
constexpr int32_t kLimitExchange = static_cast<int32_t>(Activity_Type::LimitExchange);
// Has to keep the order of the client's LimitExchange_Type, which is cast from these numbers.
enum Gift : int32_t { kNot, kCan, kYet };

// Lasts for the day, so each day starts with the log-in gift ready and the recharge gift not.
struct PracticeGifts {
    static constexpr Lasts kLasts = Lasts::ForTheDay;
    int32_t logIn = kCan, recharge = kNot;
};
// The rich one recharges every day.
PracticeGifts& GiftsOf(PracticeRole& role) {
    auto& gifts = role.Of<PracticeGifts>();
    // Only from kNot, or a gift already taken would be ready again at the next call.
    if (role.isRich && gifts.recharge == kNot) gifts.recharge = kCan;
    return gifts;
}

// Prize ids of an activity, in the order of their indices.
std::vector<int32_t> PrizesOf(int32_t activityId) {
    std::vector<int32_t> ids;
    const ActivityDef* def = ActivityDefManager::instance().GetDataByID(activityId);
    // An id that can't be read becomes 0 and keeps its place: "7;x;9" gives 7, 0, 9. Dropping it
    // would shift the indices of those behind it.
    for (const std::string& id : Split(def ? def->m_reward : "", ';')) ids.push_back(ReadInt(id).value_or(0));
    return ids;
}

const PracticeWelcome kWelcome{4, [](PracticeLink& link) {
                                   gs2c_activity_item_exchange_info counts;
                                   const auto all = static_cast<int32_t>(PrizesOf(kExchange).size());
                                   // Indices begin at 1, and the index itself is sent as the id,
                                   // as the client's OnCounts expects.
                                   for (int32_t i = 1; i <= all; ++i) {
                                       item_exchange_info& each = *counts.add_item_exchange_infos();
                                       each.set_id(i);
                                       each.set_cnt(TimesTaken(*link.role, kExchange, i));
                                   }
                                   link.Send(counts);
                               }};

void Tell(PracticeLink& link, const c2gs_limit_exchange_info&) {
    if (!link.role) return;
    const PracticeGifts& gifts = GiftsOf(*link.role);
    gs2c_limit_exchange_info info;
    info.set_login_flag(gifts.logIn);
    info.set_pay_flag(gifts.recharge);
    // The message carries the prize's id, but the times are kept by index: ids 7 and 9 are counted
    // under 1 and 2.
    int32_t index = 0;
    for (const int32_t id : PrizesOf(kLimitExchange)) {
        limit_item_exchange_info& each = *info.add_infos();
        each.set_id(id);
        each.set_cnt(TimesTaken(*link.role, kLimitExchange, ++index));
    }
    link.Send(info);
}

void TakeGift(PracticeLink& link, const c2gs_get_limit_exchange_award& request) {
    constexpr int32_t kLogIn = 1;
    if (!link.role) return;
    PracticeGifts& gifts = GiftsOf(*link.role);
    // Every type but 1 is taken for the recharge gift.
    int32_t& state = request.type() == kLogIn ? gifts.logIn : gifts.recharge;
    gs2c_get_limit_exchange_award reply;
    // 0 when the gift is given and 1 when not, so it has to be set before the state changes.
    reply.set_ret_code(state != kCan);
    for (const auto& gift :
         ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::LimitExchangeActivityReward)) {
        if (state == kCan && gift.size() > 2 && gift[0] == request.type()) GiveItem(link, gift[1], gift[2], 1);
    }
    // Only after the loop, so that several settings entries for one gift are all given.
    if (state == kCan) state = kYet;
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_limit_exchange_info, Tell},
    {GameCode::cmd_c2gs_get_limit_exchange_award, TakeGift},
};
}  // namespace

/*
 * Answers the prayer requests on the practice server from a count of prayers done, kept per role
 * and day. Describe derives the next prayer from that count, and both answers use it, so the price
 * told is the one Pray charges.
 */
#include "config/codes.h"
#include "features/prayer/pray_data_mgr.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/welfare.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// Two kinds of prayer, some a day: the first one is free, every fifth one brings a multiple.
namespace {
constexpr int32_t kMost = 12, kEvery = 5, kMultiple = 3, kDay = 86400;
constexpr int32_t kCoinItem = 80000004, kIngotItem = 80000011;

struct PracticePrayers {
    std::map<PrayType, int32_t> done;
    int64_t day = -1;
};
std::map<PrayType, int32_t>& DoneBy(PracticeRole& role) {
    auto& prayers = role.Of<PracticePrayers>();
    const int64_t today = PracticeServer::Now() / 1000 / kDay;
    // Stores today while comparing; the initial -1 makes the first call start a day.
    if (std::exchange(prayers.day, today) != today) {
        // Both kinds are entered at 0 because Pray accepts only kinds found here. A rich role
        // starts gold at 4, so its next prayer is already the fifth.
        prayers.done = {{PrayType::CoinPray, 0}, {PrayType::GoldPray, 0}};
        if (role.isRich) prayers.done[PrayType::GoldPray] = kEvery - 1;
    }
    return prayers.done;
}

void Describe(PracticeRole& role, PrayType type, pray_data_info& info) {
    const int32_t done = DoneBy(role)[type];
    const bool isCoin = type == PrayType::CoinPray;
    info.set_id(static_cast<int32_t>(type));
    info.set_type(static_cast<int32_t>(type));
    info.set_times(done < kMost ? done + 1 : 0);
    // For coins with 4 done: times 5, cost 20, 40,000 coins and needTimes 1, so Pray gives
    // 120,000. At 12 done, times and cost are both 0.
    info.set_cost_num(done == 0 || done >= kMost ? 0 : done * (isCoin ? 5 : 10));
    info.set_item_id(isCoin ? kCoinItem : kIngotItem);
    info.set_item_num(isCoin ? 20'000 + done * 5'000 : 20 + done * 5);
    info.set_need_times(kEvery - done % kEvery);
    info.set_crit_num(kMultiple);
}

void Pray(PracticeLink& link, const c2gs_pray_rewards& request) {
    if (!link.role) return;
    const auto type = static_cast<PrayType>(request.type());
    gs2c_pray_rewards reply;
    // Refusal is the default; only a paid prayer changes it to 0.
    reply.set_ret_code(1);
    if (DoneBy(*link.role).contains(type)) {
        pray_data_info now;
        // Taken before the count goes up, because price and reward belong to this prayer; the
        // reply then describes the next.
        Describe(*link.role, type, now);
        if (now.times() > 0 && Pay(link, PriceType::Gold, now.cost_num())) {
            ++DoneBy(*link.role)[type];
            GiveCoins(link, int64_t{now.item_num()} * (now.need_times() < 2 ? now.crit_num() : 1),
                      type == PrayType::CoinPray ? PriceType::BindCoin : PriceType::BindGold);
            reply.set_ret_code(0);
            Describe(*link.role, type, *reply.add_data());
        }
    }
    link.Send(reply);
}

const PracticeAnswers kAnswers{
    {GameCode::cmd_c2gs_pray_data,
     [](PracticeLink& link, const c2gs_pray_data&) {
         if (!link.role) return;
         gs2c_pray_data reply;
         for (const auto& [type, done] : DoneBy(*link.role)) Describe(*link.role, type, *reply.add_data());
         link.Send(reply);
     }},
    {GameCode::cmd_c2gs_pray_rewards, Pray},
};
}  // namespace

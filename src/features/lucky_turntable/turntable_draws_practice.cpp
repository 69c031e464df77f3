/*
 * Plays the server's part in the draws, for the practice worlds. A draw takes its price, picks the
 * prizes and answers with them, but keeps them in the role's PracticeFair until the next request.
 * That is normally the None which the client sends when the result was shown; it is answered with
 * the wheel and the free draws that are left.
 */
#include "features/activities/activities_practice.h"
#include "features/lucky_turntable/turntable_draws.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "proto/turntable.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The rich role finds a wheel at the fair, a new one the plain draws.
namespace {
constexpr int32_t kOnce = 30, kTen = 270, kFreeADay = 2;
constexpr LuckyTurntableItem kPrizes[] = {{43000006, 1},  {45000001, 2}, {41000011, 2},  {30010002, 1}, {47100007, 1},
                                          {50000000, 20}, {40000301, 1}, {43000007, 10}, {40000001, 5}, {70000022, 1}};

struct PracticeFair {
    int32_t draws = 0, isFree = kFreeADay;
    std::vector<LuckyTurntableItem> won;
};

void TellWheel(PracticeLink& link) {
    if (!link.role->isRich) return;
    gs2c_lucky_turntable_info message;
    for (const auto& [id, number] : kPrizes) {
        lucky_turntable_item& each = *message.add_turntable_items();
        each.set_item_data_id(id);
        each.set_cnt(number);
    }
    message.set_left_free_cnt(link.role->Of<PracticeFair>().isFree);
    message.set_cost_one_time(kOnce);
    message.set_cost_ten_time(kTen);
    link.Send(message);
}

void Draw(PracticeLink& link, const c2gs_lucky_turntable& request) {
    if (!link.role) return;
    auto& fair = link.role->Of<PracticeFair>();
    const auto type = static_cast<Turntable_Type>(request.type());
    // Exchanging with an empty list hands each prize over just once, whichever request comes next.
    for (const auto& [id, number] : std::exchange(fair.won, {})) GiveItem(link, id, number, 0);
    if (type == Turntable_Type::None) return TellWheel(link);
    // A free draw needs only one that is left. Of the others, Once costs 30 and whatever remains
    // costs 270.
    const bool isPaid = type == Turntable_Type::Free
                            ? fair.isFree > 0
                            : Pay(link, PriceType::Gold, type == Turntable_Type::Once ? kOnce : kTen);
    gs2c_lucky_turntable reply;
    // Turns into 0 when paid and 1 when not, the two codes that the client tells apart.
    reply.set_ret_code(!isPaid);
    if (isPaid) {
        if (type == Turntable_Type::Free) --fair.isFree;
        for (int32_t i = 0; i < (type == Turntable_Type::TenTime ? 10 : 1); ++i) {
            // The picks are fixed, so tests can rely on them: the first draw gives 7 % 10 = place
            // 7, the second 14 % 10 = place 4. As 7 and 10 share no factor, ten draws in a row hit
            // each prize once.
            fair.won.push_back(kPrizes[static_cast<std::size_t>(++fair.draws) * 7 % std::size(kPrizes)]);
            lucky_turntable_item& each = *reply.add_item_data_ids();
            each.set_item_data_id(fair.won.back().id);
            each.set_cnt(fair.won.back().number);
        }
    }
    link.Send(reply);
}

const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    // Without a passed day the free draws stay as they are and the wheel is only told.
    if (hasPassed) link.role->Of<PracticeFair>().isFree = kFreeADay;
    TellWheel(link);
}};
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_lucky_turntable, Draw}};
}  // namespace

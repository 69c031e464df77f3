#include "proto/recharge.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
// Nobody has paid yet: the gifts are shown, and wait for it.
template <class Message>
void Offer(PracticeLink& link, std::initializer_list<std::pair<int32_t, int32_t>> items) {
    Message gift;
    gift.set_price(6);
    gift.set_gold_num(60);
    for (const auto& [id, count] : items) {
        award_type& award = *gift.add_items();
        award.set_award_id(id);
        award.set_award_num(count);
    }
    link.Send(gift);
}

void TellTiers(PracticeLink& link) {
    gs2c_daily_recharge_data tiers;
    for (int32_t id = 1; const int32_t total : {60, 300, 980}) {
        daily_recharge_data& tier = *tiers.add_data();
        tier.set_id(id++);
        tier.set_total(total);
        tier.set_rewards("43000006,2,1");
    }
    link.Send(tiers);
    link.Send(gs2c_daily_recharge_info());
}

const PracticeWelcome kWelcome{22, [](PracticeLink& link) {
                                   TellTiers(link);
                                   Offer<gs2c_get_first_pay_award>(link, {{70000013, 1}, {43000006, 5}});
                                   Offer<gs2c_get_everyday_first_pay_award>(link, {{43000006, 2}});
                               }};
}  // namespace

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

const PracticeWelcome kWelcome{22, [](PracticeLink& link) {
                                   Offer<gs2c_get_first_pay_award>(link, {{70000013, 1}, {43000006, 5}});
                                   Offer<gs2c_get_everyday_first_pay_award>(link, {{43000006, 2}});
                               }};
}  // namespace

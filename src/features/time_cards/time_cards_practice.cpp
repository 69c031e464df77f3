/*
 * Plays the server's side of the time cards for practice and tests. The cards of each role live in
 * PracticeCards: the days left, and which were taken today. A welcome sends the cards and then the
 * state mask, Take answers a request and pays, and a new day counts the days down. Whatever
 * changes the state ends with TellStates, so that the client's flags follow.
 */
#include "config/activity_tables.h"
#include "features/activities/activities_practice.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

// The rich one has a card for the month, and hasn't taken today's ingots.
namespace {
struct PracticeCards {
    std::map<int32_t, int32_t> days;  // by card
    std::set<int32_t> taken;
    bool isNew = true;
};

const PayDef* PayOf(int32_t card) { return PayDefManager::instance().GetDataByID(card); }

void TellStates(PracticeLink& link) {
    int32_t mask = 0;
    const auto& cards = link.role->Of<PracticeCards>();
    // A waiting card is 1 and a taken one 3, moved by two bits for each card. Card 1 taken and
    // card 2 waiting give 3 + 4 = 7. Cards that the role lacks stay 0.
    for (const auto& [card, days] : cards.days) mask |= (cards.taken.contains(card) ? 3 : 1) << (card * 2 - 2);
    TellOfRole(link, {{70, mask}});
}
const PracticeWelcome kWelcome{5, [](PracticeLink& link) {
                                   auto& cards = link.role->Of<PracticeCards>();
                                   // The exchange comes first, so the mark is cleared for every
                                   // role, rich or not, and the 20 days are given only once.
                                   if (std::exchange(cards.isNew, false) && link.role->isRich) cards.days = {{1, 20}};
                                   gs2c_time_card_info all;
                                   for (const auto& [card, days] : cards.days) {
                                       time_card& each = *all.add_time_card_infos();
                                       each.set_type(card);
                                       each.set_daily_gold(PayOf(card) ? PayOf(card)->m_extraAward : 0);
                                       each.set_left_day(days);
                                   }
                                   link.Send(all);
                                   TellStates(link);
                               }};

void Take(PracticeLink& link, const c2gs_get_time_card_daily_gold& request) {
    if (!link.role) return;
    auto& cards = link.role->Of<PracticeCards>();
    gs2c_get_time_card_daily_gold reply;
    reply.set_type(request.type());
    // Ownership is checked before the insert, so a card that he lacks is never noted as taken. The
    // insert fails the second time on the same day.
    const bool isFine = cards.days.contains(request.type()) && cards.taken.insert(request.type()).second;
    // Becomes 0 when all is well and 1 for a refusal, as the client expects.
    reply.set_ret_code(!isFine);
    link.Send(reply);
    if (isFine && PayOf(request.type())) GiveCoins(link, PayOf(request.type())->m_extraAward, PriceType::Gold);
    TellStates(link);
}
const PracticeNewDay kNewDay{[](PracticeLink& link, bool hasPassed) {
    auto& cards = link.role->Of<PracticeCards>();
    if (!hasPassed) return;
    cards.taken.clear();
    for (auto& [card, days] : cards.days) --days;
    // A card with one day left falls to 0 above and is gone from this day on.
    std::erase_if(cards.days, [](const auto& card) { return card.second < 1; });
    TellStates(link);
}};
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_get_time_card_daily_gold, Take}};
}  // namespace

/*
 * Plays the server's side of the VIP bundles for practice: it tells a role which bundles it has
 * claimed through variable 86, and decides whether a purchase is paid for.
 */
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "features/recharge/recharge_practice.h"
#include "items/items_practice.h"
#include "support/practice_server.h"

namespace {
constexpr int32_t kOffers = static_cast<int32_t>(Activity_Type::VipDiscount);

const PracticeWelcome kWelcome{25, [](PracticeLink& link) {
                                   TellOfRole(link, {{86, ClaimedPrizes(*link.role, kOffers)}});
                               }};

// As the prizes' rows have it: who may buy, and for how much.
const PracticePrice kPrice{kOffers, [](PracticeLink& link, int32_t prizeIndex) {
                               constexpr int32_t kFirst = 35000;
                               // Bundle 2 is looked up as row 35002. The order of the checks
                               // matters: Pay comes last, so a missing row or too low a level
                               // costs no gold.
                               const auto prize = PracticePrize(kFirst + prizeIndex);
                               return prize && VipLevelOf(*link.role) >= prize->m_condition &&
                                      Pay(link, PriceType::Gold, prize->m_param2);
                           }};
}  // namespace

/*
 * Plays the server's part for the growth fund: it reports the fund's state when a role is welcomed
 * and sells the fund on request. The purchase is kept in the role's PracticeFund, and Tell reports
 * it after each change.
 */
#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "items/items_practice.h"
#include "proto/activity.pb.h"
#include "support/practice_server.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kFund = static_cast<int32_t>(Activity_Type::GrowthFund);

struct PracticeFund {
    bool isBought = false;
};

void Tell(PracticeLink& link) {
    // 83 goes first, because the client ignores the mask in 84 while it takes the fund for not
    // bought.
    TellOfRole(link, {{83, link.role->Of<PracticeFund>().isBought}, {84, ClaimedPrizes(*link.role, kFund)}});
}

// The rich one bought it long ago.
const PracticeWelcome kWelcome{4, [](PracticeLink& link) {
                                   if (link.role->isRich) {
                                       link.role->Of<PracticeFund>().isBought = true;
                                       ClaimedPrizes(*link.role, kFund) |= 0b110;
                                   }
                                   Tell(link);
                               }};

void Buy(PracticeLink& link, const c2gs_buy_fund&) {
    const GlobalVariableDef* settings = GlobalVariableDefManager::instance().GetDataByID(1);
    const std::vector<std::string> terms = Split(settings ? settings->m_vip_fund : "", ';');
    // A refusal sends no answer of its own.
    if (!link.role || link.role->Of<PracticeFund>().isBought || terms.size() != 3) return;
    // The fund is marked as bought only once Pay has succeeded.
    if (!Pay(link, PriceType::Gold, ReadInt(terms[1]).value_or(0))) return;
    link.role->Of<PracticeFund>().isBought = true;
    Tell(link);
}
const PracticeAnswers kAnswers{{GameCode::cmd_c2gs_buy_fund, Buy}};
}  // namespace

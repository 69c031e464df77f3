#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "support/practice_server.h"

// The rich one came on the first day, missed the second and is here since the third.
namespace {
constexpr int32_t kDays = static_cast<int32_t>(Activity_Type::NewServiceLogin);

int32_t DaysOf(const PracticeRole& role) { return role.isRich ? 0b11010 : 0b10; }

const PracticeWelcome kWelcome{4, [](PracticeLink& link) {
                                   int32_t& claimed = ClaimedPrizes(*link.role, kDays);
                                   if (link.role->isRich) claimed |= 0b10;
                                   TellOfRole(link, {{22, DaysOf(*link.role)}, {23, claimed}});
                               }};

// The gifts go by the role's own days; the rich one is here since the fourth.
const PracticeNewDay kGifts{[](PracticeLink& link, bool) {
    constexpr int32_t kKind = static_cast<int32_t>(Activity_Type::HighAward), kLast = 7;
    int32_t& claimed = ClaimedPrizes(*link.role, kKind);
    if (link.role->isRich) claimed |= 0b110;
    const int32_t day = DaysSince(*link.role) + (link.role->isRich ? 4 : 1);
    TellOfRole(link, {{46, claimed >> 1}, {78, std::min(day, kLast)}});
}};

const PracticePrice kMissed{kDays, [](PracticeLink& link, int32_t day) {
                                if ((DaysOf(*link.role) >> day & 1) != 0) return true;
                                const GlobalVariableDef* settings = GlobalVariableDefManager::instance().GetDataByID(1);
                                const auto costs =
                                    TableHelper::GetListIntArray(settings ? settings->m_repairLogin : "");
                                const auto place = static_cast<std::size_t>(day - 1);
                                return place < costs.size() && Pay(link, PriceType::Gold, costs[place][0]);
                            }};
}  // namespace

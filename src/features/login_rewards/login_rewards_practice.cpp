#include "config/settings.h"
#include "features/activities/activities_practice.h"
#include "features/activities/activity_types.h"
#include "framework/helpers/table_helper.h"
#include "items/items_practice.h"
#include "support/practice_server.h"

// The rich one came on the first day, missed the second and is here since the third.
namespace {
constexpr int32_t kDays = static_cast<int32_t>(Activity_Type::NewServiceLogin);

constexpr int32_t kLast = 7;

// Bit i for day i; each midnight that he stays adds one.
int32_t DaysOf(PracticeRole& role) {
    int32_t days = role.isRich ? 0b11010 : 0b10;
    const int32_t first = role.isRich ? 4 : 1;
    for (int32_t day = first + 1; day <= std::min(first + DaysSince(role), kLast); ++day) days |= 1 << day;
    return days;
}

const PracticeNewDay kLogins{[](PracticeLink& link, bool) {
    int32_t& claimed = ClaimedPrizes(*link.role, kDays);
    if (link.role->isRich) claimed |= 0b10;
    TellOfRole(link, {{22, DaysOf(*link.role)}, {23, claimed}});
}};

// The gifts go by the role's own days; the rich one is here since the fourth.
const PracticeNewDay kGifts{[](PracticeLink& link, bool) {
    constexpr int32_t kKind = static_cast<int32_t>(Activity_Type::HighAward);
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

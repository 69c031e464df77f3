#include "features/activities/activity_manager.h"
#include "game/red_dots.h"
#include "game/system_control.h"

// What an activity has to be claimed: its own record knows. Where the server has switched it off, nothing is shown.
namespace {
using enum XRedDotEnum;

bool HasReminder(Activity_Type type) {
    const auto activity = ActivityManager::instance().GetActivity(type);
    return activity && activity->reminder();
}
template <Activity_Type kType>
bool Waits() {
    return HasReminder(kType);
}
template <Activity_Type kType, SystemSwitch kSwitch>
bool Waits() {
    return SystemControlManager::IsOpen(kSwitch) && HasReminder(kType);
}

using Type = Activity_Type;
using Switch = SystemSwitch;
const RedDotRule kSingle{SinglePaycheck, &Waits<Type::SinglePaycheck, Switch::DanCiChongZhi>};
const RedDotRule kDailyTotal{DailyTotalPaycheck, &Waits<Type::DailyTotalPaycheck, Switch::MeiRiLeiJiChongZhi>};
const RedDotRule kTotal{TotalPaycheck, &Waits<Type::TotalPaycheck, Switch::LeiJiChongZhi>};
const RedDotRule kTotalSpent{TotalExpend, &Waits<Type::TotalExpend, Switch::LeiJiXiaoHao>};
const RedDotRule kDailySpent{DailyExpend, &Waits<Type::DailyExpend, Switch::MeiRiXiaoHao>};
const RedDotRule kExchange{Exchange, &Waits<Type::Exchange, Switch::JingCaiDuiHuan>};
const RedDotRule kPeriodSpent{PeriodSpend, &Waits<Type::PeriodSpend>};
const RedDotRule kPeriodTotal{PeriodTotalPay, &Waits<Type::PeriodTotalPay>};
const RedDotRule kLimitExchange{LimitExchange, &Waits<Type::LimitExchange>};
const RedDotRule kDailyPay{DailyPayCheck, &Waits<Type::DailyPaycheck>};
const RedDotRule kFireworks{Fireworks, &Waits<Type::Fireworks>};

// The open-server window; daily payments and fireworks show only inside it.
const RedDotRule kOpenServer{OpenServerActivityReminder,
                             {SinglePaycheck,
                              DailyTotalPaycheck,
                              TotalPaycheck,
                              TotalExpend,
                              PeriodSpend,
                              PeriodTotalPay,
                              DailyExpend,
                              Exchange,
                              PeopleBossPkReminder,
                              ServerCompletitionReminderLevel,
                              ServerCompletitionReminderBattle,
                              ServerCompletitionReminderWing,
                              ServerCompletitionReminderMedal,
                              ServerCompletitionReminderEndLess,
                              ServerCompletitionReminderType_Office,
                              ServerCompletitionReminderType_Dragon,
                              ServerCompletitionReminderStrength,
                              LimitExchange,
                              HeroPlan,
                              FianlGoal,
                              LimitPurchase,
                              MergeGoal}};

const RedDotRule kRewards{RewardActivityReminder, [] {
                              const auto& all = ActivityManager::instance().data();
                              return std::any_of(all.begin(), all.end(), [](const auto& entry) {
                                  const ActivityDataBase& activity = *entry.second;
                                  return activity.tabType() == ActivityTab_Type::LimitTimeActivity &&
                                         activity.reminder();
                              });
                          }};
}  // namespace

/*
 * Ties kinds of activity to red dots and keeps those dots up to date. The constants are built
 * before main, and building a kind's own rule also notes its dot in a shared map. Later, when an
 * activity's reminder flag changes, SetReminder asks the red dot manager to look again at the
 * rewards' dot and at the dot found in that map. The rules then read the state back through the
 * activity manager, so the flag must be stored before any dot is updated.
 */
#include "features/activities/activity_manager.h"
#include "game/red_dots.h"
#include "game/system_control.h"

// What an activity has to be claimed: its own record knows. Where the server has switched it off, nothing is shown.
namespace {
using enum XRedDotEnum;

// Made on first use, so it is there whichever static constant asks first, and never deleted, so it
// outlives them all.
std::unordered_map<Activity_Type, XRedDotEnum>& OwnDots() {
    static auto* dots = new std::unordered_map<Activity_Type, XRedDotEnum>;
    return *dots;
}
// A reminder for one kind alone.
template <Activity_Type kType, SystemSwitch... kSwitch>
RedDotRule Own(XRedDotEnum dot) {
    // The map holds one dot for a kind: a second rule for the same kind would take its place, and
    // SetReminder would no longer update the first.
    OwnDots()[kType] = dot;
    return {dot, [] {
                const auto activity = ActivityManager::instance().GetActivity(kType);
                // With no switches given, as for LimitExchange, the fold over an empty pack is
                // true and the activity alone decides. The pointer is tested before its reminder
                // is asked, since a kind may have no activity at present.
                return (SystemControlManager::IsOpen(kSwitch) && ...) && activity && activity->reminder();
            }};
}

using Type = Activity_Type;
using Switch = SystemSwitch;
// Two kinds may share a switch: turning LeiJiXiaoHao off hides both TotalExpend and PeriodSpend.
const RedDotRule kOwn[] = {Own<Type::SinglePaycheck, Switch::DanCiChongZhi>(SinglePaycheck),
                           Own<Type::DailyTotalPaycheck, Switch::MeiRiLeiJiChongZhi>(DailyTotalPaycheck),
                           Own<Type::TotalPaycheck, Switch::LeiJiChongZhi>(TotalPaycheck),
                           Own<Type::TotalExpend, Switch::LeiJiXiaoHao>(TotalExpend),
                           Own<Type::DailyExpend, Switch::MeiRiXiaoHao>(DailyExpend),
                           Own<Type::Exchange, Switch::JingCaiDuiHuan>(Exchange),
                           Own<Type::PeriodSpend, Switch::LeiJiXiaoHao>(PeriodSpend),
                           Own<Type::PeriodTotalPay, Switch::LeiJiChongZhi>(PeriodTotalPay),
                           Own<Type::LimitExchange>(LimitExchange),
                           Own<Type::DailyPaycheck>(DailyPayCheck),
                           Own<Type::Fireworks>(Fireworks)};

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

// Every page of the rewards' window.
const RedDotRule kRewards{RewardActivityReminder, [] {
                              using enum ActivityTab_Type;
                              static constexpr ActivityTab_Type kPages[] = {RewardActivity, LimitTimeActivity,
                                                                            RebateActivity, RankingActivity};
                              // One activity that reminds under any of these four tabs is enough.
                              // Those under DailyActivity or SignInActivity do not light this dot.
                              return std::ranges::any_of(ActivityManager::instance().data(), [](const auto& entry) {
                                  const ActivityDataBase& activity = *entry.second;
                                  return activity.reminder() &&
                                         std::ranges::find(kPages, activity.tabType()) != std::end(kPages);
                              });
                          }};
}  // namespace

// The stored flag is kept while the kind is switched off and only reads as false, so it counts
// again once the switch is back on.
bool ActivityDataBase::reminder() const { return m_reminder && ActivityManager::IsSwitchedOn(m_type); }
void ActivityDataBase::SetReminder(bool reminder) {
    // Compares the stored flag, not reminder(), so a switched-off kind still takes the new value.
    // Without a change no dot is worked out anew.
    if (m_reminder == reminder) return;
    m_reminder = reminder;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RewardActivityReminder);
    // Kinds without a rule of their own, Feast for one, are not in the map and touch only the
    // rewards' dot.
    const auto own = OwnDots().find(type());
    if (own != OwnDots().end()) XRedDotMgr::instance().UpdateRedDot(own->second);
}

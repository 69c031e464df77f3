/*
 * Keeps a role's 28-day sign-in month on the client: which days are signed, which day is today and
 * which extra awards were granted. The constructor reads the days and awards from the activity
 * table. The state comes from the server's numbers and messages, through setters that may run in
 * either order. Each change ends in Changed, which passes reminder() to the activity and has the
 * red dot updated.
 */
#include "features/sign_in/sign_in_manager.h"

#include "config/activity_tables.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "net/variants.h"

namespace {
constexpr int32_t kDays = 28;

// Turns a member function into a plain function of one number, so that the table below can hold
// it.
template <void (SIDM::*kTake)(int32_t)>
void Tell(int32_t value) {
    (SIDM::instance().*kTake)(value);
}
const Step kLeaveRole{LeaveRole::SIDM, &SIDM::Empty};
const Variants kNumbers{Variants::OfRole,
                        {{53, &Tell<&SIDM::InitSignIn>},
                         {54, &Tell<&SIDM::SetOrder>},
                         {59, &Tell<&SIDM::SetSerialDays>},
                         {60, &Tell<&SIDM::InitSerialState>}}};
const RedDotRule kReminder{XRedDotEnum::SignInReminder, [] { return SIDM::instance().reminder(); }};

// No row of the activity table makes it.
class SignInActivityData : public RewardActivityDataBase {
public:
    using RewardActivityDataBase::RewardActivityDataBase;
    std::string name() const override { return m_def.m_des; }
};
const ActivityDef kActivity{.m_iD = static_cast<int32_t>(Activity_Type::SignInActivity),
                            .m_des = "每日签到",
                            .m_type = static_cast<int32_t>(ActivityTab_Type::LimitTimeActivity),
                            .m_detailType = static_cast<int32_t>(Activity_Type::SignInActivity),
                            .m_alwaysShow = 1};

// "item,count,…"; null for a cell with fewer pieces than that.
std::shared_ptr<PropData> AwardOf(const std::string& cell, std::size_t pieces) {
    // Both callers ask for at least two pieces, so the two reads stay in range. A serial cell must
    // have three though two are used: "5,10" makes an award for a day but null for a serial one.
    const std::vector<int32_t> numbers = Helpers::NormalDecodeToInt(cell, ',');
    return numbers.size() < pieces ? nullptr : std::make_shared<PropData>(numbers[0], numbers[1]);
}
}  // namespace

SIDM::SIDM() {
    for (int32_t day = 1; day <= kDays; ++day) {
        const SignInActivityDef* def = SignInActivityDefManager::instance().GetDataByID(day);
        // A day without a table row still gets its entry, with null data and prop. So day n always
        // sits at index n - 1, where SignIn looks for it.
        m_days.push_back({day, def, def ? AwardOf(def->m_awardItems, 2) : nullptr});
        // Days are walked upwards, so m_serial is in rising order, which the page's progress bar
        // counts on.
        if (def && !def->m_c_awardItems.empty()) m_serial.push_back({day, AwardOf(def->m_c_awardItems, 3)});
    }
}

SignInState_Type SIDM::StateOf(const SIID& day) const {
    // The signed bit is asked first, since today keeps its number after signing and would
    // otherwise still read as CanSignIn.
    if (HasBit(m_signed, day.order)) return SignInState_Type::YetSignIn;
    return day.order == m_order ? SignInState_Type::CanSignIn : SignInState_Type::NotCanSignIn;
}
int32_t SIDM::SignInDay() const {
    // Counts over the 28 days rather than the mask's bits, so a mask of -1 gives 28 and not 32.
    return static_cast<int32_t>(
        std::ranges::count_if(m_days, [&](const SIID& day) { return HasBit(m_signed, day.order); }));
}
bool SIDM::reminder() const {
    const bool isInMonth = m_order >= 1 && m_order <= kDays;
    return isInMonth && !HasBit(m_signed, m_order) && ActivityManager::IsSwitchedOn(Activity_Type::SignInActivity);
}
void SIDM::Changed() const {
    const auto activity = ActivityManager::instance().GetActivity(Activity_Type::SignInActivity);
    // There may be no activity yet: SetOrder adds it, and the mask may come before that.
    if (activity) {
        activity->SetReminder(reminder());
        activity->ShowChange();
    }
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::SignInReminder);
}

// ---- By the server's word

void SIDM::InitSignIn(int32_t mask) {
    m_signed = static_cast<uint32_t>(mask);
    Changed();
}
void SIDM::SetOrder(int32_t order) {
    m_order = order;
    // Added before Changed, which looks the activity up to set its reminder.
    ActivityManager::instance().Add(std::make_shared<SignInActivityData>(kActivity));
    Changed();
}
void SIDM::SetSerialDays(int32_t days) {
    m_serialSignIn = days;
    Changed();
}
void SIDM::InitSerialState(int32_t mask) {
    m_granted = static_cast<uint32_t>(mask);
    Changed();
}
void SIDM::SignInSuccess(int32_t order) {
    ++m_serialSignIn;
    // The range keeps the shift within the 32 bits and leaves bit 0 unused.
    if (order >= 1 && order <= kDays) m_signed |= 1U << order;
    Changed();
}
void SIDM::SerialSignInSuccess(int32_t days) {
    if (days >= 1 && days <= kDays) m_granted |= 1U << days;
    Changed();
}
void SIDM::ResetByDay() {
    // An unsigned day waits: with day 3 signed the order becomes 4, otherwise it stays 3. Day 28
    // stays until the month is reset.
    if (HasBit(m_signed, m_order) && m_order < kDays) ++m_order;
    Changed();
}
void SIDM::ResetByMonth() {
    m_order = 1;
    m_signed = m_granted = 0;
    m_serialSignIn = 0;
    Changed();
}

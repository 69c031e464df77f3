/*
 * Draws the sign-in page from SIDM and keeps no sign-in state but each item's day number. Refresh
 * fills the rows, the button, the count and the progress bar anew. Both the button and a touch on
 * today's item end in SIDM::SignIn.
 */
#include "features/sign_in/sign_in_page.h"

#include "config/activity_tables.h"
#include "features/sign_in/sign_in_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(SignInItem, (m_day, m_vip, m_signed), ())
SCRIPT(SerialSignInItem, (m_days, m_granted), ())
SCRIPT(SignInPanel, (m_button, m_day, m_items, m_serialSignIns, m_serial), (SignInOnClick))
static const ActivityPage s_page{"SignInPage", {Activity_Type::SignInActivity}};

void SignInItem::Init(const SIID& day) {
    constexpr int32_t kDouble = 70132;
    const SignInState_Type state = SIDM::instance().StateOf(day);
    // A day without a table row has null data and shows no doubling.
    const int32_t vip = day.data ? day.data->m_vip_double : 0;
    m_order = day.order;
    Set(day.prop);
    SetPicked(state == SignInState_Type::CanSignIn);
    m_day->SetText(ToText(day.order));
    m_vip->SetText(vip > 0 ? Helpers::Language(kDouble, vip) : "");
    m_signed->SetActive(state == SignInState_Type::YetSignIn);
}
void SignInItem::ButtonOnClick() {
    SIDM& month = SIDM::instance();
    // Today's item signs as long as today is open; once it is signed, a touch falls through to the
    // ordinary one of a prop.
    if (m_order == month.order() && month.reminder()) return month.SignIn();
    Prop::ButtonOnClick();
}

void SerialSignInItem::Init(const SSID& award) {
    constexpr int32_t kDays = 70129, kClaimed = 70131;
    const bool isGranted = SIDM::instance().IsGranted(award);
    Set(award.prop);
    m_days->SetText(isGranted ? Helpers::Language(kClaimed) : Helpers::Language(kDays, award.serialDays));
    m_granted->SetActive(isGranted);
}

// Needs no check here, as SignIn returns at once when today can't be signed.
void SignInPanel::SignInOnClick() { SIDM::instance().SignIn(); }

void SignInPanel::Refresh() {
    constexpr int32_t kDays = 70128;
    const SIDM& month = SIDM::instance();
    ActivityPanelBase::Refresh();
    // Stays disabled while a request is waiting; SignIn calls Changed after asking, so the page
    // can show it.
    m_button->SetEnabled(month.reminder() && !month.IsSigning());
    Helpers::ShowRows(m_items, month.days(), [](SignInItem& row, const SIID& day) { row.Init(day); });
    Helpers::ShowRows(m_serialSignIns, month.serial(),
                      [](SerialSignInItem& row, const SSID& award) { row.Init(award); });
    m_day->SetText(Format("{0}/{1}", month.SignInDay(), month.days().size()) + Helpers::Language(kDays));
    m_serial->SetValue(SerialShare());
}

// The awards stand at equal distances, whatever the days between them.
float SignInPanel::SerialShare() {
    // Each award takes an equal part of the bar, filled by the days since the award before it.
    // With awards at 3, 7 and 14 days and 5 days signed, the first is passed and the second is 2/4
    // on its way: (1 + 0.5) / 3 = 0.5.
    const SIDM& month = SIDM::instance();
    const auto count = static_cast<float>(month.serial().size());
    int32_t before = 0;
    float reached = 0;
    for (const SSID& award : month.serial()) {
        const int32_t days = std::max(month.serialSignIn(), before);
        // The award's days are above both days and before here, so the divisor is positive.
        if (days < award.serialDays)
            return (reached + static_cast<float>(days - before) / static_cast<float>(award.serialDays - before)) /
                   count;
        before = award.serialDays;
        ++reached;
    }
    // Reached when every award is passed, which fills the bar, or when there are none, which
    // leaves it empty and avoids dividing by zero.
    return count > 0 ? 1.F : 0.F;
}

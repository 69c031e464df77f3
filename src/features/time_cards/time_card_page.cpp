/*
 * Draws the time cards of an activity page and handles their buttons. Refresh hands each card of
 * the record to a TimeCardView, which fills its labels from the card and keeps the type and
 * whether it is bought for the click that follows.
 */
#include "features/time_cards/time_card_page.h"

#include "config/activity_tables.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"

SCRIPT(TimeCardView, (m_name, m_price, m_number1, m_number2, m_days, m_button, m_dot), (ButtonOnClick))
SCRIPT(PointCardActivityPanel, (m_cards), ())
static const ActivityPage s_page{"TimeCardPage", {Activity_Type::MonthCard, Activity_Type::YearCard}};

void TimeCardView::Show(const PointCardActivityDataBase::TimeCard& card) {
    constexpr int32_t kMonth = 902122, kSeason = 902123, kPrice = 902124, kIngots = 901064, kDays = 901066,
                      kForGood = 901067, kBuy = 10030, kTaken = 70131, kTake = 80036;
    constexpr int32_t kYear = 3;
    // A card without a table row is drawn from an empty PayDef, so the lines below need no check
    // for null.
    const PayDef pay = card.def ? *card.def : PayDef();
    m_type = card.type;
    m_isBuy = card.isBuy();
    m_name->SetText(card.type == kYear ? "终身卡" : Helpers::Language(card.type == 1 ? kMonth : kSeason));
    m_price->SetText(Replace(Helpers::Language(kPrice, pay.m_realMoney), "/n", "\n"));
    m_number1->SetText(Helpers::Language(kIngots, pay.m_gameMoney));
    m_number2->SetText(Helpers::Language(kIngots, pay.m_extraAward));
    m_days->SetText(!m_isBuy             ? ""
                    : card.type == kYear ? Helpers::Language(kForGood)
                                         : Helpers::Language(kDays, card.surplusDays()));
    m_button->m_label->SetText(Helpers::Language(!m_isBuy ? kBuy : card.isReceive ? kTaken : kTake));
    // Without the card the button is always enabled and leads to the recharge window. With it, the
    // button works only while today's ingots are neither taken nor asked for.
    m_button->SetEnabled(!m_isBuy || (!card.isReceive && !PointCardActivityDataBase::IsAsked(card.type)));
    m_dot->SetActive(card.waits());
}
void TimeCardView::ButtonOnClick() {
    if (!m_isBuy) return UIHelper::OpenRechargeWnd();
    PointCardActivityDataBase::Receive(m_type);
}

void PointCardActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    Helpers::ShowRows(m_cards, data<PointCardActivityDataBase>().Cards(),
                      [](TimeCardView& view, const PointCardActivityDataBase::TimeCard& card) { view.Show(card); });
}

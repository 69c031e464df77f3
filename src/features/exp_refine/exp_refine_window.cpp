/*
 * Draws the window of the experience purchases from what ExpRefineManager holds. Refresh redraws
 * the whole page and runs on showing, on coming back, on the manager's event and when the player's
 * changes seen last are old. Show draws what is known already and then asks the server, whose
 * answer raises the event and so draws again.
 */
#include "features/exp_refine/exp_refine_window.h"

#include "features/activities/activity_types.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/coming_back.h"
#include "ui/value_parts.h"

SCRIPT(RefineClaim, (m_dayLabel, m_share, m_ingots, m_take), (OnClick))
SCRIPT(ExpRefine, (m_leftTime, m_leftBuyTime, m_spent, m_today, m_exp, m_cost, m_level, m_buy, m_claims), (RefineBuy))
SCRIPT(UIExpRefine, (), ())

void RefineClaim::Show(const ExpRefineManager::Claim& claim) {
    // Kept for OnClick: the request needs this day, not the one shown in the label.
    m_day = claim.day;
    m_dayLabel->SetText(Format("第{0}天", claim.shownDay));
    // Ten-thousandths times 0.01 are per cent, so 2000 reads as 20%.
    m_share->SetText(Format("返还 {0}%", static_cast<float>(claim.share) * 0.01f));
    m_ingots->SetText(ToText(claim.Ingots(ExpRefineManager::instance().Spent())));
    // Yet stands for a taken claim. One whose day hasn't come keeps its button enabled, and the
    // server's answer to the click tells why nothing is given.
    const bool isTaken = claim.state == ActivityPrizeState_Type::Yet;
    m_take->m_label->SetText(isTaken ? "已领取" : "领取元宝");
    m_take->SetEnabled(!isTaken);
}

void ExpRefine::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::ExpRefineRefresh, this, &ExpRefine::Refresh);
}
void ExpRefine::Show() {
    UIPanelControl::Show();
    Refresh();
    ExpRefineManager::Request();
}
void ExpRefine::Enabled() {
    if (IsComingBack()) Refresh();
}
void ExpRefine::Frame() {
    if (m_seen.IsOld()) Refresh();
}

void ExpRefine::Refresh() {
    constexpr int32_t kIsOver = 305400007;
    // The event may come while the page isn't active. Nothing is lost by leaving then, since Show
    // draws everything.
    if (!IsActive()) return;
    ExpRefineManager& refining = ExpRefineManager::instance();
    refining.NextPurchase().Look();
    m_leftTime->Until(refining.EndTime(),
                      {this, [this] { m_leftTime->Object().Get<Label>()->SetText(Helpers::Language(kIsOver)); }});
    const int32_t left = refining.LeftBuyTimes(), price = refining.Price();
    m_leftBuyTime->SetText(Format(left > 0 ? "[#better]{0}[-]" : "[#worse]{0}[-]", left));
    m_spent->SetText(ToText(refining.Spent()));
    m_today->SetText(Format("今天是第 {0} 天", refining.Day()));
    const ExpRefineManager::Preview next = refining.GetExpGetAndLevel();
    m_level->Set(Helpers::level(), next.level);
    m_exp->SetText(TableHelper::GetNumberString(next.exp));
    // A price of 0 means that no purchase is left, so it never counts as covered, however much
    // gold there is, and the 0 is shown in the worse colour.
    const bool isCovered = price > 0 && Helpers::playerData().m_gold >= price;
    Meaning::Set(m_buy->Object(), price);
    m_cost->SetText(Format(isCovered ? "{0}" : "[#worse]{0}[-]", price));
    Helpers::ShowRows(m_claims, refining.Claims(),
                      [](RefineClaim& row, const ExpRefineManager::Claim& claim) { row.Show(claim); });
}

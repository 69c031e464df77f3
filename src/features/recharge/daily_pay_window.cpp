/*
 * Shows today's recharge as a bar with steps, one tier in detail, and a row for each reward of
 * several days. The states come from DailyPayData at every drawing; the window itself remembers
 * only the chosen tier. A click on a step changes that choice and redraws the tiers, while the
 * buttons in the rows claim a reward or lead to the recharge window. FirstPayStateChange arrives
 * through Later, and Refresh then draws again or closes the window.
 */
#include "features/recharge/daily_pay_window.h"

#include "features/recharge/daily_pay_data.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/goal_row.h"
#include "ui/ui_helper.h"
#include "units/unit_records.h"

SCRIPT(DailyPayStep, (m_heap, m_total, m_pick, m_dot, m_tick), (OnClick))
SCRIPT(DailyPay, (m_today, m_bar, m_steps, m_tier, m_days), ())
SCRIPT(UIDailyPay, (), ())

namespace {
using State = PayPrizeState_Type;
constexpr int32_t kRecharge = 305700002;

const DailyPayData& Data() { return DailyPayData::instance(); }

GoalRow::State RowOf(State state) {
    return state == State::Cant  ? GoalRow::State::Open
           : state == State::Can ? GoalRow::State::Reached
                                 : GoalRow::State::Taken;
}

// The steps stand at equal distances, whatever lies between their sums.
float ShareOf(const std::vector<DailyPayData::Tier>& tiers, int32_t paid) {
    // With tiers of 10, 50 and 100 and 30 paid, the parts are 1, 20/40 and 0, so the bar stands at
    // 1.5 / 3 = 0.5.
    float reached = 0;
    for (int32_t before = 0; const auto& tier : tiers) {
        // At least 1 as divisor, so two tiers with the same sum don't divide by zero.
        const auto part = static_cast<float>(paid - before) / static_cast<float>(std::max(tier.total - before, 1));
        reached += std::clamp(part, 0.F, 1.F);
        before = tier.total;
    }
    return tiers.empty() ? 0 : reached / static_cast<float>(tiers.size());
}
}  // namespace

void DailyPay::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::FirstPayStateChange, this, &DailyPay::Later);
}
void DailyPay::Show() {
    UIPanelControl::Show();
    // 0 means that no step was clicked, so no tier may have the id 0.
    m_chosen = 0;
    ShowTiers();
    ShowDays();
}

// Once everything has been taken, the window goes.
void DailyPay::Refresh() {
    if (!Data().MyTurn()) return Close();
    ShowTiers();
    ShowDays();
}

void DailyPay::ShowTiers() {
    constexpr int32_t kCaption = 305700005;
    const std::vector<DailyPayData::Tier>& tiers = Data().m_dailyData;
    m_today->SetText(ToText(Data().CurrentPayTotal));
    m_bar->SetValue(ShareOf(tiers, Data().CurrentPayTotal));
    // A clicked tier comes first, otherwise the first one not yet taken. If neither is found the
    // last tier is shown, and without tiers there is nothing to show.
    const auto isShown = [&](const DailyPayData::Tier& tier) {
        return m_chosen != 0 ? tier.id == m_chosen : Data().StateOf(tier) != State::Yet;
    };
    const auto found = std::ranges::find_if(tiers, isShown);
    const DailyPayData::Tier* shown = found != tiers.end() ? &*found : tiers.empty() ? nullptr : &tiers.back();
    Helpers::ShowRows(m_steps, tiers, [&](DailyPayStep& step, const DailyPayData::Tier& tier, int32_t index) {
        constexpr int32_t kBar = 1110, kHeaps = 8;
        const State state = Data().StateOf(tier);
        // Matches the equal distances of ShareOf: of five steps the third stands at 1110 * 3 / 5 =
        // 666.
        const auto x = static_cast<float>(kBar * (index + 1)) / static_cast<float>(tiers.size());
        step.Object().SetLocalPosition({x, 0, 0});
        // There are eight heaps to choose from, so the ninth step and those after it use the
        // eighth.
        step.m_heap->SetSprite(Format("Chongzhi_Type_{0}", std::min(index + 1, kHeaps)));
        step.m_total->SetText(ToText(tier.total));
        step.m_pick->SetActive(&tier == shown);
        step.m_dot->SetActive(state == State::Can);
        step.m_tick->SetActive(state == State::Yet);
        step.onClick = {this, [this, id = tier.id] {
                            m_chosen = id;
                            ShowTiers();
                        }};
    });
    m_tier->Object().SetActive(shown != nullptr);
    if (!shown) return;
    const State state = Data().StateOf(*shown);
    Meaning::Set(m_tier->Object(), shown->id);
    // The progress stops at the tier's sum: 80 paid towards 50 counts as 50.
    m_tier->Show(Helpers::Language(kCaption, shown->total), std::min(Data().CurrentPayTotal, shown->total),
                 shown->total, shown->rewards, RowOf(state));
    m_tier->m_go->m_label->SetText(Helpers::Language(kRecharge));
    // The button acts on the state at the time of drawing. Before claiming, the choice is cleared
    // so that the next redraw can move on to the following tier.
    m_tier->onClick = {this, [this, id = shown->id, state] {
                           if (state != State::Can) return Recharge();
                           m_chosen = 0;
                           DailyPayData::GetRechargeReward(id);
                       }};
}

void DailyPay::ShowDays() {
    constexpr int32_t kCaption = 305700006;
    // This is a sorted copy that ends with the function, so the click handlers below keep only the
    // id and the state.
    const std::vector<DailyPayData::Days> list = Data().GetDailyTotalRechargeList();
    Helpers::ShowRows(m_days, list, &DailyPayData::Days::id, [&](GoalRow& row, const DailyPayData::Days& days) {
        const State state = Data().StateOf(days);
        const int32_t done = Data().mTotalRechargeDay;
        row.Show(Helpers::Language(kCaption, done < days.day ? "#worse" : "#better", done, days.day, days.money), done,
                 days.day, days.rewards, RowOf(state));
        // With 5 of 7 days reached, the note says that 2 are still missing.
        row.SetNote(done < days.day ? Format("还差 {0} 天", days.day - done) : "天数已够");
        row.m_go->m_label->SetText(Helpers::Language(kRecharge));
        row.onClick = {this, [id = days.id, state] {
                           if (state == State::Can)
                               DailyPayData::GetDailyTotalPayReward(id);
                           else
                               Recharge();
                       }};
    });
}

void DailyPay::Recharge() {
    UIHelper::OpenRechargeWnd();
    // Reports the click together with the player's id and the tier claimed last.
    Raise(ReportEventEnum::DailyPay, "DailyPay", "PayRechargeBtn", Helpers::playerInfo().m_ID, Data().CurrentLevel);
}

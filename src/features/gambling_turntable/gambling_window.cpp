/*
 * Draws the wheel of riches for the step that is due and carries one turn from the button to its
 * result. Press asks the manager to start, the GamblingRotate event brings the result to
 * StartTurntable, and the wheel turns to the sector found there. When it stops, TurnIsOver closes
 * the turn at the manager and redraws. Steps, charged sum and records stay with the manager;
 * Refresh and ShowRecord read them anew each time.
 */
#include "features/gambling_turntable/gambling_window.h"

#include "features/gambling_turntable/gambling_turntable_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "ui/wheel.h"
#include "ui/winners.h"

SCRIPT(GamblingTurnTable, (m_wheel, m_turn, m_time, m_haveRecharge, m_needMoney, m_verb, m_price, m_records), (Press))
SCRIPT(UIGamblingTurnTable, (), ())

namespace {
using State = GamblingTurnTableMgr::GamblingState;
GamblingTurnTableMgr& Manager() { return GamblingTurnTableMgr::instance(); }
}  // namespace

void GamblingTurnTable::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::GamblingRefresh, this, &GamblingTurnTable::Refresh);
    Listen(UIEventEnum::GamblingRecordRefresh, this, &GamblingTurnTable::ShowRecord);
    Listen(UIEventEnum::GamblingRotate, this, &GamblingTurnTable::StartTurntable);
}
void GamblingTurnTable::Show() {
    constexpr int32_t kIsOver = 305400007;
    UIPanelControl::Show();
    Refresh();
    ShowRecord();
    m_time->Until(GamblingTurnTableMgr::EndTime(),
                  {this, [this] { m_time->Object().Get<Label>()->SetText(Helpers::Language(kIsOver)); }});
    GamblingTurnTableMgr::RequestInfo();
}
void GamblingTurnTable::Enabled() {
    // Show draws a fresh opening itself, so just a return to the window needs drawing here.
    if (!IsComingBack()) return;
    Refresh();
    ShowRecord();
}

// A turn is shown to its end, whatever the server tells meanwhile.
void GamblingTurnTable::Refresh() {
    constexpr int32_t kNeeds = 305400002;
    const GamblingRewardInfo* step = Manager().GetItems();
    if (!step || !IsActive() || m_wheel->IsTurning()) return;
    PropList prizes;
    // A gold step passes an empty entry for each sector, so the wheel still gets the right number
    // of them; the loop below then fills the cells by hand.
    for (const auto& [key, value] : step->mItems)
        prizes.push_back(step->mIsGoldItem ? nullptr : std::make_shared<PropData>(key, value));
    m_wheel->Show(prizes);
    for (std::size_t i = 0; step->mIsGoldItem && i < std::min(step->mItems.size(), m_wheel->m_prizes.size()); ++i) {
        const Ref<Prop>& cell = m_wheel->m_prizes[i];
        // A gold key of 5 gives Chongzhi_Type_3; keys of 3 and below give Chongzhi_Type_1.
        UICommonMethod::SetSprite(cell->m_sprite, Format("Chongzhi_Type_{0}", std::max(step->mItems[i].key - 2, 1)));
        // The value counts ten-thousandths, so 15000 is shown as 1.5倍.
        cell->SetNumber(Format("{0}倍", static_cast<float>(step->mItems[i].value) * 0.0001f));
    }
    const State state = Manager().State();
    m_haveRecharge->SetText(ToText(Manager().GetRechargeGold()));
    const int32_t price = Manager().GetRechargeStr();
    m_needMoney->SetText(state == State::Complete  ? ""
                         : state == State::NotRich ? Helpers::Language(kNeeds, price)
                                                   : Format("[#better]可以转了[-]，花费 {0} 元宝", price));
    Meaning::Set(*m_turn, state == State::CanRotate ? price : 0);
    m_verb->SetText(state == State::CanRotate ? "转" : state == State::NotRich ? "充" : "完");
    m_price->SetText(state == State::CanRotate ? Format("{0} 元宝", price)
                     : state == State::NotRich ? Helpers::Language(305400003)
                                               : Helpers::Language(305400005));
}
void GamblingTurnTable::ShowRecord() {
    if (IsActive()) m_records->Show(Manager().GetRecord());
}

void GamblingTurnTable::Press() {
    constexpr int32_t kTurns = 904056, kIsOver = 904057;
    // The order matters: once the event is over nobody is led to the recharge window, and Start
    // comes last because it begins a turn when it succeeds.
    if (m_wheel->IsTurning()) return Helpers::Say(kTurns);
    if (!GamblingTurnTableMgr::GetIsOpen()) return Helpers::Say(kIsOver);
    if (Manager().State() == State::NotRich) return UIHelper::OpenRechargeWnd();
    if (Manager().State() == State::Complete) return;
    if (!Manager().Start()) Helpers::Say(kTurns);
}

void GamblingTurnTable::StartTurntable(int32_t key, int32_t value, bool isSuccess) {
    const GamblingRewardInfo* step = Manager().GetItems();
    if (!isSuccess || !IsActive() || !step) return;
    // Key and value must both match, since two sectors may offer the same item in different
    // numbers.
    const auto won =
        std::ranges::find_if(step->mItems, [&](const auto& each) { return each.key == key && each.value == value; });
    const auto sector = static_cast<std::size_t>(won - step->mItems.begin());
    Manager().Turn().TakeUp();
    // The place in mItems is the sector's number; one beyond the wheel's cells is passed as -1.
    m_wheel->TurnTo(sector < m_wheel->m_prizes.size() ? static_cast<int32_t>(sector) : -1,
                    Callback(this, &GamblingTurnTable::TurnIsOver));
}
void GamblingTurnTable::TurnIsOver() {
    // End has to come before Refresh: it makes the next step due, and Refresh draws whatever step
    // the manager then names.
    Manager().End();
    Refresh();  // what has changed while it turned
}

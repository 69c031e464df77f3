/*
 * Draws the window in which an escort is chosen and started. The selection lives in
 * CarriageManager, so SetCommand, a click on a row and OnEscort all work on the same value. Redraw
 * refreshes the prices of the kinds and then shows the selected one with its figure, price and
 * rewards; Frame repeats this when the player's data or the reward ratio has changed.
 */
#include "features/escort/carriage_window.h"

#include "config/guild_tables.h"
#include "config/monster_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/reward_texts.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(CarriageKind, (m_kind, m_select, m_cost), ())
SCRIPT(Carriage, (m_kinds, m_figure, m_kindName, m_leftCount, m_desc, m_ratio, m_price, m_rewards),
       (OnKind, OnEscort, OnRules))
SCRIPT(UICarriage, (), ())

namespace {
CarriageManager& Escort() { return CarriageManager::instance(); }
}  // namespace

void Carriage::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::OpenCarriage, this, &Carriage::Redraw);
    Listen(UIEventEnum::UpdateVipCarriage, this, &Carriage::SetTimes);
}

// Draws with the numbers already known and then asks the server; its answer corrects the count
// through SetTimes.
void Carriage::Show() {
    constexpr int32_t kAbout = 301900002;
    UIPanelControl::Show();
    m_desc->SetText(Helpers::Language(kAbout));
    SetTimes(Escort().TodayEscortCarriageTimes);
    Redraw();
    Escort().RequestCarriageInfo({this, &Carriage::SetTimes});
}
void Carriage::Frame() {
    // The ratio changes with the clock and not with the player, so it is compared by itself: the
    // rewards switch while the window stays open.
    if (!m_seen.IsOld() && m_times == CarriageManager::GetDoubleRatio()) return;
    SetTimes(Escort().TodayEscortCarriageTimes);
    Redraw();
}

// Any other command keeps the former selection.
void Carriage::SetCommand(const std::string& command) {
    if (command == "0") Escort().selected = yabiao_Type::yabiao_Normal;
    if (command == "1") Escort().selected = yabiao_Type::yabiao_Senior;
    Redraw();
}

void Carriage::SetTimes(int32_t times) {
    const int32_t all = CarriageManager::AllTimes(), left = all - times;
    // With 3 escorts a day and 1 done this shows 2/3 in green; with 3 done, 0/3 in red.
    m_leftCount->SetText(Format("{0}{1}/{2}[-]", left < 1 ? Helpers::ColorRed : Helpers::ColorGreen, left, all));
}

void Carriage::Redraw() {
    m_seen.Renew();
    for (const Ref<CarriageKind>& kind : m_kinds) {
        const auto [money, cost] = CarriageManager::PriceOf(static_cast<yabiao_Type>(kind->m_kind));
        // Decides only the colour. Whether the player can pay is tested again in RequestCarriage.
        const bool isEnough = Money::Held(money) >= cost;
        kind->m_cost->SetText(
            Format("{0} {1}({2})[-]", Money::Name(money), isEnough ? Helpers::ColorGreen : Helpers::ColorRed, cost));
    }
    SetSelectCarriage(Escort().selected);
}

void Carriage::SetSelectCarriage(yabiao_Type type) {
    constexpr int32_t kNames = 301900031;
    Escort().selected = type;
    for (const Ref<CarriageKind>& kind : m_kinds)
        kind->m_select->SetQuietly(kind->m_kind == static_cast<int32_t>(type));
    const auto* def = Convoy_rewardDefManager::instance().GetDataByID(static_cast<int32_t>(type));
    const auto* monster = def ? MonsterPropertyDefManager::instance().GetDataByID(def->m_monsterId) : nullptr;
    // Kept for Frame to compare with, and read once so that the label and the rewards show the
    // same ratio.
    m_times = CarriageManager::GetDoubleRatio();
    // The names follow each other by kind: yabiao_Normal is 301900032 and yabiao_Senior 301900033.
    m_kindName->SetText(Helpers::Language(kNames + static_cast<int32_t>(type)));
    m_figure->Show(monster ? monster->m_body_id : "");
    m_ratio->Object().SetActive(m_times > 1);
    m_ratio->SetText(Format("×{0}", m_times));
    const PropList rewards = Rewards::OfPairs(def ? def->m_reward : "");
    // Shows what would really be given: 10 of an item at a ratio of 2 become 20. The list is built
    // anew at each call, so the factor does not pile up.
    for (const auto& reward : rewards) reward->UpdateNumber(reward->number() * m_times);
    Prop::ShowAll(m_rewards, rewards);
    const auto [money, cost] = CarriageManager::PriceOf(type);
    m_price->Set(money, cost);
}

void Carriage::OnKind(SceneObject* row) {
    SetSelectCarriage(static_cast<yabiao_Type>(row->Get<CarriageKind>()->m_kind));
}
// The window stays open here; ReceiveEscortCarriage closes it when the server answers.
void Carriage::OnEscort() { Escort().RequestCarriage(Escort().selected); }
void Carriage::OnRules() {
    constexpr int32_t kRules = 301900003;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules), "押镖规则");
}

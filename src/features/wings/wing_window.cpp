/*
 * Runs the wing window: training, and a walk through the steps of the line. Training starts here
 * but is settled elsewhere: a button calls WingRequests::Train, OnTrained stores the answer, and
 * Refresh draws the page from the player data and the wing table. A rise also comes as
 * Wing_LevelUp, which resets the choice and plays the effect. The walk keeps an index into
 * Wings::LineOf and fetches that line again at each redraw.
 */
#include "features/wings/wing_window.h"

#include "config/settings.h"
#include "features/mall/mall_data.h"
#include "features/wings/wing_view_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/stats.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(WingRow, (m_cell, m_name, m_note), ())
SCRIPT(UIWingLeft,
       (m_line, m_wing, m_content, m_none, m_price, m_effect, m_fight, m_more, m_next, m_per, m_changes, m_costs,
        m_coin, m_bar, m_OneKeyLvUpBtn, m_StartLvUpBtn),
       (StartBtnCallback, AutoBtnCallback))
SCRIPT(WingViewItem, (m_wing, m_values, m_fight, m_last, m_next), (OnClickLast, OnClickNext))
SCRIPT(UIWingInterFaceControl, (m_tabs, m_title), (OnTab, ShowRules))
SCRIPT(UIWing, (), ())

namespace {
int32_t PowerOf(const WingDef& def) { return AttributeLines::PowerOf(AttributesOf(def), def.m_career); }
}  // namespace

// ---- Training

void WingRow::Show(const WingDef& first, const WingDef& own) {
    const bool isReached = first.m_quality <= own.m_quality;
    m_cell->m_sprite->SetSprite(isReached ? "wings" : "padlock");
    m_cell->m_quality->SetSprite(isReached ? Helpers::GetQualityIconName(first.m_quality) : "");
    m_name->SetText(Helpers::Language(first.m_name));
    // With an own wing of quality 3, quality 2 reads as completed, 3 gives the step he stands on,
    // and 4 says that it opens later. The level is taken from own, as first is just the first step
    // of its quality.
    m_note->SetText(first.m_quality == own.m_quality ? "[#jade]" + Wings::LevelText(own) + "[-]"
                    : isReached                      ? "已圆满"
                                                     : Helpers::GetNumChinese(first.m_quality) + "品开启");
}

void UIWingLeft::Created() {
    m_line->onChosen = Callback(this, &UIWingLeft::Now);
    Listen(UIEventEnum::Wing_LevelUp, this, &UIWingLeft::LevelUp);
}
void UIWingLeft::Enabled() {
    if (!IsComingBack()) m_line->Forget();
    FreshPage::Enabled();
}

void UIWingLeft::Refresh() {
    // These are ids of texts; the request kinds of the same names in WingRequests are 1 and 2.
    constexpr int32_t kHighest = 300003009, kOnce = 300003019, kUntilItRises = 300003001;
    const WingDef* own = Wings::Own();
    m_content->SetActive(own != nullptr);
    m_none->SetActive(!own);
    if (!own) return;
    std::vector<const WingDef*> qualities = Wings::LineOf(own->m_career);
    // The first step of a quality stands for the whole of it, so the list has one row per quality.
    std::erase_if(qualities, [](const WingDef* step) { return step->m_level != 1; });
    const auto current = std::ranges::find(qualities, own->m_quality, &WingDef::m_quality);
    m_line->Show<WingRow>(
        qualities, [](const WingDef& first) { return first.m_id; },
        [&](WingRow& row, const WingDef* first) { row.Show(*first, *own); },
        current == qualities.end() ? 0 : (*current)->m_id);
    const WingDef* chosen = WingDefManager::instance().GetDataByID(static_cast<int32_t>(m_line->Chosen()));
    // On the row of his own quality he sees the step he has, not the first of that quality. A
    // choice with no record falls back to his own wing too.
    m_wing->SetWing(!chosen || chosen->m_quality == own->m_quality ? *own : *chosen);

    const WingDef* next = WingDefManager::instance().GetDataByID(own->m_next_id);
    ShowGain(*own, next);
    m_next->SetText(next ? Helpers::Language(next->m_name) + " " + Wings::LevelText(*next) : "已达最大品质");
    const int32_t progress = Helpers::playerData().m_wingLevelValue;
    // The floats keep 50 of 100 from becoming 0, and a need of 0 is raised to 1 against dividing
    // by zero. Without a next step the bar is full.
    m_bar->SetQuietly(next ? static_cast<float>(progress) / static_cast<float>(std::max(own->m_level_pray, 1)) : 1);
    m_per->SetText(next ? Format("{0}/{1}", progress, own->m_level_pray) : "MAX");
    for (const auto& [button, text] : {std::pair{&m_StartLvUpBtn, kOnce}, std::pair{&m_OneKeyLvUpBtn, kUntilItRises}}) {
        (*button)->SetEnabled(next != nullptr);
        // Both buttons take on the id of the step, so the same button means something else once
        // the wing has risen.
        Meaning::Set((*button)->Object(), own->m_id);
        (*button)->m_label->SetText(Helpers::Language(next ? text : kHighest));
    }

    const StepCost cost = Wings::CostOf(*own);
    m_price->SetActive(next != nullptr);
    m_effect->SetActive(next && cost.IsCovered());
    m_coin->Set(Currency_Type::BindGold_Type, own->m_cost_coin);
    std::vector<StepCost::Line> things = cost.Lines();
    // The coin price has its own place in m_coin, so money is taken out here or it would show
    // twice.
    std::erase_if(things, [](const StepCost::Line& line) { return Money::OfItem(line.item) != nullptr; });
    Helpers::ShowRows(m_costs, things, [](Cost& row, const StepCost::Line& line) { row.Set(line.item, line.number); });
    Raise(UIEventEnum::GiftShopItemRefresh, GiftShopItemType::Wing);
}

void UIWingLeft::ShowGain(const WingDef& now, const WingDef* next) {
    m_fight->SetText(ToText(PowerOf(now)));
    m_more->SetText(next ? Format("+{0}", PowerOf(*next) - PowerOf(now)) : "");
    const AttributeLines::List then = next ? Wings::LinesOf(*next) : AttributeLines::List();
    Helpers::ShowRows(m_changes, Wings::LinesOf(now), [&](Change& row, const AttributeLine& line) {
        // Matched by type, since each record chooses its own lines. A line that the next step
        // lacks gets an empty second value, and one that only the next step has isn't shown.
        const auto after = std::ranges::find(then, line.type, &AttributeLine::type);
        row.SetCaption(line.name);
        row.Set(line.value, after == then.end() ? "" : after->value);
    });
}

void UIWingLeft::StartBtnCallback() { WingRequests::Train(WingRequests::kOnce); }
void UIWingLeft::AutoBtnCallback() { WingRequests::Train(WingRequests::kUntilItRises); }

void UIWingLeft::LevelUp() {
    m_line->Forget();  // the new look comes into view
    const Ref<ParticleSystemBase> effect =
        IsActive() ? EffectManager::instance().Play("ui_jinjiechenggong") : Ref<ParticleSystemBase>();
    if (!effect) return;
    effect->Object().SetParent(&m_wing->Object());
    effect->Object().SetLocalPosition({});
    effect->AutoRemoveActive();
}

// ---- All steps

void WingViewItem::Enabled() {
    const std::vector<const WingDef*> line = Wings::LineOf(Helpers::playerInfo().m_career);
    const auto own = std::ranges::find(line, Wings::Own());
    // Without a wing, Own is null and not in the line, so the walk begins at 0.
    if (!IsComingBack()) m_index = own == line.end() ? 0 : static_cast<std::size_t>(own - line.begin());
    FreshPage::Enabled();
}
void WingViewItem::Turn(int32_t by) {
    // Minus one becomes the largest size_t, and the sum wraps round: 3 turns into 2.
    m_index += static_cast<std::size_t>(by);
    Now();
}
void WingViewItem::Refresh() {
    const std::vector<const WingDef*> line = Wings::LineOf(Helpers::playerInfo().m_career);
    m_last->SetActive(m_index > 0);
    // Adding on the left keeps an empty line right, where size() - 1 would wrap to a huge number.
    m_next->SetActive(m_index + 1 < line.size());
    if (m_index >= line.size()) return;
    m_wing->SetWing(*line[m_index]);
    m_fight->SetText(ToText(PowerOf(*line[m_index])));
    m_values->Show(Wings::LinesOf(*line[m_index]));
}

// ---- The window

void UIWingInterFaceControl::Show() {
    UIPanelControl::Show();
    At(m_tabs, 0)->SetValue(true);
    // Called by hand so that the title is set whether or not the toggle reports a change.
    OnTab(&m_tabs[0]->Object());
}
void UIWingInterFaceControl::OnTab(SceneObject* tab) { m_title->SetText(tab->Get<Toggle>()->m_label->Text()); }
void UIWingInterFaceControl::ShowRules() {
    constexpr int32_t kRules = 304001005;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}

/*
 * Shows the career's rings as a list, with the gifts of the chosen one and what its next step
 * takes. Refresh builds everything from SpecialRingMgr: first the list, then the buttons, then the
 * texts and the step. Activate and LevelUp only send requests or say what is missing; they change
 * no level here, as that comes with the server's reply. Opening the page asks for the levels
 * again.
 */
#include "features/special_rings/special_ring_window.h"

#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "features/item_card/goods_tips.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/attribute_lines.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/picture_row.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(SpecialRingItem,
       (m_rings, m_model, m_name, m_level, m_power, m_attributes, m_values, m_skillName, m_now, m_next, m_caption,
        m_state, m_skillIcon, m_ways, m_costs, m_steps, m_activate, m_raise),
       (Activate, LevelUp))
SCRIPT(UISpecialRingWindow, (m_page), ())
SCRIPT(UISpecialRing, (), ())

namespace {
using Ring = SpecialRingMgr::Ring;
using Way = SpecialRingMgr::Way;
SpecialRingMgr& Rings() { return SpecialRingMgr::instance(); }

// Only rings with levels show a number; for the others it is enough to say whether they are
// active.
std::string LevelOf(const Ring& ring) {
    constexpr int32_t kLevel = 10035;
    if (ring.level <= 0) return "未激活";
    return ring.Type() == SpecialRingType::CanLvUp ? Helpers::Language(kLevel, ring.level) : "已激活";
}
}  // namespace

void SpecialRingItem::Created() { m_rings->onChosen = Callback(this, &SpecialRingItem::Later); }
void SpecialRingItem::Enabled() {
    SpecialRingMgr::LookAgain();
    FreshPage::Enabled();
    // Someone coming back finds the ring he had chosen; otherwise the first ring that can be
    // activated or raised is preferred.
    if (!IsComingBack()) Prefer(Rings().FirstToRise());
}
void SpecialRingItem::Prefer(int32_t ring) {
    if (ring == 0) return;
    m_rings->Prefer(ring);
    Now();
}
// Looked up anew each time by its id, since the manager's rings may have been rebuilt. Null when
// the list's choice is no known ring.
const Ring* SpecialRingItem::Chosen() const { return Rings().Find(static_cast<int32_t>(m_rings->Chosen())); }

void SpecialRingItem::Refresh() {
    std::vector<const Ring*> rings;
    for (const auto& [id, ring] : Rings().Rings()) rings.push_back(&ring);
    // The list goes first, because Chosen below asks it for the choice.
    m_rings->Show<PictureRow>(
        rings, [](const Ring* ring) { return ring->def->m_id; },
        [](PictureRow& row, const Ring* ring) {
            row.Set(ring->def->m_button_icon, Helpers::Language(ring->def->m_name), LevelOf(*ring), ring->CanRise());
            row.SetOff(ring->level <= 0);
        });
    const Ring* ring = Chosen();
    // Gives each ring two numbers, one asleep and one awake: ring 3 has 6 and then 7. Activating
    // it therefore counts as a change, just like choosing another ring.
    Meaning::Set(*m_steps, ring ? ring->def->m_id * 2 + (ring->level > 0) : 0);  // one takes the other's place
    m_activate->Object().SetActive(ring && ring->level <= 0);
    // Never shown together with the other button, and not at the highest level. ShowStep reads
    // this button's state, so it must be set before.
    m_raise->Object().SetActive(ring && ring->level > 0 && ring->level < ring->MostLevels() &&
                                ring->Type() == SpecialRingType::CanLvUp);
    if (!ring) return;
    m_model->Show(ring->def->m_icon);
    m_name->SetText(Helpers::Language(ring->def->m_name));
    m_level->SetText(LevelOf(*ring));
    // Names and values go into two labels, line by line, and both need the same number of lines to
    // stay side by side.
    std::string names, values;
    for (const AttributeLine& line : AttributeLines::Of(AttributesOf(*ring->def, Helpers::playerInfo().m_career))) {
        names += line.name + "\n";
        values += line.value + "\n";
    }
    m_attributes->SetText(names);
    m_values->SetText(values);
    ShowSkill(*ring);
    ShowStep(*ring);
}

// One that sleeps shows what its first level would bring.
void SpecialRingItem::ShowSkill(const Ring& ring) {
    const SkillDef* skill = ring.SkillAt(std::max(ring.level, 1));
    const bool isLevelled = ring.Type() == SpecialRingType::CanLvUp;
    // A sleeping ring has no next level to show, since the text above it already tells of the
    // first.
    const SkillDef* next = isLevelled && ring.level > 0 ? ring.SkillAt(ring.level + 1) : nullptr;
    m_skillIcon->SetSprite(skill ? skill->m_icon : "");
    m_skillName->SetText(skill ? skill->m_name : "");
    m_now->SetText(skill ? skill->m_explain : "");
    m_next->SetText(next ? Format("[#better]下一级[-]  {0}", next->m_explain) : "");
    // Only a ring with levels adds the power of its skill: 100 of its own and 20 from the skill
    // make +120.
    m_power->SetText(Format("+{0}", ring.def->m_power + (isLevelled && skill ? skill->m_power : 0)));
}

void SpecialRingItem::ShowStep(const Ring& ring) {
    const bool sleeps = ring.level <= 0;
    const bool canGrow = !sleeps && m_raise->Object().IsActiveSelf();
    const SkillDef* skill = canGrow ? ring.SkillAt(ring.level) : nullptr;
    std::vector<Way> ways = sleeps ? SpecialRingMgr::Ways(ring.def->m_unlock) : std::vector<Way>();
    // Free ways need no row. When nothing else is left, the ring can be activated at any time, and
    // the text below says so.
    std::erase_if(ways, [](const Way& way) { return way.kind == Way::Free; });
    m_caption->SetText(ways.size() > 1 ? "激活条件（任一）" : !ways.empty() ? "激活条件" : canGrow ? "消耗" : "");
    m_state->SetText(sleeps                                    ? (ways.empty() ? "随时可以激活" : "")
                     : canGrow                                 ? ""
                     : ring.Type() == SpecialRingType::CanLvUp ? "已满级"
                                                               : "已激活");
    Helpers::ShowRows(m_ways, ways, [](Condition& row, const Way& way) {
        row.Set(way.Text(), UIHelper::MoneyTransform(way.Reached(), true), way.IsMet());
    });
    // Without a step to pay for, an empty price is shown, so the rows don't keep that of the ring
    // chosen before.
    SpecialRingMgr::CostOf(skill ? skill->m_level_up : "").Show(m_costs);
}

// ---- Activating it

void SpecialRingItem::Activate() {
    constexpr int32_t kOr = 302702003, kPay = 302702008;
    const Ring* ring = Chosen();
    if (!ring || ring->level > 0) return;
    const std::vector<Way> ways = SpecialRingMgr::Ways(ring->def->m_unlock);
    // Finds the first met way that costs gold, or the first that doesn't, as asked.
    const auto met = [&](bool byGold) {
        return std::ranges::find_if(ways,
                                    [&](const Way& way) { return way.IsMet() && (way.kind == Way::Gold) == byGold; });
    };
    const int32_t id = ring->def->m_id;
    // A way that costs nothing goes before gold, so nobody is asked to pay for what he has already
    // earned.
    if (met(false) != ways.end()) return void(Rings().RequestActivate(id));
    if (const auto paid = met(true); paid != ways.end()) {
        // The answer may come much later, when the ring pointer could be stale, so the id and the
        // price are copied.
        return UIHelper::Ask(Helpers::Language(kPay, paid->value), [id, price = paid->value] {
            // A request that was held back must not be reported as a purchase.
            if (Rings().RequestActivate(id)) Raise(ReportEventEnum::GoldPurchurse, Format("购买特戒{0}", id), 1, price);
        });
    }
    // Gold was the only way and there is too little of it. With several ways, all of them are
    // named instead, joined by the word for "or".
    if (ways.size() == 1 && ways[0].kind == Way::Gold) return UIHelper::ShowNoGold();
    std::string text;
    for (const Way& way : ways) text += (text.empty() ? "" : Helpers::Language(kOr)) + way.Text();
    if (!text.empty()) Helpers::Say(text);
}

void SpecialRingItem::LevelUp() {
    constexpr int32_t kTooFew = 900220;
    const Ring* ring = Chosen();
    // Null for no choice and for a sleeping ring, as level 0 has no skill.
    const SkillDef* skill = ring ? ring->SkillAt(ring->level) : nullptr;
    if (!skill) return;
    const auto lack = SpecialRingMgr::CostOf(skill->m_level_up).Lack();
    if (!lack) return Rings().RequestLevelUp(ring->def->m_id);
    const auto item = std::make_shared<Item>(lack->item);
    // Missing money is told in a message; for a missing item its card is opened.
    if (Money::OfItem(lack->item)) return Helpers::Say(kTooFew, item->Name());
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, item, true);
}

void UISpecialRingWindow::SetCommand(const std::string& command) {
    // Any other command leaves the page's own choice as it is, and so does a 0 from FirstToLevel.
    if (command == "5" || command == "6") m_page->Prefer(Rings().FirstToLevel());
}

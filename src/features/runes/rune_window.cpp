/*
 * Shows the runes of one slot at a time and lets the player ask for the next level of the chosen
 * one. A touch on a slot passes through OnSlot, which may refuse it, while a touch on a rune goes
 * straight to Later. Refresh redraws the page from m_slot, the choice in m_runes and what
 * RuneStoneManager holds. No rune is changed here: Upgrade only hands a request to the manager.
 * The preview is apart from this, with a cursor of its own, m_previewed, that Refresh doesn't
 * touch.
 */
#include "features/runes/rune_window.h"

#include "config/gem_tables.h"
#include "features/mall/mall_data.h"
#include "features/runes/rune_stone_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/attribute_lines.h"
#include "items/gain.h"
#include "items/next_step.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/choice_list.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/picture_row.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(RuneNode, (m_icon, m_name, m_level), ())
SCRIPT(UIRuneControl,
       (m_slots, m_runes, m_model, m_name, m_fight, m_names, m_values, m_bonuses, m_badge, m_step, m_upgrade, m_preview,
        m_earlier, m_further, m_previewName, m_previewFight, m_previewValue, m_previewText, m_previewIcon,
        m_previewStage),
       (Upgrade, ShowRules, OpenPreview, ClosePreview, Earlier, Further))
SCRIPT(UIRuneStone, (), ())

namespace {
// Both lists follow the slots' numbers from 1 on, because Of takes the entry at slot - 1.
constexpr const char* kModels[] = {"FuShi_01_WuQi", "FuShi_02_XiangLian", "FuShi_03_JieZhi", "FuShi_04_ShouZhuo"};
constexpr const char* kIcons[] = {"broadsword", "necklace", "ring", "bracer"};

const RuneStoneManager& Runes() { return RuneStoneManager::instance(); }
std::string StageOf(const Soul_infoDef& rune) { return Format("beibao_shenyiUp_{0}", rune.m_stage); }
// The clamp keeps an unexpected slot within the four entries: 0 gives the first, 5 the last. A
// list passed here needs at least four.
template <class List>
auto Of(rune_slot_type slot, const List& list) {
    return list[std::clamp(static_cast<int32_t>(slot) - 1, 0, 3)];
}
}  // namespace

void RuneNode::Set(const Soul_infoDef& rune) {
    constexpr int32_t kLevel = 10035;
    m_icon->SetSprite(rune.m_icon);
    m_name->SetText(RuneStoneManager::NameOf(rune));
    m_level->SetText(Helpers::Language(kLevel, rune.m_level));
}

void UIRuneControl::Created() {
    // A slot may be closed and has to be tested first; a rune of the slot on show needs no test,
    // so its touch leads straight to Later.
    m_slots->onChosen = Callback(this, &UIRuneControl::OnSlot);
    m_runes->onChosen = Callback(this, &UIRuneControl::Later);
}
// Every opening begins with the weapon.
void UIRuneControl::Enabled() {
    RuneStoneManager::instance().InitRequest();
    // When the player comes back to the page, the slot and an open preview stay as he left them;
    // otherwise both are reset.
    if (!IsComingBack()) {
        ClosePreview();
        m_slot = rune_slot_type::slot_Weapon;
        m_slots->Prefer(static_cast<int64_t>(m_slot));
    }
    // Comes after m_slot is set, so that a redraw begun from here already shows the right slot.
    FreshPage::Enabled();
    Raise(UIEventEnum::GiftShopItemRefresh, GiftShopItemType::RuneStone);
}
// A closed slot leaves m_slot as it was, and Prefer then points the list back to it. With the
// weapon (1) on show, a touch on a closed slot 3 ends in Prefer(1).
void UIRuneControl::OnSlot() {
    const auto slot = static_cast<rune_slot_type>(m_slots->Chosen());
    if (RuneStoneManager::GetIsUnLock(slot, true)) m_slot = slot;
    m_slots->Prefer(static_cast<int64_t>(m_slot));
    Later();
}
// The rune list is keyed by type, so its choice together with m_slot names the rune. The result
// can be null, and callers must test it.
const Soul_infoDef* UIRuneControl::Chosen() const {
    return Runes().Find(m_slot, static_cast<int32_t>(m_runes->Chosen()));
}

void UIRuneControl::Refresh() {
    constexpr int32_t kRaise = 302001005, kAdvance = 302001006;
    std::vector<const Soul_unlockDef*> slots;
    for (const Soul_unlockDef& def : Soul_unlockDefManager::instance().data()) slots.push_back(&def);
    m_slots->Show<PictureRow>(
        slots, [](const Soul_unlockDef* def) { return def->m_id; },
        [](PictureRow& row, const Soul_unlockDef* def) {
            // The ids of the unlock table serve as slot numbers, here and as the keys of the list.
            const auto slot = static_cast<rune_slot_type>(def->m_id);
            const bool isOpen = RuneStoneManager::GetIsUnLock(slot, false);
            const Soul_infoDef* lowest = Runes().Lowest(slot);
            // A closed slot tells when it opens, an open one the level of its lowest rune, and an
            // open one without runes shows an empty text.
            row.Set(Of(slot, kIcons), Helpers::Language(def->m_language),
                    !isOpen  ? RuneStoneManager::WhenOpen(*def)
                    : lowest ? Format("最低 {0} 级", lowest->m_level)
                             : "",
                    Runes().CanRise(slot));
            row.SetOff(!isOpen);
        },
        static_cast<int64_t>(m_slot));

    std::vector<std::pair<int32_t, const Soul_infoDef*>> runes;
    // A slot that the manager has no entry for gives an empty map, so the list is shown empty. The
    // two arms of the condition make the loop run over a copy, which lives until the loop ends.
    const auto own = Runes().MyRunes().find(m_slot);
    for (const auto& [type, id] : own == Runes().MyRunes().end() ? RuneStoneManager::Runes() : own->second) {
        // Runes without a row are left out, so the pointers can be followed without a test when
        // the nodes are set.
        if (const Soul_infoDef* rune = Runes().Find(m_slot, type)) runes.emplace_back(type, rune);
    }
    m_runes->Show<RuneNode>(
        runes, [](const auto& rune) { return rune.first; },
        [](RuneNode& node, const auto& rune) { node.Set(*rune.second); });
    m_model->Show(Of(m_slot, kModels));
    ShowSum();
    ShowBonuses();

    // Read only after m_runes has been given this slot's runes, since until then its choice could
    // belong to the slot shown before.
    const Soul_infoDef* rune = Chosen();
    m_step->Object().SetActive(rune != nullptr);
    // Null when no row follows. Then the upgrade button is hidden and m_step gets no coming values
    // to compare with.
    const Soul_infoDef* next = rune ? Soul_infoDefManager::instance().GetDataByID(rune->m_next_id) : nullptr;
    m_upgrade->Object().SetActive(next != nullptr);
    Meaning::Set(m_upgrade->Object(), next ? next->m_id : 0);
    m_name->SetText(rune ? RuneStoneManager::NameOf(*rune) : "");
    m_badge->SetSprite(rune ? StageOf(*rune) : "");
    if (!rune) return;
    const AttributeValues then = next ? AttributesOf(*next) : AttributeValues();
    m_step->Show(AttributesOf(*rune), next ? &then : nullptr, RuneStoneManager::CostOf(*rune));
    // The word depends on the stage: from stage 2 to 2 the rune is raised, from 2 to 3 it
    // advances.
    if (next) m_upgrade->m_label->SetText(Helpers::Language(next->m_stage == rune->m_stage ? kRaise : kAdvance));
}

// Names and values fill two labels side by side, so each attribute must add exactly one line to
// both or the rows no longer match. The sum covers all open slots, not just the chosen one.
void UIRuneControl::ShowSum() {
    std::string names, values;
    for (const AttributeLine& line : AttributeLines::Of(Runes().Sum())) {
        names += line.name + "\n";
        values += line.value + "\n";
    }
    m_fight->SetText(ToText(Runes().Fight()));
    m_names->SetText(names);
    m_values->SetText(values);
}

// Reached when every rune of the slot has the level.
void UIRuneControl::ShowBonuses() {
    const Soul_unlockDef* slot = RuneStoneManager::SlotOf(m_slot);
    const Soul_infoDef* lowest = Runes().Lowest(m_slot);
    if (!slot) return m_bonuses->SetText("");
    std::string text;
    for (const auto& [level, gives] : RuneStoneManager::BonusesOf(*slot, Helpers::playerInfo().m_career)) {
        const AttributeLines::List lines = AttributeLines::Of(gives);
        // The lowest rune speaks for all: if it has level 12, a bonus for 10 is reached and one
        // for 15 isn't. A closed slot reaches none, whatever its runes.
        const bool isReached = lowest && lowest->m_level >= level && RuneStoneManager::GetIsUnLock(m_slot, false);
        // Only the first attribute of a bonus is written, and a bonus that has none for this
        // career is passed over.
        if (!lines.empty())
            text += Format("[{0}]全部{1}级  {2} +{3}[-]\n", isReached ? "#better" : "#mute", level, lines[0].name,
                           lines[0].value);
    }
    m_bonuses->SetText(text);
}

// The tests run from the cheapest reason to the last: a rune, an open slot, a next level, the
// cost. A rune at its end must stop before Check, which would otherwise tell the player about a
// lack that doesn't matter.
void UIRuneControl::Upgrade() {
    const Soul_infoDef* rune = Chosen();
    if (!rune || !RuneStoneManager::GetIsUnLock(m_slot, true)) return;
    if (rune->m_next_id == 0 || !RuneStoneManager::Check(RuneStoneManager::CostOf(*rune))) return;
    RuneStoneManager::instance().RequestUpgrade(m_slot, static_cast<int32_t>(m_runes->Chosen()));
}

void UIRuneControl::ShowRules() {
    // The text holds the two characters "/n" where a line should end.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(302002011), "/n", "\n"));
}

// ---- What it can become

void UIRuneControl::OpenPreview() {
    // The preview starts at the rune's m_best_id; Earlier and Further walk on by m_pre_best_id and
    // m_next_best_id. An id of 0 means that there is nothing that way.
    const Soul_infoDef* rune = Chosen();
    if (!rune || rune->m_best_id == 0) return;
    m_previewed = rune->m_best_id;
    ShowPreview();
}
void UIRuneControl::ClosePreview() { m_preview->SetActive(false); }
void UIRuneControl::Earlier() {
    const Soul_infoDef* shown = Soul_infoDefManager::instance().GetDataByID(m_previewed);
    // At the end of the chain m_previewed stays, and the same row is drawn again.
    if (shown && shown->m_pre_best_id != 0) m_previewed = shown->m_pre_best_id;
    ShowPreview();
}
void UIRuneControl::Further() {
    const Soul_infoDef* shown = Soul_infoDefManager::instance().GetDataByID(m_previewed);
    if (shown && shown->m_next_best_id != 0) m_previewed = shown->m_next_best_id;
    ShowPreview();
}
void UIRuneControl::ShowPreview() {
    const Soul_infoDef* shown = Soul_infoDefManager::instance().GetDataByID(m_previewed);
    // A row that isn't found closes the preview.
    m_preview->SetActive(shown != nullptr);
    if (!shown) return;
    const AttributeLines::List lines = AttributeLines::Of(AttributesOf(*shown));
    m_previewName->SetText(RuneStoneManager::NameOf(*shown));
    m_previewIcon->SetSprite(shown->m_icon);
    m_previewStage->SetSprite(StageOf(*shown));
    m_previewFight->SetText(ToText(shown->m_fight));
    m_previewValue->SetText(lines.empty() ? "" : Format("{0} +{1}", lines[0].name, lines[0].value));
    m_previewText->SetText(shown->m_description);
    m_earlier->SetActive(shown->m_pre_best_id != 0);
    m_further->SetActive(shown->m_next_best_id != 0);
}

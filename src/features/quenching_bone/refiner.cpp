/*
 * Lets the player trade equipment for materials. Candidates picks the pieces that bring something,
 * the level choices and single touches decide which are ticked, and ShowYield adds up what the
 * ticked ones give. Ticks live in m_items alone, so each change of them has to be followed by
 * ShowYield to keep the sum, the number and the button right. Refine asks first and sends the
 * request after a yes.
 */
#include "config/fabao_tables.h"
#include "config/settings.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/quenching_bone/quenching_bone_window.h"
#include "features/selling/ticked_items.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"

SCRIPT(ZSLevelChoice, (m_level, m_select, m_label), ())
SCRIPT(Refiner, (m_items, m_levels, m_yield, m_nothing, m_number, m_refine), (OnLevel, Refine))

namespace {
const Quenchingbone_recoverDef* YieldOf(const Item& piece) {
    return Quenchingbone_recoverDefManager::instance().GetDataByID(piece.ItemID());
}

// What brings nothing isn't offered.
ItemList Candidates() {
    const int32_t least = ConstDefineDefManager::instance().GetConstInt(ConstDefine::QuenchingBoneResloveZSLevel);
    ItemList pieces = Helpers::playerData().m_items->GetPackageTypeItemMoreThanZSLevel(ITEM_TYPE::EQUIP_ITEM, least);
    std::erase_if(pieces, [](const auto& piece) {
        return piece->Quality() > static_cast<int32_t>(Item_Quality::Red) || !YieldOf(*piece);
    });
    // Lowest rebirths come first; pieces of the same level keep the order of the pack.
    std::ranges::stable_sort(pieces, {}, [](const auto& piece) { return piece->ZsLevel(); });
    return pieces;
}
}  // namespace

void Refiner::Created() {
    constexpr int32_t kRebirths = 305200004;
    m_items->onTouch = {this, [this](const std::shared_ptr<Item>&) { ShowYield(); }};
    // The constant holds a first and a last level, both included: \"3;5\" gives rows for 3, 4 and
    // 5. With fewer than two numbers no row is made.
    const auto range = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::QuenchingBoneResloveZSLevel, ';');
    std::vector<int32_t> levels;
    for (int32_t level = range && range->size() > 1 ? (*range)[0] : 0;
         range && range->size() > 1 && level <= (*range)[1]; ++level)
        levels.push_back(level);
    Helpers::ShowRows(m_levels, levels, [](ZSLevelChoice& row, int32_t level) {
        row.m_level = level;
        row.m_label->SetText(Helpers::Language(kRebirths, level));
    });
}
void Refiner::Enabled() {
    // Ticks go before the base page starts, so a Refresh from there sees none and leaves the level
    // choices as they were. Apply then turns those choices into ticks again.
    m_items->Clear();
    FreshPage::Enabled();
    for (const Ref<ZSLevelChoice>& choice : m_levels) Apply(*choice);
    ShowYield();
}
// What was refined has gone from the list, and its ticks with it; then nothing is chosen.
void Refiner::Refresh() {
    // Has to be read before SetList, which may drop the ticks. Choices are switched off only when
    // the last tick went this way; if some remain, they stay.
    const bool hadTicks = !m_items->Ticked().empty();
    m_items->SetList(Candidates());
    for (const Ref<ZSLevelChoice>& choice : m_levels) {
        if (hadTicks && m_items->Ticked().empty() && choice->IsActive()) choice->m_select->SetQuietly(false);
    }
    ShowYield();
}

// Pieces that were worked on are only ticked by hand.
void Refiner::Apply(const ZSLevelChoice& choice) {
    if (!choice.IsActive()) return;
    m_items->Tick(choice.m_select->Value(), [&](const Item& piece) {
        return piece.iStrongLevel() < 1 && piece.Consolidate() < 1 && piece.ZsLevel() == choice.m_level;
    });
}
void Refiner::OnLevel(SceneObject* choice) {
    Apply(*choice->Get<ZSLevelChoice>());
    ShowYield();
}

void Refiner::ShowYield() {
    const ItemList ticked = m_items->Ticked();
    StepCost sum;
    // StepCost is used here as an adder: it reads each piece's yield and sums the lines.
    for (const auto& piece : ticked) {
        if (const auto* yield = YieldOf(*piece)) sum = sum + StepCost::Read(yield->m_item);
    }
    PropList props;
    for (const StepCost::Line& line : sum.Lines())
        props.push_back(std::make_shared<PropData>(line.item, static_cast<int32_t>(line.number)));
    Prop::ShowAll(m_yield, props);
    m_nothing->Object().SetActive(ticked.empty());
    m_number->SetText(Format("已选 {0} 件", ticked.size()));
    m_refine->SetEnabled(!ticked.empty());
}

void Refiner::Refine() {
    constexpr int32_t kSound = 4002;
    if (m_items->Ticked().empty()) return;
    UIHelper::Ask(QualityChoice::QuestionFor(m_items->Ticked()),
                  {this, [this] {
                       // The ticks are read again when the answer comes, so what is sent is what
                       // is ticked at that moment.
                       QuenchingBoneMgr::instance().RequestResolve(m_items->Ticked());
                       AudioPlayHelper::PlaySFX(kSound);
                   }});
}

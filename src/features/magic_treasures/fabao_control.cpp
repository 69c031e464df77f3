/*
 * The common ground of the pages about magic treasures: a list, the chosen treasure in the middle
 * and a part that each page fills through ShowFaBao. Refresh rebuilds the list, asks it for the
 * chosen id and looks that treasure up in FaBaoManager. When none is chosen, the stage and
 * m_sample show one that the player could have. Pages can change which treasures are listed by
 * overriding Treasures.
 */
#include "features/magic_treasures/fabao_control.h"

#include "features/magic_treasures/fabao_panel.h"
#include "features/magic_treasures/fabao_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/gain.h"
#include "items/item_manager.h"
#include "items/next_step.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/coming_back.h"
#include "ui/figure.h"
#include "ui/value_parts.h"

SCRIPT(FaBaoCell, (), ())
SCRIPT(mFaBaoListItem, (m_cell, m_name, m_level, m_growth, m_up, m_wear), (OnClick))
SCRIPT(FaBaoStage, (m_name, m_growth, m_rank, m_stars, m_model, m_cell, m_offer), (OnOffer))
SCRIPT(FaBaoControl, (m_list, m_piece, m_result, m_sample), ())

// ---- Its picture

void FaBaoCell::SetFaBao(const FaBaoManager::Treasure& fabao, FaBaoPanelType page) {
    mFaBao = fabao;
    m_page = page;
    Set(std::make_shared<PropData>(fabao->item()));
    // Both texts are cleared after Set, so nothing that it writes there remains. The strength
    // label is optional in a cell.
    SetNumber("");
    if (m_StrengthLevel) m_StrengthLevel->SetText("");
}
void FaBaoCell::ButtonOnClick() {
    // Until SetFaBao has run there is no treasure to open.
    if (mFaBao) UIFaBaoTips::Open(mFaBao, m_page);
}

// ---- The list

void mFaBaoListItem::SetData(const FaBaoManager::Treasure& fabao, int32_t fight, FaBaoPanelType page) {
    mFaBao = fabao;
    m_page = page;
    m_cell->SetFaBao(fabao, page);
    m_name->SetText(fabao->Name());
    m_level->SetText(fabao->LevelText());
    m_growth->SetText(fabao->GrowthText());
    // Only a strictly higher value is marked: against 500, a treasure of 620 is and one of 500 is
    // not.
    m_up->SetActive(fight > 0 && fabao->Fight() > fight);
    m_wear->SetActive(fabao->Wear());
}

// Where treasures are worn the card has the button for it.
void mFaBaoListItem::OnClick() {
    if (m_page == FaBaoPanelType::Wear) UIFaBaoTips::Open(mFaBao, m_page);
}

// ---- The middle

void FaBaoStage::Show(const FaBaoManager::Treasure& fabao, FaBaoPanelType page) {
    m_model->Show(fabao ? fabao->item()->EquipMesh() : "");
    // Undoes what Offer leaves behind, the faint figure and the visible button.
    m_model->SetAlpha(1);
    m_offer->Object().SetActive(false);
    m_name->SetText(fabao ? fabao->Name() : "");
    m_growth->SetText(fabao ? fabao->GrowthText() : "");
    m_stars->Object().SetActive(fabao != nullptr);
    m_cell->Object().SetActive(fabao != nullptr);
    m_rank->SetSprite(fabao ? Format("beibao_shenyiUp_{0}", fabao->Rank()) : "");
    if (!fabao) return;
    m_stars->Set(fabao->Step());
    m_cell->SetFaBao(fabao, page);
}

void FaBaoStage::Offer(const FaBaoManager::Treasure& fabao) {
    constexpr float kFaint = 0.4f;
    // Clears the stage first; Show would otherwise hide the button and restore the full figure
    // after they were set.
    Show(nullptr, {});
    m_offered = fabao;
    if (!fabao) return;
    m_model->Show(fabao->item()->EquipMesh());
    m_model->SetAlpha(kFaint);
    m_name->SetText(fabao->item()->Name());
    m_offer->Object().SetActive(true);
    // An id of 0 means that the player has no such treasure yet, so the button leads to making one
    // instead of wearing it.
    m_offer->m_label->SetText(fabao->ID() != 0 ? "佩戴" : "去合成");
}
void FaBaoStage::OnOffer() {
    // m_offered is not null here, because the button is visible only after Offer was given a
    // treasure.
    if (m_offered->ID() != 0) return UIFaBaoTips::Open(m_offered, FaBaoPanelType::Wear);
    // The stage has to lie somewhere below a FaBaoPanel, which switches to the page for making
    // one.
    Need(Object().GetAbove<FaBaoPanel>()).Compose(m_offered->Type());
}

// ---- The page

void FaBaoControl::Created() { m_list->onChosen = Callback(this, &FaBaoControl::Now); }
void FaBaoControl::Enabled() {
    // Coming back from another window keeps the choice; a plain opening drops it before the base
    // class goes on.
    if (!IsComingBack()) m_list->Forget();
    FreshPage::Enabled();
}

FaBaoList FaBaoControl::InBag(FaBaoType type) {
    FaBaoList treasures = FaBaoManager::instance().GetFaBaoBagList();
    std::erase_if(treasures, [&](const auto& each) { return type != FaBaoType::None && each->Type() != type; });
    // Quality decides before growth: 4 with 1.1 comes before 3 with 1.5. Equal ones keep the order
    // of the bag, so the rows don't jump between refreshes.
    std::ranges::stable_sort(treasures, std::greater<>(),
                             [](const auto& each) { return std::pair(each->Quality(), each->GrothRate()); });
    return treasures;
}

FaBaoList FaBaoControl::Treasures() const {
    FaBaoList treasures;
    // Worn treasures stand ahead of the bag, whatever their quality.
    for (const auto& [type, worn] : FaBaoManager::instance().GetWearFaBaoDic()) treasures.push_back(worn);
    for (const auto& carried : InBag()) treasures.push_back(carried);
    return treasures;
}
void FaBaoControl::ShowList(const FaBaoList& treasures, int32_t fight) {
    m_list->Show<mFaBaoListItem>(
        treasures, &FaBaoItem::ID,
        [&](mFaBaoListItem& row, const FaBaoManager::Treasure& fabao) { row.SetData(fabao, fight, mPanelType); });
}
FaBaoManager::Treasure FaBaoControl::FaBao() const {
    // The list keeps only an id, 0 for none. Looking it up each time gives the present state, and
    // null once the treasure has gone.
    return m_list->Chosen() == 0 ? nullptr : FaBaoManager::instance().Find(m_list->Chosen());
}
FaBaoManager::Treasure FaBaoControl::TreasureToWorkOn() const {
    // The list may have chosen another row by itself; a button must not then spend anything on a
    // treasure that the player did not pick.
    if (m_list->HasMovedOn()) Helpers::Say("请先选择法宝");
    return m_list->HasMovedOn() ? nullptr : FaBao();
}

void FaBaoControl::Refresh() {
    // Must come before FaBao, which asks this list for its choice.
    ShowList(Treasures());
    const FaBaoManager::Treasure fabao = FaBao();
    m_result->SetActive(fabao != nullptr);
    m_sample->Object().SetActive(!fabao);
    if (!fabao) return ShowSample();
    m_piece->Show(fabao, mPanelType);
    ShowFaBao(*fabao);
}

void FaBaoControl::ShowSample() {
    const FaBaoManager::Treasure fabao = FaBaoManager::instance().FirstOf(FaBaoType::Attack);
    // Offer is called even with null, since that clears the stage.
    m_piece->Offer(fabao);
    if (!fabao) return;
    const StepCost* cost = FaBaoManager::instance().GetFaBaoComposeNeedItemWithType(fabao->Type());
    m_sample->Show(fabao->GetFaBaoAttributeDic(), nullptr, {});
    m_sample->m_gain->ShowFight(fabao->Fight(), 0);
    m_sample->m_gain->m_more->SetText(fabao->LevelText());
    // A kind without a known cost is shown with an empty one.
    m_sample->ShowCost(cost ? *cost : StepCost(), false);
}

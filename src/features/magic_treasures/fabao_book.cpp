/*
 * Shows the catalogue of magic treasures and the page that makes a new one. Both read the kind
 * from the place of the chosen toggle and fill their cards through ShowCatalogue; the second also
 * shows what the kind costs and sends the request. The order of the toggles therefore has to match
 * the order of FaBaoType.
 */
#include "features/magic_treasures/fabao_book.h"

#include "features/magic_treasures/fabao_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/ui_common_method.h"
#include "items/item_manager.h"
#include "items/step_cost.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/figure.h"
#include "ui/value_parts.h"

SCRIPT(FaBaoPreviewItem, (m_model, mName, m_kind), (OnClick))
SCRIPT(FaBaoPreview, (mPreviewBtnList, mPreivewList), (PreivewBtnOnClick))
SCRIPT(FaBaoCompose, (m_kinds, m_results, mUseItem, m_name, m_reminder), (OnClickFaBaoBtn, OnClickCompose))

namespace {
// When no toggle is chosen this gives the number of toggles, one past the last place.
std::size_t PlaceOfChosen(const std::vector<Ref<Toggle>>& toggles) {
    const auto chosen = std::ranges::find_if(toggles, [](const auto& each) { return each->Value(); });
    return static_cast<std::size_t>(chosen - toggles.begin());
}

void ShowCatalogue(std::vector<Ref<FaBaoPreviewItem>>& cards, FaBaoType type) {
    FaBaoList treasures = FaBaoManager::instance().GetFaBaoPreviewList();
    // None keeps every kind. Only the local list is thinned out.
    std::erase_if(treasures, [&](const auto& each) { return type != FaBaoType::None && each->Type() != type; });
    Helpers::ShowRows(cards, treasures,
                      [](FaBaoPreviewItem& card, const FaBaoManager::Treasure& fabao) { card.SetData(fabao); });
}
}  // namespace

void FaBaoPreviewItem::SetData(const FaBaoManager::Treasure& fabao) {
    mFaBao = fabao;
    m_model->Show(fabao->item()->EquipMesh());
    mName->SetText(fabao->Name());
    UICommonMethod::SetLabel(m_kind, FaBaoManager::GetFaBaoTypeName(fabao->Type()));
}
void FaBaoPreviewItem::ShowPlain() {
    // Replaces the name that SetData wrote, so it has to come after it. A card that was never
    // filled has no treasure.
    if (mFaBao) mName->SetText(mFaBao->item()->Name());
}
void FaBaoPreviewItem::OnClick() { UIFaBaoTips::Open(mFaBao); }

// ---- The catalogue

void FaBaoPreview::Refresh() {
    // The first toggle stands for all, so places and kinds agree without an offset, unlike in
    // FaBaoCompose.
    ShowCatalogue(mPreivewList, static_cast<FaBaoType>(PlaceOfChosen(mPreviewBtnList)));
    Helpers::ShowFromStart(mPreivewList.front()->Object());
}

// ---- A new one

FaBaoType FaBaoCompose::SelectType() const { return static_cast<FaBaoType>(PlaceOfChosen(m_kinds) + 1); }

// The reverse of SelectType: with no toggle for all, kind 1 sits at place 0 and kind 3 at place 2.
// None has no place here and must not be passed.
void FaBaoCompose::Choose(FaBaoType type) { At(m_kinds, static_cast<std::size_t>(type) - 1)->SetValue(true); }

void FaBaoCompose::Refresh() {
    const FaBaoType type = SelectType();
    const StepCost* cost = FaBaoManager::instance().GetFaBaoComposeNeedItemWithType(type);
    m_name->SetText(FaBaoManager::GetFaBaoTypeName(type));
    ShowCatalogue(m_results, type);
    // ShowCatalogue has just written the full names again, so this is needed at every refresh.
    for (const auto& card : m_results) card->ShowPlain();
    (cost ? *cost : StepCost()).Show(mUseItem);
    // A kind without a known cost shows an empty one and never the reminder.
    m_reminder->SetActive(cost && cost->IsCovered());
}

// The server takes the materials from these stacks.
void FaBaoCompose::OnClickCompose() {
    const FaBaoType type = SelectType();
    const StepCost* cost = FaBaoManager::instance().GetFaBaoComposeNeedItemWithType(type);
    // The cost is looked up again at the click, and a kind without one sends nothing.
    if (!cost || !cost->Check()) return;
    FaBaoManager::RequestFaBaoCompose(type, cost->Slots());
}

/*
 * Raises a piece's consolidation by one level for a material or takes it back, as m_isRevert says.
 * The page lists the pieces that fit the mode, previews the outcome and price for the chosen one,
 * and sends the request through ForgeRequests. The piece itself changes only with the server's
 * reply, whose event then starts the celebration.
 */
#include "features/forge/consolidate_page.h"

#include "config/forging_tables.h"
#include "features/forge/forge_events.h"
#include "features/forge/forge_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(EquipConsolidate, (m_isRevert, m_gain, m_caption, m_cost, m_price, m_end, m_consolidateBtn), (ConcolidateClick))

void EquipConsolidate::Created() {
    ForgePage::Created();
    Listen(ForgeEvents::Consolidated, this, &EquipConsolidate::EquipConsolidateResult);
}

// When taking back, pieces at level 0 are left out, as they have nothing to return.
bool EquipConsolidate::Lists(const Item& piece, bool) const {
    return piece.CanBeForged() && piece.GetConsolidateDef() && (!m_isRevert || piece.Consolidate() > 0);
}
// The place must hold a piece. A material id of 0 means that this level can't be raised, whatever
// the player owns.
bool EquipConsolidate::CanRise(const EquipMent& worn) const {
    const ConsolidateDef* def = worn.m_Item->GetConsolidateDef();
    return !m_isRevert && def && def->mStrengthItemID != 0 &&
           worn.IsCanConsolidate(UIHelper::GetItemNumber(def->mStrengthItemID));
}

void EquipConsolidate::ShowPiece(const std::shared_ptr<Item>& piece) {
    const ConsolidateDef* def = piece ? piece->GetConsolidateDef() : nullptr;
    if (!def) return;
    constexpr int32_t kMaterials = 606805001, kConsolidate = 606805002, kRevertMaterials = 606805003,
                      kRevert = 606805004;
    const int32_t item = m_isRevert ? def->mRecoverItemID : def->mStrengthItemID;
    // A level without a next one is full for raising only; it can still be taken back.
    const bool isFull = !m_isRevert && def->m_next_id == 0;
    m_piece->ShowStars(piece->Consolidate(), def->m_strength_limit);
    // The preview changes a copy, so the real piece keeps its level. From +3 the copy goes to +4,
    // or to 0 when taking back; a full piece is shown without a comparison.
    Item then = *piece;
    if (!isFull) then.ItemConsolidateChange(m_isRevert ? 0 : piece->Consolidate() + 1);
    m_gain->Show(*piece, isFull ? nullptr : &then);
    m_end->SetText(isFull ? "已达最高巩固等级" : item == 0 ? "该等级无法还原" : "");
    m_price->SetActive(item != 0);
    m_consolidateBtn->Object().SetActive(item != 0);
    m_caption->SetText(Helpers::Language(m_isRevert ? kRevertMaterials : kMaterials));
    m_consolidateBtn->m_label->SetText(Helpers::Language(m_isRevert ? kRevert : kConsolidate));
    if (item != 0) m_cost->Set(item, m_isRevert ? def->mRecoverItemNum : def->mStrengthItemNum);
}

void EquipConsolidate::ConcolidateClick() {
    const std::shared_ptr<Item> piece = m_isRevert ? PieceToGiveUp() : PieceToWorkOn();
    if (!piece) return;
    if (m_isRevert)
        TakeBack(*piece, Format("巩固 +{0}", piece->Consolidate()), &ForgeRequests::RevertConsolidation);
    else
        ForgeRequests::Consolidate(*piece);
}

void EquipConsolidate::EquipConsolidateResult(int64_t id) {
    const std::shared_ptr<Item> piece = m_list->Chosen();
    // The player may have chosen another piece or left the page before the reply came, hence the
    // check of the id.
    if (IsActive() && piece && piece->ID() == id) m_piece->Celebrate(piece->Consolidate());
}

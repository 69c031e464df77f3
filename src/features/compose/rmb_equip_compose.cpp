/*
 * Runs a page with two modes: growing a piece into the next one, or giving it back. A touch on a
 * mode stores it in mType and calls Later; Lists then says by that mode which pieces belong, and
 * ShowPiece fills the widgets for one piece. The main button reads the same mode to pick its piece
 * and request. Set the mode before anything else, since the list, the widgets and the request must
 * agree on it.
 */
#include "features/compose/rmb_equip_compose.h"

#include "config/forging_tables.h"
#include "features/compose/equip_compose_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(RMBEquipCompose,
       (m_composeMode, m_recoveryMode, m_needEquip, m_composeObj, m_recoveryObj, m_gain, m_needItem, m_getItem,
        m_getItemName, m_limitLabel, m_composeOrRecoveryBtn),
       (OnClickCompose, OnClickRecovery, OnClickComposeOrRecovery, ShowRules))

namespace {
// Null means that the piece has no row in the table: Lists leaves it out, and ShowPiece treats it
// like no piece at all.
const Rmb_equip_composeDef* RecordOf(const Item& piece) {
    return Rmb_equip_composeDefManager::instance().GetDataByID(piece.ItemID());
}
}  // namespace

void RMBEquipCompose::OnClickCompose() { Show(mRMBEquipComposeType::Compose); }
void RMBEquipCompose::OnClickRecovery() { Show(mRMBEquipComposeType::recovery); }

void RMBEquipCompose::Show(mRMBEquipComposeType type) {
    mType = type;
    m_composeMode->SetQuietly(type == mRMBEquipComposeType::Compose);
    m_recoveryMode->SetQuietly(type == mRMBEquipComposeType::recovery);
    // mType already holds the new mode here, as Lists reads it to choose the pieces.
    m_list->Forget();
    Later();
}

// What is worn can't be given back.
bool RMBEquipCompose::Lists(const Item& piece, bool isWorn) const {
    const Rmb_equip_composeDef* record = RecordOf(piece);
    // Growing takes worn pieces too but needs a material, so a record with mConsumeItemID 0 is
    // listed for giving back only.
    return record && (mType == mRMBEquipComposeType::recovery ? !isWorn : record->mConsumeItemID != 0);
}

void RMBEquipCompose::ShowPiece(const std::shared_ptr<Item>& piece) {
    constexpr int32_t kNeedsRebirths = 606806001, kCompose = 606806002, kGiveBack = 606806003, kNone = 606806009;
    const bool isGrowing = mType == mRMBEquipComposeType::Compose;
    const Rmb_equip_composeDef* record = piece ? RecordOf(*piece) : nullptr;
    // Rebirths limit growing, not giving back. With 3 needed and a level of 2 the button is hidden
    // and the label names the 3; at level 3 both give way.
    const bool isTooEarly = record && isGrowing && Helpers::playerData().m_zsLevel < record->m_need_zhuanshengLv;
    m_composeOrRecoveryBtn->Object().SetActive(record && !isTooEarly);
    m_composeOrRecoveryBtn->m_label->SetText(Helpers::Language(isGrowing ? kCompose : kGiveBack));
    m_limitLabel->SetText(!record      ? Helpers::Language(kNone)
                          : isTooEarly ? Helpers::Language(kNeedsRebirths, record->m_need_zhuanshengLv)
                                       : "");
    m_composeObj->SetActive(isGrowing);
    m_recoveryObj->SetActive(!isGrowing);
    m_needEquip->Object().SetActive(record && isGrowing);
    // The lines above also run without a record, so that an empty choice still gets the right
    // panels, note and hidden button. From here on the record is read.
    if (!record) return;
    if (isGrowing) {
        // The large view shows the result, while the present piece goes to m_needEquip; m_gain
        // gets both to compare.
        const std::shared_ptr<Item> next = EquipComposeManager::Grown(*piece, record->m_next_id);
        m_piece->Show(next);
        m_needEquip->SetData(piece, false);
        m_gain->Show(*piece, next.get());
        m_needItem->Set(record->mConsumeItemID, record->mConsumeItemNum);
    } else {
        const auto back = std::make_shared<PropData>(record->mRecoveryItemID, record->mRecoveryItemNum);
        m_gain->Show(*piece, nullptr);
        m_getItem->Set(back);
        // An item id without a table entry has no prop, and its name stays empty.
        m_getItemName->SetText(back->prop() ? back->prop()->ColoredName() : "");
    }
}

void RMBEquipCompose::OnClickComposeOrRecovery() {
    const bool isGrowing = mType == mRMBEquipComposeType::Compose;
    const std::shared_ptr<Item> piece = isGrowing ? PieceToWorkOn() : PieceToGiveUp();
    if (!piece) return;
    if (isGrowing) return EquipComposeManager::RequestRMBEquipCompose(*piece);
    // Growing is sent at once, but here the request is handed over as a function for
    // AskToGiveBack.
    EquipComposeManager::AskToGiveBack(*piece, &EquipComposeManager::RequestRMBEquipRecovery);
}

void RMBEquipCompose::ShowRules() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(606806008));
}

/*
 * Lists the weapons that can be blessed, shows what the next step of luck brings and costs, and
 * sends the request. The luck value itself is the key of the step's row, so both the display and
 * the button start from StepOf.
 */
#include "features/blessing/bless_page.h"

#include "config/forging_tables.h"
#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/step_cost.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(UIBlessWnd, (m_equipWeaponTog, m_luckValue, m_nextLuckValue, m_nextLuckTips, m_gain, m_consume, m_blessBtn),
       (OnClickKind, Bless, ShowRules))
SCRIPT(UIBless, (), ())

namespace {
const LuckupgradeDef* StepOf(const Item& weapon) {
    return LuckupgradeDefManager::instance().GetDataByID(weapon.LuckValue());
}

// The item is made from its id alone, for its name and its card. The lambda holds the shared_ptr,
// so the item is still there when the player answers, long after this call has returned.
void OfferSource(int32_t itemId) {
    constexpr int32_t kTooFew = 900220, kNo = 70002, kWhere = 901091;
    const auto item = std::make_shared<Item>(itemId);
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(
        HintType::Question, Helpers::Language(kTooFew, item->Name()), Helpers::Language(kNo), &UICommonHint::Close,
        Helpers::Language(kWhere), [item] {
            UICommonHint::Close();
            UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER, item, true);
        });
}
}  // namespace

void UIBlessWnd::Created() {
    ForgePage::Created();
    Listen(UIEventEnum::BlessChoose, this, &UIBlessWnd::BlessChoose);
}

// While the toggle is on, a weapon must be worn to pass; career and sex have to fit in either
// case.
bool UIBlessWnd::Lists(const Item& piece, bool isWorn) const {
    const GamePlayerInfo& player = Helpers::playerInfo();
    return piece.Equipment() == EquipSlot::Weapon && piece.FitsCareer(player.m_career) && piece.FitsSex(player.m_sex) &&
           (isWorn || !m_equipWeaponTog->Value());
}

void UIBlessWnd::OnClickKind() {
    m_list->Forget();
    Later();
}

// There are three cases. A row with m_can 1 shows the next value, say 4 for luck 3, along with its
// price. Another row shows the text for the highest luck, and without a row the field is left
// empty.
void UIBlessWnd::ShowPiece(const std::shared_ptr<Item>& piece) {
    constexpr int32_t kHighest = 300003018;
    if (!piece) return;
    const LuckupgradeDef* step = StepOf(*piece);
    const bool canRise = step && step->m_can == 1;
    m_gain->Show(*piece, nullptr);
    m_luckValue->SetText(ToText(piece->LuckValue()));
    m_nextLuckValue->SetText(canRise ? ToText(piece->LuckValue() + 1) : step ? Helpers::Language(kHighest) : "");
    m_nextLuckTips->SetActive(canRise);
    StepCost::Read(canRise ? step->m_item : "").Show(m_consume);
    Meaning::Set(*m_blessBtn, piece->LuckValue());  // each has its price
}

// The highest step is ruled out before the price, so that the player isn't sent to look for goods
// he can't use. A lack leads to OfferSource, and no request goes out.
void UIBlessWnd::Bless() {
    constexpr int32_t kNoWeapon = 304402005, kHighest = 304402006;
    if (!m_list->Chosen()) return Helpers::Say(kNoWeapon);
    const std::shared_ptr<Item> weapon = PieceToWorkOn();
    const LuckupgradeDef* step = weapon ? StepOf(*weapon) : nullptr;
    if (!step) return;
    if (step->m_can == 0) return Helpers::Say(kHighest);
    if (const auto lack = StepCost::Read(step->m_item).Lack()) return OfferSource(lack->item);
    BlessRequests::Bless(*weapon);
}

void UIBlessWnd::ShowRules() {
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(304402003));
}

/*
 * Shows one of the two first-recharge gifts and lets the player claim it or go on to the recharge
 * window. One class serves both: m_daily picks which gift of FirstPayManager is read. The window
 * keeps no copy of the gift, so drawing and pressing both start from what the manager holds at
 * that moment.
 */
#include "features/recharge/first_pay_window.h"

#include "config/item_tables.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item.h"
#include "platform/widgets/label.h"
#include "ui/claim_button.h"
#include "ui/figure.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(FirstPay, (m_daily, m_rewards, m_price, m_fighting, m_weapon, m_claim), ())
SCRIPT(UIFirstPay, (), ())
SCRIPT(UIDailyFirstPay, (), ())

using State = PayPrizeState_Type;

void FirstPay::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::FirstPayStateChange, this, &FirstPay::Later);
    m_claim->onClick = {this, &FirstPay::ButtonOnClick};
}
void FirstPay::Show() {
    UIPanelControl::Show();
    Refresh();
}

const FirstPayManager::Gift& FirstPay::Gift() const {
    const FirstPayManager& gifts = FirstPayManager::instance();
    return m_daily ? gifts.daily : gifts.first;
}

void FirstPay::Refresh() {
    const FirstPayManager::Gift& gift = Gift();
    // Past this line gift.data is known to be set, so it can be read freely below.
    if (!gift.IsOffered()) return Close();
    Prop::ShowAll(m_rewards, gift.data->props);
    m_price->SetText(
        m_daily ? "" : Format("充 [#gold]{0}[-] 元，得 [#gold]{1}[-] 元宝", gift.data->price, gift.data->gold_num));
    int32_t fighting = 0;
    // With several pieces of equipment among the rewards, the last one decides the number. With
    // none it stays 0 and the label is left empty.
    for (const auto& reward : gift.data->props) {
        if (reward->prop() && reward->prop()->GetItemType() == ITEM_TYPE::EQUIP_ITEM)
            fighting = reward->prop()->Fighting();
    }
    m_fighting->SetText(fighting > 0 ? Format("战力 +{0}", fighting) : "");
    const ItemDef* weapon = ItemDefManager::instance().GetDataByID(gift.data->weaponModel);
    // A weaponModel of 0, or an item without a mesh, ends in an empty name, and the chest is shown
    // instead.
    const std::string mesh = weapon ? weapon->m_equipMesh : "";
    m_weapon->Show(mesh.empty() ? "BaoXiang_03_Jin" : mesh);
    m_claim->Show(gift.prizeState == State::Can ? ClaimButton::State::Reached : ClaimButton::State::Open, "充点小钱");
}

void FirstPay::ButtonOnClick() {
    const FirstPayManager::Gift& gift = Gift();
    if (gift.prizeState == State::Can) {
        // Checked before the claim is sent: with a full bag the window stays open and the gift can
        // still be claimed later.
        if (Helpers::BagIsFull(gift.data->props, true)) return;
        FirstPayManager::Claim(gift);
        Close();
        if (!m_daily) UIManager::instance().OpenUI("UIDailyPay");
        return;
    }
    if (!m_daily) Raise(ReportEventEnum::FirstPay, "FirstPay", "PayRechargeBtn", Helpers::playerInfo().m_ID);
    UIHelper::OpenRechargeWnd();
}

/*
 * Adds the offer to the usual list of prizes: the VIP level needed, the price and the buy button,
 * or a mark once the fund is bought. Refresh draws all this from the fund's data. ButtonOnClick
 * goes through VIP level, ingots and the player's yes, in that order, before Buy is called.
 */
#include "features/growth_fund/growth_fund_page.h"

#include "config/codes.h"
#include "features/growth_fund/growth_fund_activity.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/button_parts.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(GrowthFundActivityPanel, (m_vipTips, m_price, m_buy, m_offer, m_yetBuy), (ButtonOnClick))
static const ActivityPage s_page{"GrowthFundPage", {Activity_Type::GrowthFund}};

void GrowthFundActivityPanel::Refresh() {
    constexpr int32_t kBuy = 10030, kNotReached = 730010;
    RewardUsualActivityPanel::Refresh();
    const auto& fund = data<GrowthFundActivityData>();
    const bool mayBuy = Helpers::playerData().m_vipLevel >= fund.vipLevel();
    m_vipTips->SetText(Format(fund.details(), fund.vipLevel()));
    m_price->Set(Currency_Type::Shoe_Type, fund.price());
    // This changes only look and wording; a click below the VIP level still reaches ButtonOnClick,
    // which explains what is lacking.
    m_buy->Show(mayBuy);
    m_buy->m_text->SetText(Helpers::Language(mayBuy ? kBuy : kNotReached));
    m_offer->SetActive(fund.IsOffered());
    m_yetBuy->SetActive(fund.isBuy());
}

void GrowthFundActivityPanel::ButtonOnClick() {
    constexpr int32_t kNeedsVip = 902153, kReallyBuy = 902154, kCharge = 70339;
    const auto& fund = data<GrowthFundActivityData>();
    const PlayerData& player = Helpers::playerData();
    if (player.m_vipLevel < fund.vipLevel()) {
        return UIManager::instance().OpenUI<UICommonHint>()->SetHint(
            HintType::Question, Helpers::Language(kNeedsVip, fund.vipLevel()), UIHelper::GetCancalWord(),
            &UICommonHint::Close, Helpers::Language(kCharge), [] {
                UICommonHint::Close();
                UIHelper::OpenRechargeWnd();
            });
    }
    // The hint about too few ingots comes out of CanPay, so there is nothing to add here.
    if (!Money::CanPay(Currency_Type::Shoe_Type, fund.price())) return;
    // The question may stay open while the activity ends or its terms change. The answer therefore
    // checks the offer again and compares the price with the one he agreed to, which is captured
    // by value.
    UIHelper::Ask(Helpers::Language(kReallyBuy, fund.price()), {&fund, [&fund, price = fund.price()] {
                                                                    if (fund.IsOffered() && fund.price() == price)
                                                                        fund.Buy();
                                                                }});
}

/*
 * Sells one offer in a window of its own. Both forms of BuyManager::Buy build the offer and hand
 * it to the window; its buy button comes back to QuickBuyController::Buy, which goes through the
 * feature's seller or the mall.
 */
#include "features/mall/quick_buy.h"

#include "config/item_tables.h"
#include "features/mall/mall_manager.h"
#include "features/mall/offers.h"
#include "platform/widgets/input_field.h"
#include "player/money.h"
#include "ui/ui_manager.h"

SCRIPT(UIQuickBuy, (), ())
SCRIPT(QuickBuyController, (m_offer), ())

void QuickBuyController::Created() {
    UIPanelControl::Created();
    m_offer->onBuy = Callback(this, &QuickBuyController::Buy);
}
void QuickBuyController::Offer(const std::shared_ptr<MallData>& data, int32_t needNum,
                               const BuyManager::OnSureBuy& seller) {
    m_needNum = needNum;
    m_seller = seller;
    m_offer->Show(data);
    // Has to follow Show, which sets the count's bounds and puts a new offer's count at 1.
    m_offer->m_count->SetValue(needNum);
}

void QuickBuyController::Buy(const MallData& data, int32_t number) {
    // A copy, so the callback outlives a call that replaces m_seller.
    if (const BuyManager::OnSureBuy sell = m_seller) {
        if (!Money::CanPay(data.m_priceType, int64_t{number} * data.m_sellPrice)) return;
        sell(number);
    } else if (!MallManager::Buy(data, number)) {
        return;
    }
    m_needNum -= number;
    // With 3 needed, buying 2 keeps the window open for 1 more; buying 4 closes it.
    if (m_needNum < 1) return Close();
    m_offer->m_count->SetValue(m_needNum);
}

// ---- For other features

static void Offer(std::shared_ptr<MallData> data, int32_t needNum, BuyManager::OnSureBuy onsurebuy) {
    UIManager::instance().OpenUI<UIQuickBuy>()->Tell(&QuickBuyController::Offer, std::move(data), needNum,
                                                     std::move(onsurebuy));
}

void BuyManager::Buy(int32_t itemId, int32_t price, int32_t shopID, int32_t needNum) {
    const auto data = std::make_shared<MallData>(itemId, PriceType::Gold, std::max(price, 1));
    data->m_id = shopID;
    Offer(data, needNum, nullptr);
}
void BuyManager::Buy(int32_t itemId, int32_t maxBuyNumber, int32_t price, PriceType money, OnSureBuy onsurebuy) {
    const auto data = std::make_shared<MallData>(itemId, money, price);
    // Both prices get the same value, so no saving is shown.
    if (price == 0 && data->m_def) data->m_price = data->m_sellPrice = data->m_def->m_buyprice;
    data->m_InputRange = maxBuyNumber;
    Offer(data, 1, std::move(onsurebuy));
}

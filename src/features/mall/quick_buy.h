#pragma once
#include "features/mall/mall_data.h"
#include "ui/ui_panel.h"

class UIMallInfo;

// For features that sell something themselves.
struct BuyManager {
    using OnSureBuy = Callback<void(int32_t number)>;

    // An offer of the mall, for gold.
    static void Buy(int32_t itemId, int32_t price, int32_t shopID, int32_t needNum = 1);
    // At most so many; the feature does the rest. Without a price it is the thing's own.
    static void Buy(int32_t itemId, int32_t maxBuyNumber, int32_t price, PriceType money, OnSureBuy onsurebuy);
};

// One thing, to be bought on the spot.
class QuickBuyController : public UIPanelControl {
public:
    // Asks the mall for what a feature lacks; its offer opens the window.
    static void Request(int32_t itemId, int32_t number);

    void Created() override;
    // The window stays until the player has as many as he needs. Without a seller the mall sells.
    void Offer(const std::shared_ptr<MallData>& data, int32_t needNum, const BuyManager::OnSureBuy& seller);
    bool HasBoughtAll() const { return m_needNum < 1; }

    Ref<UIMallInfo> m_offer;

private:
    void Buy(const MallData& data, int32_t number);

    int32_t m_needNum = 0;
    BuyManager::OnSureBuy m_seller;
};

class UIQuickBuy : public UIWindowBase<QuickBuyController> {};

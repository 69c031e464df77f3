#include "features/shop/shop_window.h"

#include "config/item_tables.h"
#include "features/mall/offers.h"
#include "features/mall/price_check.h"
#include "features/shop/shop_data.h"
#include "features/shop/shop_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "ui/ui_manager.h"

SCRIPT(ShopControl, (), (CloseCallBack))
SCRIPT(UIShopWindow, (m_buyTab, m_sellTab, m_resolveTab, m_sellPanel, m_resolvePanel, m_money4, m_shopPanel, m_title),
       (GBtnCallBack, CBtnCallBack, ResolveBtnCallBack))
SCRIPT(UIShop, (), ())
SCRIPT(UIResolveShop, (), ())

void ShopControl::Show() {
    UIPanelControl::Show();
    Helpers::instance().IsCurrentShop = true;
}
void ShopControl::Hide() {
    UIPanelControl::Hide();
    Helpers::instance().IsCurrentShop = false;
}
void ShopControl::CloseCallBack() {
    UIShopData::m_NpcServericeType = NpcServices_Type::NONE;
    Helpers::instance().IsOpenBookShop = false;
    Close();
    if (std::exchange(Helpers::instance().IsOpenBagShop, false)) UIManager::instance().OpenUI("UIMainCharacter");
}

void UIShopWindow::Created() {
    ShopControl::Created();
    m_shopPanel->m_info->onBuy = Callback(this, &UIShopWindow::Buy);
}
void UIShopWindow::Show() {
    ShopControl::Show();
    SetTitleName();
    SetShowData(UIShopData::m_CurrentType);
}

void UIShopWindow::SetShowData(uint8_t type) {
    UIShopData::m_CurrentType = type;
    const bool isBuying = type == UIShopData::Shop_Buy;
    m_buyTab->SetQuietly(isBuying);
    m_sellTab->SetQuietly(type == UIShopData::Shop_Sell);
    m_resolveTab->SetQuietly(type == UIShopData::Shop_Resolve);
    m_shopPanel->Object().SetActive(isBuying);
    m_sellPanel->SetActive(type == UIShopData::Shop_Sell);
    m_resolvePanel->SetActive(type == UIShopData::Shop_Resolve);
    m_money4->SetActive(isBuying);
    if (!isBuying) return;
    MallList goods;
    for (const auto& entry : UIShopData::m_ShopList) {
        const Item& item = *entry->m_item;
        // People take coins of both kinds.
        const auto money = static_cast<PriceType>(item.BuyType());
        goods.push_back(std::make_shared<MallData>(
            item.ItemID(), money == PriceType::BindCoin ? PriceType::Coin : money, item.BuyValue()));
    }
    m_shopPanel->SetList(goods);
}

void UIShopWindow::SetTitleName() {
    using S = NpcServices_Type;
    constexpr std::pair<S, int32_t> kTitles[] = {
        {S::NONE, 303201001}, {S::Npc_Drug, 303201002}, {S::Npc_Equip, 303201003}, {S::Npc_Weapon, 303201004}};
    const auto title = std::ranges::find(kTitles, UIShopData::m_NpcServericeType, &std::pair<S, int32_t>::first);
    m_title->SetText(title == std::end(kTitles) ? "商店" : Helpers::Language(title->second));
}

void UIShopWindow::Buy(const MallData& data, int32_t number) {
    if (!Money::CanPay(data.m_priceType, int64_t{number} * data.m_sellPrice)) return;
    ShopRequests::NpcBuy(UIShopData::m_NpcID, data.m_itemID, number);
    if (data.m_priceType == PriceType::Gold)
        PriceCheck::Report(data.m_priceType, data.m_def->m_name, number, data.m_sellPrice);
}

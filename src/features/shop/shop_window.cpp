/*
 * Shows an NPC's shop with its pages for buying, selling and taking apart. Visit stores the NPC
 * and picks the title, then SetShowData switches the page and, for buying, builds the list from
 * the NPC's row. The list's panel calls Buy, which checks the purse before it sends the request.
 */
#include "features/shop/shop_window.h"

#include "config/item_tables.h"
#include "config/map_tables.h"
#include "features/mall/offers.h"
#include "features/mall/price_check.h"
#include "features/shop/shop_requests.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/money.h"
#include "ui/ui_manager.h"
#include "units/npc_service.h"

SCRIPT(UIShopWindow, (m_buyTab, m_sellTab, m_resolveTab, m_sellPanel, m_resolvePanel, m_money4, m_shopPanel, m_title),
       (GBtnCallBack, CBtnCallBack, ResolveBtnCallBack))
SCRIPT(UIShop, (), ())
SCRIPT(UIResolveShop, (), ())
static const NpcService s_people{NpcServices_Type::Npc_ResolveBack, "UIResolveShop", Function_Type::EquipResolvee_Fun};

void UIShopWindow::Created() {
    UIPanelControl::Created();
    m_shopPanel->m_info->onBuy = Callback(this, &UIShopWindow::Buy);
}

void UIShop::Visit(int32_t npcId, NpcServices_Type service, ShopPage page) {
    UIManager::instance().OpenInstead<UIShop>()->Tell(&UIShopWindow::Visit, npcId, service, page);
}
// The NPC is stored first, because SetShowData reads m_npcId to find his goods.
void UIShopWindow::Visit(int32_t npcId, NpcServices_Type service, ShopPage page) {
    m_npcId = npcId;
    SetTitleName(service);
    SetShowData(page);
}

void UIShopWindow::SetShowData(ShopPage page) {
    const bool isBuying = page == ShopPage::Buy;
    // The tabs are set quietly, as their callbacks lead back into SetShowData.
    m_buyTab->SetQuietly(isBuying);
    m_sellTab->SetQuietly(page == ShopPage::Sell);
    m_resolveTab->SetQuietly(page == ShopPage::Resolve);
    m_shopPanel->Object().SetActive(isBuying);
    m_sellPanel->SetActive(page == ShopPage::Sell);
    m_resolvePanel->SetActive(page == ShopPage::Resolve);
    m_money4->SetActive(isBuying);
    // The other pages leave the list as it was; it is built anew on each return to buying.
    if (!isBuying) return;
    const NpcDef* npc = NpcDefManager::instance().GetDataByID(m_npcId);
    MallList goods;
    // An unknown NPC counts as one who sells nothing, and the list comes out empty.
    for (const int32_t id : Helpers::NormalDecodeToInt(npc ? npc->m_sell : "")) {
        const Item item(id);
        // People take coins of both kinds.
        const auto money = static_cast<PriceType>(item.BuyType());
        goods.push_back(std::make_shared<MallData>(
            item.ItemID(), money == PriceType::BindCoin ? PriceType::Coin : money, item.BuyValue()));
    }
    m_shopPanel->SetList(goods);
}

void UIShopWindow::SetTitleName(NpcServices_Type service) {
    using S = NpcServices_Type;
    constexpr std::pair<S, int32_t> kTitles[] = {
        {S::NONE, 303201001}, {S::Npc_Drug, 303201002}, {S::Npc_Equip, 303201003}, {S::Npc_Weapon, 303201004}};
    // A service without a row of its own, such as Npc_ResolveBack, gets the general title.
    const auto title = std::ranges::find(kTitles, service, &std::pair<S, int32_t>::first);
    m_title->SetText(title == std::end(kTitles) ? "商店" : Helpers::Language(title->second));
}

void UIShopWindow::Buy(const MallData& data, int32_t number) {
    // Widened before multiplying: 1000 pieces at 3,000,000 make 3,000,000,000, more than 32 bits
    // hold.
    if (!Money::CanPay(data.m_priceType, int64_t{number} * data.m_sellPrice)) return;
    // NpcBuy comes first in the condition, so a purchase still waiting for its answer isn't
    // reported twice. Purchases for other money than gold aren't reported.
    if (ShopRequests::NpcBuy(m_npcId, data.m_itemID, number) && data.m_priceType == PriceType::Gold)
        PriceCheck::Report(data.m_priceType, data.m_def->m_name, number, data.m_sellPrice);
}

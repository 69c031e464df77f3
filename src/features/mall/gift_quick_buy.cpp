/*
 * Fills rows with the gift shop's offers for one feature and sells one piece at a click. Enabling
 * the part asks for the gift page if it is missing or outdated and draws what is already held; the
 * answer, or a purchase, raises GiftShopItemRefresh, which draws again. Frame has the page asked
 * for once more when it has been marked as changed.
 */
#include "features/mall/gift_quick_buy.h"

#include "features/mall/mall_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/prop.h"

SCRIPT(GiftShopItem, (m_prop, m_currency, m_price, m_discount, m_tag, m_btnBuy), (Buy))
SCRIPT(UIGiftShopQuickBuy, (m_kind, m_items), ())

void GiftShopItem::SetData(const std::shared_ptr<MallData>& data) {
    m_data = data;
    m_prop->Set(std::make_shared<PropData>(data->m_itemID, 1));
    m_currency->SetSprite(Money::Icon(data->m_priceType));
    m_price->SetText(ToText(data->m_sellPrice));
    m_discount->SetText(data->DiscountText());
    m_tag->SetActive(data->IsDiscounted());
    m_btnBuy->SetEnabled(!data->IsSoldOut());
}
void GiftShopItem::Buy() { MallManager::Buy(*m_data); }

void UIGiftShopQuickBuy::Created() {
    Listen(UIEventEnum::GiftShopItemRefresh, this, &UIGiftShopQuickBuy::GiftTypeRefreshItem);
}
void UIGiftShopQuickBuy::Enabled() {
    MallManager::instance().CheckMallByType(MallType::Gift);
    Refresh();
}
void UIGiftShopQuickBuy::Frame() { MallManager::instance().KeepFresh(MallType::Gift); }

// The treasures' window has one place for all its five kinds.
void UIGiftShopQuickBuy::GiftTypeRefreshItem(GiftShopItemType type) {
    using T = GiftShopItemType;
    const auto isTreasure = [](T each) { return each >= T::BloodJade && each <= T::GodBook; };
    // With m_kind at Aegis, an event for GodBook switches the part to GodBook and draws it; a part
    // for Wing keeps its kind and ignores that event.
    if (isTreasure(type) && isTreasure(m_kind)) m_kind = type;
    // None stands for the whole gift shop, so it redraws whatever the kind.
    if (type == T::None || type == m_kind) Refresh();
}

void UIGiftShopQuickBuy::Refresh() {
    if (!IsActive()) return;
    Helpers::ShowRows(m_items, MallManager::instance().GetCurrentGiftShopData(m_kind), &MallData::Terms,
                      [](GiftShopItem& row, const std::shared_ptr<MallData>& data) { row.SetData(data); });
}

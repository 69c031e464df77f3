/*
 * Declares a row for one gift offer and the part that lays out such rows: the part picks the
 * offers by m_kind, and each row keeps its own for the purchase.
 */
#pragma once
#include "features/mall/mall_data.h"
#include "platform/objects/component.h"

class Button;
class Label;
class Prop;
class Sprite;

class GiftShopItem : public Component {
public:
    void SetData(const std::shared_ptr<MallData>& data);
    void Buy();  // one piece

    Ref<Prop> m_prop;
    Ref<Sprite> m_currency;
    Ref<Label> m_price, m_discount;
    Ref<SceneObject> m_tag;
    Ref<Button> m_btnBuy;

private:
    // Null until SetData has run, which must come before Buy, since that dereferences it.
    std::shared_ptr<MallData> m_data;
};

// The part GiftShopQuickBuy: some of the gift shop's offers within another feature's window.
class UIGiftShopQuickBuy : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;

    GiftShopItemType m_kind{};
    std::vector<Ref<GiftShopItem>> m_items;

private:
    void GiftTypeRefreshItem(GiftShopItemType type);
    void Refresh();
};

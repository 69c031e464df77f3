#pragma once
#include "config/codes.h"
#include "items/item.h"

// Something on offer.
struct ShopItemData {
    std::shared_ptr<Item> m_item;
};

// What the NPCs' shops show.
struct UIShopData {
    static constexpr uint8_t Shop_Buy = 1, Shop_Resolve = 2, Shop_Sell = 3;
    static inline uint8_t m_CurrentType = 0;
    static inline int32_t m_NpcID = 0;  // whose shop it is
    static inline std::vector<std::shared_ptr<ShopItemData>> m_ShopList;
    static inline ITEM_TYPE m_CurrentItemType = ITEM_TYPE::ALL_ITEM;  // filter of the selling page
};

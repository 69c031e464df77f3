#pragma once
#include "config/codes.h"
#include "items/item.h"
#include "units/npc_services.h"

struct NpcDef;

// Something on offer.
struct ShopItemData {
    std::shared_ptr<Item> m_item;
};

// What the windows of the NPCs' shops show. Whoever opens one says so first.
struct UIShopData {
    static constexpr uint8_t Shop_Buy = 1, Shop_Resolve = 2, Shop_Sell = 3;
    static void Fill(uint8_t type, const NpcDef& npc, NpcServices_Type service = NpcServices_Type::NONE);

    static inline uint8_t m_CurrentType = Shop_Buy;
    static inline int32_t m_NpcID = 0;                    // whose shop it is
    static inline NpcServices_Type m_NpcServericeType{};  // what he is asked for; nobody, for the shop in the bag
    static inline std::vector<std::shared_ptr<ShopItemData>> m_ShopList;
    static inline ITEM_TYPE m_CurrentItemType = ITEM_TYPE::ALL_ITEM;  // filter of the selling page
};

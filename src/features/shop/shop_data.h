#pragma once
#include "config/codes.h"

// What the NPCs' shops show.
struct UIShopData {
    static constexpr uint8_t Shop_Buy = 1, Shop_Resolve = 2, Shop_Sell = 3;
    static inline uint8_t m_CurrentType = 0;
    static inline ITEM_TYPE m_CurrentItemType = ITEM_TYPE::ALL_ITEM;  // filter of the selling page
};

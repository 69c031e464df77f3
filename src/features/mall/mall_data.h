#pragma once
#include "config/codes.h"

struct ItemDef;

// The mall's pages.
enum class MallType : int32_t { None, Discount, Gold, BindGold, Drinks, Point, Guild, Credit, Gift };
// For whom the gift shop's offers are.
enum class GiftShopItemType : int32_t { ReLive = 8 };

// An offer of the mall.
struct MallData {
    int32_t m_id = 0;
    int32_t m_itemID = 0;
    const ItemDef* m_def = nullptr;  // null for an unknown item
    PriceType m_priceType{};
    int32_t m_sellPrice = 0;  // of one piece
    int32_t m_limit = 0;      // how many the player may have; 0: any number
    int32_t mLeftBuyTimes = 0;
    int32_t m_career = 4, m_sex = 2;  // for whom it is: 4 for every class, 2 for both
};

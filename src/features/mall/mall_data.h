#pragma once
#include "config/codes.h"

namespace ProtoNetWorkMessage {
class gift_shop_item;
class shop_item;
}  // namespace ProtoNetWorkMessage
class Item;
struct ItemDef;

// The mall's pages. A bid of the auction house is no page, but is bought like an offer of one.
enum class MallType : int32_t { Auction = -1, None, Discount, Gold, BindGold, Drinks, Point, Guild, Credit, Gift };
// The features that offer something of the gift shop in their own windows.
enum class GiftShopItemType : int32_t {
    None,
    BloodJade,
    Aegis,
    Office,
    DragonSpirit,
    GodBook,
    RuneStone,
    Wing,
    ReLive
};

// Something on offer, in the mall or in any other shop.
struct MallData {
    static constexpr int32_t kEveryClass = 4, kBothSexes = 2;

    MallData() = default;
    MallData(int32_t itemId, PriceType priceType, int32_t price);  // as many as the player likes
    void Init(const ProtoNetWorkMessage::shop_item& item);
    void InitGift(const ProtoNetWorkMessage::gift_shop_item& item);

    bool IsForPlayer() const;  // by class and sex
    bool IsSoldOut() const { return m_limit > 0 && mLeftBuyTimes < 1; }
    bool IsDiscounted() const { return m_sellPrice != m_price; }
    int64_t Terms() const;             // another number for each offer, and once it costs something else
    std::string DiscountText() const;  // "8折"; empty for the full price
    int32_t GetCanBuyCount() const;    // at once
    // A gift can become dearer with each purchase; then it is sold piece by piece until the price stays.
    void SetLeftBuyTimes(int32_t buyTimes);

    int32_t m_id = 0;
    int32_t m_itemID = 0;
    const ItemDef* m_def = nullptr;  // null for an unknown item
    MallType m_mallType{};
    PriceType m_priceType{};
    int32_t m_price = 0;      // without a discount
    int32_t m_sellPrice = 0;  // of one piece
    int32_t m_limit = 0;      // how many the player may have; 0: any number
    int32_t m_boughtNumber = 0, mLeftBuyTimes = 0;
    int32_t m_career = kEveryClass, m_sex = kBothSexes;  // for whom it is
    int32_t m_InputRange = 999;                          // most purchases at once
    int32_t m_pieces = 1;                                // of the item in each
    int32_t mShopItemTotalLeftTimes = 0;                 // of a gift, whatever its price
    std::vector<int32_t> msellPriceList;                 // of a gift: the price of each purchase
    std::shared_ptr<Item> m_piece;                       // this very one; null for any of its kind
    int64_t m_ItemlongId = 0;                            // of a listing in the auction house
};
using MallList = std::vector<std::shared_ptr<MallData>>;

#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

// What can be searched for, and the kinds within.
enum class New_Auction_Type : int32_t { All, Weapon, Armor, Decoration, Book, Prop };
enum class New_Auction_Detail_Type : int32_t {
    None,
    Helmet = 201,
    Clothes,
    Waistband,
    Boots,
    Necklace = 301,
    Bracelet,
    Ring,
    Consumable = 501,
    Material,
    Other
};

// What somebody sells.
struct Auction_Info {
    int64_t ID = 0;
    std::string OwnerName;
    int32_t Price = 0;                  // of one piece
    int32_t Expire = 0;                 // seconds that were left when the server told it
    int32_t CostType = 0;               // a PriceType: gold, or bound coins
    std::shared_ptr<Item> AuctionItem;  // and how many

    int64_t TotalPrice() const { return int64_t{Price} * AuctionItem->number(); }
};
using AuctionList = std::vector<Auction_Info>;

// The auction house: what others sell, as the last search found it, and what the player has there.
class UAuctionData : public SingleInstance<UAuctionData> {
public:
    // By VIP level or by level. Told to the player when it is locked and `show` asks for it.
    bool GetIsUnlock(bool show) const;
    static int32_t MostListings();  // that the player may have, by his VIP level

    AuctionList AuctionInfoList, RoleAuctionInfoList;
    void RemoveRoleAuctionInfo(int64_t id);
    void ChangeRoleAuctionInfo(int64_t id, int32_t num);  // so many were sold

    // What is asked of the server.
    struct Offer {
        int64_t itemId = 0;  // of the very piece
        int32_t number = 1, price = 1, costType = 0;
        int32_t time = 1;  // 12, 24 or 48 hours
        bool isAnnounced = false;
    };
    static void Open();
    static void Search(New_Auction_Type type, New_Auction_Detail_Type detail, int32_t quality);
    static void PutUp(const Offer& offer);
    static void TakeDown(const Auction_Info& listing);
    static bool SendBuyMsg(int64_t id, int32_t price, int32_t num);  // false while it isn't answered
    static void AskLowestPrice(int32_t itemId, int32_t costType);
};

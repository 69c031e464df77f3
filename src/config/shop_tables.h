#pragma once
#include "config/table.h"

// Shops, the auction house and VIP levels.

// One shop entry.
struct ShopDef {
    int32_t m_id = 0, m_itemId = 0, m_overlaycnt = 0, m_item_type = 0;
    int32_t m_price_type = 0;  // currency of the price
    int32_t m_price = 0;       // price of one unit
    std::string m_sellprice;
    int32_t m_limit_total = 0, m_limit = 0, m_vip = 0, m_order = 0, m_career = 0, m_sex = 0;

    static const RecordType kType;
};
class ShopDefManager : public TableManager<ShopDefManager, ShopDef> {};

struct Score_shopDef {
    int32_t m_id = 0, m_item_data_id = 0, m_binded = 0, m_num = 0, m_score = 0, m_limit_times = 0;

    static const RecordType kType;
};
class Score_shopDefManager : public TableManager<Score_shopDefManager, Score_shopDef> {};

struct Discount_shopDef {
    int32_t m_id = 0, m_num = 0, m_binded = 0, m_price = 0;
    std::string m_discount;

    static const RecordType kType;
};
class Discount_shopDefManager : public TableManager<Discount_shopDefManager, Discount_shopDef> {};

// The auction rules of one item.
struct AuctionDef {
    int32_t m_id = 0, m_type = 0, m_detail_type = 0, m_broadcast_gold = 0;
    int32_t m_keep_coin = 0;  // storage fee per unit listed
    int32_t m_level = 0, m_quality = 0;
    std::string m_name;
    int32_t m_advice_price = 0;       // suggested unit price when the listing is priced in currency type 2
    int32_t m_advice_coin_price = 0;  // suggested unit price otherwise (coin)
    int32_t m_price_bottom = 0;       // lowest unit price allowed
    int32_t m_price_top = 0;          // highest unit price allowed; the window shows the range as "{0}-{1}"

    static const RecordType kType;
};
class AuctionDefManager : public TableManager<AuctionDefManager, AuctionDef> {};

// One VIP level and its privileges.
struct VipDef {
    int32_t m_money = 0;  // amount that reaches the level
    int32_t m_viplevel = 0;
    std::string m_vipName;
    int32_t m_buygold = 0;  // price shown on the level's privilege page
    int32_t m_title = 0;
    std::string m_vipIntorduce;            // privilege lines, "text;text,value;…"
    std::string m_awardItems;              // one-time reward of the level
    std::string m_awardItems_everyday;     // daily reward of the level
    int32_t m_offline_exp = 0;             // offline experience bonus
    std::string m_add_exp_item;            // extra experience from experience items (values separated by ",")
    int32_t m_pray_coins_times = 0;        // daily coin prayers
    int32_t m_pray_b_ingot_times = 0;      // daily bound-ingot prayers
    int32_t m_donation_guild = 0;          // daily guild donations
    int32_t m_daily_task_count = 0;        // daily tasks per day at that level
    int32_t m_ten_link_pumping_one = 0;    // lottery discount for a single draw
    int32_t m_ten_link_pumping_ten = 0;    // lottery discount for ten draws
    int32_t m_ten_link_pumping_fifty = 0;  // lottery discount for fifty draws
    int32_t m_convoy = 0;                  // escort runs per day
    int32_t m_pray_add = 0;
    std::string m_vip_sign;
    std::string m_expball_get;      // experience ball bonus (values separated by ",")
    int32_t m_auctionExtraNum = 0;  // extra auction listing slots

    static const RecordType kType;
};
class VipDefManager : public TableManager<VipDefManager, VipDef> {};

/*
 * Binds the shop, auction and VIP structs to their column lists, through which the shared record
 * code reads, prints and edits them.
 */
#include "config/shop_tables.h"

// The first name is the record's key, so VipDef is keyed by m_money, not by m_viplevel.
FIELDS(ShopDef, m_id, m_itemId, m_overlaycnt, m_item_type, m_price_type, m_price, m_sellprice, m_limit_total, m_limit,
       m_vip, m_order, m_career, m_sex)
FIELDS(Score_shopDef, m_id, m_item_data_id, m_binded, m_num, m_score, m_limit_times)
FIELDS(Discount_shopDef, m_id, m_num, m_binded, m_price, m_discount)
FIELDS(AuctionDef, m_id, m_type, m_detail_type, m_broadcast_gold, m_keep_coin, m_level, m_quality, m_name,
       m_advice_price, m_advice_coin_price, m_price_bottom, m_price_top)
FIELDS(VipDef, m_money, m_viplevel, m_vipName, m_buygold, m_title, m_vipIntorduce, m_awardItems, m_awardItems_everyday,
       m_offline_exp, m_add_exp_item, m_pray_coins_times, m_pray_b_ingot_times, m_donation_guild, m_daily_task_count,
       m_ten_link_pumping_one, m_ten_link_pumping_ten, m_ten_link_pumping_fifty, m_convoy, m_pray_add, m_vip_sign,
       m_expball_get, m_auctionExtraNum)

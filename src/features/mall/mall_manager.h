#pragma once
#include <map>
#include <set>

#include "features/mall/mall_data.h"
#include "framework/core/singletons.h"
#include "net/next_price.h"

namespace ProtoNetWorkMessage {
class gs2c_get_gift_shop_items;
class gs2c_get_shop_items;
}  // namespace ProtoNetWorkMessage

// The mall's pages as the server told them.
class MallManager : public SingleInstance<MallManager> {
public:
    static void SendGetShop(MallType type);  // None: all pages but the gift shop
    static void SendGetGiftShop();
    bool SendBuyGift(int32_t shopId);  // one piece; false, with the player told, before its next price is known
    static void Request(MallType type) { type == MallType::Gift ? SendGetGiftShop() : SendGetShop(type); }
    // Asks for a page that has not come yet, or that may have changed since.
    void CheckMallByType(MallType type) {
        if (m_old.erase(type) > 0 || !m_dic.contains(type)) Request(type);
    }
    // The same for a page in view, in each frame: what is sold, or there again at midnight, shows by itself.
    void KeepFresh(MallType type);
    void HasChanged();  // something on any page
    MallList GetMallItem(MallType type) const {
        const auto found = m_dic.find(type);
        return found == m_dic.end() ? MallList() : found->second;
    }
    MallList GetCurrentGiftShopData(GiftShopItemType type) const;  // what the gift shop has for this feature

    // Pays for so many pieces of an offer of any page. False when the player, who is told, can't.
    static bool Buy(const MallData& data, int32_t number = 1);

    void Init(const ProtoNetWorkMessage::gs2c_get_shop_items& message);
    void InitGift(const ProtoNetWorkMessage::gs2c_get_gift_shop_items& message);
    void HasBoughtGift(int32_t shopId, int32_t buyTimes);
    NextPrice& NextOf(int32_t gift) { return m_next.try_emplace(gift, &SendGetGiftShop).first->second; }

    MallType m_MallType = MallType::Gold;  // the page that the mall shows, or opens with
    int32_t m_time = 0;                    // Unix seconds: the end of the daily discounts

private:
    OrderedMap<MallType, MallList> m_dic;
    std::set<MallType> m_old;
    std::map<int32_t, NextPrice> m_next;  // of the gifts: each costs more than the last one
};

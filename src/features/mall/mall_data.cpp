/*
 * Works out what an offer means for the player: whether it suits him, how its discount reads, how
 * many he can take and what the next piece costs. SetLeftBuyTimes settles price, limit and
 * remainder together, and Terms, DiscountText and GetCanBuyCount build on them.
 */
#include "features/mall/mall_data.h"

#include "config/item_tables.h"
#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "units/unit_records.h"

MallData::MallData(int32_t itemId, PriceType priceType, int32_t price)
    : m_itemID(itemId),
      m_def(ItemDefManager::instance().GetDataByID(itemId)),
      m_priceType(priceType),
      m_price(price),
      m_sellPrice(price) {}

bool MallData::IsForPlayer() const {
    const GamePlayerInfo& player = Helpers::playerInfo();
    return (m_career == kEveryClass || m_career == player.m_career) && (m_sex == kBothSexes || m_sex == player.m_sex);
}

int64_t MallData::Terms() const {
    // Unsigned, because the products may overflow: unsigned numbers wrap, while signed overflow is
    // undefined.
    uint64_t terms = 0;
    for (const int64_t part : {m_ItemlongId, int64_t{m_id}, int64_t{m_itemID}, int64_t{m_sellPrice}})
        terms = terms * 1000003 + static_cast<uint64_t>(part);
    return static_cast<int64_t>(terms);
}

std::string MallData::DiscountText() const {
    constexpr int32_t kTenths = 70365;
    if (!IsDiscounted() || m_price < 1) return "";
    // A price of 85 instead of 100 gives 8.5; one decimal is kept, so 856 of 1000 gives 8.6.
    const float tenths = static_cast<float>(m_sellPrice) / static_cast<float>(m_price) * 10;
    return Helpers::Language(kTenths, std::nearbyint(tenths * 10) / 10);
}

int32_t MallData::GetCanBuyCount() const {
    const int32_t most =
        m_limit > 0 ? mLeftBuyTimes : ConstDefineDefManager::instance().GetConstInt(ConstDefine::MaxNumInMall);
    return std::max(std::min(most, m_InputRange), 0);
}

void MallData::SetLeftBuyTimes(int32_t buyTimes) {
    const auto steps = static_cast<int32_t>(msellPriceList.size());
    // With prices 10, 20, 30 and 5 pieces in total, 1 bought gives price 20 and 1 left; 2 bought
    // reach the last price, which stays, so 5 - 2 = 3 are left.
    const bool isRising = buyTimes >= 0 && buyTimes < steps - 1;
    m_boughtNumber = buyTimes;
    if (steps > 0) m_sellPrice = isRising ? msellPriceList[static_cast<std::size_t>(buyTimes)] : msellPriceList.back();
    m_limit = isRising ? 1 : mShopItemTotalLeftTimes;
    mLeftBuyTimes = isRising ? 1 : mShopItemTotalLeftTimes - buyTimes;
}

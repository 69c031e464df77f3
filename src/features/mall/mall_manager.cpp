/*
 * Holds the mall's pages on the client, keeps them current and sells from them. A changed purchase
 * counter just marks the held pages in m_old; the request goes out when a page is opened or in
 * view, through CheckMallByType or KeepFresh. Buy checks stock and money before it sends anything,
 * and the result comes back as a new page or, for gifts, through HasBoughtGift.
 */
#include "features/mall/mall_manager.h"

#include "config/item_tables.h"
#include "config/settings.h"
#include "features/mall/price_check.h"
#include "features/shop/shop_requests.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "net/variants.h"
#include "player/money.h"
#include "player/player_watch.h"

namespace {
const Step s_leaveRole{LeaveRole::MallManager, &MallManager::Empty};
const Inquiry s_shop{EnterRole::MallShop, [] { MallManager::SendGetShop(MallType::None); }};
const Inquiry s_guildShop{EnterRole::MallGuildShop, [] { MallManager::SendGetShop(MallType::Guild); }};
const Inquiry s_giftShop{EnterRole::MallGiftShop, &MallManager::SendGetGiftShop};

// Some offers are for higher levels only.
const PlayerWatch s_vip{Property_Type::VipLevel, [] {
                            // Marks the held pages first; the two requests then fetch the
                            // discounts and gifts at once, while the others wait until they are
                            // looked at.
                            MallManager::instance().HasChanged();
                            MallManager::SendGetShop(MallType::Discount);
                            MallManager::SendGetGiftShop();
                        }};

// Of what is limited, somebody has bought: the player himself, or anybody.
void HasChanged(int32_t) { MallManager::instance().HasChanged(); }
const Variants kBought{Variants::OfRole, 31, 39, &HasChanged};
const Variants kSold{Variants::OfServer, 21, 29, &HasChanged};
const Variants kDiscounts{Variants::OfServer, {{9, [](int32_t end) { MallManager::instance().m_time = end; }}}};
}  // namespace

// The table names the features with what each of them offers: "8,901,902;7,903".
MallList MallManager::GetCurrentGiftShopData(GiftShopItemType type) const {
    std::vector<int32_t> ids;
    for (const auto& group : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::GiftShopQuickBuy)) {
        // For "8,901,902" and ReLive, which is 8, the ids are 901 and 902; a later group for the
        // same feature would replace them.
        if (group.size() > 1 && group[0] == static_cast<int32_t>(type)) ids.assign(group.begin() + 1, group.end());
    }
    MallList offers;
    for (const int32_t id : ids) {
        std::ranges::copy_if(GetMallItem(MallType::Gift), std::back_inserter(offers),
                             [&](const auto& data) { return data->m_id == id; });
    }
    return offers;
}

void MallManager::HasChanged() {
    // Pages that never came need no mark, as CheckMallByType asks for them anyway.
    for (const auto& [page, offers] : m_dic) m_old.insert(page);
}

void MallManager::KeepFresh(MallType type) {
    // Erasing the mark together with the request keeps it to one request, though this runs in each
    // frame.
    if (m_old.erase(type) > 0) Request(type);
    if (type != MallType::Gift) return;
    for (auto& [gift, next] : m_next) next.Look();
}

bool MallManager::Buy(const MallData& data, int32_t number) {
    constexpr int32_t kNoneLeft = 606700104;
    if (data.IsSoldOut()) return Helpers::Say(kNoneLeft), false;
    // Widened before multiplying, as number times price can exceed 32 bits.
    if (number < 1 || !Money::CanPay(data.m_priceType, int64_t{number} * data.m_sellPrice)) return false;
    if (data.m_mallType == MallType::Gift) {
        if (!instance().SendBuyGift(data.m_id)) return false;
    } else {
        if (!ShopRequests::Buy(data.m_id, number)) return false;
        if (data.m_limit > 0) SendGetShop(data.m_mallType);  // tells how many are left
    }
    if (data.m_def) PriceCheck::Report(data.m_priceType, data.m_def->m_name, number, data.m_sellPrice);
    return true;
}

void MallManager::HasBoughtGift(int32_t shopId, int32_t buyTimes) {
    // A copy of the list, but its pointers are shared, so the change below reaches the offers in
    // m_dic.
    const MallList gifts = GetMallItem(MallType::Gift);
    const auto bought = std::ranges::find_if(gifts, [&](const auto& data) { return data->m_id == shopId; });
    if (bought == gifts.end()) return;
    (*bought)->SetLeftBuyTimes(buyTimes);
    Raise(UIEventEnum::Mall_Open);
    Raise(UIEventEnum::GiftShopItemRefresh, GiftShopItemType::None);
}

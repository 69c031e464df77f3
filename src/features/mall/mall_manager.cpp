#include "features/mall/mall_manager.h"

#include "config/item_tables.h"
#include "framework/core/ui_events.h"
#include "game/session_order.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/shop.pb.h"

using namespace ProtoNetWorkMessage;

static const Step s_guildShop{EnterRole::MallGuildShop, [] { MallManager::SendGetShop(MallType::Guild); }};
static const Processers s_pages{
    {GameCode::cmd_gs2c_get_shop_items,
     [](const gs2c_get_shop_items& message) { MallManager::instance().Init(message); }},
};

void MallManager::SendGetShop(MallType type) {
    c2gs_get_shop_items request;
    request.set_shop_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}

// Each offer names its own page; 0 brings all of them.
void MallManager::Init(const gs2c_get_shop_items& message) {
    const auto type = static_cast<MallType>(message.shop_type());
    if (type == MallType::None) m_pages.clear();
    if (m_pages.contains(type)) m_pages.at(type).clear();
    std::vector<const shop_item*> items;
    for (const shop_item& item : message.shop_items()) items.push_back(&item);
    std::ranges::stable_sort(items, {}, &shop_item::order);
    for (const shop_item* item : items) {
        MallData data{item->shop_id(), item->item_data_id(),
                      ItemDefManager::instance().GetDataByID(item->item_data_id()),
                      static_cast<PriceType>(item->price_type()), item->sell_price()};
        data.m_limit = item->limit();
        data.mLeftBuyTimes = item->limit() - item->buy_times();
        data.m_career = item->career();
        data.m_sex = item->sex();
        m_pages[static_cast<MallType>(item->item_type())].push_back(std::make_shared<MallData>(data));
    }
    if (type == MallType::Guild) Raise(UIEventEnum::Guild_Mall, type);
}

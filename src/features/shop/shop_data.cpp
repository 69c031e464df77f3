/*
 * Sets the state the shop windows share: page, NPC, service and one entry for each item id he
 * sells, in place of the former list.
 */
#include "features/shop/shop_data.h"

#include "config/map_tables.h"
#include "framework/helpers/helpers.h"

void UIShopData::Fill(uint8_t type, const NpcDef& npc, NpcServices_Type service) {
    m_CurrentType = type;
    m_NpcID = npc.m_id;
    m_NpcServericeType = service;
    m_ShopList.clear();
    for (const int32_t id : Helpers::NormalDecodeToInt(npc.m_sell)) {
        m_ShopList.push_back(std::make_shared<ShopItemData>(ShopItemData{std::make_shared<Item>(id)}));
    }
}

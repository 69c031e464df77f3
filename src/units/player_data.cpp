/*
 * Creates the item and equipment managers along with the player data.
 */
#include "units/player_data.h"

#include "features/items/equip_ments.h"
#include "features/items/item_manager.h"

// EquipMents receives a reference to data still under construction; m_items, declared first,
// exists by then.
PlayerData::PlayerData() : m_items(std::make_shared<ItemManager>()), m_equips(std::make_shared<EquipMents>(*this)) {}

#pragma once
#include "platform/base/ref.h"

class EquipMents;
class ItemManager;

// What the player is and owns, as the servers' messages tell it.
class PlayerData : public Tracked {
public:
    PlayerData();

    const std::shared_ptr<ItemManager> m_items;
    const std::shared_ptr<EquipMents> m_equips;
};

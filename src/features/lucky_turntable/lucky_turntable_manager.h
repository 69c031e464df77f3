#pragma once
#include "framework/core/singletons.h"
#include "items/item_manager.h"

// What the lucky turntable gave lies in a store of its own until the player takes it.
class LuckyTurntableManager : public SingleInstance<LuckyTurntableManager> {
public:
    const ItemManager::Container& depot() const { return m_depot; }

    void AddToDepot(int32_t itemId, int32_t number, bool binding, int32_t point);
    void ChangeDepot(int32_t point, int32_t number);
    void RemoveFromDepot(int32_t point) { m_depot.erase(point); }

private:
    void Put(int32_t itemId, int32_t number, bool binding, int32_t point, const std::string& gain);

    ItemManager::Container m_depot;
};

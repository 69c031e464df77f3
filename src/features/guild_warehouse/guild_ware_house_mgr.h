#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

namespace ProtoNetWorkMessage {
class gs2c_get_league_items;
class gs2c_league_item_add;
class gs2c_league_item_delete;
}  // namespace ProtoNetWorkMessage

// What the members of the player's guild have stored for each other.
class GuildWareHouseMgr : public SingleInstance<GuildWareHouseMgr> {
public:
    void InitData(const ProtoNetWorkMessage::gs2c_get_league_items& message);
    void AddItem(const ProtoNetWorkMessage::gs2c_league_item_add& message);  // and tells the guild; so below
    void DelItem(const ProtoNetWorkMessage::gs2c_league_item_delete& message);

    ItemList GetWareHouseItemListRefresh() const;  // what the player can use first, the highest before the others
    int32_t GetWareHouseNum() const { return static_cast<int32_t>(m_items.size()); }

    static void CheckUnLock();                 // says how many places the next level of the guild brings
    static void setEquipLevel(int32_t level);  // from which rebirth on things may be taken out

protected:
    void OnDeInit() override { m_items.clear(); }

private:
    OrderedMap<int64_t, std::shared_ptr<Item>> m_items;  // by their own ids
};

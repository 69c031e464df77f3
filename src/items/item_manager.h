#pragma once
#include "items/item.h"

namespace ProtoNetWorkMessage {
class gs2c_bag_add_item;
class gs2c_bag_items;
}  // namespace ProtoNetWorkMessage
enum class EquipPart : int32_t;

// The player's bag and his warehouse, as the server fills them: it alone chooses slots, counts and order. Items stand
// in the order of their coming; one that replaces another takes its place.
class ItemManager : public Tracked {
public:
    using Container = OrderedMap<int32_t, std::shared_ptr<Item>>;  // by slot

    int32_t CurGridNum = 0;  // unlocked cells of the bag
    int32_t CurBoxNum = 0;   // and of the warehouse
    const Container& PackageItems() const { return m_items; }
    const Container& WarehouseItems() const { return m_warehouseItems; }
    int32_t ItemCount() const { return static_cast<int32_t>(m_items.size()); }

    // Of the bag; null when there is none.
    bool ContainsBoxHaveItem(int32_t slot) const { return m_items.contains(slot); }
    std::shared_ptr<Item> GetItem(int32_t slot) const;  // an empty slot is logged
    std::shared_ptr<Item> GetWarehouseItem(int32_t slot) const;
    std::shared_ptr<Item> GetDicItem(int32_t index) const;  // by its place in the order
    std::shared_ptr<Item> GetPackageItemByID(int64_t id) const;
    std::shared_ptr<Item> GetWarehouseItemByID(int64_t id) const;
    std::shared_ptr<Item> GetPackageItemByConID(int32_t itemId) const;

    // How many the player has. The ids of money give the player's money.
    int32_t GetPackageIDItemNum(int32_t itemId) const;
    int32_t GetPackageIDItemNum(int32_t itemId, int32_t bind) const;  // 0 unbound, 1 bound; no money

    // What the bag holds of a kind.
    ItemList GetPackageIDItem(int32_t itemId) const;
    ItemList GetPackageTypeItem(ITEM_TYPE type) const;
    ItemList GetPackageTypeItem(ITEM_TYPE type, ITEM_DETAIL_TYPE detailType) const;
    ItemList GetPackageTypeItem(ITEM_TYPE type, ITEM_DETAIL_TYPE detailType, ITEM_USE_TYPE useType) const;
    ItemList GetPackageTypeItem(ITEM_TYPE notThis, ITEM_TYPE norThis) const;
    ItemList GetPackageTypeItemLowThanZSLevel(ITEM_TYPE type, int32_t zslevel) const;
    ItemList GetPackageTypeItemMoreThanZSLevel(ITEM_TYPE type, int32_t zslevel) const;
    ItemList GetPackageQualityItem(Item_Quality quality) const;         // equipment
    ItemList GetPackageGreaterQualityItem(Item_Quality quality) const;  // equipment that the guild's warehouse takes
    ItemList GetPackageCareerItem(int32_t career) const;                // equipment
    ItemList GetPackageCareerSkillItem(int32_t career) const;           // skill books
    ItemList GetPackageQuickItem() const;
    ItemList GetPackageEquipAndExpendItems() const;
    // What can take a strengthen level at `lv`, or with 0 what can give one.
    ItemList GetPackageTypeEquip(ITEM_TYPE type, Career_Type career, Sex_Type sex, int32_t lv) const;

    // Worn parts and what fits them.
    static EquipSlot GetEquipSlot(EquipPart part);
    ItemList GetBagEquipMentCanEquip(EquipPart part) const;
    bool BagHaveEquipmentCanEquip(EquipPart part) const;

    // A teleport scroll is used twice: here, and, to be used up, when the map that it leads to is ready.
    void ReadScroll(const Item& scroll);
    std::shared_ptr<Item> ScrollInUse() const { return GetPackageItemByID(m_scroll); }

    // What the server did, told to the panels.
    void PackageListInit(const ProtoNetWorkMessage::gs2c_bag_items& message);
    void CheckAddItem(const ProtoNetWorkMessage::gs2c_bag_add_item& message);
    void AddItem(const std::shared_ptr<Item>& item);  // under its PackagePos
    void AddWhouseItem(const std::shared_ptr<Item>& item);
    void RemoveItem(int32_t slot);
    void RemoveWhouseItem(int32_t slot);
    void ChangeItem(int32_t slot, const std::vector<ItemChange>& changes);
    void ChangeItemFromWharehouse(int32_t slot, const std::vector<ItemChange>& changes);
    void ChangeItemInWarehouse(int32_t slot, const std::vector<ItemChange>& changes);

    // A new piece of equipment is offered when it beats the worn one. False when it was.
    static bool CheckItemCanEquip(const std::shared_ptr<Item>& add);
    // What the player has set to be taken apart is; no piece that beats the worn one or has been raised.
    static void ResolveItem(const Item& item);
    static void CheckOpenEquipmentTips(const std::shared_ptr<Item>& add);

private:
    template <class Test>
    ItemList Where(Test test) const;
    void Arrive(const std::shared_ptr<Item>& item, bool isNew);  // not what was stored or bought
    void ResolveSpoils();                                        // unless the bag is being sorted: then later

    Container m_items, m_warehouseItems;
    std::vector<int64_t> m_spoils;  // new pieces that nobody needs
    int64_t m_scroll = 0;
};

#pragma once
#include <array>

#include "items/item.h"

namespace ProtoNetWorkMessage {
class gs2c_player_property;
class gs2c_sync_equip_event;
}  // namespace ProtoNetWorkMessage
class PlayerData;

// Where a piece is worn.
enum class EquipPart : int32_t {
    Head,
    Clothe,
    Belt,
    LeftBracelet,
    LeftRing,
    Weapon,
    Assistant,
    RightRing,
    RightBracelet,
    Boot,
    NeckLace,
    Medal,
    HeartCareMirror,
    JadePlate,
    Cloak,
    Shield,
    Length  // their number; also for none
};

// One worn piece, or the place for it, and what can be done to the piece now.
class EquipMent {
public:
    void EquipChange(std::shared_ptr<Item> item) { m_Item = std::move(item); }
    void EquipPutON(int32_t slot);   // out of the bag; the old piece takes its slot there
    void EquipGetOFF(int32_t slot);  // into the bag

    bool IsCanIncrease(bool isSarLimit) const;  // up to its star limit, or to that of its class
    bool IsCanStartUp() const;
    bool IsCanInlay() const;
    bool IsCanConsolidate(int32_t haveNum) const;
    int32_t GetMaxHole() const;

    std::shared_ptr<Item> m_Item;  // null for none
};

// What the player wears.
class EquipMents : public Tracked {
public:
    explicit EquipMents(PlayerData& playerData) : m_PlayerData(playerData) {}

    void Init(const ProtoNetWorkMessage::gs2c_player_property& message);
    void SetEquipMent(const ProtoNetWorkMessage::gs2c_sync_equip_event& message);

    EquipMent* GetEquipMent(EquipPart part);                          // null beyond the parts
    std::shared_ptr<Item> GetEquipMentItem(EquipPart part) const;     // here and below null when there is none
    std::shared_ptr<Item> GetEquipMentItem(int32_t equipSlot) const;  // of a pair the left one
    std::shared_ptr<Item> GetEquipMentItemByID(int64_t id) const;
    bool WearEquipContains(int64_t id) const { return GetEquipMentItemByID(id) != nullptr; }
    // Where a piece of this kind goes; of a pair to the free side, or in place of the piece `changeID`.
    EquipPart GetEquipMent(int32_t equipSlot, int64_t changeID) const;
    bool GetFightUp(const Item& item) const;  // wearing it would raise the fighting power

    // The player's look after a change of what he wears.
    void CheakIsNeedChangeModel(int32_t part);
    void ChangeClotheMesh(const Item* item);
    void ChangeWeaponMesh(const Item* item);

    // For the reminders.
    bool HavCanIncreaseEquip() const;
    bool HavCanConsolidate() const;

    EquipPart m_CurrentPart = EquipPart::Head;  // selected in the character window

private:
    PlayerData& m_PlayerData;
    std::array<EquipMent, static_cast<std::size_t>(EquipPart::Length)> m_equips;
};

#pragma once
#include "framework/core/singletons.h"
#include "platform/objects/component.h"
#include "units/unit_table.h"

class UIObjectBind;
struct ItemDef;

// What lies on the ground: the player takes it by stepping there. The server decides who may.
class DropItem : public Component {
public:
    void Place(int64_t serverId, int32_t itemId, const Vector3& pos, std::vector<int64_t> owners);

    int32_t ItemID() const { return m_itemID; }
    int64_t ServerID() const { return m_serverID; }
    const Vector3& Pos() const { return m_pos; }
    const ItemDef* itemDef() const;
    bool CanPick() const;                        // it is the player's, or anybody's
    bool CanAutoPick() const;                    // his settings let him take such a thing by himself
    bool IsSend() const { return m_IsSendMsg; }  // was asked for
    void Refused() { m_IsSendMsg = false; }      // for want of room: it is fetched once there is some

    void Frame() override;
    void Destroyed() override;

    bool PickOver = false;  // the automatic fight is done with it

private:
    void Show();

    int32_t m_itemID = 0;
    int64_t m_serverID = 0;
    std::vector<int64_t> m_ownerIdList;
    Vector3 m_pos;
    bool m_isSend = false, m_IsSendMsg = false;
    Ref<UIObjectBind> m_bind;
};

class DropItemManager : public SingleInstance<DropItemManager> {
public:
    void Add(int64_t serverID, const Vector3& pos, int32_t itemID, std::vector<int64_t> owners);
    void Del(int64_t serverID) { m_dic.Del(serverID); }
    Ref<DropItem> Get(int64_t serverID) const { return m_dic.Find(serverID); }
    const OrderedMap<int64_t, Ref<DropItem>>& Dic() const { return m_dic.All(); }
    void Clear() { m_dic.Clear(); }
    bool IsRareThere() const;  // something that nobody leaves behind without a word

private:
    UnitTable<DropItem> m_dic;
};

// Ground that hurts: a model at its place.
class Trap : public Component {};
class TrapManager : public SingleInstance<TrapManager> {
public:
    void Add(int64_t serverID, int32_t id, const Vector3& pos);
    void Remove(int64_t serverID) { m_dic.Del(serverID); }
    void Clear() { m_dic.Clear(); }

private:
    UnitTable<Trap> m_dic;
};

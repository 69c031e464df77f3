#pragma once
#include "units/npc_base.h"
#include "units/npc_services.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_npc;
}

// The people of the map, in view.
class NpcManager : public SingleInstance<NpcManager> {
public:
    // Null when the id is there already.
    CharacterBase* Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_npc& message);
    Ref<NPCBase> Find(int64_t id) const { return m_dic.Find(id); }
    Ref<NPCBase> Find(int32_t configID) const;                           // the last one of this row
    Ref<NPCBase> Nearest(NpcServices_Type service, float within) const;  // to the player
    const OrderedMap<int64_t, Ref<NPCBase>>& dic() const { return m_dic.All(); }
    bool Del(int64_t id) { return m_dic.Del(id); }
    void Clear();

    void SetState(int32_t startNpc, int32_t endNpc);  // a task went on: their marks
    static void TalkTo(int32_t configID);             // if the player stands near

    Ref<NPCBase> CurrentNpc;  // whose window is open

private:
    UnitTable<NPCBase> m_dic;
    int64_t m_lastSpoken = 0;  // a lost link brings another figure of him
};

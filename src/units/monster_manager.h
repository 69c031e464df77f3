#pragma once
#include "units/monster_base.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_monster;
}

// The monsters in view.
class MonsterManager : public SingleInstance<MonsterManager> {
public:
    // Null when the id is there already.
    CharacterBase* Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_monster& message,
                          const MonsterPropertyDef& def);
    Ref<MonsterBase> Find(int64_t id) const { return m_dic.Find(id); }
    const OrderedMap<int64_t, Ref<MonsterBase>>& dic() const { return m_dic.All(); }
    bool Del(int64_t id) { return m_dic.Del(id); }
    void Clear() { m_dic.Clear(); }

    // The first one in range that can be struck, and nearer than 20.
    MonsterBase* GetNear(const Vector3& v, float range) const;
    // What automatic play attacks, and what deserves a place in the list of targets.
    void GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;
    void GetFocusMonsters(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;

private:
    UnitTable<MonsterBase> m_dic;
};

#pragma once
#include "units/pet_base.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_pet;
class gs2c_pet_info;
}  // namespace ProtoNetWorkMessage

// Pets and companions in view, and the server's records of the player's own.
class PetManager : public SingleInstance<PetManager> {
public:
    // Null when the id is there already.
    CharacterBase* Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_pet& message);
    Ref<PetBase> Find(int64_t id) const { return m_dic.Find(id); }
    const OrderedMap<int64_t, Ref<PetBase>>& dic() const { return m_dic.All(); }
    bool Del(int64_t id) { return m_dic.Del(id); }
    void ClearX() { m_dic.Clear(); }  // the own records stay
    void Clear();

    struct Record {
        int32_t objType = 0;  // 1 a pet, 2 a companion
        int32_t data_id = 0, pet_type = 0, speed = 0, hp = 0, hp_max = 0;
    };
    void InitInfo(const ProtoNetWorkMessage::gs2c_pet_info& message);  // the first of an id stays
    const Record* GetInfo(int64_t id) const;
    void DelPetInfo(int64_t id) { m_PetInfoList.erase(id); }
    bool HavePetOfObjType(int32_t petObjType) const;

    void GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;
    void SetPetShowHide(int64_t playerId, bool show);  // another player's follow him

private:
    UnitTable<PetBase> m_dic;
    OrderedMap<int64_t, Record> m_PetInfoList;
};

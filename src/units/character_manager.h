#pragma once
#include "units/character_base.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_monster;
class gs2c_look_info_npc;
class gs2c_look_info_pet;
class gs2c_look_info_player;
}  // namespace ProtoNetWorkMessage

// The one way to a unit by the server's id. Each kind has a manager of its own, which makes and ends its units.
class CharacterManager : public SingleInstance<CharacterManager> {
public:
    // False when the unit is there already: then nothing changes.
    bool CreateCharacterUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_player& message);
    bool CreateMonsterUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_monster& message);
    bool CreatePetUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_pet& message);
    bool CreateNPCUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_npc& message);

    Ref<CharacterBase> GetCharacter(int64_t id) const;                                              // the own one too
    std::vector<Ref<CharacterBase>> GetNearCharacters(const Vector3& position, float range) const;  // without it

    void DelCharacterUnit(int64_t id);
    void Clear();   // with the role, or a lost link
    void ClearX();  // with the map: the own pets' records stay

private:
    bool Register(CharacterBase* unit);
    void ClearExceptPet();

    OrderedMap<int64_t, Ref<CharacterBase>> m_players;
};

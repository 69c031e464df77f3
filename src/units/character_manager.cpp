/*
 * Makes, finds and ends units by id, leaving the work itself to the manager of each kind. A new
 * unit is made by its manager and then entered in m_players, which serves the search by distance;
 * a search by id asks the managers instead. Removal therefore has to reach both.
 */
#include "units/character_manager.h"

#include "combat/skill_use_check.h"
#include "config/codes.h"
#include "config/monster_tables.h"
#include "features/escort/carriage_manager.h"
#include "game/session_order.h"
#include "proto/unit.pb.h"
#include "units/main_character.h"
#include "units/monster_manager.h"
#include "units/npc_manager.h"
#include "units/pet_manager.h"
#include "units/player_manager.h"

namespace {
const Step s_leaveMap{LeaveMap::CharacterManager, [] {
                          CharacterManager::instance().Clear();
                          // Clear empties the managers' tables but does not touch MainCharacter's
                          // unit, so leaving the map destroys that one separately; resuming keeps
                          // it.
                          const MainCharacter* self = MainCharacter::instance();
                          if (self && self->m_control) self->m_control->Destroy();
                      }};
const Step s_resume{Resume::CharacterManager, [] { CharacterManager::instance().Clear(); }};
}  // namespace

bool CharacterManager::Register(CharacterBase* unit) {
    // The key is the unit's own id, and a later unit with the same id takes over the entry. A null
    // from Create adds nothing and comes back as false.
    if (unit) m_players[unit->Info()->m_ID] = unit;
    return unit != nullptr;
}

bool CharacterManager::CreateCharacterUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_player& message) {
    return Register(PlayerManager::instance().Create(id, message));
}
bool CharacterManager::CreateMonsterUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_monster& message) {
    // Carriages arrive in monster messages too; the table row tells them apart. Without a row no
    // unit is made.
    const auto* def = MonsterPropertyDefManager::instance().GetDataByID(message.monster_data_id());
    if (!def) return false;
    return def->m_monster_type == Monster_Type::Carriage
               ? Register(CarriageManager::instance().Create(id, message, *def))
               : Register(MonsterManager::instance().Create(id, message, *def));
}
bool CharacterManager::CreatePetUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_pet& message) {
    return Register(PetManager::instance().Create(id, message));
}
bool CharacterManager::CreateNPCUnit(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_npc& message) {
    return Register(NpcManager::instance().Create(id, message));
}

Ref<CharacterBase> CharacterManager::GetCharacter(int64_t id) const {
    // The first match wins, the own character before all others. The managers are asked rather
    // than m_players, and callers have to test the result, since an id may match nobody.
    const MainCharacter* self = MainCharacter::instance();
    if (self && self->m_control && self->m_control->Info()->m_ID == id) return self->m_control;
    if (const auto player = PlayerManager::instance().Find(id)) return player;
    if (const auto monster = MonsterManager::instance().Find(id)) return monster;
    if (const auto pet = PetManager::instance().Find(id)) return pet;
    if (const auto carriage = CarriageManager::instance().Find(id)) return carriage;
    return NpcManager::instance().Find(id);
}

std::vector<Ref<CharacterBase>> CharacterManager::GetNearCharacters(const Vector3& position, float range) const {
    std::vector<Ref<CharacterBase>> found;
    for (const auto& [id, unit] : m_players) {
        // The range is inclusive: with 5, a unit exactly 5 away is found. It is measured to the
        // position in Info(), not to the scene object's.
        if (unit && Distance(unit->Info()->m_pos, position) <= range) found.push_back(unit);
    }
    return found;
}

void CharacterManager::DelCharacterUnit(int64_t id) {
    // Leaves the table first, so GetNearCharacters no longer meets the unit. Then the managers are
    // tried until one reports success; pets come last, and their answer is not needed.
    m_players.erase(id);
    if (PlayerManager::instance().Del(id) || MonsterManager::instance().Del(id) || NpcManager::instance().Del(id) ||
        CarriageManager::instance().Del(id))
        return;
    PetManager::instance().Del(id);
}

// The part that Clear and ClearX share; they differ only in how they treat the pets.
void CharacterManager::ClearExceptPet() {
    m_players.clear();
    PlayerManager::instance().Clear();
    MonsterManager::instance().Clear();
    NpcManager::instance().Clear();
    CarriageManager::instance().Clear();
    SkillUseCheckManager::instance().Clear();  // blows that were still to be seen
}
void CharacterManager::Clear() {
    ClearExceptPet();
    PetManager::instance().Clear();
}
void CharacterManager::ClearX() {
    ClearExceptPet();
    PetManager::instance().ClearX();
}

/*
 * Keeps two separate tables: the figures in view by unit id, and records of pets that can outlast
 * their figures. Create fills the first, and for the player's own pets the second too; InitInfo
 * fills only the second. PetBase looks up its record here when it grows.
 */
#include "units/pet_manager.h"

#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "proto/unit.pb.h"
#include "units/player_manager.h"

CharacterBase* PetManager::Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_pet& message) {
    if (m_dic.Has(id)) return nullptr;
    auto* pet = GameUnitCreater::CreateGameUnit<PetBase>();
    pet->Object().SetName("PetBase");
    pet->Info()->SetInfo(message);
    pet->Object().SetPosition(pet->Info()->m_pos);
    pet->m_petType = message.pet_type();
    // CanBeStruck and SetPetShowHide go by the master, so it is set before the pet is entered.
    pet->m_masterId = message.master_id();
    pet->SwitchStateWhenStart(message.charstate());
    if (message.posinfos_size() > 0) {
        const auto& next = message.posinfos(0);
        pet->Move(pet->Info()->m_pos, Vector3SCChange::S2C(next.x(), next.y(), 0), 0, 0);
    }
    m_dic.Add(id, pet);
    if (message.master_id() != Helpers::playerInfo().m_ID) {
        // Another player's pet takes over its master's present visibility; later changes come
        // through SetPetShowHide.
        pet->ShowMesh(PlayerManager::instance().GetIsShow(message.master_id()));
    } else {  // after a lost link perhaps the only word of it
        m_PetInfoList.insert({id,
                              {message.objtype(), message.data_id(), message.pet_type(), message.move_speed(),
                               message.hp(), message.hp_max()}});
    }
    return pet;
}

void PetManager::Clear() {
    ClearX();
    m_PetInfoList.clear();
}

void PetManager::InitInfo(const ProtoNetWorkMessage::gs2c_pet_info& message) {
    // The values follow the order of Record's fields. All of those are int32_t, so two swapped
    // ones would still compile.
    m_PetInfoList.insert(
        {message.id(),
         {message.objtype(), message.data_id(), message.pet_type(), message.speed(), message.hp(), message.hp_max()}});
}
const PetManager::Record* PetManager::GetInfo(int64_t id) const {
    // The pointer leads into the list, so do not keep it beyond DelPetInfo or Clear.
    const auto found = m_PetInfoList.find(id);
    return found == m_PetInfoList.end() ? nullptr : &found->second;
}
bool PetManager::HavePetOfObjType(int32_t petObjType) const {
    return std::any_of(m_PetInfoList.begin(), m_PetInfoList.end(),
                       [=](const auto& each) { return each.second.objType == petObjType; });
}

void PetManager::SetPetShowHide(int64_t playerId, bool show) {
    for (const auto& [id, pet] : m_dic.All()) {
        if (pet && pet->masterId() == playerId) pet->ShowMesh(show);
    }
}

void PetManager::GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const {
    for (const auto& [id, pet] : m_dic.All()) {
        // CanBeStruck also leaves out the dead and the player's own.
        if (!pet || !pet->CanBeStruck()) continue;
        const float distance = Distance(pet->Object().Position(), v);
        if (distance <= range) list.emplace_back(pet, distance);
    }
}

/*
 * Turns the server's messages about units, drops and traps into calls on their managers. The table
 * kUnits at the end ties each message code to its handler: look_info messages create things, move
 * and stop messages steer units already there, and the rest place, teleport or remove them.
 * Positions go through S2C before use. Units are looked up by id for each message, and one for an
 * unknown id is dropped quietly.
 */
#include "combat/auto_realize.h"
#include "features/heroes/hero_manager.h"
#include "framework/core/game_events.h"
#include "framework/core/text_ids.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "game/game_global_data.h"
#include "net/processers.h"
#include "proto/unit.pb.h"
#include "scene/map_data.h"
#include "scene/scene_helper.h"
#include "units/character_manager.h"
#include "units/drop_item.h"
#include "units/main_character.h"
#include "units/pet_manager.h"

using namespace ProtoNetWorkMessage;

// Who comes into view, moves and leaves it.
namespace {
constexpr float kJumpSettles = 0.23f;
constexpr int32_t kCompanion = 2;  // among pets

// Only units that the server drives: the own one knows its place.
MessageCharacterController* Driven(int64_t id) {
    // Null both for an unknown id and for a unit of another class, so callers must test it. The
    // pointer is used for the one call and not kept.
    return dynamic_cast<MessageCharacterController*>(CharacterManager::instance().GetCharacter(id).Get());
}
template <class Message>
Vector3 PlaceIn(const Message& message) {
    return Vector3SCChange::S2C(message.pos_x(), message.pos_y(), message.pos_z());
}
template <class End>
Vector3 EndIn(const End& end) {
    return Vector3SCChange::S2C(end.x(), end.y(), end.z());
}

// In the arena the client drives the opponent itself.
bool IsArena() { return SceneHelper::s_currentMapType() == Map_Type::FightLand; }

void OnPlayerMove(const gs2c_player_move& message) {
    // The null stands in for the unit in the arena, so the server's message does not disturb what
    // the client is steering.
    auto* unit = IsArena() ? nullptr : Driven(message.player_id());
    // The first place and time belong to the start of the way, the second pair to its end.
    if (unit) unit->Move(PlaceIn(message), EndIn(message.pos_infos()), message.time(), message.pos_infos().time());
}
void OnPlayerStop(const gs2c_player_stop_move& message) {
    auto* unit = IsArena() ? nullptr : Driven(message.player_id());
    // A stop has one place and one time, so both are passed twice as start and end.
    if (unit) unit->Stop(PlaceIn(message), PlaceIn(message), message.time(), message.time());
}
template <class Message>
void OnMove(const Message& message) {
    // Shared by monsters and pets. Zeros are passed for the times, and unlike for players the
    // arena is not excepted.
    if (auto* unit = Driven(message.id())) unit->Move(PlaceIn(message), EndIn(message.pos_infos()), 0, 0);
}
template <class Message>
void OnStop(const Message& message) {
    if (auto* unit = Driven(message.id())) unit->Stop(PlaceIn(message), PlaceIn(message), 0, 0);
}

void OnPlace(const gs2c_player_sync_pos& message) {
    // Looked up without Driven, so this can place the player's own character too.
    const auto unit = CharacterManager::instance().GetCharacter(message.player_id());
    if (!unit) return;
    // The agent is off while the unit is set down and on again afterwards. Keep the three calls in
    // this order, or the agent would be at work during the jump.
    unit->SetAgentState(false);
    unit->PlaceAt(PlaceIn(message));
    unit->SetAgentState(true);
}

void OnTeleport(const gs2c_teleport& message) {
    // Cleared for a teleport of any unit, and the safe area is checked again too. Only the jump at
    // the end is limited to the player's own id.
    GameGlobalData::instance().mapData().SetChangingMap(false);
    if (const auto unit = CharacterManager::instance().GetCharacter(message.id())) unit->Teleport(PlaceIn(message));
    if (const MainCharacter* self = MainCharacter::instance()) self->m_control->CheckInSafe(false);
    if (message.id() != Helpers::playerInfo().m_ID) return;
    AutoRealize::instance().FinishJump(kJumpSettles);
}

void OnLeave(const gs2c_actor_disapearlist& message) {
    constexpr int64_t kDrop = 6, kTrap = 12;
    for (const int64_t id : message.id_list()) {
        // The kind sits in the five bits from 47 up. The shift binds before the mask, so an id of
        // (6 << 47) + 5 gives 6, a drop, and (12 << 47) + 5 gives 12, a trap.
        const int64_t kind = id >> 47 & 31;
        if (kind == kDrop) DropItemManager::instance().Del(id);
        if (kind == kTrap) TrapManager::instance().Remove(id);
        // Whatever is neither drop nor trap is taken for a character.
        if (kind != kDrop && kind != kTrap) CharacterManager::instance().DelCharacterUnit(id);
    }
}

const Processers kUnits{
    {GameCode::cmd_gs2c_look_info_player,
     [](const gs2c_look_info_player& message) {
         CharacterManager::instance().CreateCharacterUnit(message.id(), message);
     }},
    {GameCode::cmd_gs2c_look_info_monster,
     [](const gs2c_look_info_monster& message) {
         CharacterManager::instance().CreateMonsterUnit(message.id(), message);
     }},
    {GameCode::cmd_gs2c_look_info_npc,
     [](const gs2c_look_info_npc& message) { CharacterManager::instance().CreateNPCUnit(message.id(), message); }},
    {GameCode::cmd_gs2c_look_info_pet,
     [](const gs2c_look_info_pet& message) {
         CharacterManager::instance().CreatePetUnit(message.id(), message);
         // Looked up after the unit is created, and may still be null. The growth is shown only
         // when the message says this is its first appearance.
         const auto pet = PetManager::instance().Find(message.id());
         if (message.first() == 1 && pet) pet->SetGrow();
         const bool isOwn = message.master_id() == Helpers::playerInfo().m_ID;
         // Only a companion whose master is the player is recorded as his hero in combat; those of
         // others are just created.
         if (message.objtype() == kCompanion && isOwn)
             HeroManager::instance().RecordInCombatHero(message.id(), message.data_id());
     }},
    {GameCode::cmd_gs2c_look_info_item,
     [](const gs2c_look_info_item& message) {
         const std::vector<int64_t> owners(message.owner_id().begin(), message.owner_id().end());
         // The message has no height, so 0 goes in its place, as for traps below.
         const Vector3 place = Vector3SCChange::S2C(message.x(), message.y(), 0);
         DropItemManager::instance().Add(message.id(), place, message.item_data_id(), owners);
     }},
    {GameCode::cmd_gs2c_look_info_trap,
     [](const gs2c_look_info_trap& message) {
         const Vector3 place = Vector3SCChange::S2C(message.x(), message.y(), 0);
         TrapManager::instance().Add(message.id(), message.trap_data_id(), place);
     }},
    {GameCode::cmd_gs2c_pick_up_item,
     [](const gs2c_pick_up_item& message) {
         DropItemManager& drops = DropItemManager::instance();
         // Code 0 means the item was taken, so the drop goes. With another code it stays on the
         // ground.
         if (message.ret_code() == 0) return drops.Del(message.item_id());
         const auto drop = drops.Get(message.item_id());
         // The bag is blamed only if the item really cannot be picked up now. If it could, the
         // refusal had another reason and nothing is said.
         if (!drop || Helpers::CanItemPickUp(drop->ItemID())) return;
         drop->Refused();
         Helpers::Say(Define::ID_BagFull);
     }},
    {GameCode::cmd_gs2c_actor_disapearlist, OnLeave},
    {GameCode::cmd_gs2c_remove_pet,
     [](const gs2c_remove_pet& message) {
         // Here the pet's record goes along with its unit, while OnLeave asks only for the unit to
         // be deleted when a pet goes out of view.
         CharacterManager::instance().DelCharacterUnit(message.id());
         PetManager::instance().DelPetInfo(message.id());
     }},
    {GameCode::cmd_gs2c_pet_info, [](const gs2c_pet_info& message) { PetManager::instance().InitInfo(message); }},

    {GameCode::cmd_gs2c_player_move, OnPlayerMove},
    {GameCode::cmd_gs2c_player_stop_move, OnPlayerStop},
    {GameCode::cmd_gs2c_player_sync_pos, OnPlace},
    {GameCode::cmd_gs2c_monster_move_info, OnMove<gs2c_monster_move_info>},
    {GameCode::cmd_gs2c_monster_stop_move, OnStop<gs2c_monster_stop_move>},
    {GameCode::cmd_gs2c_pet_move_info, OnMove<gs2c_pet_move_info>},
    {GameCode::cmd_gs2c_pet_stop_move, OnStop<gs2c_pet_stop_move>},
    {GameCode::cmd_gs2c_teleport, OnTeleport},
};
}  // namespace

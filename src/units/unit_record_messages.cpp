/*
 * Fills unit records from the server's messages about players, monsters, pets and NPCs. The
 * messages give ids and changing values; for monsters, pets and NPCs the model and other fixed
 * traits come from table rows. The GamePlayerInfo versions set their own fields, call the base
 * version and then refresh the attack speed, which needs the level that the base has just stored.
 * A field that a message does not set keeps its former value, which matters when a record is
 * filled twice.
 */
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "framework/helpers/vector3_sc_change.h"
#include "proto/character.pb.h"
#include "proto/unit.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr float kPlayerSpeed = 0.01f;  // players' speeds come in hundredths, those of others whole

// A template, since pets and heroes have different row types that share these field names. The
// head is passed separately because it is m_head in one and m_icon in the other.
template <class Def>
void SetPet(GameCharacterInfo& info, const Def& def, const std::string& head) {
    info.m_deadMusicID = def.m_deadMusicID;
    info.m_hitMusicID = def.m_hitMusicID;
    info.m_modelName = def.m_body_id;
    info.m_head = head;
    info.m_radius = def.m_radius;
    info.m_hight = def.m_hight;
    info.m_nameoffset = def.m_nameOffset;
    info.m_scale = def.m_scale;
}
}  // namespace

void GameCharacterInfo::SetInfo(const gs2c_look_info_player& message) {
    m_objType = OBJECT_TYPE::NTYPE_PLAYER;
    m_ID = message.id();
    m_name = message.name();
    m_configID = message.coat();
    // The career is held in the two lowest bits and so lies between 0 and 3: flags of 7 give 3.
    // Higher bits are ignored here.
    m_career = message.value_flags() & 3;
    m_leagueName = message.leaguename();
    m_HP = message.hp();
    m_maxHP = message.hpmax();
    m_MP = message.mp();
    m_maxMP = message.mpmax();
    // A message's 500 becomes 5 units of the scene in a second.
    m_speed = static_cast<float>(message.move_speed()) * kPlayerSpeed;
    m_fightingCapacity = message.fightingcapacity();
    m_vipLevel = message.viplevel();
    m_level = message.level();
    m_pos = Vector3SCChange::S2C(message.x(), message.y(), message.z());
    m_state = message.charstate();
    m_pkValue = message.pk();
    m_camp = message.camp();
    m_titleID = message.titleid();
    // Emptied first, or a second message about the same player would append his ores again.
    m_mineList.clear();
    for (const mine& each : message.mines()) m_mineList.push_back({each.item_id(), each.item_data_id()});
    m_sex = message.sex();
    m_fashionEquipId = message.fashion_equip_id();
    mSublimation = message.sublimation();
    // Has to come after coat, career and costume, from which it chooses. A model name left from
    // before is kept unless the costume's row replaces it.
    SetPlayerModelName();
}

void GamePlayerInfo::SetInfo(const gs2c_look_info_player& message) {
    m_weaponConfigID = message.weapon();
    m_weaponStrong = message.weapon_strong();
    m_weaponStart = message.equip_star();
    m_wings = message.wing();
    m_wingview = message.wing_view_id();
    m_FashionWeaponID = message.fashion_weapon_id();
    m_FashionRingID = message.fashion_ring_id();
    GameCharacterInfo::SetInfo(message);
    m_attackSpeed = message.attack_speed();
    RefreshAttackSpeed();
}

// Brings neither position, coat nor ores, so these stay as they were. The model name is not worked
// out again either, even if the costume's id changes. The career comes whole here, not from flag
// bits.
void GameCharacterInfo::SetInfo(const gs2c_player_property& message) {
    m_objType = OBJECT_TYPE::NTYPE_PLAYER;
    m_name = message.name();
    m_ID = message.player_id();
    m_level = message.level();
    m_speed = static_cast<float>(message.speed()) * kPlayerSpeed;
    m_vipLevel = message.vip_level();
    m_totalGold = message.total_gold();
    m_career = message.career();
    m_sex = message.sex();
    m_HP = message.hp();
    m_maxHP = message.hp_total();
    m_MP = message.mp();
    m_maxMP = message.mp_total();
    m_state = message.state();
    m_fightingCapacity = message.fight();
    m_honor = message.honor();
    m_pkState = message.pk_state();
    m_pkValue = message.pk();
    m_camp = message.camp_id();
    m_leagueName = message.league_name();
    m_titleID = message.title();
    m_fashionEquipId = message.fashion_equip_id();
    mSublimation = message.sublimation();
}

void GamePlayerInfo::SetInfo(const gs2c_player_property& message) {
    m_wings = message.wing();
    m_wingview = message.wing_view_id();
    m_exp = message.exp();
    m_FashionWeaponID = message.fashion_weapon_id();
    m_FashionRingID = message.fashion_ring_id();
    GameCharacterInfo::SetInfo(message);
    m_attackSpeed = message.attack_speed();
    // Run before the base call, this would reckon with the old level.
    RefreshAttackSpeed();
}

// The row comes as a reference, so the caller has to deal with a missing one beforehand. Level,
// title and VIP level are the row's, not the message's.
void GameCharacterInfo::SetInfo(const gs2c_look_info_monster& message, OBJECT_TYPE kind, bool isMine,
                                const MonsterPropertyDef& def) {
    m_objType = kind;
    m_ID = message.id();
    m_configID = message.monster_data_id();
    m_HP = message.hp();
    m_maxHP = message.hpmax();
    m_MP = message.mp();
    m_maxMP = message.mpmax();
    m_speed = static_cast<float>(message.move_speed());
    m_pos = Vector3SCChange::S2C(message.x(), message.y(), message.z());
    m_state = message.charstate();
    m_ismine = isMine;
    IsShowShadow = def.m_show_shadow == 1;
    m_deadMusicID = def.m_deadMusicID;
    m_hitMusicID = def.m_hitMusicID;
    m_deadType = def.m_deadType;
    m_deadEffect = def.m_deadEffect;
    m_name = def.m_name;
    m_modelName = def.m_body_id;
    m_head = def.m_head;
    m_radius = def.m_radius;
    m_hight = def.m_hight;
    m_nameoffset = def.m_nameOffset;
    m_level = def.m_level;
    m_scale = def.m_scale;
    m_titleID = def.m_titleID;
    m_vipLevel = def.m_viplevel;
    m_leagueName = def.m_leagueName;
    // Replaces the row's name set above: a Boar of the league North is shown as Boar(North).
    // m_leagueName still holds the row's value.
    if (!message.league_name().empty()) m_name = Format("{0}({1})", def.m_name, message.league_name());
}

void GameCharacterInfo::SetInfo(const gs2c_look_info_pet& message) {
    m_objType = OBJECT_TYPE::NTYPE_PET;
    m_ID = message.id();
    m_configID = message.data_id();
    m_name = message.name();
    m_HP = message.hp();
    m_maxHP = message.hp_max();
    m_MP = message.mp();
    m_maxMP = message.mp_max();
    m_level = message.level();
    m_speed = static_cast<float>(message.move_speed());
    // The height is fixed at 0 here, while players, monsters and NPCs pass on the z of their
    // message.
    m_pos = Vector3SCChange::S2C(message.x(), message.y(), 0);
    m_state = message.charstate();
    m_MasterID = message.master_id();
    // The type decides in which table m_configID is a row: 1 for pets, 2 for heroes. With another
    // type or a missing row, model, head and sizes keep what the record had.
    if (message.objtype() == 1) {
        if (const PetDef* pet = PetDefManager::instance().GetDataByID(m_configID)) SetPet(*this, *pet, pet->m_head);
    } else if (message.objtype() == 2) {
        if (const HeroDef* hero = HeroDefManager::instance().GetDataByID(m_configID))
            SetPet(*this, *hero, hero->m_icon);
    }
}

void GameCharacterInfo::SetInfo(const gs2c_look_info_npc& message) {
    m_objType = OBJECT_TYPE::NTYPE_NPC;
    m_ID = message.id();
    m_configID = message.npc_data_id();
    m_pos = Vector3SCChange::S2C(message.x(), message.y(), message.z());
    // Without a row, id and position are already set, but name, model and camp stay as they were.
    if (const NpcDef* def = NpcDefManager::instance().GetDataByID(m_configID)) {
        m_name = def->m_name;
        m_modelName = def->m_body_id;
        m_nameoffset = def->m_nameOffset;
        m_camp = def->m_type;
    }
}

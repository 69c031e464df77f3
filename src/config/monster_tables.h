#pragma once
#include "config/table.h"

// Monsters, heroes and pets.

// One kind of monster; carriages, flags and the like are monsters too.
struct MonsterPropertyDef {
    int32_t m_id = 0;
    int32_t m_species_type = 0;  // species; records are indexed by it
    std::string m_name;          // name
    std::string m_body_id;       // model resource; a unit without one is shown with the model "Monster_003_DaoCaoRen"
    int32_t m_level = 0;
    std::string m_head;          // sprite name of the head icon
    int32_t m_monster_type = 0;  // kind, a Monster_Type
    int32_t m_hp = 0, m_speed = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_phy_defence_bottom = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_magic_defence_bottom = 0, m_dodge = 0, m_hit = 0, m_patrol_radius = 0, m_watch_radius = 0,
            m_follow_radius = 0, m_active = 0, m_detect_hide = 0, m_skillid = 0, m_exp = 0;
    // Behaviour rules, "1,…,…,buff;…": the buff of the first with a 1 shows when its life runs low.
    std::string m_boss_ai;
    int32_t m_drop_rule = 0, m_is_can_tempt = 0, m_is_can_push_move = 0, m_expDecay = 0, m_markStandon = 0, m_mode = 0,
            m_be_attacked = 0;
    int32_t m_interval = 0;     // respawn interval in seconds
    float m_radius = 0;         // radius of the unit's body (selection and collision)
    float m_hight = 0;          // height of the unit
    float m_nameOffset = 0;     // height offset of the name plate
    int32_t m_deadMusicID = 0;  // sound id played on death
    int32_t m_hitMusicID = 0;   // sound id played when hit
    int16_t m_deadType = 0;     // death presentation: 0 the body stays and is removed after 3 seconds
    std::string m_deadEffect;   // effect resource of the non-zero death presentation
    float m_scale = 0;          // model scale
    std::string m_interval_list;
    std::string m_dropitem_list;  // item ids separated by ";" (empty pieces dropped)
    int32_t m_show_shadow = 0;    // 1 to draw a shadow under the unit
    int32_t m_titleID = 0;        // title shown over the unit; 0 none
    std::string m_leagueName;     // guild name shown with the unit
    int32_t m_viplevel = 0;       // VIP level shown with the unit
    int32_t m_hp_idx = 0;         // style of the unit's life bar

    static const RecordType kType;
};
class MonsterPropertyDefManager : public TableManager<MonsterPropertyDefManager, MonsterPropertyDef> {
public:
    using List = std::vector<const MonsterPropertyDef*>;
    // In the order of the file; null for an unknown species.
    const List* GetDataBySpeciesType(int32_t species) const;

private:
    void OnLoaded() override;

    std::unordered_map<int32_t, List> m_databytype;
};

// The drops of a monster.
struct MonsterdropDef {
    int32_t m_id = 0;
    std::string m_randItems;  // random items
    std::string m_num;        // counts
    std::string m_item;       // fixed items

    static const RecordType kType;
};
class MonsterdropDefManager : public TableManager<MonsterdropDefManager, MonsterdropDef> {};

// One hero that the player can unlock and summon to fight beside him.
struct HeroDef {
    int32_t m_id = 0;
    int32_t m_name = 0;       // text id
    std::string m_body_id;    // model resource
    std::string m_icon;       // sprite name of the hero's icon, also its head icon
    int32_t m_introduce = 0;  // text id
    int32_t m_type = 0;    // hero type: 1 physical attacker, 2 magic attacker; one hero of each type is the current one
    std::string m_unlock;  // unlock conditions, "1,days logged in;2,VIP level", or "0" for none
    int32_t m_cost = 0;    // gold paid to unlock
    int32_t m_unlock_des = 0;  // text id
    int32_t m_power = 0;       // fighting power shown
    int32_t m_skillid = 0;     // the hero's skill (SkillDef key)
    int32_t m_hp = 0, m_speed = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0;
    int32_t m_phy_defence_bottom = 0;  // physical defence shown
    int32_t m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_magic_defence_bottom = 0, m_dodge = 0, m_hit = 0, m_crit_rate = 0, m_crit_damage = 0, m_crit_dodge = 0,
            m_cancel_damage = 0, m_rebound_damage = 0, m_aspeed = 0;
    float m_radius = 0;         // radius of the unit's body
    float m_hight = 0;          // height of the unit
    float m_nameOffset = 0;     // height offset of the name plate
    int32_t m_deadMusicID = 0;  // sound id played on death
    int32_t m_hitMusicID = 0;   // sound id played when hit
    std::string m_growEffect;
    float m_scale = 0;  // model scale

    static const RecordType kType;
};
class HeroDefManager : public TableManager<HeroDefManager, HeroDef> {};

// One kind of pet.
struct PetDef {
    int32_t m_id = 0, m_type = 0;
    std::string m_name;
    std::string m_body_id;  // model resource
    std::string m_head;     // sprite name of the head icon
    int32_t m_skillid = 0;
    std::string m_hp, m_speed, m_phy_attack_bottom, m_phy_attack_top, m_defence, m_magic_attack_bottom,
        m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_dodge, m_hit, m_crit_rate,
        m_crit_damage, m_crit_dodge, m_cancel_damage, m_rebound_damage, m_aspeed;
    float m_radius = 0;         // radius of the unit's body
    float m_hight = 0;          // height of the unit
    float m_nameOffset = 0;     // height offset of the name plate
    int32_t m_deadMusicID = 0;  // sound id played on death
    int32_t m_hitMusicID = 0;   // sound id played when hit
    std::string m_growEffect;   // effect resource played at the pet's position when it is shown (grows) in the scene
    float m_scale = 0;          // model scale

    static const RecordType kType;
};
class PetDefManager : public TableManager<PetDefManager, PetDef> {};

/*
 * Registers the column lists of monsters, monster drops, heroes and pets, and keeps an index of
 * monsters by species. The index is filled in OnLoaded from the table's own records, so species
 * lookups find nothing until that has run.
 */
#include "config/monster_tables.h"

// Each member's type fixes its width in the file: m_deadType takes two bytes, m_scale four. A name
// moved or left out shifts every column read after it.
FIELDS(MonsterPropertyDef, m_id, m_species_type, m_name, m_body_id, m_level, m_head, m_monster_type, m_hp, m_speed,
       m_phy_attack_bottom, m_phy_attack_top, m_phy_defence_bottom, m_magic_attack_bottom, m_magic_attack_top,
       m_dow_attack_bottom, m_dow_attack_top, m_magic_defence_bottom, m_dodge, m_hit, m_patrol_radius, m_watch_radius,
       m_follow_radius, m_active, m_detect_hide, m_skillid, m_exp, m_boss_ai, m_drop_rule, m_is_can_tempt,
       m_is_can_push_move, m_expDecay, m_markStandon, m_mode, m_be_attacked, m_interval, m_radius, m_hight,
       m_nameOffset, m_deadMusicID, m_hitMusicID, m_deadType, m_deadEffect, m_scale, m_interval_list, m_dropitem_list,
       m_show_shadow, m_titleID, m_leagueName, m_viplevel, m_hp_idx)
FIELDS(MonsterdropDef, m_id, m_randItems, m_num, m_item)
FIELDS(HeroDef, m_id, m_name, m_body_id, m_icon, m_introduce, m_type, m_unlock, m_cost, m_unlock_des, m_power,
       m_skillid, m_hp, m_speed, m_phy_attack_bottom, m_phy_attack_top, m_phy_defence_bottom, m_magic_attack_bottom,
       m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_magic_defence_bottom, m_dodge, m_hit, m_crit_rate,
       m_crit_damage, m_crit_dodge, m_cancel_damage, m_rebound_damage, m_aspeed, m_radius, m_hight, m_nameOffset,
       m_deadMusicID, m_hitMusicID, m_growEffect, m_scale)
FIELDS(PetDef, m_id, m_type, m_name, m_body_id, m_head, m_skillid, m_hp, m_speed, m_phy_attack_bottom, m_phy_attack_top,
       m_defence, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_magic_defence,
       m_dodge, m_hit, m_crit_rate, m_crit_damage, m_crit_dodge, m_cancel_damage, m_rebound_damage, m_aspeed, m_radius,
       m_hight, m_nameOffset, m_deadMusicID, m_hitMusicID, m_growEffect, m_scale)

void MonsterPropertyDefManager::OnLoaded() {
    // Without this, a second call would list monsters twice.
    m_databytype.clear();
    // Stores pointers into data(), not copies, so they hold only while those records stay in
    // place.
    for (const MonsterPropertyDef& def : data()) m_databytype[def.m_species_type].push_back(&def);
}

auto MonsterPropertyDefManager::GetDataBySpeciesType(int32_t species) const -> const List* {
    // Unlike operator[], find adds no empty list for an unknown species and works in a const
    // method.
    const auto found = m_databytype.find(species);
    return found == m_databytype.end() ? nullptr : &found->second;
}

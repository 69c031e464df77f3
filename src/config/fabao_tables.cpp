/*
 * Names the cells of the records for magic treasures, special rings and quenching bone, and
 * unpacks the one cell that needs it. FaBao_targetDef::OnLoaded splits the activation condition
 * into two numbers, so that cell must be filled before it runs: "3,20" gives mConditionCount 3 and
 * mConditionMinLevel 20. The other lists of items and skills stay as text in their records.
 */
#include "config/fabao_tables.h"

#include "config/cells.h"

// Each FIELDS list follows the order in which the header declares the members. Here the 20 base
// attributes come first and their 20 growth values after them in the same order, so a new
// attribute belongs in both halves and in the struct. Members computed after loading, such as
// mConditionCount of FaBao_targetDef, are not cells and stay out of the lists.
FIELDS(FaBao_attributeDef, m_id, m_growth_rate, m_quality, m_hp_warrior, m_hp_master, m_hp_taoist, m_mp,
       m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom,
       m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage,
       m_ignoredef, m_rebounddamage, m_suckblood, m_hp_warrior_growth, m_hp_master_growth, m_hp_taoist_growth,
       m_mp_growth, m_phy_attack_bottom_growth, m_phy_attack_top_growth, m_magic_attack_bottom_growth,
       m_magic_attack_top_growth, m_dow_attack_bottom_growth, m_dow_attack_top_growth, m_phy_defence_growth,
       m_magic_defence_growth, m_hit_growth, m_dodge_growth, m_critrate_growth, m_critdodge_growth, m_critdamage_growth,
       m_ignoredef_growth, m_rebounddamage_growth, m_suckblood_growth)
FIELDS(FaBao_levelDef, m_level, m_next_level, m_consume)
FIELDS(FaBao_qualityDef, m_id, m_quality, m_next_id, m_consume, m_skill_warrior, m_skill_master, m_skill_taoist)
FIELDS(FaBao_composeDef, m_type, m_name, m_icon, m_consume, m_award, m_warrior_award, m_master_award, m_taoist_award)
FIELDS(FaBao_recoverDef, m_id, m_randItems, m_item)
FIELDS(FaBao_bookDef, m_id, m_level, m_quality)
FIELDS(FaBao_targetDef, m_id, m_level, m_activation_conditions, m_next_id, m_fight, m_hp_warrior, m_hp_master,
       m_hp_taoist, m_mp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top,
       m_dow_attack_bottom, m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge,
       m_critdamage, m_ignoredef, m_rebounddamage, m_suckblood)
FIELDS(SpecialRingDef, m_id, m_name, m_button_icon, m_name_icon, m_type, m_atlas, m_icon, m_power, m_unlock,
       m_usecareer, m_hp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top,
       m_dow_attack_bottom, m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_miss, m_crit, m_crit_dodge,
       m_skill)
FIELDS(QuenchingboneDef, m_id, m_next_id, m_consume, m_cost_coin, m_picture, m_hole, m_picture_name, m_hole_name,
       m_hp_warrior, m_hp_master, m_hp_taoist, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom,
       m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge,
       m_critrate, m_critdodge, m_critdamage, m_fight, m_posx, m_posy, m_qua)
FIELDS(Quenchingbone_qualityDef, m_id, m_next_id, m_need_quenchingbone, m_consume, m_cost_coin, m_name, m_skill_max)
FIELDS(Quenchingbone_recoverDef, m_id, m_item)

void FaBao_targetDef::OnLoaded() { Cells::Pair(m_activation_conditions, mConditionCount, mConditionMinLevel); }

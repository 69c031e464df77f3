/*
 * Lists the fields of the records for guilds, teams, the arena, camps and castle wars. None of
 * these records has a step after loading, so packed texts such as "item,count;…" stay strings and
 * whoever uses them has to split them.
 */
#include "config/guild_tables.h"

// Each list names the struct's members exactly and in declaration order, so a member added to a
// struct needs its place here too. Spelling counts: the key is m_iD in DonationDef and CampDef but
// m_id in the others.
FIELDS(LeagueDef, m_id, m_max_num, m_max_fund, m_devote_times, m_level_up_fund, m_map_data_id, m_copy_monster_name,
       m_copy_monster_level, m_copy_monster_scale, m_copy_monster_modelname, m_copy_monster_icon, m_copy_needcoin,
       m_copy_fight, m_copy_reward, m_storehouse)
FIELDS(GuildTaskRewardDef, m_id, m_finishPerson, m_percent, m_reward)
FIELDS(DonationDef, m_iD, m_icon, m_cost, m_costtype, m_name, m_get1, m_get2)
FIELDS(TeamTargetDef, m_id, m_type, m_name)
FIELDS(ArenaDef, m_id, m_min_rank, m_max_rank, m_items)
FIELDS(Arena_robotDef, m_id, m_name, m_sex, m_level, m_fight, m_career, m_skills, m_weapon, m_weapon_strong, m_coat,
       m_wing, m_hp, m_mp, m_speed, m_attack_speed, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom,
       m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge,
       m_critrate, m_critdodge, m_critdamage, m_ignoredef, m_rebounddamage, m_suckblood)
FIELDS(CampDef, m_iD, m_campType, m_name, m_icon)
FIELDS(Military_rankDef, m_id, m_camp_type, m_name, m_icon, m_level, m_type, m_title_id, m_feats_value, m_feats_rank,
       m_add_attribute)
FIELDS(Honor_killDef, m_id, m_level_interval, m_award_honor, m_award_feats)
FIELDS(BastionDef, m_id, m_equips, m_winx, m_winy, m_title, m_statues, m_max_statue, m_pos, m_score, m_score_sec)
FIELDS(SandcastleDef, m_id, m_reward, m_preheat_reward)
FIELDS(WorshipDef, m_id, m_type, m_exp, m_exp_add, m_next_id, m_cost)
FIELDS(Convoy_rewardDef, m_id, m_reward, m_reward_dead, m_loss, m_needItem, m_monsterId)

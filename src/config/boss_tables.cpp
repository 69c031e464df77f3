/*
 * Names the columns of the boss and dungeon records and unpacks the one cell here that holds
 * several ids. The three members that People_bossDef::OnLoaded fills are not in its column list,
 * because they come out of m_copy_info and have no column of their own. The columns therefore have
 * to be filled before OnLoaded runs.
 */
#include "config/boss_tables.h"

#include "config/cells.h"

FIELDS(WorldBossDef, m_id, m_groupid, m_icon, m_name, m_info, m_place, m_mapID, m_tranmapID, m_posX, m_posY, m_legend,
       m_dropshow, m_power, m_freshtime, m_bosslevelshow, m_integral)
FIELDS(WorldBossoldDef, m_id, m_worldbossid, m_icon, m_name, m_info, m_legend, m_dropshow, m_bosslevelshow,
       m_boss_fresh_count, m_fight)
FIELDS(People_bossDef, m_id, m_name_id, m_boss_ids, m_copy_info, m_rewards, m_zs_rewards, m_fs_rewards, m_ds_rewards)
FIELDS(BossHomeShowDef, m_id, m_monster, m_icon, m_name, m_info, m_dropshow)
FIELDS(CallBossDef, m_itemid, m_mapid, m_monsterid, m_gold, m_bindgold, m_is_broadcast)
FIELDS(Copy_infoDef, m_id, m_cd_Id, m_mapID, m_mapType, m_type, m_bgIcon, m_name, m_info, m_enterLevel,
       m_enterZhuansheng, m_maxenterZhuansheng, m_bossName, m_suggestCount, m_free_cd, m_buy_price, m_vip_BuyCount,
       m_boss_id, m_complete, m_lucky_items, m_items, m_rewardItems, m_difficulty, m_days, m_showmonster, m_showpicture,
       m_entering_fight, m_task_id, m_cost, m_fuzi, m_monster_level, m_birth_place_name, m_duration,
       m_double_reward_cost, m_refresh_time, m_double_reward_tiems, m_vIPLimit)
FIELDS(Kilo_towerDef, m_layer, m_copyId, m_fighting, m_dailyReward)
FIELDS(Tower_defenseDef, m_id, m_id_time, m_monster_id, m_moster_num, m_monster_time, m_award)
FIELDS(Tower_defense_towerDef, m_id, m_coordinates)
FIELDS(Guild_purgatoryDef, m_id, m_wave, m_monster, m_fighting, m_items, m_award)
FIELDS(Guild_purgatory_infoDef, m_id, m_copyId, m_all_time, m_guild_purgatory_spend,
       m_guild_level_purgatory_challenge_num)
FIELDS(Guild_purgatory_special_awardDef, m_id, m_time, m_specialReward)

void People_bossDef::OnLoaded() {
    // A piece that is no number still takes its place as 0: "301;x;1005" gives NPC 0 and keeps
    // 1005 as the map.
    const auto places = Cells::Places(m_copy_info, ';');
    // With fewer than three pieces none is taken, so all three ids keep their 0.
    if (places.size() < 3) return;
    m_copyID = places[0];
    m_npcID = places[1];
    m_mapID = places[2];
}

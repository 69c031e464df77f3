#pragma once
#include "config/table.h"

// Bosses and dungeons.

// One world boss.
struct WorldBossDef {
    int32_t m_id = 0;
    int32_t m_groupid = 0;    // group (tab) the boss is listed under
    std::string m_icon;       // sprite name of the boss's list entry
    int32_t m_name = 0;       // text id
    int32_t m_info = 0;       // text id
    int32_t m_place = 0;      // text id
    int32_t m_mapID = 0;      // map where the boss lives; its entry conditions decide whether the teleport is allowed
    int32_t m_tranmapID = 0;  // map id sent with the teleport request
    int32_t m_posX = 0;       // teleport target x
    int32_t m_posY = 0;       // teleport target y
    int32_t m_legend = 0;     // text id
    std::string m_dropshow;   // items shown as possible drops, separated by ";"
    int32_t m_power = 0;      // recommended fighting power
    std::string m_freshtime;  // refresh times shown on the boss's list entry
    int32_t m_bosslevelshow = 0, m_integral = 0;

    static const RecordType kType;
};
class WorldBossDefManager : public TableManager<WorldBossDefManager, WorldBossDef> {};

// One entry of the earlier world-boss list.
struct WorldBossoldDef {
    int32_t m_id = 0;                // entry id, also the MonsterPropertyDef id of the boss (its level is shown)
    int32_t m_worldbossid = 0;       // WorldBossDef id of the boss
    std::string m_icon;              // sprite name of the list entry
    int32_t m_name = 0;              // text id
    int32_t m_info = 0;              // text id
    int32_t m_legend = 0;            // text id
    std::string m_dropshow;          // items shown as possible drops
    int32_t m_bosslevelshow = 0;     // level shown, as "{0}级" (level {0})
    int32_t m_boss_fresh_count = 0;  // number of refreshes
    int32_t m_fight = 0;             // recommended fighting power

    static const RecordType kType;
};
class WorldBossoldDefManager : public TableManager<WorldBossoldDefManager, WorldBossoldDef> {};

// One personal boss.
struct People_bossDef {
    int32_t m_id = 0, m_name_id = 0;
    std::string m_boss_ids;
    std::string m_copy_info;  // dungeon id, NPC id and map id separated by ";"
    std::string m_rewards, m_zs_rewards, m_fs_rewards, m_ds_rewards;

    int32_t m_copyID = 0, m_npcID = 0, m_mapID = 0;  // of m_copy_info
    void OnLoaded();

    static const RecordType kType;
};
class People_bossDefManager : public TableManager<People_bossDefManager, People_bossDef> {};

// One boss shown in the boss home and elite-boss windows.
struct BossHomeShowDef {
    int32_t m_id = 0;
    int32_t m_monster = 0;   // MonsterPropertyDef id of the boss
    std::string m_icon;      // sprite name of the portrait
    int32_t m_name = 0;      // text id
    int32_t m_info = 0;      // text id
    std::string m_dropshow;  // items shown as possible drops

    static const RecordType kType;
};
class BossHomeShowDefManager : public TableManager<BossHomeShowDefManager, BossHomeShowDef> {};

// One boss-summoning item.
struct CallBossDef {
    int32_t m_itemid = 0, m_mapid = 0, m_monsterid = 0, m_gold = 0, m_bindgold = 0, m_is_broadcast = 0;

    static const RecordType kType;
};
class CallBossDefManager : public TableManager<CallBossDefManager, CallBossDef> {};

// One dungeon.
struct Copy_infoDef {
    int32_t m_id = 0;
    int32_t m_cd_Id = 0;    // cool-down group of the dungeon
    int32_t m_mapID = 0;    // map of the dungeon
    int32_t m_mapType = 0;  // group of the dungeon; the dungeon window lists the dungeons by group
    int32_t m_type = 0;     // 1: the dungeon is listed in the dungeon window; other values are not listed
    std::string m_bgIcon;
    int32_t m_name = 0;                // text id
    int32_t m_info = 0;                // text id
    int32_t m_enterLevel = 0;          // lowest level to enter
    int32_t m_enterZhuansheng = 0;     // lowest rebirth level to enter
    int32_t m_maxenterZhuansheng = 0;  // highest rebirth level to enter
    int32_t m_bossName = 0;            // text id
    std::string m_suggestCount;
    int32_t m_free_cd = 0;       // free entries
    std::string m_buy_price;     // price of buying an extra entry
    std::string m_vip_BuyCount;  // buyable entries per VIP level, separated by ";"
    std::string m_boss_id;       // boss monster ids
    int32_t m_complete = 0;
    std::string m_lucky_items;  // items shown as lucky drops
    std::string m_items;        // rewards shown: entries separated by ";", each an item id and a count separated by ","
    std::string m_rewardItems;
    int32_t m_difficulty = 0;
    std::string m_days;            // days on which the dungeon is open, separated by ";"
    std::string m_showmonster;     // monster shown in the dungeon window
    std::string m_showpicture;     // picture shown in the dungeon window
    int32_t m_entering_fight = 0;  // recommended fighting power
    int32_t m_task_id = 0;
    std::string m_cost;           // entry cost, "item,count", or "type,amount,…;…" for several
    std::string m_fuzi;           // cost of clearing the dungeon in one step, "item,count"
    int32_t m_monster_level = 0;  // level of the dungeon's monsters, shown for personal bosses
    int32_t m_birth_place_name = 0;
    int32_t m_duration = 0;            // duration of the dungeon
    int32_t m_double_reward_cost = 0;  // price of the double reward
    int32_t m_refresh_time = 0;        // refresh interval of a personal boss
    std::string m_double_reward_tiems;
    int32_t m_vIPLimit = 0;  // VIP level from which the NPC enters the dungeon without a question

    static const RecordType kType;
};
class Copy_infoDefManager : public TableManager<Copy_infoDefManager, Copy_infoDef> {};

// One floor of the endless tower.
struct Kilo_towerDef {
    int32_t m_layer = 0;        // floor number
    int32_t m_copyId = 0;       // Copy_infoDef id of the floor's dungeon (its map is the floor's map)
    int32_t m_fighting = 0;     // recommended fighting power
    std::string m_dailyReward;  // daily reward of the floor

    static const RecordType kType;
};
class Kilo_towerDefManager : public TableManager<Kilo_towerDefManager, Kilo_towerDef> {};

// One wave of the tower-defence dungeon.
struct Tower_defenseDef {
    int32_t m_id = 0, m_id_time = 0, m_monster_id = 0;
    int32_t m_moster_num = 0;  // number of monsters in the wave
    int32_t m_monster_time = 0;
    std::string m_award;  // reward of the wave

    static const RecordType kType;
};
class Tower_defenseDefManager : public TableManager<Tower_defenseDefManager, Tower_defenseDef> {};

// One tower place of the tower-defence dungeon.
struct Tower_defense_towerDef {
    int32_t m_id = 0;
    std::string m_coordinates;  // integers of the tower's position

    static const RecordType kType;
};
class Tower_defense_towerDefManager : public TableManager<Tower_defense_towerDefManager, Tower_defense_towerDef> {};

// One floor of the guild purgatory.
struct Guild_purgatoryDef {
    int32_t m_id = 0, m_wave = 0;
    std::string m_monster;   // monsters of the floor
    int32_t m_fighting = 0;  // recommended fighting power
    std::string m_items;     // items shown as rewards
    std::string m_award;     // floor reward

    static const RecordType kType;
};
class Guild_purgatoryDefManager : public TableManager<Guild_purgatoryDefManager, Guild_purgatoryDef> {};

// The settings of the guild purgatory.
struct Guild_purgatory_infoDef {
    int32_t m_id = 0;
    int32_t m_copyId = 0;                 // Copy_infoDef id of the dungeon
    int32_t m_all_time = 0;               // total time of a run
    std::string m_guild_purgatory_spend;  // costs of a run, separated by ";"
    std::string m_guild_level_purgatory_challenge_num;

    static const RecordType kType;
};
class Guild_purgatory_infoDefManager : public TableManager<Guild_purgatory_infoDefManager, Guild_purgatory_infoDef> {};

// One special reward of the guild purgatory, for finishing within a time.
struct Guild_purgatory_special_awardDef {
    int32_t m_id = 0;
    int32_t m_time = 0;           // time limit for the reward
    std::string m_specialReward;  // reward entries separated by ";", values within an entry by ","

    static const RecordType kType;
};
class Guild_purgatory_special_awardDefManager
    : public TableManager<Guild_purgatory_special_awardDefManager, Guild_purgatory_special_awardDef> {};

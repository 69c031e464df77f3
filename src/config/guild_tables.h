#pragma once
#include "config/table.h"

// Guilds, teams, the arena, camps and castle wars.

// One guild level with its limits and its guild dungeon.
struct LeagueDef {
    int32_t m_id = 0;
    int32_t m_max_num = 0;             // member limit
    int32_t m_max_fund = 0;            // fund limit
    int32_t m_devote_times = 0;        // donations a member may make per day at this level
    int32_t m_level_up_fund = 0;       // fund needed to reach the next level
    int32_t m_map_data_id = 0;         // a map id
    int32_t m_copy_monster_name = 0;   // text id of the guild-dungeon boss's name
    int32_t m_copy_monster_level = 0;  // the boss's level
    int32_t m_copy_monster_scale = 0;  // scale of the boss's model in the preview
    std::string m_copy_monster_modelname;
    std::string m_copy_monster_icon;  // sprite name of the boss's icon
    int32_t m_copy_needcoin = 0;      // guild fund needed to open the dungeon
    int32_t m_copy_fight = 0;         // recommended fighting power
    std::string m_copy_reward;        // the dungeon's reward, "item,count;…"
    int32_t m_storehouse = 0;         // slots of the guild warehouse at this level

    static const RecordType kType;
};
class LeagueDefManager : public TableManager<LeagueDefManager, LeagueDef> {};

// One reward step of the guild task.
struct GuildTaskRewardDef {
    int32_t m_id = 0;            // step id; step 0 shows the fixed text 300605031 instead of the member count
    int32_t m_finishPerson = 0;  // number of members who must finish the task, filled into text 300605012
    int32_t m_percent = 0;
    std::string m_reward;  // reward entries separated by ";", each a list of numbers separated by "," (item id first)

    static const RecordType kType;
};
class GuildTaskRewardDefManager : public TableManager<GuildTaskRewardDefManager, GuildTaskRewardDef> {};

// One kind of guild donation (offering incense).
struct DonationDef {
    int32_t m_iD = 0;  // donation kind, sent to the game server when the player donates
    std::string m_icon;
    int32_t m_cost = 0;      // amount paid
    int32_t m_costtype = 0;  // currency type of the payment
    int32_t m_name = 0;      // text id
    int32_t m_get1 = 0;      // first gain shown
    int32_t m_get2 = 0;      // second gain shown

    static const RecordType kType;
};
class DonationDefManager : public TableManager<DonationDefManager, DonationDef> {};

// One target that a team can set itself.
struct TeamTargetDef {
    int32_t m_id = 0;
    int32_t m_type = 0;  // list it belongs to: 1 boss, 2 activity, 3 task, 4 other; other values are not listed
    std::string m_name;

    static const RecordType kType;
};
class TeamTargetDefManager : public TableManager<TeamTargetDefManager, TeamTargetDef> {};

// The arena reward of one band of ranks.
struct ArenaDef {
    int32_t m_id = 0;
    int32_t m_min_rank = 0;  // best rank of the band
    int32_t m_max_rank = 0;  // worst rank of the band
    std::string m_items;     // reward: entries separated by ";", each an item id and a count separated by ","

    static const RecordType kType;
};
class ArenaDefManager : public TableManager<ArenaDefManager, ArenaDef> {};

// One computer-controlled arena opponent.
struct Arena_robotDef {
    int32_t m_id = 0;
    std::string m_name;
    int32_t m_sex = 0, m_level = 0;
    int32_t m_fight = 0;  // fighting power
    int32_t m_career = 0;
    std::string m_skills;
    int32_t m_weapon = 0;         // weapon item
    int32_t m_weapon_strong = 0;  // weapon's strengthening level
    int32_t m_coat = 0;           // armour item
    int32_t m_wing = 0, m_hp = 0, m_mp = 0, m_speed = 0, m_attack_speed = 0, m_phy_attack_bottom = 0,
            m_phy_attack_top = 0, m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0,
            m_dow_attack_top = 0, m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0,
            m_critdodge = 0, m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0;

    static const RecordType kType;
};
class Arena_robotDefManager : public TableManager<Arena_robotDefManager, Arena_robotDef> {};

// One camp (faction).
struct CampDef {
    int32_t m_iD = 0, m_campType = 0;
    int32_t m_name = 0;  // text id
    std::string m_icon;

    static const RecordType kType;
};
class CampDefManager : public TableManager<CampDefManager, CampDef> {};

// One military rank of one camp.
struct Military_rankDef {
    int32_t m_id = 0;         // (camp - 1) * 12 + level
    int32_t m_camp_type = 0;  // camp; a record whose camp is not the player's camp is ignored
    int32_t m_name = 0;       // text id
    std::string m_icon;
    int32_t m_level = 0;          // rank level, 1 to 12
    int32_t m_type = 0;           // rank type
    int32_t m_title_id = 0;       // TitleDef id of the title that goes with the rank
    int32_t m_feats_value = 0;    // feats needed to reach this rank
    int32_t m_feats_rank = 0;     // ranking place that goes with the rank
    std::string m_add_attribute;  // attribute bonuses, "type,value;…"; four at most

    static const RecordType kType;
};
class Military_rankDefManager : public TableManager<Military_rankDefManager, Military_rankDef> {};

// Reward for killing a player of a level band.
struct Honor_killDef {
    int32_t m_id = 0;
    std::string m_level_interval;  // level band of the victim
    int32_t m_award_honor = 0;     // honour given
    int32_t m_award_feats = 0;     // feats given

    static const RecordType kType;
};
class Honor_killDefManager : public TableManager<Honor_killDefManager, Honor_killDef> {};

// The settings of the castle war.
struct BastionDef {
    int32_t m_id = 0;
    std::string m_equips;      // equipment of the winner's statue
    int32_t m_winx = 0;        // winner's x
    int32_t m_winy = 0;        // winner's y
    int32_t m_title = 0;       // TitleDef id given to the winner
    std::string m_statues;     // monster ids of the statues separated by ";"
    int32_t m_max_statue = 0;  // number of statues
    std::string m_pos;         // statue positions, "x,y,z;…" with decimals
    std::string m_score;       // score settings
    int32_t m_score_sec = 0;   // score interval

    static const RecordType kType;
};
class BastionDefManager : public TableManager<BastionDefManager, BastionDef> {};

// One reward row of the castle-war window; rows 1 to 4 are shown.
struct SandcastleDef {
    int32_t m_id = 0;
    std::string m_reward;          // reward of the row in a regular war, "item,count;…"
    std::string m_preheat_reward;  // reward of the row in the warm-up war, formed as m_reward

    static const RecordType kType;
};
class SandcastleDefManager : public TableManager<SandcastleDefManager, SandcastleDef> {};

// One step of worshipping the castle's lord.
struct WorshipDef {
    int32_t m_id = 0;
    int32_t m_type = 0;     // 1 worship with coins, 2 worship with gold
    int32_t m_exp = 0;      // experience given
    int32_t m_exp_add = 0;  // extra experience shown in the tip
    int32_t m_next_id = 0;  // next step, 0 at the end
    int32_t m_cost = 0;     // cost of the worship

    static const RecordType kType;
};
class WorshipDefManager : public TableManager<WorshipDefManager, WorshipDef> {};

// One kind of escort carriage.
struct Convoy_rewardDef {
    int32_t m_id = 0;
    std::string m_reward;       // reward of a safe arrival, "item,count;…"
    std::string m_reward_dead;  // reward when the carriage was destroyed
    std::string m_loss;         // what is lost with the carriage
    std::string m_needItem;     // price of the escort, "currency,count;…"
    int32_t m_monsterId = 0;    // monster that represents the carriage

    static const RecordType kType;
};
class Convoy_rewardDefManager : public TableManager<Convoy_rewardDefManager, Convoy_rewardDef> {};

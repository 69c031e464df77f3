#pragma once
#include "config/table.h"

// Magic treasures, special rings and quenching bone.

// The attributes of one magic treasure and their growth per level.
struct FaBao_attributeDef {
    int32_t m_id = 0;         // item id of the magic treasure
    float m_growth_rate = 0;  // growth rate shown for the treasure
    int32_t m_quality = 0;    // Item_Quality in whose colour the growth rate is shown
    int32_t m_hp_warrior = 0, m_hp_master = 0, m_hp_taoist = 0, m_mp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0, m_hp_warrior_growth = 0,
            m_hp_master_growth = 0, m_hp_taoist_growth = 0, m_mp_growth = 0, m_phy_attack_bottom_growth = 0,
            m_phy_attack_top_growth = 0, m_magic_attack_bottom_growth = 0, m_magic_attack_top_growth = 0,
            m_dow_attack_bottom_growth = 0, m_dow_attack_top_growth = 0, m_phy_defence_growth = 0,
            m_magic_defence_growth = 0, m_hit_growth = 0, m_dodge_growth = 0, m_critrate_growth = 0,
            m_critdodge_growth = 0, m_critdamage_growth = 0, m_ignoredef_growth = 0, m_rebounddamage_growth = 0,
            m_suckblood_growth = 0;

    static const RecordType kType;
};
class FaBao_attributeDefManager : public TableManager<FaBao_attributeDefManager, FaBao_attributeDef> {};

// One treasure level, common to all treasures.
struct FaBao_levelDef {
    int32_t m_level = 0;       // treasure level
    int32_t m_next_level = 0;  // next level; 0 at the top level
    std::string m_consume;     // items consumed to rise to the next level, "item,count;…"

    static const RecordType kType;
};
class FaBao_levelDefManager : public TableManager<FaBao_levelDefManager, FaBao_levelDef> {};

// One quality step of one treasure.
struct FaBao_qualityDef {
    int32_t m_id = 0;             // the item's m_param1 + 1000 * quality
    int32_t m_quality = 0;        // quality of this step
    int32_t m_next_id = 0;        // key of the next step
    std::string m_consume;        // items consumed to advance, "item,count;…"
    int32_t m_skill_warrior = 0;  // the treasure's skill at this step for warriors (SkillDef key)
    int32_t m_skill_master = 0;   // the same for masters
    int32_t m_skill_taoist = 0;   // the same for Taoists

    static const RecordType kType;
};
class FaBao_qualityDefManager : public TableManager<FaBao_qualityDefManager, FaBao_qualityDef> {};

// What composing a treasure of one kind needs.
struct FaBao_composeDef {
    int32_t m_type = 0;  // kind of treasure, a FaBaoType: 1 Attack, 2 Assist, 3 Defense, 4 Recovery
    int32_t m_name = 0, m_icon = 0;
    std::string m_consume;  // the pieces needed: pairs item id and count separated by ",", pairs separated by ";"
    std::string m_award, m_warrior_award, m_master_award, m_taoist_award;

    static const RecordType kType;
};
class FaBao_composeDefManager : public TableManager<FaBao_composeDefManager, FaBao_composeDef> {};

// What breaking down a treasure gives back.
struct FaBao_recoverDef {
    int32_t m_id = 0;  // quality + 10 * level
    std::string m_randItems;
    std::string m_item;  // items given back: groups separated by ";", each item id and count separated by ","

    static const RecordType kType;
};
class FaBao_recoverDefManager : public TableManager<FaBao_recoverDefManager, FaBao_recoverDef> {};

// One treasure of the preview, an item with this level and quality.
struct FaBao_bookDef {
    int32_t m_id = 0;  // item id of the magic treasure
    int32_t m_level = 0, m_quality = 0;

    static const RecordType kType;
};
class FaBao_bookDefManager : public TableManager<FaBao_bookDefManager, FaBao_bookDef> {};

// One target reached by the set of worn treasures.
struct FaBao_targetDef {
    int32_t m_id = 0;
    int32_t m_level = 0;                  // level of the target shown
    std::string m_activation_conditions;  // condition: count and lowest level separated by ","
    int32_t m_next_id = 0;                // id of the next target; 0 at the last
    int32_t m_fight = 0;                  // fighting power added while the target is reached
    int32_t m_hp_warrior = 0, m_hp_master = 0, m_hp_taoist = 0, m_mp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0;

    int32_t mConditionCount = 0, mConditionMinLevel = 0;  // so many worn at this level or above
    void OnLoaded();

    static const RecordType kType;
};
class FaBao_targetDefManager : public TableManager<FaBao_targetDefManager, FaBao_targetDef> {};

// One special ring.
struct SpecialRingDef {
    int32_t m_id = 0;
    int32_t m_name = 0;         // text id
    std::string m_button_icon;  // sprite name of the ring's button in the ring list
    std::string m_name_icon;    // sprite name of the ring's name
    int32_t m_type = 0;         // ring kind: 2 a ring with skill levels, 3 the teleport ring
    std::string m_atlas;
    std::string m_icon;   // model resource shown for the ring in the ring window
    int32_t m_power = 0;  // fighting power shown; for kind 2 the m_power of the current level's skill is added
    // "kind,value;…", one of which has to hold: 1 always, 2 days logged in, 3 VIP level, 4 gold owned.
    std::string m_unlock;
    int32_t m_usecareer = 0;  // career that can use the ring; 0 any
    int32_t m_hp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0, m_magic_attack_top = 0,
            m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0, m_magic_defence = 0, m_hit = 0,
            m_miss = 0, m_crit = 0, m_crit_dodge = 0;
    std::string m_skill;  // for kind 2: the skill of each level, SkillDef keys separated by ";"

    static const RecordType kType;
};
class SpecialRingDefManager : public TableManager<SpecialRingDefManager, SpecialRingDef> {};

// One step of quenching bone.
struct QuenchingboneDef {
    int32_t m_id = 0;            // step id; the id divided by 1000 (integer division) is the picture group
    int32_t m_next_id = 0;       // id of the next step; 0 at the last
    std::string m_consume;       // items consumed to reach the next step, "item,count,bound;…"
    int32_t m_cost_coin = 0;     // coin consumed to reach the next step
    int32_t m_picture = 0;       // index of the body picture shown
    int32_t m_hole = 0;          // number of the point (acupoint) on the picture that this step opens; 0 for none
    int32_t m_picture_name = 0;  // text id
    int32_t m_hole_name = 0;     // text id
    int32_t m_hp_warrior = 0, m_hp_master = 0, m_hp_taoist = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0,
            m_magic_attack_bottom = 0, m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0,
            m_phy_defence = 0, m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0,
            m_critdamage = 0;
    int32_t m_fight = 0;  // fighting power of the step
    int32_t m_posx = 0;   // horizontal position of the point on the picture
    int32_t m_posy = 0;   // vertical position of the point on the picture
    int32_t m_qua = 0;    // quality (colour) of the step; a missing current step counts as 2

    static const RecordType kType;
};
class QuenchingboneDefManager : public TableManager<QuenchingboneDefManager, QuenchingboneDef> {};

// One sublimation step above quenching bone.
struct Quenchingbone_qualityDef {
    int32_t m_id = 0;
    int32_t m_next_id = 0;             // id of the next sublimation
    int32_t m_need_quenchingbone = 0;  // the QuenchingboneDef step that must be reached
    std::string m_consume;             // items consumed, "item,count,bound;…"
    int32_t m_cost_coin = 0;           // coin consumed
    std::string m_name;                // title of the sublimation; empty for steps without a title
    int32_t m_skill_max = 0;           // skill level limit while the player is at this sublimation; 0 none

    static const RecordType kType;
};
class Quenchingbone_qualityDefManager : public TableManager<Quenchingbone_qualityDefManager, Quenchingbone_qualityDef> {
};

// What refining (breaking down) one piece of equipment gives.
struct Quenchingbone_recoverDef {
    int32_t m_id = 0;
    std::string m_item;  // items gained: pairs item id and count separated by ",", pairs separated by ";"

    static const RecordType kType;
};
class Quenchingbone_recoverDefManager : public TableManager<Quenchingbone_recoverDefManager, Quenchingbone_recoverDef> {
};

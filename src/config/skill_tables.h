#pragma once
#include "config/table.h"

// Growth of a character, skills and buffs.

struct SkillDefExtra {
    std::map<int32_t, int32_t> SoundList;  // MusicDef by the caster's sex; that of NoneSex goes first
};

// One level of one skill.
struct SkillDef {
    int32_t m_id = 0;            // skill id (family × 100 + step)
    int32_t m_type = 0;          // skill kind (Skill_Type)
    int32_t m_trigger_type = 0;  // for passive skills: non-zero when the skill triggers in fight (a triggered passive)
    int32_t m_fabao_type = 0;    // non-zero for a skill of a magic treasure; 1 for a magic treasure's attack skill
    int32_t m_level = 0;         // the skill level of this record
    std::string m_explain;       // description text
    std::string m_name;          // name
    int32_t m_language_id = 0;   // text id of the skill's level label, shown in the skill and magic-treasure windows
    int32_t m_star = 0;          // star count shown in the skill window
    int32_t m_mp = 0;            // mana cost
    int32_t m_passitive = 0;     // 1 for a passive skill
    int32_t m_launchtime = 0;
    int32_t m_cd = 0;          // cooldown in milliseconds, scaled by the caster's attack-speed factor; 0 means 1000
    int32_t m_targetType = 0;  // how the target is chosen, a code 0 to 4 of the fight code
    int32_t m_rangeType = 0;   // area kind, read together with the target kind
    int32_t m_range = 0, m_maxTarget = 0, m_damageType = 0;
    int32_t m_power = 0;         // fighting power of the skill
    int32_t m_powerPercent = 0;  // power percentage shown for the skill
    int32_t m_distance = 0;      // casting distance in world units
    int32_t m_add_attack_percent = 0, m_add_attack = 0;
    std::string m_buffs;
    int32_t m_max_lv = 0;       // highest level of the skill; quenching bone can raise it unless it is 1
    int32_t m_proficiency = 0;  // proficiency needed to raise a learned skill to the next level
    std::string m_level_up;     // cost of raising a learned skill, "3,0,bound coins;7,item,count"
    int32_t m_study_level = 0;  // character level needed to learn the skill
    int32_t m_limit_level = 0;  // character level needed to raise a learned skill
    std::string m_study_cost;   // cost of learning the skill, in the same form
    int32_t m_attacked_rate = 0, m_continue_time = 0, m_trigger_time = 0, m_skill_buff_rate = 0, m_skill_suck = 0;
    int32_t m_effectType = 0;        // how m_skillres flies: 1 after the target, 2 ahead, 3 and 4 it is placed
    int16_t m_casterEffectPos = 0;   // 1: the caster's effect sits on the weapon, else on the body
    std::string m_casterRes;         // effect resource played on the caster; empty for none
    std::string m_skillres;          // flying or placed effect resource; empty for none
    std::string m_recipientRes;      // hit effect resource played on each target; empty for none
    float m_speed = 0;               // play speed of the caster effect group
    float m_moveSpeed = 0;           // speed of the flying effect
    int32_t m_animationID = 0;       // the caster's attack animation, passed to the character's
    std::string m_musicID;           // sounds by the caster's sex, "sex,sound;…"
    std::string m_icon;              // sprite name of the skill's icon
    int16_t m_recipientResLock = 0;  // 1: the hit effect moves with the target
    int32_t m_autoJudge = 0;         // condition code used by automatic battle when it decides to cast the skill
    int16_t m_shake = 0;             // 1 to shake the camera when the skill's effects land
    int32_t m_shakeTime = 0;         // duration of the shake
    int32_t m_shakeRange = 0;        // strength of the shake
    std::string m_getInfo;
    int32_t m_animatingCD = 0;  // duration of the cast state in milliseconds; 0 means 1000
    int32_t m_mapID = 0, m_posX = 0, m_posY = 0;
    int32_t m_fight = 0;  // fighting power added by a magic treasure's skill at this level

    std::optional<SkillDefExtra> m_extra;  // none when m_musicID cannot be read
    void OnLoaded();

    static const RecordType kType;
};
class SkillDefManager : public TableManager<SkillDefManager, SkillDef> {
public:
    const SkillDefExtra* GetExtraDataByID(int32_t id) const;
};

struct DefaultSkillDefActively {
    uint8_t selfType = 0;  // 0 active, 1 passive
    int32_t skillID = 0;
    int32_t skillType = 0, skillIndex = 0;  // the skill's family and its step in it
};
struct DefaultSkillDefEx {
    std::vector<DefaultSkillDefActively> DefaultSkillExList;
};

// The skills a character of one career starts with.
struct DefaultSkillDef {
    int32_t m_id = 0;
    std::string m_actively;   // active skill ids separated by ";"
    std::string m_passivity;  // passive skill ids separated by ";"

    DefaultSkillDefEx m_ex;
    void OnLoaded();

    static const RecordType kType;
};
class DefaultSkillDefManager : public TableManager<DefaultSkillDefManager, DefaultSkillDef> {
public:
    const DefaultSkillDefEx* GetExDataByID(int32_t career) const;
};

// One buff.
struct BuffDef {
    int32_t m_id = 0;
    std::string m_type;  // the buff's effect kinds, codes separated by ";"
    std::string m_name;
    std::string m_desc;  // description shown for the buff
    std::string m_icon;  // sprite name of the buff's icon
    std::string m_reject, m_reject2;
    int32_t m_effect1 = 0, m_effect2 = 0, m_isDiffForAttack = 0, m_acc = 0, m_imme = 0, m_duration = 0, m_interval = 0;
    std::string m_power;         // the value of each kind of m_type, in the same order, separated by ";"
    std::string m_powerPercent;  // a percentage shown for the buff, one number
    std::string m_attackPowerPercent;
    int32_t m_isRemoveDead = 0;

    static const RecordType kType;
};
class BuffDefManager : public TableManager<BuffDefManager, BuffDef> {};

// One kind of trap placed in a map.
struct TrapDef {
    int32_t m_id = 0;
    std::string m_name;
    int32_t m_dx = 0, m_dy = 0, m_damagetype = 0, m_power = 0, m_powerpercent = 0, m_attackPowerPercent = 0,
            m_interval = 0, m_duration = 0, m_skill_id = 0;
    std::string m_resId;  // model resource of the trap, loaded when the trap is created in the scene

    static const RecordType kType;
};
class TrapDefManager : public TableManager<TrapDefManager, TrapDef> {};

// One character level.
struct PlayerExpDef {
    int32_t m_id = 0;
    int64_t m_exp = 0;      // experience needed to rise from this level to the next
    int32_t m_easyExp = 0;  // experience gained per tick of the feast activity at this level
    int32_t m_offlineExp = 0;
    std::string m_level;        // how the level is displayed: one text, or a prefix and a text separated by ";"
    int32_t m_trans_stage = 0;  // rebirth-trial stage of this level
    int32_t m_easycoin = 0;     // coin gained per tick of the feast activity (multiplied like m_easyExp)

    static const RecordType kType;
};
class PlayerExpDefManager : public TableManager<PlayerExpDefManager, PlayerExpDef> {};

// One rebirth level.
struct ZhuanshengAttDef {
    int32_t m_zhuanshengLv = 0;  // rebirth level
    // All attributes at this rebirth level, "type,value;…"; -1 for what is no number.
    std::string m_prop;
    int32_t m_useZSExp = 0;  // rebirth experience needed to reach this level

    static const RecordType kType;
};
class ZhuanshengAttDefManager : public TableManager<ZhuanshengAttDefManager, ZhuanshengAttDef> {};

// One conversion of character experience into rebirth experience.
struct ZhuanshengExpDef {
    int32_t m_id = 0;         // 1, then the level with three digits and today's conversions so far with two
    int32_t m_level = 0;      // character level
    int32_t m_time = 0;       // number of the conversion
    int32_t m_useExp = 0;     // experience consumed
    int32_t m_getXiuwei = 0;  // rebirth experience gained

    static const RecordType kType;
};
class ZhuanshengExpDefManager : public TableManager<ZhuanshengExpDefManager, ZhuanshengExpDef> {};

// One round of the rebirth trial (guarding the goddess).
struct TransmigrateDef {
    int32_t m_iD = 0;  // round + 5 * PlayerExpDef::m_trans_stage
    int32_t m_time = 0, m_order = 0;
    std::string m_monster_info;  // the monsters of the round, "monster,…;…": each group is one
    int32_t m_freshtime = 0;
    int32_t m_endtime = 0;  // countdown in seconds before the trial starts (read from record 1)

    static const RecordType kType;
};
class TransmigrateDefManager : public TableManager<TransmigrateDefManager, TransmigrateDef> {};

// One on-hook (idle) level.
struct OfflineExpDef {
    int32_t m_id = 0;           // on-hook level, sent to the game server when the player starts on-hook play
    std::string m_name;         // name of the level
    int32_t m_condition = 0;    // fighting capacity needed
    int32_t m_expreward = 0;    // experience reward; above 0 the reward list shows the experience pseudo-item 80000005
    int32_t m_coinreward = 0;   // coin reward; above 0 the reward list shows the bound-coin pseudo-item 80000001
    int32_t m_skillreward = 0;  // skill proficiency reward; shown when above 0
    int32_t m_level = 0;
    std::string m_items, m_cost;

    static const RecordType kType;
};
class OfflineExpDefManager : public TableManager<OfflineExpDefManager, OfflineExpDef> {};

// The targets to focus on in one map.
struct Change_targetDef {
    int32_t m_sceneid = 0;      // map (scene) id
    std::string m_targetid;     // ids of the units to focus on, separated by ","; empty pieces are skipped
    int32_t m_target_area = 0;  // area in which focus targets are shown; read only when m_targetid is not empty
    int32_t m_role_area = 0;    // focus area around the player

    static const RecordType kType;
};
class Change_targetDefManager : public TableManager<Change_targetDefManager, Change_targetDef> {};

// How an item that runs out is bought again automatically.
struct SupplementDef {
    int32_t m_itemID = 0;
    int32_t m_shopID = 0;  // for kind 1 the ShopDef key of the offer; for kind 2 the NPC data id of the seller
    int32_t m_type = 0;    // 1 buy from the shop, 2 buy from an NPC; other values do nothing

    static const RecordType kType;
};
class SupplementDefManager : public TableManager<SupplementDefManager, SupplementDef> {};

// Base attributes of a career at a level.
struct PlayerPropertyDef {
    int32_t m_id = 0, m_level = 0, m_career = 0, m_hp = 0, m_mp = 0, m_speed = 0, m_attack_speed = 0,
            m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0, m_magic_attack_top = 0,
            m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0, m_magic_defence = 0, m_hit = 0,
            m_dodge = 0, m_critrate = 0, m_critdodge = 0, m_critdamage = 0, m_ignoredef = 0, m_rebounddamage = 0,
            m_suckblood = 0;

    static const RecordType kType;
};
class PlayerPropertyDefManager : public TableManager<PlayerPropertyDefManager, PlayerPropertyDef> {};

// Experience lost in player killing.
struct PkDef {
    int32_t m_id = 0;
    int32_t m_lost_exp = 0;  // experience lost

    static const RecordType kType;
};
class PkDefManager : public TableManager<PkDefManager, PkDef> {};

// What a killed player drops.
struct PlayerdropDef {
    int32_t m_id = 0;
    int32_t m_rate = 0;        // drop rate
    int32_t m_dropminnum = 0;  // least items dropped
    int32_t m_dropnummax = 0;  // most items dropped

    static const RecordType kType;
};
class PlayerdropDefManager : public TableManager<PlayerdropDefManager, PlayerdropDef> {};

#pragma once
#include "config/table.h"

// Gems, gem souls, treasures and runes.

// One gem.
struct StoneDef {
    int32_t m_id = 0;
    int32_t m_type = 0;   // gem kind, an Item_Stone_Type
    int32_t m_level = 0;  // gem level
    int32_t m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0, m_dow_max = 0,
            m_def = 0, m_magic_def = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0;
    int32_t m_exp = 0;  // AddExp (experience bonus)
    int32_t m_compose_num = 0;
    int32_t m_compose_id = 0;    // item id of the gem that composing makes; 0 when the gem cannot be composed further
    int32_t m_compose_coin = 0;  // coin paid per compose
    int32_t m_unload_coin = 0;   // coin paid to take the gem out of its equipment hole
    std::string m_desc;

    static const RecordType kType;
};
class StoneDefManager : public TableManager<StoneDefManager, StoneDef> {};

// One level of the gem-soul stone of one hole, for one career or for all.
struct XianQiaoDef {
    int32_t m_id = 0;         // key: hole × 1000 + career × 100 + level
    int32_t m_type = 0;       // hole number, 1 to the number of holes
    int32_t m_level = 0;      // level of the stone in the hole
    int32_t m_usecareer = 0;  // career of the record; 0 for records valid for every career
    int32_t m_fight = 0;      // fighting power of this stone level
    int32_t m_unlock = 0;     // rebirth level needed to open the hole (read from the hole's first record)
    int32_t m_name = 0;       // text id
    int32_t m_hp = 0, m_mp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0,
            m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0,
            m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0, m_critdamage = 0,
            m_ignoredef = 0, m_rebounddamage = 0, m_suckblood = 0;

    static const RecordType kType;
};
class XianQiaoDefManager : public TableManager<XianQiaoDefManager, XianQiaoDef> {
public:
    using TableManager::GetDataByID;
    // Career 0 asks for the record that holds for all.
    const XianQiaoDef* GetDataByID(int32_t hole, int32_t level, int32_t career) const;
    // Holes count from 1.
    const XianQiaoDef* GetStartDefByIndex(int32_t hole) const;
    int32_t GetGemStoneCount() const { return static_cast<int32_t>(mIndexDic.size()); }
    int32_t GetUnlockZSLevelByIndex(int32_t hole) const;

private:
    void OnLoaded() override;

    std::unordered_map<int32_t, const XianQiaoDef*> mIndexDic;  // the first record of each hole
};

// One target reached by the filled gem-soul holes.
struct XiaoQiao_TargetDef {
    int32_t m_id = 0;
    std::string m_activation_conditions;  // condition: count and lowest level separated by ","
    int32_t m_next_id = 0;                // id of the next target; 0 at the last
    int32_t m_usecareer = 0;
    int32_t m_fight = 0;  // fighting power added while the target is reached
    int32_t m_des = 0, m_hp = 0, m_mp = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0,
            m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0,
            m_magic_defence = 0, m_hit = 0, m_dodge = 0, m_critrate = 0, m_critdodge = 0, m_critdamage = 0;

    int32_t mConditionCount = 0, mConditionMinLevel = 0;  // so many worn at this level or above
    void OnLoaded();

    static const RecordType kType;
};
class XiaoQiao_TargetDefManager : public TableManager<XiaoQiao_TargetDefManager, XiaoQiao_TargetDef> {};

// One level of one treasure for one career.
struct CimeliaDef {
    int32_t m_id = 0;
    int32_t m_next_id = 0;  // id of the next step; 0 at the top
    int32_t m_level = 0;    // level of the step
    int32_t m_type = 0;     // treasure kind, a CimeliaType: 1 BloodJade, 2 Aegis, 3 Office, 4 DragonSpirit, 5 GoldBook
    int32_t m_name = 0;     // text id
    std::string m_picture;  // sprite name of the treasure's picture
    // Cost of rising: the second number of the first group is the amount of the kind's own currency.
    std::string m_cost;
    int32_t m_career = 0, m_phy_attack_bottom = 0, m_phy_attack_top = 0, m_magic_attack_bottom = 0,
            m_magic_attack_top = 0, m_dow_attack_bottom = 0, m_dow_attack_top = 0, m_phy_defence = 0,
            m_magic_defence = 0, m_hp = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0, m_ren_xin = 0,
            m_crit_damage = 0;

    static const RecordType kType;
};
class CimeliaDefManager : public TableManager<CimeliaDefManager, CimeliaDef> {};

// One purity step of one treasure kind.
struct Cimelia_purityDef {
    int32_t m_id = 0;
    int32_t m_type = 0;     // treasure kind (CimeliaType)
    int32_t m_level = 0;    // purity level; the records of level 0 are the starting steps
    int32_t m_next_id = 0;  // id of the next step; 0 at the top
    std::string m_cost;     // items consumed to rise: pairs item id and count separated by ",", pairs separated by ";"
    int32_t m_increase_attribute = 0;  // increase of the treasure's attributes, in hundredths of a percent

    static const RecordType kType;
};
class Cimelia_purityDefManager : public TableManager<Cimelia_purityDefManager, Cimelia_purityDef> {};

// One rune at one level.
struct Soul_infoDef {
    int32_t m_id = 0;
    std::string m_desc;
    int32_t m_language = 0;  // text id
    std::string m_icon;      // sprite name of the rune
    std::string m_effect;
    int32_t m_type = 0;      // rune kind; picks the main attribute shown
    int32_t m_position = 0;  // slot the rune belongs to (rune_slot_type)
    int32_t m_stage = 0;     // stage; the stage badge is the sprite "beibao_shenyiUp_{0}" formatted with it
    int32_t m_star = 0;
    int32_t m_level = 0;  // rune level
    int32_t m_pre_id = 0;
    int32_t m_next_id = 0;       // id of the rune that upgrading makes; 0 at the top
    int32_t m_best_id = 0;       // the best rune of this line, shown in the rune information panel
    int32_t m_pre_best_id = 0;   // the previous best rune, for browsing; 0 none
    int32_t m_next_best_id = 0;  // the next best rune, for browsing; 0 none
    int32_t m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0, m_dow_max = 0,
            m_def = 0, m_magic_def = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0, m_exp = 0;
    std::string m_consume;      // cost of upgrading to this rune, "item,amount;…" with amounts of 64 bits
    int32_t m_fight = 0;        // fighting power shown
    std::string m_description;  // text of the upgrade condition

    static const RecordType kType;
};
class Soul_infoDefManager : public TableManager<Soul_infoDefManager, Soul_infoDef> {};

// One set bonus of a rune slot.
struct Soul_bonusDef {
    int32_t m_id = 0, m_hp = 0, m_atk_min = 0, m_atk_max = 0, m_magic_min = 0, m_magic_max = 0, m_dow_min = 0,
            m_dow_max = 0, m_def = 0, m_magic_def = 0, m_hit = 0, m_miss = 0, m_crit = 0, m_crit_dodge = 0;
    int32_t m_exp = 0;  // AddExp (experience bonus)

    static const RecordType kType;
};
class Soul_bonusDefManager : public TableManager<Soul_bonusDefManager, Soul_bonusDef> {};

// One rune slot.
struct Soul_unlockDef {
    int32_t m_id = 0;  // rune slot, a rune_slot_type: 1 slot_Weapon, 2 slot_NeckLace, 3 slot_Ring, 4 slot_Bracelet
    std::string m_name;
    int32_t m_language = 0;    // text id
    int32_t m_level = 0;       // character level needed to open the slot
    int32_t m_zhuansheng = 0;  // rebirth level needed to open the slot
    std::string m_zhanshi_type, m_fashi_type, m_daoshi_type;
    std::string m_bonus_conditions;      // the levels of the slot's set bonuses, separated by ";"
    std::string m_zhanshi_bonus_reward;  // for warriors: the Soul_bonusDef id of each set bonus, separated by ";"
    std::string m_fashi_bonus_reward, m_daoshi_bonus_reward;

    static const RecordType kType;
};
class Soul_unlockDefManager : public TableManager<Soul_unlockDefManager, Soul_unlockDef> {};

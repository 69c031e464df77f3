/*
 * Lists the fields of the gem, gem-soul, treasure and rune records, and prepares the two gem-soul
 * tables for use after loading. Each target's condition text is split once into a count and a
 * lowest level. The gem-soul manager indexes the first record of each hole, and its start-record
 * and unlock-level lookups go through that index, so they find nothing until OnLoaded has run.
 */
#include "config/gem_tables.h"

#include "config/cells.h"

// The lists follow the declaration order of the structs. Members computed after loading, such as
// mConditionCount, are not listed.
FIELDS(StoneDef, m_id, m_type, m_level, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min, m_dow_max,
       m_def, m_magic_def, m_hit, m_miss, m_crit, m_crit_dodge, m_exp, m_compose_num, m_compose_id, m_compose_coin,
       m_unload_coin, m_desc)
FIELDS(XianQiaoDef, m_id, m_type, m_level, m_usecareer, m_fight, m_unlock, m_name, m_hp, m_mp, m_phy_attack_bottom,
       m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top,
       m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage, m_ignoredef,
       m_rebounddamage, m_suckblood)
FIELDS(XiaoQiao_TargetDef, m_id, m_activation_conditions, m_next_id, m_usecareer, m_fight, m_des, m_hp, m_mp,
       m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom,
       m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage)
FIELDS(CimeliaDef, m_id, m_next_id, m_level, m_type, m_name, m_picture, m_cost, m_career, m_phy_attack_bottom,
       m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top,
       m_phy_defence, m_magic_defence, m_hp, m_hit, m_miss, m_crit, m_crit_dodge, m_ren_xin, m_crit_damage)
FIELDS(Cimelia_purityDef, m_id, m_type, m_level, m_next_id, m_cost, m_increase_attribute)
FIELDS(Soul_infoDef, m_id, m_desc, m_language, m_icon, m_effect, m_type, m_position, m_stage, m_star, m_level, m_pre_id,
       m_next_id, m_best_id, m_pre_best_id, m_next_best_id, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max,
       m_dow_min, m_dow_max, m_def, m_magic_def, m_hit, m_miss, m_crit, m_crit_dodge, m_exp, m_consume, m_fight,
       m_description)
FIELDS(Soul_bonusDef, m_id, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min, m_dow_max, m_def,
       m_magic_def, m_hit, m_miss, m_crit, m_crit_dodge, m_exp)
FIELDS(Soul_unlockDef, m_id, m_name, m_language, m_level, m_zhuansheng, m_zhanshi_type, m_fashi_type, m_daoshi_type,
       m_bonus_conditions, m_zhanshi_bonus_reward, m_fashi_bonus_reward, m_daoshi_bonus_reward)

void XiaoQiao_TargetDef::OnLoaded() { Cells::Pair(m_activation_conditions, mConditionCount, mConditionMinLevel); }

// The index holds pointers into the table's own records, so it must be rebuilt whenever those
// records are replaced; clearing first drops pointers from an earlier load.
void XianQiaoDefManager::OnLoaded() {
    mIndexDic.clear();
    // emplace ignores a key that is already present, so the first record of a hole in table order
    // wins. Row order therefore decides which record supplies the unlock level.
    for (const XianQiaoDef& def : data()) mIndexDic.emplace(def.m_type, &def);
}

const XianQiaoDef* XianQiaoDefManager::GetDataByID(int32_t hole, int32_t level, int32_t career) const {
    // Hole 2, career 1, level 15 gives 2115. Levels must stay below 100 and careers below 10, or
    // keys collide: hole 2, career 0, level 115 would also give 2115.
    return GetDataByID(hole * 1000 + career * 100 + level);
}

const XianQiaoDef* XianQiaoDefManager::GetStartDefByIndex(int32_t hole) const {
    // find adds no entry for an unknown hole, which would otherwise raise GetGemStoneCount.
    const auto found = mIndexDic.find(hole);
    return found == mIndexDic.end() ? nullptr : found->second;
}

int32_t XianQiaoDefManager::GetUnlockZSLevelByIndex(int32_t hole) const {
    const XianQiaoDef* def = GetStartDefByIndex(hole);
    // An unknown hole gives 0, the same answer as a hole that needs no rebirth level.
    return def ? def->m_unlock : 0;
}

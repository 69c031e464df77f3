/*
 * Describes the columns of the character, skill and buff tables and turns the text cells of two of
 * them into ready data. The loader fills a record column by column, files it under its key and
 * then runs its OnLoaded, where the sound list of a skill and the starting skills of a career are
 * parsed. The lookups return pointers into the records, so these hold only until the table is
 * loaded again.
 */
#include "config/skill_tables.h"

#include "config/cells.h"

// The names stand in the order of the file's columns, because the loader reads them one after
// another; the first one is the key. Fields worked out later, such as m_extra, stay off the list.
FIELDS(SkillDef, m_id, m_type, m_trigger_type, m_fabao_type, m_level, m_explain, m_name, m_language_id, m_star, m_mp,
       m_passitive, m_launchtime, m_cd, m_targetType, m_rangeType, m_range, m_maxTarget, m_damageType, m_power,
       m_powerPercent, m_distance, m_add_attack_percent, m_add_attack, m_buffs, m_max_lv, m_proficiency, m_level_up,
       m_study_level, m_limit_level, m_study_cost, m_attacked_rate, m_continue_time, m_trigger_time, m_skill_buff_rate,
       m_skill_suck, m_effectType, m_casterEffectPos, m_casterRes, m_skillres, m_recipientRes, m_speed, m_moveSpeed,
       m_animationID, m_musicID, m_icon, m_recipientResLock, m_autoJudge, m_shake, m_shakeTime, m_shakeRange, m_getInfo,
       m_animatingCD, m_mapID, m_posX, m_posY, m_fight)
FIELDS(DefaultSkillDef, m_id, m_actively, m_passivity)
FIELDS(BuffDef, m_id, m_type, m_name, m_desc, m_icon, m_reject, m_reject2, m_effect1, m_effect2, m_isDiffForAttack,
       m_acc, m_imme, m_duration, m_interval, m_power, m_powerPercent, m_attackPowerPercent, m_isRemoveDead)
FIELDS(TrapDef, m_id, m_name, m_dx, m_dy, m_damagetype, m_power, m_powerpercent, m_attackPowerPercent, m_interval,
       m_duration, m_skill_id, m_resId)
FIELDS(PlayerExpDef, m_id, m_exp, m_easyExp, m_offlineExp, m_level, m_trans_stage, m_easycoin)
FIELDS(ZhuanshengAttDef, m_zhuanshengLv, m_prop, m_useZSExp)
FIELDS(ZhuanshengExpDef, m_id, m_level, m_time, m_useExp, m_getXiuwei)
FIELDS(TransmigrateDef, m_iD, m_time, m_order, m_monster_info, m_freshtime, m_endtime)
FIELDS(OfflineExpDef, m_id, m_name, m_condition, m_expreward, m_coinreward, m_skillreward, m_level, m_items, m_cost)
FIELDS(Change_targetDef, m_sceneid, m_targetid, m_target_area, m_role_area)
FIELDS(SupplementDef, m_itemID, m_shopID, m_type)
FIELDS(PlayerPropertyDef, m_id, m_level, m_career, m_hp, m_mp, m_speed, m_attack_speed, m_phy_attack_bottom,
       m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top,
       m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage, m_ignoredef,
       m_rebounddamage, m_suckblood)
FIELDS(PkDef, m_id, m_lost_exp)
FIELDS(PlayerdropDef, m_id, m_rate, m_dropminnum, m_dropnummax)

void SkillDef::OnLoaded() {
    // Built aside and stored last, so a cell that fails to parse leaves m_extra unset instead of
    // half filled. An empty m_musicID still gives a set m_extra with no sounds.
    SkillDefExtra extra;
    if (!m_musicID.empty()) {
        for (const std::string& pair : Split(m_musicID, ';')) {
            // "0,101;1,102" gives SoundList[0] = 101 and SoundList[1] = 102; if a sex comes twice,
            // the later pair wins.
            const auto numbers = Cells::Strict("m_musicID", pair, 2);
            extra.SoundList[numbers[0]] = numbers[1];
        }
    }
    m_extra = std::move(extra);
}

const SkillDefExtra* SkillDefManager::GetExtraDataByID(int32_t id) const {
    const SkillDef* def = GetDataByID(id);
    // Null means either an unknown id or sounds that could not be read.
    return def && def->m_extra ? &*def->m_extra : nullptr;
}

void DefaultSkillDef::OnLoaded() {
    // The position in this array becomes selfType, so active skills must stay first.
    const std::string* cells[] = {&m_actively, &m_passivity};
    for (uint8_t type = 0; type < 2; ++type) {
        for (const int32_t id : Cells::Places(*cells[type], ';')) {
            // Id 1203 is split into family 12 and step 3. The list is only appended to, so this
            // must run once per record.
            m_ex.DefaultSkillExList.push_back({type, id, id / 100, id % 100});
        }
    }
}

const DefaultSkillDefEx* DefaultSkillDefManager::GetExDataByID(int32_t career) const {
    const DefaultSkillDef* def = GetDataByID(career);
    // A known career gives a list even when it has no skills; null means that the career is
    // unknown.
    return def ? &def->m_ex : nullptr;
}

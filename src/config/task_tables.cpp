/*
 * Describes the columns of the task, guide, unlock and word-list tables and derives two small sets
 * of values from them. They use two different hooks named OnLoaded: the one of a record runs right
 * after that record is read, while the one of a manager runs once the whole table is in, and also
 * when it is cleared.
 */
#include "config/task_tables.h"

#include "config/cells.h"

// The order of the names is the order in which the loader takes columns from the file, so a new
// column must go where the file has it. The first name is the key for GetDataByID: a task id for
// Daily_taskDef, a map id for DreamlandDef. The loader keeps only the first record with a given
// key.
FIELDS(TaskDef, m_id, m_taskName, m_type, m_detailType, m_camp, m_guide, m_prevId, m_nextId, m_minLevel, m_maxLevel,
       m_useItemId, m_startNpc, m_endNpc, m_awardExp, m_awardCoin, m_awardItems, m_zhanShiAwardItems, m_faShiAwardItems,
       m_daoShiAwardItems, m_target, m_completeLevel, m_simpleDes, m_description, m_startNpcTalk, m_endNpcTalk, m_path,
       m_equipBtnType)
FIELDS(Round_taskDef, m_id, m_type, m_minZhuansheng, m_maxZhuansheng, m_career, m_weight, m_conditionType, m_condition1,
       m_condition2, m_condition3, m_des, m_award_integral, m_awardexp, m_awardItems, m_zhanShiAwardItems,
       m_faShiAwardItems, m_daoShiAwardItems, m_unlock, m_openType, m_uiName, m_command, m_mapID, m_posX, m_posY)
FIELDS(Daily_taskDef, m_task_id, m_task_star_rate, m_task_refresh_pay, m_award_exp, m_multiple_reward, m_daily_target,
       m_buy_count_consume, m_fuzi)
FIELDS(DailyTask_QuickCompleteDef, m_id, m_times, m_buy_price)
FIELDS(DailyTask_RewardDef, m_id, m_minlevel, m_maxlevel, m_exp, m_gold, m_exp_quickcomplete)
FIELDS(GuideDef, m_index, m_type, m_triggerType, m_trigger, m_next, m_pos, m_alpha, m_offsetX, m_offsetY, m_boxType,
       m_boxSizeWidth, m_boxSizeHight, m_desc, m_startType)
FIELDS(GuidegoalDef, m_id, m_goaltype, m_typename, m_goaldec, m_mapnpcid)
FIELDS(UnlockDef, m_id, m_unlockType, m_taskId, m_level, m_zhuansheng, m_name)
FIELDS(ForecastRewardDef, m_id, m_tri_cond_type, m_tri_cond, m_comp_cond_type, m_comp_cond, m_forecast_type,
       m_awardItems, m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems, m_forecast_describe,
       m_description, m_forecast_icon, m_uiName, m_boxWidthOffset, m_boxHightOffset)
FIELDS(MakeStrongDef, m_id, m_index, m_headName, m_atlas, m_icon, m_name, m_info, m_openType, m_uIName, m_command,
       m_activityID, m_taskID, m_mapID, m_posX, m_posY, m_monsterID)
FIELDS(LegendLoadDef, m_id, m_chapterID, m_des, m_conditionType, m_condition1, m_condition2, m_condition3, m_awardItems,
       m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems, m_unlock, m_openType, m_uiName, m_command, m_mapID,
       m_posX, m_posY)
FIELDS(LegendLoadChapterDef, m_id, m_chapterID, m_chapterName, m_chapterDes, m_icon, m_conditionDes, m_career, m_hp,
       m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom,
       m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage)
FIELDS(DreamlandDef, m_mapid, m_levels, m_gold, m_vip, m_name)
FIELDS(KeywordDef, m_id, m_key, m_value)
FIELDS(System_stringDef, m_id, m_languageID, m_displayType, m_channelType, m_range, m_color, m_times)
FIELDS(Daily_goalDef, m_id, m_name, m_is_open, m_goal_condition, m_goal_max_cnt, m_head, m_time, m_taskID, m_liveness,
       m_openType, m_uiName, m_command, m_mapID, m_posX, m_posY, m_rewards)
FIELDS(Liveness_awardDef, m_id, m_liveness, m_awardItems, m_boxItemId)
FIELDS(RoleCreateNameDef, m_iD, m_surname, m_forenameMale, m_forenameFemale)

void Daily_taskDef::OnLoaded() {
    // Splits the cost once, so that users need not parse the text: "3,500" gives type 3 and amount
    // 500.
    mrefreshCostType = Cells::Place(m_task_refresh_pay, 0);
    mrefreshCostMoney = Cells::Place(m_task_refresh_pay, 1);
}

// Counts over the finished table, since no single record can tell how many name parts there are.
void RoleCreateNameDefManager::OnLoaded() {
    // The hook runs on the emptied table and again after reading, so the counts must start from
    // zero each time.
    m_surnameCount = m_maleForenameCount = m_femaleForenameCount = 0;
    for (const RoleCreateNameDef& def : data()) {
        // Each filled cell adds 1: surnames in rows 1 to 3 and none in row 4 give 3. The count
        // equals the last usable row only while the cells are filled without gaps; with rows 1 and
        // 3 alone it would be 2, which points at an empty cell.
        m_surnameCount += !def.m_surname.empty();
        m_maleForenameCount += !def.m_forenameMale.empty();
        m_femaleForenameCount += !def.m_forenameFemale.empty();
    }
}

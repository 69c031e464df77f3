/*
 * Names the table columns of the activity, reward and shop rows and works out the values that are
 * not columns themselves. A day list is parsed whenever it is set. For the lucky draw each row
 * first parses its own cells, and the manager then groups the rows by career and sex, so the rows
 * must be loaded before the manager's OnLoaded.
 */
#include "config/activity_tables.h"

#include "config/cells.h"
#include "framework/helpers/table_helper.h"

FIELDS(ActivityDef, m_iD, m_des, m_name, m_icon, m_type, m_detailType, m_order, m_activity_type, m_extendShowTime,
       m_alwaysShow, m_content, m_level, m_days, m_time, m_times, m_reward, m_details, m_mapId, m_args)
FIELDS(ActivityPrizeDef, m_id, m_condition, m_conditionDes, m_srcItems, m_awardItems, m_zhanShiAwardItems,
       m_faShiAwardItems, m_daoShiAwardItems, m_totalLimit, m_totalLimitDes, m_param1, m_param2)
FIELDS(OnlineActivityDef, m_id, m_time, m_awardItems)
FIELDS(SignInActivityDef, m_id, m_awardItems, m_vip_double, m_c_awardItems)
FIELDS(Back_rewardDef, m_id, m_name, m_icon, m_times, m_rewardexp, m_rewards, m_cost_treasure, m_cost_treasure_bind,
       m_percentage, m_percentage_bind)
FIELDS(PayDef, m_id, m_realMoney, m_gameMoney, m_extraAward)
FIELDS(FirstPayPrizeDef, m_iD, m_price, m_gold_num, m_awardItems, m_zhanShiAwardItems, m_faShiAwardItems,
       m_daoShiAwardItems, m_zhanShiShow, m_faShiShow, m_daoShiShow)
FIELDS(Daily_rechargeDef, m_id, m_name_id, m_total, m_rewards, m_zhanshi_rewards, m_fashi_rewards, m_daoshi_rewards)
FIELDS(ServerCompetitionDef, m_id, m_type, m_open_day, m_dur_day, m_num, m_condition, m_award, m_zSaward, m_fSaward,
       m_dSaward, m_des)
FIELDS(IllwealthactiveDef, m_id, m_comeouttime, m_comeoutpos, m_num, m_item)
FIELDS(IntegralturntableDef, m_id, m_type, m_data, m_score, m_cost, m_free)
FIELDS(LuckdrawshowDef, m_id, m_maxlevle, m_usecareer, m_usesex, m_content, m_content1)
FIELDS(Special_bundleDef, m_id, m_name_id, m_cost, m_rewards, m_zhanshi_rewards, m_fashi_rewards, m_daoshi_rewards,
       m_dsid, m_effect, m_initial_price)
FIELDS(GiftDef, m_id, m_name, m_pt_name, m_type, m_award)
FIELDS(Gift_shopDef, m_id, m_itemId, m_overlaycnt, m_item_type, m_price_type, m_price, m_sellprice, m_limit, m_vip,
       m_order, m_career, m_sex)
FIELDS(HuanjingDef, m_levels, m_gold, m_vip, m_name)
FIELDS(DigDef, m_id, m_type, m_name, m_hp, m_drop, m_gemdrop, m_fatigue_drop, m_refresh, m_mining_num, m_appear_time)

void ActivityDef::SetDay(std::string days) {
    // Parsed before the move, which leaves the string without a dependable value. Change m_days
    // through here, or DaysNum keeps the old days.
    DaysNum = TableHelper::GetIntArray(days);
    m_days = std::move(days);
}

void LuckdrawshowDef::OnLoaded() {
    // Held back until the second cell has been read: should that throw, mShow is left untouched.
    auto show = Cells::Strict("m_content", m_content);
    mCenterShow = Cells::Strict("m_content1", m_content1);
    mShow = std::move(show);
}

void LuckdrawshowDefManager::OnLoaded() {
    // Cleared first, so that loading again leaves no groups from the former rows.
    dataExtra.clear();
    for (const LuckdrawshowDef& def : data()) {
        if (def.mShow.empty()) continue;
        // Career 1 and sex 2 give 102; the keys stay distinct while sex is below 100. Both maps of
        // a group are filled from the same row under its highest level.
        LuckdrawshowDefEx& ex = dataExtra[def.m_usecareer * 100 + def.m_usesex];
        ex.showData.emplace(def.m_maxlevle, def.mShow);
        ex.CenterShowData.emplace(def.m_maxlevle, def.mCenterShow);
    }
}

// The id is the key made of career and sex, not a row's m_id. Null means that no row with
// something to show has that pair. Don't keep the pointer over a reload, which clears the groups.
const LuckdrawshowDefEx* LuckdrawshowDefManager::GetExDataByID(int32_t id) const {
    const auto found = dataExtra.find(id);
    return found == dataExtra.end() ? nullptr : &found->second;
}

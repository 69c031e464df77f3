/*
 * Names the cells of the forging records and turns their packed text into numbers once a record's
 * cells are filled. The OnLoaded methods split lists at ";" and the numbers within an entry at
 * ",", then store the results in extra members beside the text. Strength_costDef keeps its bonuses
 * apart in an optional, which GetExtDataByID exposes, while the other records start from zeros and
 * empty containers.
 */
#include "config/forging_tables.h"

#include "config/cells.h"
#include "framework/helpers/table_helper.h"

// Results of OnLoaded, such as m_ex, are not cells and so are not listed.
FIELDS(Strength_costDef, m_iD, m_coin, m_itemid, m_num, m_value, m_rate, m_rate_item_id, m_rate_item_add,
       m_rate_item_limit, m_strong_limit, m_gold, m_color, m_gold_coin, m_release_costType, m_release_cost)
FIELDS(StrengthStar_costDef, m_iD, m_addOn_costType, m_addOn_cost)
FIELDS(ConsolidateDef, m_id, m_strength_item, m_value, m_strength_limit, m_recover_item, m_next_id)
FIELDS(XilianDef, m_id, m_coin, m_fix_num, m_fix_cost)
FIELDS(RecastDef, m_id, m_max_lock, m_cost, m_cost2, m_item, m_props)
FIELDS(LuckupgradeDef, m_id, m_uprate, m_keeprate, m_downrate, m_can, m_item)
FIELDS(TurnintogoldDef, m_part, m_addAttribute, m_attribValue, m_turnTimes, m_rate, m_cost, m_icon, m_name, m_choseicon,
       m_quality)
FIELDS(EcomposeDef, m_id, m_type, m_typename, m_open_level, m_close_level, m_open_time, m_close_time)
FIELDS(Equip_composeDef, m_id, m_type, m_tab_type, m_name, m_condition, m_showtype, m_exclude_equipment, m_consume,
       m_consume2, m_award, m_warrior_award, m_master_award, m_taoist_award, m_open_level, m_close_level, m_open_time,
       m_close_time, m_visible)
FIELDS(Rmb_equip_composeDef, m_id, m_consume1, m_next_id, m_need_zhuanshengLv, m_recover)
FIELDS(HotEquip_composeDef, m_id, m_type, m_name, m_show, m_consume_item, m_consume_equip, m_need_zhuansheng, m_award,
       m_warrior_award, m_master_award, m_taoist_award, m_quality)
FIELDS(HotEquip_qualityDef, m_id, m_quality, m_next_id, m_consume, m_hp_warrior, m_hp_master, m_hp_taoist,
       m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom,
       m_dow_attack_top, m_phy_defence, m_magic_defence, m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage,
       m_ignoredef, m_rebounddamage, m_suckblood)
FIELDS(HotEquip_recoverDef, m_id, m_item)
FIELDS(Equip_recoverDef, m_iD, m_exp, m_randItems, m_item)

void Strength_costDef::OnLoaded() {
    // Collected in a local and stored only at the end, so that m_ex never holds just the first
    // part of a cell whose reading broke off.
    StrengthCostDefEx ex;
    for (const std::string& pair : Split(m_value, ';')) {
        const auto numbers = Cells::Strict("m_value", pair, 2);
        ex.Values.emplace(static_cast<Attribute_Type>(numbers[0]), numbers[1]);
    }
    m_ex = std::move(ex);
}

// Null both for an unknown id and for a record without m_ex. Otherwise the pointer leads into the
// table's own record, so it must not be deleted or outlive that record.
const StrengthCostDefEx* Strength_costDefManager::GetExtDataByID(int32_t id) const {
    const Strength_costDef* def = GetDataByID(id);
    return def && def->m_ex ? &*def->m_ex : nullptr;
}

void ConsolidateDef::OnLoaded() {
    for (const std::string& pair : Split(m_value, ';')) {
        const auto pieces = Split(pair, ',');
        // Unlike Strength_costDef, a bad pair is skipped and the rest kept: "3,10;4;5,20" gives 10
        // for type 3 and 20 for type 5.
        if (pieces.size() < 2) continue;
        const auto type = ReadInt(pieces[0]), value = ReadInt(pieces[1]);
        // A type named twice keeps its last value.
        if (type && value) mDicAttributeValueDic[static_cast<Attribute_Type>(*type)] = *value;
    }
    Cells::Pair(m_strength_item, mStrengthItemID, mStrengthItemNum);
    Cells::Pair(m_recover_item, mRecoverItemID, mRecoverItemNum);
}

void TurnintogoldDef::OnLoaded() {
    const auto levels = Split(m_cost, ';');
    // Both vectors get their full length first, since the loop writes straight into their
    // elements. "101,2;101,4" gives the ids 101, 101 and the counts 2, 4, so level 2 is at index
    // 1.
    mCostItemID.resize(levels.size());
    mCostItemNum.resize(levels.size());
    for (std::size_t i = 0; i < levels.size(); ++i) Cells::Pair(levels[i], mCostItemID[i], mCostItemNum[i]);
}

void Equip_composeDef::OnLoaded() {
    // Place 2, the bind flag, is passed over: "501,1,0,2" gives id 501, number 1 and sex 2.
    const auto award = [](const std::string& cell, int32_t& id, int32_t& number, int32_t& sex) {
        id = Cells::Place(cell, 0);
        number = Cells::Place(cell, 1);
        sex = Cells::Place(cell, 3);
    };
    mConditionType = Cells::Place(m_condition, 0);
    mConditionParam1 = Cells::Place(m_condition, 1);
    mConditionParam2 = Cells::Place(m_condition, 2);
    excludeEquipmentArror = TableHelper::GetIntArray(m_exclude_equipment);
    // The number of places tells the groups apart, not their order: "301,5,1;2,1000" is 5 of item
    // 301 with bind flag 1, plus 1000 of currency 2. Of several groups of one kind the last one
    // stays, and a group with a single place is ignored.
    for (const std::string& group : Split(m_consume, ';')) {
        const auto places = Cells::Places(group, ',');
        if (places.size() >= 3) {
            mConsumeItemID = places[0];
            mConsumeItemNum = places[1];
            mConsumeItemBind = places[2];
        } else if (places.size() == 2) {
            mCurrencyType = places[0];
            mCurrencyNum = places[1];
        }
    }
    mConsumeItemID2 = Cells::Place(m_consume2, 0);
    mConsumeItemNum2 = Cells::Place(m_consume2, 1);
    mConsumeItemBind2 = Cells::Place(m_consume2, 2);
    mAwardItemID = Cells::Place(m_award, 0);
    mAwardItemNum = Cells::Place(m_award, 1);
    award(m_warrior_award, mZSAwardItemID, mZSAwardItemNum, mZSSex);
    award(m_master_award, mFSAwardItemID, mFSAwardItemNum, mFSSex);
    award(m_taoist_award, mDSAwardItemID, mDSAwardItemNum, mDSSex);
    mvisibleList = TableHelper::GetListIntArray(m_visible);
}

void Rmb_equip_composeDef::OnLoaded() {
    Cells::Pair(m_consume1, mConsumeItemID, mConsumeItemNum);
    Cells::Pair(m_recover, mRecoveryItemID, mRecoveryItemNum);
}

void HotEquip_composeDef::OnLoaded() {
    // Takes the counts that Pair also delivers for the equipment and the products; they are not
    // kept.
    int32_t number = 0;
    Cells::Pair(m_consume_item, mNeedItemID, mNeedItemNum);
    Cells::Pair(m_consume_equip, mNeedEquipID, number);
    // The order sets the index in mComposeItemID: 0 for all careers, 1 warrior, 2 master, 3
    // Taoist. GetComposeItemIDByCareer relies on it, and the list must not outgrow that array of
    // 4.
    const std::string* awards[] = {&m_award, &m_warrior_award, &m_master_award, &m_taoist_award};
    for (std::size_t i = 0; i < std::size(awards); ++i) Cells::Pair(*awards[i], mComposeItemID[i], number);
}

int32_t HotEquip_composeDef::GetComposeItemIDByCareer(int32_t career) const {
    // The range check comes before the indexing. A career outside 1 to 3, or one without a product
    // of its own, falls back to the shared product: with ids 700, 0, 702, 0, career 2 gets 702 and
    // career 3 gets 700.
    const int32_t own = career >= 1 && career <= 3 ? mComposeItemID[career] : 0;
    return own != 0 ? own : mComposeItemID[0];
}

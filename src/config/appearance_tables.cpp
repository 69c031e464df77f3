/*
 * Describes the stored columns of the wing, fashion, title and achievement records, and turns
 * their packed text cells into numbers that other code can use directly. A record's text columns
 * must be filled before its OnLoaded runs, because OnLoaded reads nothing else. WingDef and
 * TitleDef build their result in a local and store it last, so a CellError leaves the derived
 * member as it was.
 */
#include "config/appearance_tables.h"

#include "config/cells.h"

// Derived members such as showListData are not listed here; OnLoaded computes them from the listed
// columns.
FIELDS(WingDef, m_id, m_name, m_qualityName, m_career, m_quality, m_level, m_cost_coin, m_cost_item, m_level_rate,
       m_add_pray, m_level_pray, m_next_id, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min, m_dow_max,
       m_def, m_magic_def, m_add_speed, m_suck_blood, m_ignore_def, m_meshName, m_showList)
FIELDS(Wing_viewDef, m_id, m_name, m_career, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min, m_dow_max,
       m_def, m_magic_def, m_add_speed, m_crit_rate, m_crit_damage, m_miss_rate, m_crit_dodge, m_cancel_damage_percent,
       m_suck_blood, m_meshName, m_preview)
FIELDS(FashionDef, m_id, m_minlv, m_maxlv, m_name, m_order, m_type, m_sex, m_warrior, m_master, m_taoist, m_des,
       m_warriorName, m_masterName, m_taoistName)
FIELDS(FashionableDef, m_id, m_next_id, m_suit_id, m_name, m_fashionableMesh, m_fashionableIcon, m_career, m_usesex,
       m_star, m_type, m_consume, m_fight, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min, m_dow_max,
       m_def, m_magic_def, m_hit, m_miss, m_crit, m_crit_dodge)
FIELDS(Fashion_activeateDef, m_id, m_consume)
FIELDS(Fashion_levelDef, m_id, m_next_id, m_type, m_level, m_exp, m_attribute_add)
FIELDS(Fashionable_sortDef, m_id, m_usecareer, m_usesex, m_type, m_sort)
FIELDS(TitleDef, m_id, m_name, m_type, m_hp, m_mp, m_speed, m_attack_speed, m_phy_attack_bottom, m_phy_attack_top,
       m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_phy_defence, m_magic_defence,
       m_hit, m_dodge, m_critrate, m_critdodge, m_critdamage, m_ignoredef, m_rebounddamage, m_suckblood, m_finish_type,
       m_finish_value, m_pre_list, m_gain_text, m_attribute, m_icon, m_fight)
FIELDS(AchievementDef, m_achieveID, m_achievegroupID, m_achname, m_groupname, m_achievetype, m_tpyedata, m_rewards)
FIELDS(AchievementChapterDef, m_chapterId, m_chaptername, m_name, m_bigchapterID, m_bigchaptername, m_awardItems,
       m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems, m_isOpen)
FIELDS(AchievementTargetDef, m_id, m_chapterID, m_desname, m_titleIcon, m_titleIsAniSp, m_titleid)
FIELDS(HonourDef, m_id, m_pre_id, m_next_id, m_name, m_picture, m_costitem, m_needachievegroup, m_career,
       m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom,
       m_dow_attack_top, m_phy_defence, m_magic_defence, m_hp, m_hit, m_miss, m_crit, m_crit_dodge, m_ren_xin, m_icon)

void WingDef::OnLoaded() {
    const auto rows = Split(m_showList, ';');
    std::array<int32_t, 8> list{};
    // Row n starts at slot 2 * n, so "1,500;2,501" gives {1, 500, 2, 501, 0, 0, 0, 0} and unused
    // slots stay 0.
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto places = Cells::Places(rows[row], ',');
        // Must come before the copy, which has no bound of its own: a fifth row with a number in
        // it would start at slot 8, past the end.
        if (2 * row + places.size() > list.size()) throw CellError("m_showList", m_showList);
        std::copy(places.begin(), places.end(), list.begin() + 2 * row);
    }
    showListData = list;
}

void FashionableDef::OnLoaded() { Cells::Pair(m_consume, m_consumeID, m_consumeNum); }

void Fashion_activeateDef::OnLoaded() { Cells::Pair(m_consume, m_consumeID, m_consumeNum); }

void AchievementDef::OnLoaded() {
    mTypedata1 = Cells::Place(m_tpyedata, 0);
    mTypedata2 = Cells::Place(m_tpyedata, 1);
}

void HonourDef::OnLoaded() {
    // Positions count from 0: the item id comes first, then the count.
    m_costitemID = Cells::Place(m_costitem, 0);
    m_costitemNum = Cells::Place(m_costitem, 1);
}

void TitleDef::OnLoaded() {
    TitleDefExtra extra;
    // An empty cell is no error: m_extra is then set, with an empty SpriteList.
    if (!m_icon.empty()) {
        const auto pieces = Split(m_icon, ',');
        // A cell without a comma ends in the same error as one whose second piece is not a number.
        const auto kind = pieces.size() > 1 ? ReadInt(pieces[1]) : std::nullopt;
        if (!kind) throw CellError("m_icon", m_icon);
        extra.SpriteList[*kind] = pieces[0];
    }
    m_extra = std::move(extra);
}

// Returns null both for an unknown id and for a title without m_extra. The pointer leads into the
// table's own record, so the caller must not keep it longer than that record. A title with an
// empty m_icon gives a non-null result, so look the kind up in SpriteList before using it.
const TitleDefExtra* TitleDefManager::GetExtraDataByID(int32_t id) const {
    const TitleDef* def = GetDataByID(id);
    return def && def->m_extra ? &*def->m_extra : nullptr;
}

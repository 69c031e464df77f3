/*
 * Lists the fields of the item, equipment, box and medal records, and unpacks the packed texts of
 * two of them. ItemDef and EquipattributeDef split their texts into m_ex when loaded, and the
 * GetExDataByID methods hand out that prepared part, so callers need not split the text again.
 * Item icons also receive their quality colour at this point.
 */
#include "config/item_tables.h"

#include "config/cells.h"
#include "config/codes.h"
#include "framework/helpers/helpers.h"

FIELDS(ItemDef, m_id, m_type, m_detailtype, m_ifuse, m_name, m_bagicon, m_dropicon, m_equipMesh, m_description, m_bind,
       m_overlaycnt, m_buytype, m_buyprice, m_selltype, m_sellprice, m_time, m_uselevel, m_zhuanshengLv, m_usecareer,
       m_usesex, m_usetype, m_param1, m_param2, m_param3, m_param4, m_param5, m_quality, m_islog, m_cansale,
       m_equipment, m_decompose, m_canquickuse, m_drink_medicine, m_canShow, m_put_in_bag, m_preview, m_drop_pow,
       m_level, m_btnShowType, m_leaguepoint_in, m_leaguepoint_out, m_starLimit, m_uiName, m_use_function)
FIELDS(EquipmentDef, m_id, m_name, m_place, m_endure, m_rand_prop, m_phy_attack_bottom, m_phy_attack_top, m_phy_defence,
       m_magic_attack_bottom, m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_hp, m_hole,
       m_hole_coin, m_max_hole, m_hole_prop)
FIELDS(EquipattributeDef, m_id, m_name, m_type, m_attribute)
FIELDS(Equip_starDef, m_id, m_quality, m_star, m_hp, m_atk_min, m_atk_max, m_magic_min, m_magic_max, m_dow_min,
       m_dow_max, m_def, m_magic_def, m_hit, m_miss, m_crit, m_crit_dodge, m_ren_xin, m_coin, m_cost_item, m_next_id)
FIELDS(Equip_rand_propDef, m_id, m_hp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom, m_magic_attack_top,
       m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_phy_defence, m_hit, m_miss, m_crit_damage, m_crit,
       m_crit_dodge, m_cancel_damage, m_suck_blood, m_rebound_damage, m_aspeed, m_speed)
FIELDS(Equip_rand_prop_goldDef, m_id, m_hp, m_phy_attack_bottom, m_phy_attack_top, m_magic_attack_bottom,
       m_magic_attack_top, m_dow_attack_bottom, m_dow_attack_top, m_magic_defence, m_phy_defence, m_hit, m_miss,
       m_crit_damage, m_crit, m_crit_dodge, m_cancel_damage, m_suck_blood, m_rebound_damage, m_aspeed, m_speed)
FIELDS(Equip_boxDef, m_id, m_type, m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems)
FIELDS(BoxDef, m_id, m_type, m_awardItems, m_zhanShiRandAwardItems, m_faShiRandAwardItems, m_daoShiRandAwardItems)
FIELDS(Optional_boxDef, m_id, m_awardItems, m_zhanShiAwardItems, m_faShiAwardItems, m_daoShiAwardItems)
FIELDS(EquipCollectionDef, m_id, m_suitid, m_name, m_icon, m_quality, m_minlevle, m_usecareer, m_usesex, m_totalnum,
       m_content, m_attributes_points)
FIELDS(MedalDef, m_id, m_hp, m_atk_min, m_atk_max, m_magic_atk_min, m_magic_atk_max, m_dow_atk_min, m_dow_atk_max,
       m_def, m_magic_def, m_ren_xin, m_crit_damage, m_cost_coin, m_cost_honor, m_cost_item, m_level, m_next_id,
       m_order)
FIELDS(ItemTransferDef, m_id, m_des)
FIELDS(Gold_stoneDef, m_id, m_rate, m_next_id)

void ItemDef::OnLoaded() {
    // Empty pieces are skipped, so "1,,3" yields just "1" and "3". Codes are appended, so ShowType
    // is expected to start empty.
    for (std::string& code : Split(m_btnShowType, ',')) {
        if (!code.empty()) m_ex.ShowType.push_back(std::move(code));
    }
    m_ex.EquipMesh = Split(m_equipMesh, ';');
    // Things show in the colour of their quality, money and points in their own.
    const auto type = static_cast<ITEM_TYPE>(m_type);
    // This return must stay below the two splits, because money and point items need ShowType and
    // EquipMesh as well. An empty bag icon also leaves the drop icon without a tint.
    if (m_bagicon.empty() || type == ITEM_TYPE::COIN_ITEM || type == ITEM_TYPE::VALUE_ITEM) return;
    // Drops the first character of the colour format and keeps the next six; a format beginning
    // "[ff8000" would give "#ff8000". The format must not be empty, since substr throws when the
    // start lies past the end.
    const std::string tint = "#" + Helpers::GetColorFormatByQuality(m_quality).substr(1, 6);
    // Pointers are used so that the tint is added to the record's own strings and not to copies.
    for (std::string* icon : {&m_bagicon, &m_dropicon}) {
        // An icon that already carries a "#" keeps its own colour, which also prevents a second
        // tint.
        if (!icon->empty() && icon->find('#') == icon->npos) *icon += tint;
    }
}

// The result points into the record itself, so it is valid only as long as the record is. It is
// null when no record is found.
const ItemDefEx* ItemDefManager::GetExDataByID(int32_t id) const {
    const ItemDef* def = GetDataByID(id);
    return def ? &def->m_ex : nullptr;
}

void EquipattributeDef::OnLoaded() {
    m_ex.Attr = Cells::Places(m_type, ';');
    // Empty text, or text ending in ";", leaves a last entry with no type behind it, so it is
    // removed: "1;2;" should keep two entries. pop_back needs a non-empty list, so this relies on
    // Places returning an entry even for empty text.
    if (m_type.empty() || m_type.ends_with(';')) m_ex.Attr.pop_back();
    // The values stay text, and the trimming above applies to Attr alone.
    m_ex.AttrValue = Split(m_attribute, ';');
}

// Works as the item lookup does: null for an unknown id, otherwise a pointer that lives as long as
// the record.
const EquipattributeDefEx* EquipattributeDefManager::GetExDataByID(int32_t id) const {
    const EquipattributeDef* def = GetDataByID(id);
    return def ? &def->m_ex : nullptr;
}

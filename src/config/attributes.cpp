/*
 * Sums the attributes that a record of any table gives, by matching its column names against one
 * fixed list of spellings. AttributesOf walks the columns of the record type, translates each name
 * through kColumns and, in tables that have separate columns for each career, asks CareerOf
 * whether the column counts for the given career. A column whose spelling is not listed is passed
 * over silently, so a new attribute column needs an entry here.
 */
#include "config/attributes.h"

#include "config/record.h"

namespace {

using A = Attribute_Type;
// Several spellings may lead to one attribute; if a record has more than one of them, their values
// add up.
const std::unordered_map<std::string_view, A> kColumns = {
    {"m_hp", A::Max_HP},
    {"m_hp_warrior", A::Max_HP},
    {"m_hp_master", A::Max_HP},
    {"m_hp_taoist", A::Max_HP},
    {"m_mp", A::Max_MP},
    {"m_phy_attack_bottom", A::Min_PhyAttack},
    {"m_atk_min", A::Min_PhyAttack},
    {"m_phy_attack_top", A::Max_PhyAttack},
    {"m_atk_max", A::Max_PhyAttack},
    {"m_magic_attack_bottom", A::Min_MagAttack},
    {"m_magic_min", A::Min_MagAttack},
    {"m_magic_atk_min", A::Min_MagAttack},
    {"m_magic_attack_top", A::Max_MagAttack},
    {"m_magic_max", A::Max_MagAttack},
    {"m_magic_atk_max", A::Max_MagAttack},
    {"m_dow_attack_bottom", A::Min_TasAttack},
    {"m_dow_min", A::Min_TasAttack},
    {"m_dow_atk_min", A::Min_TasAttack},
    {"m_dow_attack_top", A::Max_TasAttack},
    {"m_dow_max", A::Max_TasAttack},
    {"m_dow_atk_max", A::Max_TasAttack},
    {"m_phy_defence", A::Phy_Defen},
    {"m_def", A::Phy_Defen},
    {"m_magic_defence", A::Mag_Defen},
    {"m_magic_def", A::Mag_Defen},
    {"m_hit", A::Hit_Rate},
    {"m_miss", A::Lose_Rata},
    {"m_dodge", A::Lose_Rata},
    {"m_miss_rate", A::Lose_Rata},
    {"m_aspeed", A::Attack_Speed},
    {"m_ren_xin", A::Tenacity},
    {"m_cancel_damage", A::Tenacity},
    {"m_cancel_damage_percent", A::Tenacity},
    {"m_ignoredef", A::DefenOverLook},
    {"m_ignore_def", A::DefenOverLook},
    {"m_rebound_damage", A::Refelect},
    {"m_rebounddamage", A::Refelect},
    {"m_suck_blood", A::SuckBlood},
    {"m_suckblood", A::SuckBlood},
    {"m_crit", A::CRI},
    {"m_critrate", A::CRI},
    {"m_crit_rate", A::CRI},
    {"m_crit_damage", A::CriticalHit},
    {"m_critdamage", A::CriticalHit},
    {"m_crit_dodge", A::Resist},
    {"m_critdodge", A::Resist},
    {"m_speed", A::MoveSpeed},
    {"m_add_speed", A::MoveSpeed},
};

// The career that alone takes the column of a table with columns for each; 0 for all.
int32_t CareerOf(std::string_view column, A attribute) {
    // The suffix is tested first because the attribute cannot tell these columns apart:
    // "m_hp_master" maps to Max_HP, which belongs to no career below, yet must give 2.
    if (column.ends_with("_warrior")) return 1;
    if (column.ends_with("_master")) return 2;
    if (column.ends_with("_taoist")) return 3;
    if (attribute == A::Min_PhyAttack || attribute == A::Max_PhyAttack) return 1;
    if (attribute == A::Min_MagAttack || attribute == A::Max_MagAttack) return 2;
    if (attribute == A::Min_TasAttack || attribute == A::Max_TasAttack) return 3;
    return 0;
}

}  // namespace

// The record must really be of the given type, since the untyped pointer is read through that
// type's columns.
AttributeValues AttributesOf(const RecordType& type, const void* record, int32_t career) {
    AttributeValues values;
    // One m_hp_warrior column marks the whole table as split. In other tables career has no effect
    // and every attack column counts.
    const bool isSplit = std::any_of(type.columns.begin(), type.columns.end(), [](const Column& column) {
        return column.name == std::string_view("m_hp_warrior");
    });
    // Elsewhere m_exp is what a level costs or a task gives.
    const bool addsExp = type.name == std::string_view("StoneDef") || type.name == std::string_view("Soul_bonusDef");
    for (const Column& column : type.columns) {
        if (column.kind != ColumnKind::Int32) continue;
        const auto found = kColumns.find(column.name);
        const bool isExp = addsExp && column.name == std::string_view("m_exp");
        // m_exp is kept out of kColumns so that a cost, such as the one in Fashion_levelDef, is
        // never counted as a bonus.
        if (found == kColumns.end() && !isExp) continue;
        // isExp is tested first because found may be the end iterator here.
        const A attribute = isExp ? A::AddExp : found->second;
        const int32_t only = isSplit ? CareerOf(column.name, attribute) : 0;
        // With career 2, m_hp_master and the magic attacks count, m_hp_warrior is skipped, and
        // shared columns such as m_phy_defence still count.
        if (only != 0 && only != career) continue;
        // Zero values are skipped before values is indexed.
        if (const int32_t value = IntOf(column, record)) values[attribute] += value;
    }
    return values;
}

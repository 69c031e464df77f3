/*
 * Turns an item's attributes into sums, display lines and a power figure. SumOf gathers the item's
 * sources into a table of the kind that Of prints and PowerOf weighs; OfRolled instead takes a
 * list of rolled values and colours each by the grade it reaches in the item's row of ranges.
 * Attacks come as a bottom and a top, and the code relies on a bottom's enum number being one
 * below its top's.
 */
#include "items/attribute_lines.h"

#include "config/forging_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"

namespace {
using A = Attribute_Type;

bool IsBottom(A type) { return type == A::Min_PhyAttack || type == A::Min_MagAttack || type == A::Min_TasAttack; }
bool IsTop(A type) { return type == A::Max_PhyAttack || type == A::Max_MagAttack || type == A::Max_TasAttack; }

// Links a type to the column that holds its ranges. A type missing here has no grade; its value is
// still shown, as quality 0.
constexpr std::pair<A, std::string Equip_rand_propDef::*> kGrades[] = {
    {A::Max_HP, &Equip_rand_propDef::m_hp},
    {A::Min_PhyAttack, &Equip_rand_propDef::m_phy_attack_bottom},
    {A::Max_PhyAttack, &Equip_rand_propDef::m_phy_attack_top},
    {A::Min_MagAttack, &Equip_rand_propDef::m_magic_attack_bottom},
    {A::Max_MagAttack, &Equip_rand_propDef::m_magic_attack_top},
    {A::Min_TasAttack, &Equip_rand_propDef::m_dow_attack_bottom},
    {A::Max_TasAttack, &Equip_rand_propDef::m_dow_attack_top},
    {A::Phy_Defen, &Equip_rand_propDef::m_phy_defence},
    {A::Mag_Defen, &Equip_rand_propDef::m_magic_defence},
    {A::Hit_Rate, &Equip_rand_propDef::m_hit},
    {A::Lose_Rata, &Equip_rand_propDef::m_miss},
    {A::Attack_Speed, &Equip_rand_propDef::m_aspeed},
    {A::Tenacity, &Equip_rand_propDef::m_cancel_damage},
    {A::Refelect, &Equip_rand_propDef::m_rebound_damage},
    {A::SuckBlood, &Equip_rand_propDef::m_suck_blood},
    {A::CRI, &Equip_rand_propDef::m_crit},
    {A::CriticalHit, &Equip_rand_propDef::m_crit_damage},
    {A::Resist, &Equip_rand_propDef::m_crit_dodge},
    {A::MoveSpeed, &Equip_rand_propDef::m_speed},
};

// From 0, the worst; -1 for a value that the table doesn't expect.
int32_t GradeOf(const Equip_rand_propDef* def, A type, int32_t value) {
    const auto found =
        std::find_if(std::begin(kGrades), std::end(kGrades), [type](auto& g) { return g.first == type; });
    // The column is read last, since it needs both a row and a found entry.
    if (!def || found == std::end(kGrades) || (def->*found->second).empty()) return -1;
    int32_t grade = 0;
    // With "1,5;6,10" a value of 7 passes the first range and gets grade 1. Both ends belong to a
    // range, and where ranges overlap the earlier one wins.
    for (const std::string& range : Split(def->*found->second, ';')) {
        const std::vector<std::string> ends = Split(range, ',');
        const auto least = ReadInt(ends[0]), most = ends.size() > 1 ? ReadInt(ends[1]) : std::nullopt;
        if (!least || !most) DebugHelper::LogError(DebugTypeEnum::ResourseLog, "no range of an attribute: " + range);
        if (least && most && *least <= value && value <= *most) return grade;
        // An unreadable range is logged but still takes up a grade, so those after it keep their
        // numbers.
        ++grade;
    }
    return -1;
}

std::string Colored(int32_t value, int32_t grade) {
    constexpr int32_t kFull = 5, kBest = 6;
    // Must come before the mark is chosen: grade 7 becomes 0 and gets quality 1 without the mark,
    // while 5 and 6 get the mark and qualities 6 and 7.
    if (grade > kBest) grade = 0;
    return Helpers::GetStringByQuality(ToText(value) + (grade >= kFull ? "(已满)" : ""), grade + 1);
}
}  // namespace

AttributeValues AttributeLines::SumOf(const Item& item) {
    AttributeValues sum;
    const auto add = [&](const AttributeValues& values) {
        for (const auto& [type, value] : values) sum[type] += value;
    };
    add(item.BaseAttribute());
    add(item.BaseStrongAttribute());
    add(item.BaseStoneAttribute());
    add(item.HotEquipAttribute());
    if (item.GetConsolidateDef()) add(item.GetConsolidateDef()->mDicAttributeValueDic);
    for (const Properity& each : item.RandomAttribute()) sum[static_cast<A>(each.id)] += each.value;
    return sum;
}

AttributeLines::List AttributeLines::Of(const AttributeValues& values) {
    List lines;
    // Sorted by type number, so the lines keep one order whatever the table's own.
    for (const auto& [type, value] : std::map<A, int32_t>(values.begin(), values.end())) {
        if (IsBottom(type)) continue;
        std::string text = ToText(value);
        if (IsTop(type)) {
            // Top 10 with bottom 4 reads "4-10", and without a bottom "0-10".
            const auto bottom = values.find(static_cast<A>(static_cast<int32_t>(type) - 1));
            text = ToText(bottom == values.end() ? 0 : bottom->second) + "-" + text;
        }
        lines.push_back({type, Helpers::GetAttributeStringByType(type), text});
    }
    return lines;
}

int32_t AttributeLines::PowerOf(const AttributeValues& values, int32_t career) {
    const auto sum = [&](std::initializer_list<A> types) {
        int32_t all = 0;
        for (const A type : types) {
            const auto found = values.find(type);
            all += found == values.end() ? 0 : found->second;
        }
        return all;
    };
    const float lifeForOne = Item::GetCareerFightRatioValue(career);
    // A ratio of 0 or less can't serve as a divisor, so life then adds nothing.
    const int32_t life = lifeForOne > 0 ? ToInt(static_cast<float>(sum({A::Max_HP})) / lifeForOne) : 0;
    // Careers 1, 2 and 3 give types 7, 9 and 11, paired with 6, 8 and 10; for any other career the
    // attack below is 0.
    const A top = static_cast<A>(5 + 2 * career);  // of the career's pair of attacks
    const int32_t attack = career >= 1 && career <= 3 ? sum({top, static_cast<A>(static_cast<int32_t>(top) - 1)}) : 0;
    const int32_t special = sum({A::Hit_Rate, A::Lose_Rata, A::CRI, A::Resist, A::Tenacity, A::CriticalHit,
                                 A::SuckBlood, A::Refelect, A::Attack_Speed, A::MoveSpeed, A::DefenOverLook});
    // Life 5, attack 20, defence 10 and special 2 give 10 * (5 + 60 + 60 + 20) = 1450.
    return 10 * (life + 3 * attack + 6 * sum({A::Phy_Defen, A::Mag_Defen}) + 10 * special);
}

// The ends of an attack are rolled apart, and have names of their own.
AttributeLines::List AttributeLines::OfRolled(const Item& item, const std::vector<Properity>& values) {
    // One distance serves all six attack types, so their own names must be numbered in the same
    // order as the attacks.
    constexpr int32_t kToOwnName = static_cast<int32_t>(A::PhyAtkMin) - static_cast<int32_t>(A::Min_PhyAttack);
    // Without a row for the item each value gets grade -1 and is still listed.
    const Equip_rand_propDef* def = Equip_rand_propDefManager::instance().GetDataByID(item.ItemID());
    List lines;
    for (const auto& [id, value] : values) {
        const auto type = static_cast<A>(id);
        const bool isAttack = IsBottom(type) || IsTop(type);
        lines.push_back({type, Helpers::GetAttributeStringByType(isAttack ? id + kToOwnName : id),
                         Colored(value, GradeOf(def, type, value))});
    }
    return lines;
}

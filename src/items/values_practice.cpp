/*
 * Builds items as the practice server sends them and sums what a role's worn pieces are worth.
 * NewPracticeItem makes a fresh piece; Strengthen and RollValues then change it in place and may
 * be called again on the same piece. WornAttributes adds the pieces' values to those of the
 * functions that PracticeWorth objects have entered.
 */
#include "items/values_practice.h"

#include "config/cells.h"
#include "config/forging_tables.h"
#include "items/attribute_lines.h"
#include "items/bag_practice.h"
#include "items/equip_ments.h"
#include "proto/bag.pb.h"
#include "support/practice_server.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
// Hot pieces carry their grade in its place.
int64_t FirstStar(const Item& item) {
    if (item.Quality() == Item_Quality::Hot) return 2;
    // A weapon's first star depends on its class: career 2 starts at 200. Callers add their steps
    // to this base.
    if (item.Equipment() == EquipSlot::Weapon) return item.UseCareer() * 100;
    return item.Equipment() == EquipSlot::Clothe ? 400 : 500;
}

}  // namespace

item_info NewPracticeItem(PracticeLink& link, int32_t itemId, int32_t count, int32_t bind) {
    const Item item(itemId);
    item_info info;
    info.set_id(link.server.NewId());
    info.set_item_id(itemId);
    info.set_type(static_cast<int32_t>(item.GetItemType()));
    info.set_count(count);
    info.set_bind(bind);
    for (const auto& [type, value] : item.BaseAttribute()) {
        properity& each = *info.add_base();
        each.set_id(static_cast<int32_t>(type));
        each.set_value(value);
    }
    if (item.GetItemType() == ITEM_TYPE::EQUIP_ITEM) {
        info.set_rise_star(FirstStar(item));
        // A new piece may reach level 3 at first, or less where its own limit is lower.
        info.set_stars_limit(std::min(3, item.info()->m_starLimit));
    }
    if (item.GetItemType() == ITEM_TYPE::FABAO_ITEM) {
        info.set_strong_level(1);
        info.set_rise_star(static_cast<int32_t>(Item_Quality::Green));
    }
    return info;
}

void Strengthen(item_info& piece, int32_t level) {
    const Item item(piece.item_id());
    piece.set_strong_level(level);
    // Cleared first, since the values of a level replace those of the level before; otherwise they
    // would pile up with each call.
    piece.clear_base_strong();
    const StrengthCostDefEx* gain =
        Strength_costDefManager::instance().GetExtDataByID(JoinedKey({item.Quality(), item.UseLevel(), level}));
    // Without a table row for this quality, use level and level the list stays empty, though the
    // new level is already set.
    for (const auto& [type, value] : gain ? gain->Values : AttributeValues()) {
        // Strengthening raises only what the piece has from the start and brings no new kind of
        // value.
        if (!item.BaseAttribute().contains(type)) continue;
        properity& each = *piece.add_base_strong();
        each.set_id(static_cast<int32_t>(type));
        each.set_value(value);
    }
}

void RollValues(item_info& piece, const std::vector<int32_t>& locked, int32_t dice) {
    using A = Attribute_Type;
    const auto* ranges = Equip_rand_propDefManager::instance().GetDataByID(piece.item_id());
    // A piece without a row keeps its rolled values as they are.
    if (!ranges) return;
    const std::pair<A, const std::string*> kinds[] = {{A::Max_HP, &ranges->m_hp},
                                                      {A::Phy_Defen, &ranges->m_phy_defence},
                                                      {A::Mag_Defen, &ranges->m_magic_defence},
                                                      {A::Hit_Rate, &ranges->m_hit},
                                                      {A::Lose_Rata, &ranges->m_miss}};
    constexpr int32_t kLines = 4;
    while (piece.rand_size() < kLines) piece.add_rand();
    for (int32_t line = 0; line < kLines; ++line) {
        // Locked lines count from 1, the loop from 0. They are skipped whole and keep type and
        // value.
        if (std::ranges::find(locked, line + 1) != locked.end()) continue;
        // Four neighbours out of five kinds, so one roll without locks has no kind twice. Dice 7
        // starts at 7 % 5 = 2 and gives Mag_Defen, Hit_Rate, Lose_Rata and Max_HP.
        const auto& [type, cell] = kinds[static_cast<std::size_t>(dice + line) % std::size(kinds)];
        const auto grades = Split(*cell, ';');
        const auto& range = grades[static_cast<std::size_t>(dice + line * 3) % grades.size()];
        piece.mutable_rand(line)->set_id(static_cast<int32_t>(type));
        // The lower end of the range plus 0 to 2; dice 7 adds 1.
        piece.mutable_rand(line)->set_value(Cells::Place(range, 0) + dice % 3);
    }
}

namespace {
// Made at first use, so entries can arrive during static initialization in any order.
std::vector<AttributeValues (*)(PracticeRole&)>& Worths() {
    static auto* worths = new std::vector<AttributeValues (*)(PracticeRole&)>;
    return *worths;
}
}  // namespace
// Keeps only the function; it is called anew for each sum and so sees the role as it is then.
PracticeWorth::PracticeWorth(AttributeValues (*of)(PracticeRole&)) { Worths().push_back(of); }

AttributeValues WornAttributes(PracticeRole& role) {
    AttributeValues sum;
    const auto add = [&](const AttributeValues& values) {
        // A type not yet in the sum starts at zero, so sources may bring different types.
        for (const auto& [type, value] : values) sum[type] += value;
    };
    for (const auto& [part, piece] : BagOf(role).worn) {
        const Item item(piece);
        add(AttributeLines::SumOf(item));
        add(item.StarAttribute());
    }
    for (const auto of : Worths()) add(of(role));
    return sum;
}

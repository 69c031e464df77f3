/*
 * Shows a wing on a model of the player and works out what the wing tables say about it. SetWing
 * and SetView both dress the look that Wearer prepares, one with a real wing and one with a mere
 * appearance. The Wings functions read the tables for a career's line of steps, the attributes to
 * list and the cost of a step.
 */
#include "features/wings/wing_info.h"

#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(UIWingInfo, (m_mesh, m_name, m_level), ())

namespace {
// Without a weapon, which would hide the wing. Somebody of another career wears his plain clothes.
PlayerLook Wearer(int32_t career) {
    PlayerLook look = PlayerLook::Of(Helpers::playerInfo());
    // For another career only the career and the player's sex are kept, as his own clothes belong
    // to his own career.
    if (static_cast<int32_t>(look.m_career) != career) {
        const Sex_Type sex = look.m_sex;
        look = {};
        look.m_career = static_cast<Career_Type>(career);
        look.m_sex = sex;
    }
    look.m_weaponId = look.m_FashionWeaponId = 0;
    return look;
}
}  // namespace

void UIWingInfo::SetWing(const WingDef& def) {
    PlayerLook look = Wearer(def.m_career);
    look.m_wingId = def.m_id;
    // Cleared so that an appearance the player wears does not stand in for the wing to be shown.
    look.m_wingViewId = 0;
    m_mesh->SetEquipment(look);
    m_name->SetText(Helpers::Language(def.m_name));
    m_level->SetText(Wings::LevelText(def));
}

void UIWingInfo::SetView(const Wing_viewDef& def) {
    PlayerLook look = Wearer(def.m_career);
    // The look keeps the player's own wing but has at least wing 1: 0 becomes 1, while 7 stays 7.
    look.m_wingId = std::max(look.m_wingId, 1);
    look.m_wingViewId = def.m_id;
    m_mesh->SetEquipment(look);
    m_name->SetText(Helpers::Language(def.m_name));
    // An appearance has no level, so the text left by an earlier SetWing is wiped.
    m_level->SetText("");
}

const WingDef* Wings::Own() { return WingDefManager::instance().GetDataByID(Helpers::playerInfo().m_wings); }

std::vector<const WingDef*> Wings::LineOf(int32_t career) {
    std::vector<const WingDef*> line;
    const auto rows = WingDefManager::instance().data();
    const auto first = std::ranges::find_if(
        rows, [&](const WingDef& def) { return def.m_career == career && def.m_quality == 1 && def.m_level == 1; });
    const WingDef* step = first == rows.end() ? nullptr : &*first;
    // Follows m_next_id from quality 1, level 1 until an id has no row. The count of rows bounds
    // the walk, so ids that lead in a circle cannot keep it going for ever. A career without a
    // first step gives an empty line.
    while (step && line.size() < rows.size()) {
        line.push_back(step);
        step = WingDefManager::instance().GetDataByID(step->m_next_id);
    }
    return line;
}

std::string Wings::LevelText(const WingDef& def) {
    return Helpers::Language(def.m_qualityName, Helpers::GetNumChinese(def.m_quality), def.m_level);
}

AttributeLines::List Wings::LinesOf(const WingDef& def) {
    using enum Attribute_Type;
    // The table counts these kinds from 1, so 1 is Max_HP and 9 is DefenOverLook; the order must
    // not change.
    constexpr Attribute_Type kKinds[] = {Max_HP,    Max_PhyAttack, Max_MagAttack, Max_TasAttack, Phy_Defen,
                                         Mag_Defen, MoveSpeed,     SuckBlood,     DefenOverLook};
    constexpr int32_t kValue = 1;  // else a text stands in its place
    const AttributeLines::List values = AttributeLines::Of(AttributesOf(def));
    AttributeLines::List lines;
    // The data comes in pairs of kind and display: 1, 1, 7, 500 lists Max_HP with its value and
    // MoveSpeed with text 500. A last number without a partner is ignored, and so is a kind
    // outside the table.
    for (std::size_t i = 0; i + 1 < def.showListData.size(); i += 2) {
        const int32_t kind = def.showListData[i], shows = def.showListData[i + 1];
        if (kind < 1 || kind > std::ssize(kKinds)) continue;
        const Attribute_Type type = kKinds[kind - 1];
        const auto found = std::ranges::find(values, type, &AttributeLine::type);
        lines.push_back({type, Helpers::GetAttributeStringByType(type),
                         shows != kValue         ? Helpers::Language(shows)
                         : found == values.end() ? "0"
                                                 : found->value});
    }
    return lines;
}

StepCost Wings::CostOf(const WingDef& def) {
    constexpr std::size_t kMost = 2;
    StepCost cost = StepCost::Of(Currency_Type::BindGold_Type, def.m_cost_coin);
    const std::vector<StepCost::Line> things = StepCost::Read(def.m_cost_item).Lines();
    // At most the first two things count; further ones in the table do not enter the cost.
    for (std::size_t i = 0; i < std::min(things.size(), kMost); ++i)
        cost = cost + StepCost::Of(things[i].item, things[i].number);
    return cost;
}

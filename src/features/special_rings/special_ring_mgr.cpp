/*
 * Holds the rings of the player's career with their levels and works out which of them can be
 * activated or raised now. Conditions and prices are lists of numbers in the tables, which Ways
 * and CostOf turn into values that the window uses too. InitSpecialRingDef has to run before
 * SetLevel, and the searches go through the rings in the table's order, so the first match wins.
 */
#include "features/special_rings/special_ring_mgr.h"

#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "units/unit_records.h"

static const RedDotRule s_reminder{XRedDotEnum::SpecialRingFun, Function_Type::Specialring_Fun,
                                   [] { return SpecialRingMgr::instance().HasReminder(); }};

SpecialRingType SpecialRingMgr::Ring::Type() const { return static_cast<SpecialRingType>(def->m_type); }
// The table lists one skill for each level, so their number is the highest level.
int32_t SpecialRingMgr::Ring::MostLevels() const {
    return static_cast<int32_t>(TableHelper::GetIntArray(def->m_skill).size());
}
const SkillDef* SpecialRingMgr::Ring::SkillAt(int32_t at) const {
    const std::vector<int32_t> skills = TableHelper::GetIntArray(def->m_skill);
    // Level 1 is the first skill, at index 0. Level 0 wraps round to a huge index and fails the
    // size test below, as a level past the end does.
    const auto index = static_cast<std::size_t>(at - 1);
    return index < skills.size() ? SkillDefManager::instance().GetDataByID(skills[index]) : nullptr;
}

bool SpecialRingMgr::Ring::CanRise() const {
    // A sleeping ring is judged by its conditions, an active one by the price written in the skill
    // of its present level. Active rings of the other types never rise.
    if (level <= 0) return CanOpen(def->m_unlock);
    const SkillDef* skill = Type() == SpecialRingType::CanLvUp ? SkillAt(level) : nullptr;
    return skill && CanLvUp(skill->m_level_up);
}

void SpecialRingMgr::InitSpecialRingDef() {
    // This drops the levels too: every ring counts as sleeping until the server has told its
    // level.
    m_rings.clear();
    for (const SpecialRingDef& def : SpecialRingDefManager::instance().data()) {
        if (def.m_usecareer == 0 || def.m_usecareer == Helpers::playerInfo().m_career) m_rings[def.m_id] = {&def};
    }
}

void SpecialRingMgr::SetLevel(int32_t id, int32_t level) {
    auto ring = m_rings.find(id);
    if (ring != m_rings.end()) ring.value().level = level;
    PlayerChanges::Note();
}

// The pointer leads into m_rings, so don't keep it beyond the next InitSpecialRingDef, which
// clears them.
const SpecialRingMgr::Ring* SpecialRingMgr::Find(int32_t id) const {
    const auto found = m_rings.find(id);
    return found == m_rings.end() ? nullptr : &found->second;
}
bool SpecialRingMgr::HaveTransmit() const {
    return std::any_of(m_rings.begin(), m_rings.end(), [](const auto& each) {
        return each.second.Type() == SpecialRingType::Transmit && each.second.level > 0;
    });
}
bool SpecialRingMgr::HasReminder() const { return FirstToRise() != 0; }
int32_t SpecialRingMgr::FirstToRise() const {
    const auto found =
        std::find_if(m_rings.begin(), m_rings.end(), [](const auto& each) { return each.second.CanRise(); });
    return found == m_rings.end() ? 0 : found->first;
}
int32_t SpecialRingMgr::FirstToLevel() const {
    int32_t unfinished = 0, finished = 0;
    for (const auto& [id, ring] : m_rings) {
        if (ring.Type() != SpecialRingType::CanLvUp) continue;
        if (ring.CanRise()) return id;
        // Remembers the first ring of each kind in case none can rise. A sleeping ring has level 0
        // and so counts as unfinished.
        int32_t& first = ring.level < ring.MostLevels() ? unfinished : finished;
        if (first == 0) first = id;
    }
    return unfinished != 0 ? unfinished : finished;
}

// ---- What it takes

int64_t SpecialRingMgr::Way::Reached() const {
    switch (kind) {
        case Days: return GameGlobalData::instance().m_loginDays;
        case Vip: return Helpers::playerData().m_vipLevel;
        case Gold: return Helpers::playerData().m_gold;
        default: return 0;
    }
}
// The comparisons need Days, Vip and Gold to stay neighbours in the enum. A kind outside it is
// never met.
bool SpecialRingMgr::Way::IsMet() const { return kind == Free || (kind >= Days && kind <= Gold && Reached() >= value); }
std::string SpecialRingMgr::Way::Text() const {
    constexpr int32_t kDays = 302702004;  // and the others behind it
    // The texts lie in the order of the enum: Vip is one behind Days and gives 302702005, Gold
    // gives 302702006.
    return kind >= Days && kind <= Gold ? Helpers::Language(kDays + kind - Days, value) : "";
}

std::vector<SpecialRingMgr::Way> SpecialRingMgr::Ways(std::string_view unlock) {
    std::vector<Way> ways;
    for (const std::vector<int32_t>& way : TableHelper::GetListIntArray(unlock)) {
        if (way.size() >= 2) ways.push_back({way[0], way[1]});
    }
    return ways;
}
// One met way is enough, and a ring without any way stays shut.
bool SpecialRingMgr::CanOpen(std::string_view unlock) { return std::ranges::any_of(Ways(unlock), &Way::IsMet); }

StepCost SpecialRingMgr::CostOf(std::string_view cost) {
    enum : int32_t { kGold = 2, kCoins = 3, kItem = 7 };
    StepCost sum;
    for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(cost)) {
        // An entry is kind, id and amount. Only items use the id, so {7, 50, 3} asks for three of
        // item 50, while {3, 0, 200} asks for 200 coins.
        if (entry.size() < 3) continue;
        if (entry[0] == kGold) sum = sum + StepCost::Of(Currency_Type::Shoe_Type, entry[2]);
        if (entry[0] == kCoins) sum = sum + StepCost::Of(Currency_Type::BindGold_Type, entry[2]);
        if (entry[0] == kItem) sum = sum + StepCost::Of(entry[1], entry[2]);
    }
    return sum;
}
bool SpecialRingMgr::CanLvUp(std::string_view cost) {
    const StepCost sum = CostOf(cost);
    // An empty price means that there is no further step, not that it is free.
    return !sum.IsFree() && sum.IsCovered();
}

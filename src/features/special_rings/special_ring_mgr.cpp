#include "features/special_rings/special_ring_mgr.h"

#include "config/fabao_tables.h"
#include "config/skill_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "items/item_count_watch.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "units/unit_records.h"

static const ItemCountWatch s_essence{ItemCountWatch::SpecialRings, [](int32_t itemId, int32_t) {
                                          constexpr int32_t kRingEssence = 50040006;
                                          if (itemId == kRingEssence) SpecialRingMgr::instance().SetSpecialRingRed();
                                      }};

static const RedDotRule s_reminder{XRedDotEnum::SpecialRingFun,
                                   [] { return SpecialRingMgr::instance().HasReminder(); }};

namespace {
SpecialRingType TypeOf(const SpecialRingMgr::Ring& ring) { return static_cast<SpecialRingType>(ring.def->m_type); }

bool CanRise(const SpecialRingMgr::Ring& ring) {
    if (ring.level <= 0) return SpecialRingMgr::CanOpen(ring.def->m_unlock);
    if (TypeOf(ring) != SpecialRingType::CanLvUp) return false;
    const std::vector<int32_t> skills = TableHelper::GetIntArray(ring.def->m_skill);
    const auto index = static_cast<std::size_t>(ring.level - 1);
    const SkillDef* skill = index < skills.size() ? SkillDefManager::instance().GetDataByID(skills[index]) : nullptr;
    return skill && SpecialRingMgr::CanLvUp(skill->m_level_up);
}
}  // namespace

void SpecialRingMgr::InitSpecialRingDef() {
    m_rings.clear();
    for (const SpecialRingDef& def : SpecialRingDefManager::instance().data()) {
        if (def.m_usecareer == 0 || def.m_usecareer == Helpers::playerInfo().m_career) m_rings[def.m_id] = {&def};
    }
}

void SpecialRingMgr::SetLevel(int32_t id, int32_t level) {
    auto ring = m_rings.find(id);
    if (ring != m_rings.end()) ring.value().level = level;
}

void SpecialRingMgr::SetSpecialRingRed() {
    for (const auto& [id, ring] : m_rings) RefSpecialRingRed(id);
}

void SpecialRingMgr::RefSpecialRingRed(int32_t id) {
    auto ring = m_rings.find(id);
    if (ring != m_rings.end()) ring.value().canRise = CanRise(ring->second);
    Raise(UIEventEnum::SpecialRingListBtnRedRef);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::SpecialRingFun);
}

bool SpecialRingMgr::HaveTransmit() const {
    return std::any_of(m_rings.begin(), m_rings.end(), [](const auto& each) {
        return TypeOf(each.second) == SpecialRingType::Transmit && each.second.level > 0;
    });
}
bool SpecialRingMgr::HasReminder() const {
    return std::any_of(m_rings.begin(), m_rings.end(), [](const auto& each) { return each.second.canRise; });
}

bool SpecialRingMgr::CanOpen(std::string_view unlock) {
    const PlayerData& player = Helpers::playerData();
    const auto conditions = TableHelper::GetListIntArray(unlock);
    return std::any_of(conditions.begin(), conditions.end(), [&](const std::vector<int32_t>& condition) {
        if (condition.size() < 2) return false;
        switch (condition[0]) {
            case 1: return true;
            case 2: return GameGlobalData::instance().m_loginDays >= condition[1];
            case 3: return player.m_vipLevel >= condition[1];
            case 4: return player.m_gold >= condition[1];
            default: return false;
        }
    });
}

bool SpecialRingMgr::CanLvUp(std::string_view cost) {
    const PlayerData& player = Helpers::playerData();
    bool isAnything = false;
    for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(cost)) {
        if (entry.size() < 3) return false;
        int32_t owned = 0;
        switch (entry[0]) {
            case 2: owned = player.m_gold; break;
            case 3: owned = player.m_bindCoin; break;
            case 7: owned = player.m_items->GetPackageIDItemNum(entry[1]); break;
            default: continue;
        }
        if (owned < entry[2]) return false;
        isAnything = true;
    }
    return isAnything;
}

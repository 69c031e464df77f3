/*
 * Reads the FashionDef rows into what the gallery offers: outfits and wings become entries,
 * strengthening levels and medals go to lists of their own. Entering a role rebuilds it all and
 * picks the first choices; a change of level only rereads the medals. Lists by career are indexed
 * by career less one. An entry keeps a pointer to its row, so the table has to outlive the
 * entries.
 */
#include "features/gallery/fashion_manager.h"

#include "config/appearance_tables.h"
#include "config/cells.h"
#include "config/item_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"
#include "player/player_watch.h"
#include "units/unit_records.h"

static const Step s_leaveRole{LeaveRole::FashionManager, &FashionManager::Renew};
static const Step s_enterRole{EnterRole::FashionManager, [] { FashionManager::instance().InitFashion(); }};
// Only the medals are reread, because Proposed looks at the level whenever it is called.
static const PlayerWatch s_level{Property_Type::Level, [] { FashionManager::instance().UpdateFashionInfo(); }};

namespace {
// These are the values of m_type in the table, from 1 to 4.
enum Kind : int32_t { kOutfit = 1, kStrongLevels, kMedals, kWings };
// The order is that of the careers, so one index serves here, in things and in m_medals.
const std::string FashionDef::*kThings[] = {&FashionDef::m_warrior, &FashionDef::m_master, &FashionDef::m_taoist};
}  // namespace

std::string FashionInfo::Name(Career_Type career) const {
    const int32_t names[] = {def->m_warriorName, def->m_masterName, def->m_taoistName};
    return Helpers::Language(names[static_cast<std::size_t>(career) - 1]);
}

// A malformed row ends the build; what stands by then is shown.
void FashionManager::InitFashion() {
    // It may run again for the same manager, and the reading below only appends.
    m_fashion.clear();
    m_strongLevels.clear();
    m_medals = {};
    m_selectMedal = 0;
    m_career = Career_Type::Warrior;
    try {
        for (const FashionDef& def : FashionDefManager::instance().data()) Read(def);
    } catch (const std::exception& error) {
        return DebugHelper::LogError(DebugTypeEnum::OtherLog, error.what());
    }
    // The last level in the order of the rows, not the highest: "3,6,9" and then "12" give 12.
    m_selectStrongLevel = m_strongLevels.empty() ? 0 : m_strongLevels.back();
    for (const FashionInfo& info : m_fashion) {
        if (!info.isWing) continue;
        const std::vector<int32_t>& wings = info.Of(m_career);
        const WingDef* first = wings.empty() ? nullptr : WingDefManager::instance().GetDataByID(wings.front());
        // The quality is kept, not the id, so that the choice also fits the wings of another
        // career.
        m_selectWing = first ? first->m_quality : 0;
    }
}

void FashionManager::Read(const FashionDef& def) {
    if (def.m_type == kStrongLevels) {
        // Levels come from the warrior's cell alone and hold for the three careers.
        for (const int32_t level : Cells::Strict("m_warrior", def.m_warrior)) m_strongLevels.push_back(level);
    }
    if (def.m_type == kMedals) ReadMedals(def);
    // Only outfits depend on the sex.
    const bool isOutfit = def.m_type == kOutfit && def.m_sex == Helpers::playerInfo().m_sex;
    if (!isOutfit && def.m_type != kWings) return;
    FashionInfo info{&def, def.m_type == kWings};
    for (std::size_t i = 0; i < info.things.size(); ++i) {
        info.things[i] = Cells::Strict("things", def.*kThings[i]);
        // Wings without a WingDef go here, because the page relies on finding one for the wings it
        // lists.
        if (info.isWing)
            std::erase_if(info.things[i], [](int32_t id) { return !WingDefManager::instance().GetDataByID(id); });
    }
    m_fashion.push_back(std::move(info));
}

// "medal,from level,below level;…". The player's own career and level choose the medal that is shown.
void FashionManager::ReadMedals(const FashionDef& def) {
    for (std::size_t i = 0; i < m_medals.size(); ++i) {
        for (const std::vector<int32_t>& medal : TableHelper::GetListIntArray(def.*kThings[i])) {
            // The band below reads three numbers.
            if (medal.size() < 3) continue;
            m_medals[i].push_back(medal[0]);
            const bool isOwn = Helpers::playerInfo().m_career == static_cast<int32_t>(i) + 1;
            const ItemDef* item = ItemDefManager::instance().GetDataByID(medal[0]);
            // The lower bound belongs to the band and the upper one does not: with
            // "7,1,40;8,40,60" level 39 gets 7 and level 40 gets 8.
            if (isOwn && item && Helpers::level() >= medal[1] && Helpers::level() < medal[2])
                m_selectMedal = item->m_quality;
        }
    }
}
void FashionManager::UpdateFashionInfo() {
    // ReadMedals appends, so without this the medals would double at each level.
    m_medals = {};
    for (const FashionDef& def : FashionDefManager::instance().data()) {
        if (def.m_type == kMedals) ReadMedals(def);
    }
}

int32_t FashionManager::Proposed() const {
    // The result is a place in m_fashion. Where bands overlap, the last entry wins.
    int32_t proposed = -1;
    for (std::size_t i = 0; i < m_fashion.size(); ++i) {
        const FashionDef& def = *m_fashion[i].def;
        // A bound of 0 means that the entry has no band and is not proposed.
        if (def.m_minlv != 0 && def.m_maxlv != 0 && Helpers::level() >= def.m_minlv && Helpers::level() < def.m_maxlv)
            proposed = static_cast<int32_t>(i);
    }
    return proposed;
}

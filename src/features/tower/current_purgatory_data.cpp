/*
 * Turns the dungeon row of the player's map into targets, rewards and a time limit. Enter finds
 * the row and hands it to Set, which rebuilds everything; UpdateNumber then only changes counts of
 * targets that Set has put there.
 */
#include "features/tower/current_purgatory_data.h"

#include "config/boss_tables.h"
#include "config/monster_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/reward_texts.h"
#include "framework/helpers/table_helper.h"
#include "game/game_global_data.h"
#include "scene/map_data.h"

void CurrentPurgatoryData::Enter() {
    const MapData& map = GameGlobalData::instance().mapData();
    const auto& floors = Copy_infoDefManager::instance().data();
    const auto isHere = [&](const Copy_infoDef& def) { return def.m_mapID == map.m_mapID; };
    const Copy_infoDef* entered = Copy_infoDefManager::instance().GetDataByID(map.m_copyMapConfigID);
    // The configured row counts only if it belongs to this map; otherwise the first row with the
    // map is taken. If there is none, the former data stays.
    if (entered && isHere(*entered)) return Set(*entered);
    const auto found = std::find_if(floors.begin(), floors.end(), isHere);
    if (found != floors.end()) Set(*found);
}
void CurrentPurgatoryData::Set(const Copy_infoDef& floor) {
    monster.clear();
    prop.clear();
    endtime = floor.m_duration / 1000;
    int32_t slot = -1;
    for (const std::vector<int32_t>& entry : TableHelper::GetListIntArray(floor.m_boss_id)) {
        // Counted before the checks, so a skipped entry leaves a gap: if the second of three is
        // malformed, the keys are 0 and 2.
        ++slot;
        if (entry.size() != 2) continue;
        const auto* def = MonsterPropertyDefManager::instance().GetDataByID(entry[0]);
        if (def)
            monster[slot] = {def->m_name, entry[1], 0};
        else
            DebugHelper::LogError(DebugTypeEnum::OtherLog, "没找到怪物");
    }
    prop = Rewards::OfPairs(floor.m_items);
}
void CurrentPurgatoryData::UpdateNumber(int32_t type, int32_t number) {
    // Without the check, operator[] would add an empty target for an unknown place.
    if (monster.contains(type)) monster[type].currentNumber = number;
}

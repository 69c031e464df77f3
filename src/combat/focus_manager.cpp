/*
 * Keeps two separate results about the player's surroundings. Check reads a map's row once and
 * stores its areas and wanted monster rows, while GetFocusList searches around the main character
 * anew at each call. The list it fills is a member handed out by reference, so a later call, or
 * Check, changes what an earlier caller still holds.
 */
#include "combat/focus_manager.h"

#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "units/main_character.h"
#include "units/monster_manager.h"
#include "units/player_manager.h"

void FocusManager::Check(int32_t mapId) {
    m_FocusList.clear();
    m_data = {.sceneId = mapId, .def = Change_targetDefManager::instance().GetDataByID(mapId)};
    if (!m_data.def) return;
    m_data.focusArea = m_data.def->m_role_area;
    // Empty pieces are skipped, but a piece that is no number counts as 0: "101,,x" gives 101 and
    // 0.
    for (const std::string& each : Split(m_data.def->m_targetid, ',')) {
        if (!each.empty()) m_data.focusIds.push_back(ReadInt(each).value_or(0));
    }
    if (!m_data.focusIds.empty()) m_data.showArea = m_data.def->m_target_area;
}

const std::vector<Ref<MessageCharacterController>>& FocusManager::GetFocusList() {
    constexpr float kSees = 12;
    m_FocusList.clear();
    const MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return m_FocusList;
    const Vector3 at = self->m_control->Object().Position();
    UnitDistances<MessageCharacterController> near;
    MonsterManager::instance().GetFocusMonsters(near, at, kSees);
    PlayerManager::instance().GetAllNearPlayers(near, at, kSees);
    // The higher m_monster_type comes first, then the shorter distance; players count as 0. A
    // monster of type 2 at 10 has the key (-2, 10) and precedes a player at 1 with (0, 1).
    std::ranges::stable_sort(near, {}, [](const auto& each) {
        const GamePlayerInfo& info = *each.first->Info();
        const MonsterPropertyDef* monster = info.m_objType == OBJECT_TYPE::NTYPE_PLAYER
                                                ? nullptr
                                                : MonsterPropertyDefManager::instance().GetDataByID(info.m_configID);
        return std::pair(monster ? -monster->m_monster_type : 0, each.second);
    });
    for (const auto& [unit, distance] : near) m_FocusList.push_back(unit);
    return m_FocusList;
}

int64_t FocusManager::FindMonsterID(int32_t conId) {
    for (const auto& [id, monster] : MonsterManager::instance().dic()) {
        if (monster && monster->Info()->m_configID == conId) return id;
    }
    return 0;
}

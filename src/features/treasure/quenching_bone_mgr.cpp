/*
 * Reads skill levels from the quality table: the bonus for the player's present mSublimation, and
 * the highest that the table holds.
 */
#include "features/treasure/quenching_bone_mgr.h"

#include "config/fabao_tables.h"
#include "framework/helpers/helpers.h"
#include "units/player_data.h"
#include "units/unit_records.h"

int32_t QuenchingBoneMgr::GetSkillAddLv() const {
    const int32_t rank = Helpers::playerData().m_info->mSublimation;
    const auto* def = Quenchingbone_qualityDefManager::instance().GetDataByID(rank);
    // A rank without an entry gives no bonus.
    return def ? def->m_skill_max : 0;
}

int32_t QuenchingBoneMgr::GetSkillMaxLevel() const {
    int32_t highest = 0;
    for (const auto& def : Quenchingbone_qualityDefManager::instance().data()) {
        highest = std::max(highest, def.m_skill_max);
    }
    return highest;
}

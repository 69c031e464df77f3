#include "features/quenching_bone/quenching_bone_mgr.h"

#include "config/fabao_tables.h"
#include "config/settings.h"
#include "features/activities/activity_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"
#include "units/unit_records.h"

bool QuenchingBoneMgr::GetIsUnLock(bool show) const {
    const int32_t days = ConstDefineDefManager::instance().GetConstInt(ConstDefine::QuenchingBoneUnLock);
    const DateTime start = Helpers::GetDateTime(ActivityManager::instance().openServerTime()).AddDays(days);
    const bool isOpen = start < Helpers::DTServerTime();
    if (!isOpen && show) {
        Helpers::Say(606807401, start.Month(), start.Day());
    }
    return isOpen;
}

int32_t QuenchingBoneMgr::GetSkillAddLv() const {
    const int32_t rank = Helpers::playerData().m_info->mSublimation;
    const auto* def = Quenchingbone_qualityDefManager::instance().GetDataByID(rank);
    return def ? def->m_skill_max : 0;
}

int32_t QuenchingBoneMgr::GetSkillMaxLevel() const {
    int32_t highest = 0;
    for (const auto& def : Quenchingbone_qualityDefManager::instance().data()) {
        highest = std::max(highest, def.m_skill_max);
    }
    return highest;
}

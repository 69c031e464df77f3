/*
 * Decides whether a feature is open by finding its row in the unlock table and comparing the row's
 * rule with the player's tasks, level and rebirths. LockOf turns a row into a Lock, whose reason
 * doubles as the message for the player. The other lookups go from a task or a level back to the
 * rows, and don't ask whether the player meets them.
 */
#include "game/unlock_functions.h"

#include "config/task_tables.h"
#include "features/auction/auction_data.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/tasks/task_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "player/player_data.h"

namespace {
// What the player still lacks; empty when nothing does. Nothing can be said of an unknown rule, which stays locked.
struct Lock {
    bool isLocked = false;
    std::string reason;
};

Lock NeedLevel(int32_t level) {
    if (Helpers::level() >= level) return {};
    return {true, Helpers::Language(800000, level)};
}
Lock NeedRebirths(int32_t rebirths) {
    if (Helpers::playerData().m_zsLevel >= rebirths) return {};
    return {true, Format("转生等级达到{0}时解锁", rebirths)};
}
Lock LockOf(const UnlockDef& def) {
    switch (static_cast<UnlockType>(def.m_unlockType)) {
        case UnlockType::UnlockTask:
            if (TaskManager::instance().IsCompleteTask(def.m_taskId)) return {};
            return {true, Helpers::Language(70299, Helpers::Language(def.m_name))};
        case UnlockType::UnlockLevel: return NeedLevel(def.m_level);
        case UnlockType::UnlockZsLevel: return NeedRebirths(def.m_zhuansheng);
        // Rebirths come first, so a player lacking both is told of them; the level is named only
        // once they suffice.
        case UnlockType::UnlockCombineLevel: {
            Lock lock = NeedRebirths(def.m_zhuansheng);
            return lock.isLocked ? lock : NeedLevel(def.m_level);
        }
    }
    // An unlock type outside the enumeration ends here; the empty reason keeps `show` from raising
    // a message.
    return {true, ""};
}

const UnlockDef* FindByTask(int32_t taskID) {
    // Keeps rows whose m_taskId is 0 from being taken for a task's.
    if (taskID == 0) return nullptr;
    for (const UnlockDef& def : UnlockDefManager::instance().data()) {
        if (def.m_taskId == taskID) return &def;
    }
    return nullptr;
}
}  // namespace

bool UnlockFunctionManager::IsUnlockByFunctionType(Function_Type funID, bool show) {
    if (funID == Function_Type{}) return true;
    const UnlockDef* def = UnlockDefManager::instance().GetDataByID(static_cast<int32_t>(funID));
    if (!def) {  // two features have rules of their own
        if (funID == Function_Type::ActionShop_Fun) return UAuctionData::instance().GetIsUnlock(show);
        // Any other feature without a row stays closed, and no message is raised for it.
        return funID == Function_Type::QuenchingBone_Fun && QuenchingBoneMgr::instance().GetIsUnLock(show);
    }
    const Lock lock = LockOf(*def);
    if (show && !lock.reason.empty()) Helpers::Say(lock.reason);
    return !lock.isLocked;
}

bool UnlockFunctionManager::IsUnlockByTaskID(int32_t taskID) {
    const UnlockDef* def = FindByTask(taskID);
    // A row found by its task may still open by level, so its type decides.
    return def && def->m_unlockType == static_cast<int32_t>(UnlockType::UnlockTask);
}

std::string UnlockFunctionManager::GetName(int32_t taskID) {
    const UnlockDef* def = FindByTask(taskID);
    return def ? Helpers::Language(def->m_name) : "";
}

std::vector<const UnlockDef*> UnlockFunctionManager::GetUnLockByLevel(int32_t level) {
    std::vector<const UnlockDef*> opened;
    for (const UnlockDef& def : UnlockDefManager::instance().data()) {
        // The match is exact: for a jump from 9 to 11, the rows of level 10 need a call of their
        // own.
        if (def.m_unlockType == static_cast<int32_t>(UnlockType::UnlockLevel) && def.m_level == level) {
            opened.push_back(&def);
        }
    }
    return opened;
}

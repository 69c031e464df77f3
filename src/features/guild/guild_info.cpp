#include "features/guild/guild_info.h"

#include "features/camps/camp_manager.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "game/unlock_functions.h"

static const Step s_leaveRole{LeaveRole::GuildInfo, &GuildInfo::Renew};

namespace {
constexpr int32_t kNeedsCamp = 70180;
}

bool GuildInfo::GetIsUnLock(bool show) const {
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Guild_Fun, show)) return false;
    if (CampManager::instance().m_campID != 0) return true;
    if (show) Helpers::Say(kNeedsCamp);
    return false;
}

#include "features/team/team_manager.h"

#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::TeamManager, &TeamManager::Renew};

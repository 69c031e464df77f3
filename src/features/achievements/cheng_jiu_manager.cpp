#include "features/achievements/cheng_jiu_manager.h"

#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::ChengJiuManager, [] { ChengJiuManager::instance().mCurrentMedalId = 0; }};

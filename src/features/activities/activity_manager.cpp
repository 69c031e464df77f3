#include "features/activities/activity_manager.h"

#include "game/session_order.h"
#include "net/variants.h"

static const Step s_leaveRole{LeaveRole::ActivityManager, &ActivityManager::Empty};
static const Variants s_openTime{Variants::OfServer,
                                 {{10, [](int32_t time) { ActivityManager::instance().SetOpenServerTime(time); }}}};

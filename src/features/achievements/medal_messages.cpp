#include "features/achievements/cheng_jiu_manager.h"
#include "framework/core/ui_events.h"
#include "net/processers.h"
#include "proto/achievement.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_medals{
    {GameCode::cmd_gs2c_get_medal_result, [](const gs2c_get_medal_result& message) {
         if (message.retcode() == 1) Raise(UIEventEnum::OnRefresMedal, MedalResult{message.id(), message.retcode()});
     }}};

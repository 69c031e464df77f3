#include "features/achievements/cheng_jiu_manager.h"
#include "features/achievements/medal_page.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/achievement.pb.h"
#include "proto/forging.pb.h"

using namespace ProtoNetWorkMessage;

static const Processers s_medals{
    {GameCode::cmd_gs2c_get_medal_result, [](const gs2c_get_medal_result& message) {
         if (message.retcode() == 1) Raise(UIEventEnum::OnRefresMedal, MedalResult{message.id(), message.retcode()});
     }}};

void MedalRequests::LevelUp(const Item& medal) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    c2gs_medal_level_up request;
    request.set_item_id(medal.ID());
    request.set_pos(Helpers::playerData().m_equips->WearEquipContains(medal.ID()) ? kWorn : kInBag);
    SendOnce(request, {GameCode::cmd_gs2c_medal_level_up});
}

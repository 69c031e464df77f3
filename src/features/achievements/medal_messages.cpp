#include "features/achievements/medal_page.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"

using namespace ProtoNetWorkMessage;

void MedalRequests::LevelUp(const Item& medal) {
    enum : int32_t { kInBag = 1, kWorn = 2 };
    c2gs_medal_level_up request;
    request.set_item_id(medal.ID());
    request.set_pos(Helpers::playerData().m_equips->WearEquipContains(medal.ID()) ? kWorn : kInBag);
    SendOnce(request, {GameCode::cmd_gs2c_medal_level_up});
}

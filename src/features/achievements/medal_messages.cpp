/*
 * Asks the map server to raise a medal. The request is noted as pending before it is sent, further
 * calls are dropped while it waits, and an answer ends the waiting whatever its result.
 */
#include "features/achievements/medal_page.h"

#include <variant>

#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_data.h"
#include "proto/forging.pb.h"

using namespace ProtoNetWorkMessage;

// Remembers no details, since only the waiting matters.
static PendingRequests<std::monostate> s_raised;
static const MessageWatch s_answered{
    {GameCode::cmd_gs2c_medal_level_up, [](const gs2c_medal_level_up&) { s_raised.Answered(); }}};

void MedalRequests::LevelUp(const Item& medal) {
    if (s_raised.IsWaiting()) return;
    s_raised.Ask({});
    enum : int32_t { kInBag = 1, kWorn = 2 };
    c2gs_medal_level_up request;
    request.set_item_id(medal.ID());
    request.set_pos(Helpers::playerData().m_equips->WearEquipContains(medal.ID()) ? kWorn : kInBag);
    MapServer::instance().Send(request);
}

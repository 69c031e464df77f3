/*
 * Sends the player's wishes to travel by shoes or by an NPC, and asks for the list of lines. What
 * the later steps need, the errand or the target NPC, is stored before sending.
 */
#include "scene/scene_requests.h"

#include <variant>

#include "framework/helpers/helpers.h"
#include "framework/helpers/vector3_sc_change.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "proto/scene.pb.h"

void SceneRequests::TransferShoes(Errand errand) {
    int32_t x, y, z;
    Vector3SCChange::C2S(errand.place.targetPos, x, y, z);
    ProtoNetWorkMessage::c2gs_pre_transfer_shoes request;
    request.set_map_data_id(errand.place.targetUUID);
    request.set_x(x);
    request.set_y(y);
    request.set_z(z);
    request.set_use_type(static_cast<int32_t>(errand.use));
    request.set_use_id(errand.useId);
    request.set_line_id(errand.line);
    // The errand is moved away here, so the request must be filled first. It also has to be in
    // place before sending, since the handler of the answer looks for the waiting flight.
    AutoRealize::instance().TakeOff(std::move(errand));
    MapServer::instance().Send(request);
}

// One at a time: the answer doesn't say where it leads.
static PendingRequests<std::monostate> s_rides;
// Any answer, granted or refused, frees the way for the next ride.
static const MessageWatch s_answered{
    {GameCode::cmd_gs2c_pre_transport_by_npc,
     [](const ProtoNetWorkMessage::gs2c_pre_transport_by_npc&) { s_rides.Answered(); }}};

void SceneRequests::TransportByNpc(int32_t npcId, int64_t npcUid, int32_t toNpc) {
    // Checked before NpcMapID is written: a second click must not change the target of the ride
    // still awaiting its answer, as Commit sends that number later.
    if (!s_rides.AskOnce({})) return;
    Helpers::instance().NpcMapID = toNpc;
    ProtoNetWorkMessage::c2gs_pre_transport_by_npc request;
    request.set_npc_data_id(npcId);
    request.set_npc_id(npcUid);
    request.set_to_npc_data_id(toNpc);
    MapServer::instance().Send(request);
}
void SceneRequests::GetLines() { MapServer::instance().Send(ProtoNetWorkMessage::c2gs_get_lines()); }

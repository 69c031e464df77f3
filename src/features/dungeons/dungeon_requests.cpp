#include "features/dungeons/dungeon_requests.h"

#include "net/servers.h"
#include "proto/scene.pb.h"
#include "proto/transmigrate.pb.h"

using namespace ProtoNetWorkMessage;

void DungeonRequests::Enter(int32_t copyId, int32_t enterType, int64_t npcId, int32_t npcDataId) {
    c2gs_pre_enter_copy_map request;
    request.set_copy_id(copyId);
    request.set_enter_type(enterType);
    request.set_npc_id(npcId);
    request.set_npc_data_id(npcDataId);
    MapServer::instance().Send(request);
}

void DungeonRequests::Leave() { MapServer::instance().Send(c2gs_pre_leave_copy_map()); }
void DungeonRequests::StartTransmigration() { MapServer::instance().Send(c2gs_start_to_transmigrate()); }

/*
 * Sends one request to the map server for each call, naming a bag slot when storing and an item id
 * otherwise; results are not returned to the caller.
 */
#include "features/guild_warehouse/guild_ware_house_requests.h"

#include "net/servers.h"
#include "proto/guild_activity.pb.h"

using namespace ProtoNetWorkMessage;

void GuildWareHouseRequests::Store(int32_t slot) {
    c2gs_store_league_item request;
    request.set_index(slot);
    MapServer::instance().Send(request);
}

void GuildWareHouseRequests::TakeOut(int64_t itemId) {
    c2gs_out_league_item request;
    request.set_id(itemId);
    MapServer::instance().Send(request);
}

void GuildWareHouseRequests::Remove(int64_t itemId) {
    c2gs_remove_league_item request;
    request.add_id(itemId);
    MapServer::instance().Send(request);
}

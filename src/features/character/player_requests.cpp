/*
 * Puts a player's id into a look request and sends it to the map server.
 */
#include "features/character/player_requests.h"

#include "net/servers.h"
#include "proto/ranking.pb.h"

using namespace ProtoNetWorkMessage;

void PlayerRequests::Look(int64_t playerId) {
    c2gs_rank_look request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
}

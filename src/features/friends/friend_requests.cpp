/*
 * Builds the request to befriend a player by id and sends it to the map server.
 */
#include "features/friends/friend_requests.h"

#include "net/servers.h"
#include "proto/friend.pb.h"

using namespace ProtoNetWorkMessage;

void FriendRequests::Add(int64_t playerId) {
    c2gs_add_friend request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
}

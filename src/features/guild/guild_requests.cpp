/*
 * Packs the player's id into an invitation and sends it to the map server.
 */
#include "features/guild/guild_requests.h"

#include "net/servers.h"
#include "proto/guild.pb.h"

using namespace ProtoNetWorkMessage;

void GuildRequests::Invite(int64_t playerId) {
    c2gs_league_invite request;
    request.set_player_id(playerId);
    MapServer::instance().Send(request);
}

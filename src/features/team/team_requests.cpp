/*
 * Fills the protobuf messages for inviting a player and for applying to a team and sends them
 * through MapServer, with no check here of what is allowed.
 */
#include "features/team/team_requests.h"

#include "net/servers.h"
#include "proto/team.pb.h"

using namespace ProtoNetWorkMessage;

void TeamRequests::Invite(int64_t playerId) {
    c2gs_invite_team request;
    request.set_invitee_id(playerId);
    MapServer::instance().Send(request);
}
void TeamRequests::Apply(int64_t teamId) {
    c2gs_team_apply request;
    request.set_team_leader_id(teamId);
    MapServer::instance().Send(request);
}

#include "features/team/team_requests.h"

#include "net/servers.h"
#include "proto/team.pb.h"

using namespace ProtoNetWorkMessage;

void TeamRequests::Invite(int64_t playerId) {
    c2gs_invite_team request;
    request.set_invitee_id(playerId);
    MapServer::instance().Send(request);
}

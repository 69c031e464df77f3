/*
 * Sends the chosen attack mode to the map server as a number, without waiting for an answer.
 */
#include "features/main_screen/main_screen_requests.h"

#include "net/servers.h"
#include "proto/character.pb.h"

void MainScreenRequests::ChangePkState(PK_Model mode) {
    ProtoNetWorkMessage::c2gs_change_pk_state request;
    request.set_pk_state(static_cast<int32_t>(mode));
    MapServer::instance().Send(request);
}

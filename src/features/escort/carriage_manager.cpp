#include "features/escort/carriage_manager.h"

#include "net/servers.h"
#include "proto/escort.pb.h"

void CarriageManager::OpenEndCarriage() { MapServer::instance().Send(ProtoNetWorkMessage::c2gs_req_yabiao_prize()); }

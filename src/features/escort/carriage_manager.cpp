#include "features/escort/carriage_manager.h"

#include "net/servers.h"
#include "proto/escort.pb.h"
#include "ui/ui_manager.h"
#include "units/npc_service.h"

static const NpcService s_guard{103201, 103201, [](int32_t) { UIManager::instance().OpenUI("UICarriage"); }};

void CarriageManager::OpenEndCarriage() { MapServer::instance().Send(ProtoNetWorkMessage::c2gs_req_yabiao_prize()); }

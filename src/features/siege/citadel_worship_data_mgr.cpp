#include "features/siege/citadel_worship_data_mgr.h"

#include "net/servers.h"
#include "proto/siege.pb.h"
#include "ui/ui_manager.h"
#include "units/npc_service.h"

static const NpcService s_statues{101513, 101515, [](int32_t) { UIManager::instance().OpenUI("UINewCitadelWorship"); }};

void CitadelWorshipDataMgr::ReqCitadelOpen() const {
    ProtoNetWorkMessage::c2gs_citadel_worship_infos request;
    request.set_citadel_type(static_cast<int32_t>(CurCitadelType));
    MapServer::instance().Send(request);
}

#include "features/forge/forge_data_mgr.h"

#include "config/settings.h"
#include "game/session_order.h"

static const Step s_start{StartUp::ForgeDataMgr, [] { ForgeDataMgr::instance().Init(); }};

void ForgeDataMgr::OnInit() {
    const ConstDefineDefManager& settings = ConstDefineDefManager::instance();
    starUpIsOpen = settings.GetConstInt(ConstDefine::StarUpIsOpen) != 0;
    equipBaptizeIsOpen = settings.GetConstInt(ConstDefine::EquipBaptizeIsOpen) != 0;
}

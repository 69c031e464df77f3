/*
 * Tells whether two parts of the forge are open, from constants in which 0 means closed.
 */
#include "features/forge/forge_data_mgr.h"

#include "config/settings.h"

static bool IsOn(ConstDefine key) { return ConstDefineDefManager::instance().GetConstInt(key) != 0; }

bool ForgeDataMgr::StarUpIsOpen() { return IsOn(ConstDefine::StarUpIsOpen); }
bool ForgeDataMgr::EquipBaptizeIsOpen() { return IsOn(ConstDefine::EquipBaptizeIsOpen); }

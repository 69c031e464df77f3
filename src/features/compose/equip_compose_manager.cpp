#include "features/compose/equip_compose_manager.h"

#include "config/forging_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "ui/ui_manager.h"

void EquipComposeManager::OpenEquipCompose() {
    if (EcomposeDefManager::instance().data().empty()) {
        Helpers::Say(606806004);
        return;
    }
    UIManager::instance().PushState();
    UIManager::instance().OpenUI("UIEquipCompose");
}

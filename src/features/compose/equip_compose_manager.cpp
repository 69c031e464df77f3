#include "features/compose/equip_compose_manager.h"

#include "config/forging_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "net/servers.h"
#include "proto/forging.pb.h"
#include "ui/ui_manager.h"

void EquipComposeManager::OpenEquipCompose() {
    if (EcomposeDefManager::instance().data().empty()) {
        Helpers::Say(606806004);
        return;
    }
    UIManager::instance().PushState();
    UIManager::instance().OpenUI("UIEquipCompose");
}

void EquipComposeManager::SendGetComposeItem(const Equip_composeDef& def, const ItemList& needList, int32_t needNum,
                                             const ItemList& needItemList, int32_t needItemNum) {
    constexpr int32_t kTooFew = 306500001;
    const auto total = [](const ItemList& items) {
        int32_t number = 0;
        for (const auto& item : items) number += item->number();
        return number;
    };
    ProtoNetWorkMessage::c2gs_get_compose_item request;
    request.set_id(def.m_id);
    const bool isOneForOne = def.m_tab_type == 1 || def.m_tab_type == 3;
    if (!needList.empty() && def.m_tab_type >= 1 && def.m_tab_type <= 4) {
        if (total(needList) < needNum) return Helpers::Say(kTooFew);
        if (isOneForOne && !needItemList.empty() && total(needItemList) < needItemNum) return Helpers::Say(kTooFew);
        for (const auto& item : needList) {
            if (isOneForOne && request.itemid_size() >= needNum) break;
            request.add_itemid(item->PackagePos());
        }
    }
    MapServer::instance().Send(request);
}

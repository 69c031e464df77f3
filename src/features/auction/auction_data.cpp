#include "features/auction/auction_data.h"

#include "config/settings.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "units/unit_records.h"

bool UAuctionData::GetIsUnlock(bool show) const {
    const GlobalVariableDef* global = Helpers::globalVariable();
    auto levels = Helpers::NormalDecodeToInt(global ? global->m_auctionHouseOpen : "");
    if (levels.size() < 2) levels = {0, 0};
    const GamePlayerInfo& player = Helpers::playerInfo();
    const bool isOpen = player.m_vipLevel >= levels[0] || player.m_level >= levels[1];
    if (!isOpen && show) {
        Raise(UIEventEnum::NewMessage, Format("到达vip{0}或等级到达{1}级解锁", levels[0], levels[1]));
    }
    return isOpen;
}

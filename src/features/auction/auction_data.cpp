/*
 * Decides who may enter the auction house and how many listings he may have there, and keeps the
 * list of the player's own listings in step with what was sold or taken down.
 */
#include "features/auction/auction_data.h"

#include "config/settings.h"
#include "config/shop_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "player/player_data.h"
#include "units/npc_service.h"
#include "units/unit_records.h"

static const Step s_leaveRole{LeaveRole::UAuctionData, &UAuctionData::Empty};
static const NpcService s_people{NpcServices_Type::Npc_Auction, "UIActionHouse"};

bool UAuctionData::GetIsUnlock(bool show) const {
    const GlobalVariableDef* global = Helpers::globalVariable();
    auto levels = Helpers::NormalDecodeToInt(global ? global->m_auctionHouseOpen : "");
    // Fewer than two numbers in the setting count as 0 and 0, which opens the house from the
    // start. Otherwise the first is the VIP level and the second the level, and reaching one of
    // them is enough.
    if (levels.size() < 2) levels = {0, 0};
    const GamePlayerInfo& player = Helpers::playerInfo();
    const bool isOpen = player.m_vipLevel >= levels[0] || player.m_level >= levels[1];
    if (!isOpen && show) {
        Raise(UIEventEnum::NewMessage, Format("到达vip{0}或等级到达{1}级解锁", levels[0], levels[1]));
    }
    return isOpen;
}

int32_t UAuctionData::MostListings() {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    return ConstDefineDefManager::instance().GetConstInt(ConstDefine::ActionHouseNum) +
           (vip ? vip->m_auctionExtraNum : 0);
}

void UAuctionData::RemoveRoleAuctionInfo(int64_t id) {
    std::erase_if(RoleAuctionInfoList, [id](const Auction_Info& each) { return each.ID == id; });
}
void UAuctionData::ChangeRoleAuctionInfo(int64_t id, int32_t num) {
    const auto sold = std::ranges::find(RoleAuctionInfoList, id, &Auction_Info::ID);
    // A sale of a listing that isn't in the list is ignored.
    if (sold == RoleAuctionInfoList.end()) return;
    const int32_t left = sold->AuctionItem->number() - num;
    // Of 20 pieces with 5 sold, 15 stay. With 20 sold the listing goes, and the return matters
    // because erasing makes the iterator invalid.
    if (left < 1) return RemoveRoleAuctionInfo(id);
    sold->AuctionItem->SetNumber(left);
}

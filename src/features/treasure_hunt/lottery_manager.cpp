/*
 * Prices the lottery's draws, picks what is shown to a player, and keeps the store, the last
 * prizes and the remaining times. Each setter stores its values before it raises its event, so
 * that listeners who read the manager find the new state.
 */
#include "features/treasure_hunt/lottery_manager.h"

#include "config/activity_tables.h"
#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "features/vip/vip_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "player/player_data.h"

static const Step s_leaveRole{LeaveRole::LotteryManager, &LotteryManager::Renew};

int32_t LotteryManager::KeyId() { return ConstDefineDefManager::instance().GetConstInt(ConstDefine::LotteryKey); }
int32_t LotteryManager::Keys() { return Helpers::GetPileNumber(KeyId()); }

LotteryManager::Draw LotteryManager::PriceOf(Lottery_Type type) {
    const VipDef* vip = VIPHelper::instance().GetDef(Helpers::playerData().m_vipLevel);
    const int32_t one = ConstDefineDefManager::instance().GetConstInt(ConstDefine::IngotOneLottery);
    const auto price = [&](int32_t draws, int32_t discount) -> Draw {
        const float tenths = static_cast<float>(discount) / 1000.0f;
        // The discount counts 10000 as full price. With one draw at 100, ten draws at 8000 give
        // 1000 * 8 * 0.1 = 800; a fraction is cut off.
        return {type, static_cast<int32_t>(static_cast<double>(static_cast<float>(draws * one) * tenths) * 0.1),
                tenths};
    };
    constexpr int32_t kFull = 10000;
    switch (type) {
        case Lottery_Type::Once: return price(1, vip ? vip->m_ten_link_pumping_one : kFull);
        case Lottery_Type::TenTime: return price(10, vip ? vip->m_ten_link_pumping_ten : kFull);
        case Lottery_Type::FiftyTime: return price(20, vip ? vip->m_ten_link_pumping_fifty : kFull);
        default: return {type, 0, 10};
    }
}
int64_t LotteryManager::PriceOfMissing(const Draw& draw) {
    const SupplementDef* supplement = SupplementDefManager::instance().GetDataByID(KeyId());
    const ShopDef* offer = supplement ? ShopDefManager::instance().GetDataByID(supplement->m_shopID) : nullptr;
    // Needing 10 with 4 in hand at a price of 50 gives 300. A surplus counts as 0, and so does a
    // missing offer, so 0 alone doesn't prove that there are enough keys.
    return offer ? std::max<int64_t>(draw.keys - Keys(), 0) * offer->m_price : 0;
}

// The band of the lowest level that isn't below his.
LotteryManager::Shown LotteryManager::ShownTo(int32_t level, int32_t sex, int32_t career) {
    // Career 3 with sex 1 is looked up as 301.
    const LuckdrawshowDefEx* shown = LuckdrawshowDefManager::instance().GetExDataByID(career * 100 + sex);
    if (!shown) return {};
    const auto band = [level](const std::map<int32_t, std::vector<int32_t>>& bands) {
        // Bands at 30 and 60 give level 30 the first and level 31 the second; 61 gets an empty
        // list.
        const auto found = bands.lower_bound(level);
        return found == bands.end() ? std::vector<int32_t>() : found->second;
    };
    return {band(shown->showData), band(shown->CenterShowData)};
}

void LotteryManager::SetStore(ItemManager::Container store) {
    m_store = std::move(store);
    Raise(UIEventEnum::RefreshLotteryWarehouse);
}
void LotteryManager::SetPrizes(Draw draw, PropList prizes) {
    m_last = draw;
    m_prizes = std::move(prizes);
    Raise(UIEventEnum::SetupLotteryPrize);
}
void LotteryManager::SetRestTimes(int32_t times) {
    m_restTimes = times;
    Raise(UIEventEnum::SetupLottery, times);
}

#include "features/mall/price_check.h"

#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "ui/ui_helper.h"
#include "units/player_data.h"

int64_t PriceCheck::Held(PriceType type) {
    const PlayerData& player = Helpers::playerData();
    switch (type) {
        case PriceType::Coin: return int64_t{player.m_coin} + player.m_bindCoin;
        case PriceType::Gold: return player.m_gold;
        case PriceType::BindCoin: return player.m_bindCoin;
        case PriceType::BindGold: return player.m_bindGold;
        case PriceType::Guild: return PlayerData::m_league_devote();
        case PriceType::Credit: return player.m_credit;
        default: return std::numeric_limits<int64_t>::max();
    }
}

bool PriceCheck::CanPay(PriceType type, int64_t price) {
    if (Held(type) >= price) return true;
    switch (type) {
        case PriceType::Gold: UIHelper::ShowNoGold(); break;
        case PriceType::Coin:
        case PriceType::BindCoin: UIHelper::ShowNoCoin(); break;
        case PriceType::BindGold: UIHelper::ShowNoBindGold(); break;
        case PriceType::Guild: UIHelper::ShowNoLeagueDevote(); break;
        default: UIHelper::ShowHintOnlyOK("积分不足，不能购买。"); break;
    }
    return false;
}

void PriceCheck::Report(PriceType type, const std::string& name, int32_t number, int32_t price) {
    switch (type) {
        case PriceType::Gold: return Raise(ReportEventEnum::GoldPurchurse, name, number, price);
        case PriceType::BindGold: return Raise(ReportEventEnum::BindGoldPurchurse, name, number, price);
        case PriceType::Guild: return Raise(ReportEventEnum::SpecialPurchurse, name, "帮派珍宝阁", number, price);
        case PriceType::Credit: return Raise(ReportEventEnum::SpecialPurchurse, name, "寻宝积分商城", number, price);
        default: break;
    }
}

const char* PriceCheck::Icon(PriceType type) {
    switch (type) {
        case PriceType::Coin:
        case PriceType::BindCoin: return "Gold";
        case PriceType::Gold: return "Yuanbao";
        case PriceType::BindGold: return "Bangyuan";
        case PriceType::Guild: return "laurels#DCC08A";
        case PriceType::Credit: return "fra_jifenbi";
        default: return "";
    }
}

/*
 * Lets the player worship a city's leader for coins or for gold. SetCommand chooses the city and
 * asks for its data; CitadelWorshipData then has InitData draw everything from
 * CitadelWorshipDataMgr. ReqWorship checks level and money before anything is sent, and the gold
 * way asks the player first. Prices and rewards come from the row that the server's entry points
 * to, so until there is an entry there is neither a price nor a worship.
 */
#include "features/siege/worship_window.h"

#include "config/guild_tables.h"
#include "config/settings.h"
#include "features/character/player_requests.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "player/money.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

SCRIPT(UINewCitadelWorshipWnd,
       (m_nameLabel, m_ruleText, m_limitLevel, m_coinRewardsLabel, m_coinTipsLabel, m_goldRewardsLabel,
        m_coinWorshipBtn, m_goldWorshipBtn, m_coinPrice, m_goldPrice, m_noHero, m_heroPos),
       (OnCoin, OnGold, LookHeroInfosOnClick))
SCRIPT(UINewCitadelWorship, (), ())

namespace {
CitadelWorshipDataMgr& Worship() { return CitadelWorshipDataMgr::instance(); }

// Of the royal city alone.
int32_t LimitLevel() {
    // Elsewhere the limit is 0, which no level falls below.
    return Worship().CurCitadelType == CitadelType::Citadel
               ? ConstDefineDefManager::instance().GetConstInt(ConstDefine::CitadelWorshipLimitLv)
               : 0;
}
const CitadelWorshipInfo* InfoOf(CitadelWorshipType type) {
    const auto found = Worship().MyCitadelWorship.find(type);
    return found == Worship().MyCitadelWorship.end() ? nullptr : &found->second;
}
const WorshipDef* RowOf(CitadelWorshipType type) {
    const CitadelWorshipInfo* info = InfoOf(type);
    // Looked up by the id in the server's entry and not by the type, hence null until the data has
    // come.
    return info ? WorshipDefManager::instance().GetDataByID(info->id) : nullptr;
}
}  // namespace

void UINewCitadelWorshipWnd::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::CitadelWorshipData, this, &UINewCitadelWorshipWnd::InitData);
}
void UINewCitadelWorshipWnd::Show() {
    UIPanelControl::Show();
    InitData();
}
void UINewCitadelWorshipWnd::SetCommand(const std::string& command) {
    const auto type = ReadInt(command);
    // A command that isn't a number leaves the chosen city as it was and sends nothing.
    if (!type) return;
    Worship().CurCitadelType = static_cast<CitadelType>(*type);
    // The window is already up, so the answer needn't open it; if the player has closed it
    // meanwhile, it has to stay closed.
    Worship().ReqCitadelOpen(false);
}

void UINewCitadelWorshipWnd::InitData() {
    constexpr int32_t kRules = 303902002, kOpensAt = 303902008, kVacant = 303902012, kExp = 303902005,
                      kMore = 303902006;
    const bool hasHero = Worship().WorshipHeroId > 0;
    // The configured text writes its line breaks as "/n".
    m_ruleText->SetText(Replace(Helpers::Language(kRules), "/n", "\n"));
    m_limitLevel->SetText(Helpers::level() < LimitLevel() ? Helpers::Language(kOpensAt, LimitLevel()) : "");
    m_nameLabel->SetText(hasHero ? Literal(Worship().CurCastellanInfos.name) : Helpers::Language(kVacant));
    m_noHero->SetActive(!hasHero);
    m_heroPos->Object().SetActive(hasHero);
    if (hasHero) m_heroPos->SetEquipment(Worship().CurCastellanInfos.look);
    for (const auto type : {CitadelWorshipType::CoinWorship, CitadelWorshipType::GoldWorship}) {
        const bool isCoin = type == CitadelWorshipType::CoinWorship;
        // Without an entry the button stays enabled, but a click does nothing, since ReqWorship
        // finds no row.
        const CitadelWorshipInfo* info = InfoOf(type);
        (isCoin ? m_coinWorshipBtn : m_goldWorshipBtn)
            ->SetEnabled(!info || info->times < CitadelWorshipDataMgr::GetWorshipAllTimes());
        const WorshipDef* row = RowOf(type);
        Price& price = isCoin ? *m_coinPrice : *m_goldPrice;
        price.Object().SetActive(row != nullptr);
        if (!row) continue;
        price.Set(isCoin ? Currency_Type::BindGold_Type : Currency_Type::Shoe_Type, row->m_cost);
        (isCoin ? m_coinRewardsLabel : m_goldRewardsLabel)->SetText(Helpers::Language(kExp, row->m_exp));
        if (isCoin) m_coinTipsLabel->SetText(Helpers::Language(kMore, row->m_exp_add));
    }
}

void UINewCitadelWorshipWnd::ReqWorship(CitadelWorshipType type) {
    constexpr int32_t kTooLow = 303902009, kQuestion = 303902010;
    // The buttons don't depend on the level, so it is checked at the click.
    if (Helpers::level() < LimitLevel()) return Helpers::Say(kTooLow);
    const WorshipDef* row = RowOf(type);
    if (!row) return;
    const int32_t cost = row->m_cost;
    if (type == CitadelWorshipType::CoinWorship) {
        // Too few coins lead to an offer to buy more, and no worship is sent; the player has to
        // click again afterwards.
        if (UIHelper::GetBindCoin() >= cost) return Worship().ReqWorship(type);
        const int32_t purse = ConstDefineDefManager::instance().GetConstInt(ConstDefine::CoinSupplement);
        return UIHelper::QuickToBuy(purse, "", cost, UIHelper::GetBindCoin(), false);
    }
    // The question can stand for a while, so row, price and purse are looked at again after the
    // answer. If it asked for 10 and the price is now 20, nothing is sent: he agreed to 10.
    // Nothing of the window is captured, so it may be closed by then.
    UIHelper::Ask(Helpers::Language(kQuestion, cost), [cost, type] {
        const WorshipDef* next = RowOf(type);
        if (!next || next->m_cost != cost) return;
        if (!Money::CanPay(Currency_Type::Shoe_Type, cost)) return;
        Worship().ReqWorship(type);
        // Reported only once the request has gone out; the coin way reports nothing here.
        Raise(ReportEventEnum::GoldPurchurse, "膜拜城主", 1, cost);
    });
}

void UINewCitadelWorshipWnd::LookHeroInfosOnClick() {
    // With the office vacant there is nobody to look at.
    if (Worship().WorshipHeroId > 0) PlayerRequests::Look(Worship().WorshipHeroId);
}

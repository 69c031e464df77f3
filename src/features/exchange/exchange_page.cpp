/*
 * Draws the exchange pages from the activity data and passes the player's clicks on. Refresh fills
 * every row anew from its prize, so the rows keep nothing but the ids they need for a click.
 * Prizes are claimed through ActivityRequests, the two daily gifts through the activity's own
 * Take. The limited page adds those gifts and the costumed player to the plain one.
 */
#include "features/exchange/exchange_page.h"

#include "config/activity_tables.h"
#include "config/item_tables.h"
#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "features/exchange/exchange_activity.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/value_parts.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(ExchangePrizeItem, (m_costs, m_prop, m_label, m_button, m_yetReceive), (ButtonOnClick))
SCRIPT(ExchangeActivityPanel, (m_prizes), ())
SCRIPT(LimitExchangeActivityPanel,
       (mPropLogIn, mPropRecharge, mObjLogIn, mObjRecharge, m_logInDone, m_rechargeDone, m_player),
       (TakeLogIn, TakeRecharge))
static const ActivityPage s_exchange{"ExchangePage", {Activity_Type::Exchange}};
static const ActivityPage s_limitExchange{"LimitExchangePage", {Activity_Type::LimitExchange}};

// ---- A row

void ExchangePrizeItem::Init(const ExchangeActivityData& activity, const ExchangePrizeData& prize) {
    constexpr int32_t kExchange = 901313, kNotReached = 730010;
    using enum ActivityPrizeState_Type;
    // Ids and not pointers, so that a click looks the activity up afresh and does nothing if it is
    // gone.
    m_activityId = activity.id();
    m_prizeIndex = prize.prizeIndex();
    prize.exchange().Show(m_costs);
    Prop::ShowAll(m_prop, prize.props());
    m_label->SetText(Format("{0}/{1}", prize.current, prize.count()));
    // The button and the mark for a used-up prize take turns: just one of them is shown.
    m_button->Object().SetActive(prize.prizeState() != Yet);
    m_button->m_label->SetText(Helpers::Language(prize.prizeState() == Can ? kExchange : kNotReached));
    // Also off while the prize is already asked for, even if the bag would cover it.
    m_button->SetEnabled(prize.prizeState() == Can && !activity.IsAsked(prize));
    m_yetReceive->SetActive(prize.prizeState() == Yet);
}
void ExchangePrizeItem::ButtonOnClick() {
    const auto exchange =
        std::dynamic_pointer_cast<ExchangeActivityData>(ActivityManager::instance().GetActivity(m_activityId));
    // A claim that is not made ends here, so it is not reported either.
    if (!exchange || !ActivityRequests::Claim(m_activityId, m_prizeIndex)) return;
    if (exchange->type() != Activity_Type::LimitExchange) return;
    // The reference stays good after the returned pointer is gone, because exchange is held here
    // and keeps its prizes.
    const auto& prize = dynamic_cast<const ExchangePrizeData&>(*exchange->GetActivityPrizeData(m_prizeIndex));
    const ItemDef* first = prize.props().empty() ? nullptr : prize.props().front()->def();
    // There is a first cost line to read, since a prize without a cost is never Can and its button
    // stays off. Only the first thing given and the first thing paid are reported.
    if (first)
        Raise(ReportEventEnum::SpecialPurchurse, first->m_name, "开服兑换", 1, prize.exchange().Lines()[0].number);
}

// ---- The pages

void ExchangeActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& exchange = data<ExchangeActivityData>();
    Helpers::ShowRows(m_prizes, exchange.prize(), &PrizeData::id, [&](ExchangePrizeItem& row, const PrizeData& prize) {
        row.Init(exchange, dynamic_cast<const ExchangePrizeData&>(prize));
    });
}
// Fetches the true counts after a refusal. The plain exchange has an empty Ask, so there this does
// nothing.
void ExchangeActivityPanel::ReceivePrizeFail(int32_t) { data<ExchangeActivityData>().Ask(); }

// The costume depends on the player alone, so it is put on once here and not at each Refresh.
void LimitExchangeActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& shown) {
    ExchangeActivityPanel::Init(shown);
    // One costume for each class and sex.
    const GamePlayerInfo& player = Helpers::playerInfo();
    const std::vector<std::string> costumes = Split(shown->def()->m_args, ';');
    // Two places for each class, sex 1 first: class 2 gives 2 * 2 - 2 = 2 for sex 1 and 3 for the
    // other, and class 3 ends at 5. The clamp keeps a class outside 1 to 3 from leaving the list's
    // range.
    const auto place = static_cast<std::size_t>(std::clamp(static_cast<int32_t>(player.m_career), 1, 3) * 2 - 2 +
                                                (static_cast<int32_t>(player.m_sex) == 1 ? 0 : 1));
    PlayerLook look;
    look.m_career = static_cast<Career_Type>(player.m_career);
    look.m_sex = static_cast<Sex_Type>(player.m_sex);
    // A list that is too short leaves the look without a costume mesh.
    if (place < costumes.size()) look.m_EquipMesh = costumes[place];
    m_player->SetEquipment(look);
}
void LimitExchangeActivityPanel::Refresh() {
    using Data = LimitExchangeActivityData;
    using enum Data::LimitExchange_Type;
    ExchangeActivityPanel::Refresh();
    const auto& exchange = data<Data>();
    const auto show = [&](Data::Gift kind, Prop& cell, Button& take, SceneObject& done) {
        const Data::DayGift& gift = exchange.GiftOf(kind);
        // The cell may still show an earlier gift, so it is emptied when the settings name none.
        gift.prop ? cell.Set(gift.prop) : cell.Reset();
        // The button stays for Not too, because Take then tells the reason or offers a recharge.
        take.Object().SetActive(gift.state != Yet);
        done.SetActive(gift.state == Yet);
    };
    show(Data::LogIn, *mPropLogIn, *mObjLogIn, *m_logInDone);
    show(Data::Recharge, *mPropRecharge, *mObjRecharge, *m_rechargeDone);
}
void LimitExchangeActivityPanel::TakeLogIn() {
    data<LimitExchangeActivityData>().Take(LimitExchangeActivityData::LogIn);
}
void LimitExchangeActivityPanel::TakeRecharge() {
    data<LimitExchangeActivityData>().Take(LimitExchangeActivityData::Recharge);
}

/*
 * Sells discounted bundles by VIP level: it keeps the state of the bundles, draws their rows and
 * asks for a purchase. States come from two sides, the role's variable 86 with the mask of bought
 * bundles and the player's VIP level, and both reach the activity data through WithOffers. A click
 * on a row checks the activity, the state and the gold, then puts a question to the player. His
 * yes hands the bundle's number and price to Buy, which checks them against the data of that
 * moment before it claims.
 */
#include "features/discount_shop/vip_discount.h"

#include "features/activities/activity_manager.h"
#include "features/activities/activity_requests.h"
#include "features/activities/prize_states.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "net/variants.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"
#include "player/player_watch.h"
#include "ui/button_parts.h"
#include "ui/prop.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(VipDiscountPrizeItem, (m_condition, m_price1, m_price2, m_buy, m_look, m_prices, m_yetReceive, m_prop),
       (ButtonOnClick))
SCRIPT(VipDiscountActivityPanel, (m_prizes), ())

namespace {
using enum ActivityPrizeState_Type;

// Does nothing while the activity has no data, so a mask or a level that arrives then is dropped.
// Open calls Look, which makes up for a missed level.
template <class Call>
void WithOffers(const Call& call) {
    const auto offers = ActivityManager::instance().Get<VipDiscountActivityData>(Activity_Type::VipDiscount);
    if (offers) call(*offers);
}
const ActivityRecord<VipDiscountActivityData> kRecord{Activity_Type::VipDiscount};
const ActivityPage kPage{"VipDiscountPage", {Activity_Type::VipDiscount}};
const Variants kBought{
    Variants::OfRole,
    {{86, [](int32_t mask) { WithOffers([=](VipDiscountActivityData& offers) { offers.SetBought(mask); }); }}}};
const PlayerWatch kVip{Property_Type::VipLevel,
                       [] { WithOffers([](VipDiscountActivityData& offers) { offers.Look(); }); }};

bool IsReached(const PrizeData& prize) { return Helpers::playerData().m_vipLevel >= prize.condition(); }

// What the question named, for no other price.
void Buy(int32_t bundle, int32_t price) {
    // Looks the bundle up afresh, since its state or price may have changed while the question
    // stood open. If he agreed to 30 and the price is now 50, nothing is claimed.
    WithOffers([=](const VipDiscountActivityData& offers) {
        const auto prize = offers.GetActivityPrizeData(bundle);
        if (!prize || prize->prizeState() != Can || prize->param2() != price) return;
        // The purchase is reported only if Claim accepted the request.
        if (ActivityRequests::Claim(offers.id(), bundle))
            Raise(ReportEventEnum::GoldPurchurse, Format("vip折扣{0}", bundle), 1, price);
    });
}

void OfferRecharge(const std::string& text) {
    constexpr int32_t kCancel = 70002, kRecharge = 70339;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, text, Helpers::Language(kCancel),
                                                          &UICommonHint::Close, Helpers::Language(kRecharge), [] {
                                                              UICommonHint::Close();
                                                              UIHelper::OpenRechargeWnd();
                                                          });
}
}  // namespace

void VipDiscountActivityData::Look() {
    // A bought bundle stays Yet whatever the level does. With level 3, unbought bundles for levels
    // 1, 3 and 5 become Can, Can and Not.
    ChangeStates([](const PrizeData& prize) { return prize.prizeState() == Yet ? Yet : IsReached(prize) ? Can : Not; });
}
void VipDiscountActivityData::SetBought(int32_t mask) {
    // Here the mask decides alone: a bundle whose bit is missing falls back to Can or Not, even if
    // it was Yet before.
    ChangeStates([=](const PrizeData& prize) {
        return PrizeStates::HasBit(mask, prize) ? Yet : IsReached(prize) ? Can : Not;
    });
}

// ---- A bundle

void VipDiscountPrizeItem::Init(const VipDiscountActivityData& offers, const PrizeData& prize) {
    m_prizeIndex = prize.prizeIndex();
    m_condition->SetText(prize.prizeState() == Not ? "[#mute]" + prize.conditionDes() + "[-]" : prize.conditionDes());
    Prop::ShowAll(m_prop, prize.props());
    m_price1->SetText(Format("原价 {0}", prize.param1()));
    m_price2->SetText(ToText(prize.param2()));
    m_prices->SetActive(prize.prizeState() != Yet);
    m_buy->Object().SetActive(prize.prizeState() != Yet);
    // Locked while a request for this bundle is under way, so a second click can't ask for it
    // again.
    m_buy->SetEnabled(!offers.IsAsked(prize));
    m_look->Show(prize.prizeState() != Not);
    m_yetReceive->SetActive(prize.prizeState() == Yet);
}
void VipDiscountPrizeItem::ButtonOnClick() {
    constexpr int32_t kNoGold = 100016, kReallyBuy = 30402, kLevelIsLow = 30404, kLevelIsHigh = 30406, kIsOver = 904057;
    const auto offers = ActivityManager::instance().Get<VipDiscountActivityData>(Activity_Type::VipDiscount);
    const auto prize = offers ? offers->GetActivityPrizeData(m_prizeIndex) : nullptr;
    if (!prize) return;
    if (offers->state() != ActivityState_Type::Open) return Helpers::Say(kIsOver);  // nothing to charge money for
    const int32_t level = Helpers::playerData().m_vipLevel, needed = prize->condition();
    if (prize->prizeState() == Not) {
        // The level is compared anew instead of being inferred from Not. Level 0 against a needed
        // 1 takes the second branch and offers a recharge.
        if (level > needed) UIHelper::ShowHintOnlyOK(Helpers::Language(kLevelIsHigh));
        if (level < needed) OfferRecharge(Helpers::Language(kLevelIsLow, needed));
        return;
    }
    if (UIHelper::GetGold() < prize->param2()) return OfferRecharge(Helpers::Language(kNoGold));
    // The callback keeps the two numbers and no pointer to the prize or this row, as the row may
    // show another bundle by the time he answers.
    UIHelper::Ask(Helpers::Language(kReallyBuy, prize->param2(), needed),
                  [bundle = m_prizeIndex, price = prize->param2()] { Buy(bundle, price); });
}

// ---- All of them

void VipDiscountActivityPanel::Init(const std::shared_ptr<ActivityDataBase>& data) {
    ActivityPanelBase::Init(data);
    Helpers::ShowFromStart(m_prizes[0]->Object());
}
void VipDiscountActivityPanel::Refresh() {
    ActivityPanelBase::Refresh();
    const auto& offers = data<VipDiscountActivityData>();
    // Rows are matched to prizes by id, and Init rewrites a row in full, so it may be given a
    // different prize on any refresh.
    Helpers::ShowRows(m_prizes, offers.prize(), &PrizeData::id,
                      [&](VipDiscountPrizeItem& row, const PrizeData& prize) { row.Init(offers, prize); });
}

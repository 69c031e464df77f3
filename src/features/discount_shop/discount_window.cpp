/*
 * Draws the merchant's window from DiscountManager and turns its buttons into requests. Refresh
 * fills in goods, price and times together, while a timer repeats ShowTime alone every second and
 * asks for a new list once when the goods are due. Both buttons first check that the activity is
 * open and the gold is enough, and report the spending only if the request was sent.
 */
#include "features/discount_shop/discount_window.h"

#include "config/item_tables.h"
#include "features/discount_shop/discount_manager.h"
#include "features/mall/offers.h"
#include "features/mall/price_check.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(Discount, (m_nodes, m_timeLab, m_titackLab, m_timeOut, m_refreshPrice, m_priceIcon, m_refresh),
       (UpdateBtnCallBack, ShowRules))
SCRIPT(UIDicsount, (), ())

namespace {
constexpr int32_t kScroll = 40000201, kOver = 904057;
DiscountManager& Shop() { return DiscountManager::instance(); }
}  // namespace

void Discount::Created() {
    constexpr float kEvery = 1;
    UIPanelControl::Created();
    Listen(UIEventEnum::DiscountOpen, this, &Discount::Later);
    m_nodes->m_info->onBuy = Callback(this, &Discount::Buy);
    // The first tick comes after a second and then one each second; Refresh shows the time at
    // once, so nothing is blank until then.
    CallLater(kEvery, Callback(this, &Discount::ShowTime), kEvery);
}
void Discount::Show() {
    UIPanelControl::Show();
    Refresh();
}

void Discount::Refresh() {
    m_nodes->SetList(Shop().m_list);
    ShowPrice();
    ShowTime();
}

void Discount::ShowPrice() {
    constexpr int32_t kScrolls = 905004;
    const int32_t scrolls = UIHelper::GetItemNumber(kScroll);
    m_titackLab->SetText(Helpers::Language(kScrolls, scrolls));
    // A scroll goes before gold: with 3 scrolls the price reads 1 beside the scroll's icon, with
    // none it is the gold price.
    m_priceIcon->SetSprite(scrolls > 0 ? "card-exchange" : Money::Icon(PriceType::Gold));
    m_refreshPrice->SetText(ToText(scrolls > 0 ? 1 : DiscountManager::money()));
    Meaning::Set(m_refresh->Object(), scrolls);  // nobody asks before the next one goes
}

void Discount::ShowTime() {
    constexpr int32_t kUntilRefresh = 905003, kLeft = 730004, kMinute = 60;
    // The timer goes on while the window is hidden, and a hidden window must not ask for goods.
    if (!IsActive()) return;
    // Both are measured from the same moment, and a value of 0 or less means that the time has
    // come.
    const int64_t now = Helpers::serverTime(), left = Shop().time - now, open = DiscountManager::EndTime() - now;
    m_timeOut->SetText(open > 0 ? Helpers::Language(kLeft) + Helpers::ShowTimeDes(static_cast<int32_t>(open))
                                : Helpers::Language(kOver));
    if (left > 0) {
        m_timeLab->SetText(Helpers::Language(kUntilRefresh, left / kMinute, left % kMinute));
        // Remembers that a countdown was really seen running. The question below clears it, so
        // goods that arrive already due don't bring a new question every second.
        m_runs = true;
    } else if (std::exchange(m_runs, false)) {
        DiscountRequests::ListAgain();
    }
}

void Discount::ShowRules() {
    constexpr int32_t kRules = 905002;
    // The text writes its line breaks as "/n", which is turned into real ones here.
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(kRules), "/n", "\n"));
}

void Discount::UpdateBtnCallBack() {
    constexpr int32_t kSpent = 1023, kQuestion = 905006;
    if (!DiscountManager::IsOpen()) return Helpers::Say(kOver);
    if (UIHelper::GetItemNumber(kScroll) > 0) {
        // No question is asked before a scroll is spent, and the message appears only if the
        // request went out.
        if (DiscountRequests::Refresh()) Helpers::Say(kSpent, "消耗：换货帖*1");
        return;
    }
    const int32_t price = DiscountManager::money();
    if (!Money::CanPay(PriceType::Gold, price)) return;
    // The price is kept by value, so the report names the same sum that the player agreed to.
    UIHelper::Ask(Helpers::Language(kQuestion, price), [price] {
        if (DiscountRequests::Refresh()) PriceCheck::Report(PriceType::Gold, "折扣商店刷新", 1, price);
    });
}

void Discount::Buy(const MallData& data, int32_t) {
    if (!DiscountManager::IsOpen()) return Helpers::Say(kOver);
    // Tested against the reduced price, which is also the one reported.
    if (!Money::CanPay(PriceType::Gold, data.m_sellPrice)) return;
    if (DiscountRequests::Buy(data.m_id))
        PriceCheck::Report(PriceType::Gold, Format("折扣商城:{0}", data.m_def->m_name), 1, data.m_sellPrice);
}

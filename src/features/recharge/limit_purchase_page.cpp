/*
 * Lists the bundles on sale and sells them row by row. Open takes the order of the ids from the
 * manager once; each Refresh looks those ids up again, so that counts change while the rows stay
 * put. Rows and page hold ids rather than pointers, because the manager's list can be rebuilt at
 * any message.
 */
#include "features/recharge/limit_purchase_page.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/prop.h"
#include "ui/value_parts.h"

SCRIPT(LimitPurchaseItem, (m_times, m_initial, m_now, m_initialIcon, m_nowIcon, m_buy, m_before, m_none, m_props),
       (OnClickBuy))
SCRIPT(LimitPurchase, (m_des, m_time, m_items), ())

using Info = LimitPurchaseMgr::LimitPurchaseInfo;

// Null when the server no longer lists the id. The pointer is for use at once, not for keeping.
static const Info* Find(int32_t id) {
    const auto& all = LimitPurchaseMgr::instance().mLimitPurchaseList;
    const auto found = std::ranges::find(all, id, &Info::mid);
    return found == all.end() ? nullptr : &*found;
}

void LimitPurchaseItem::SetData(const Info& info) {
    constexpr int32_t kLeft = 306000008;
    m_id = info.mid;
    // The count falls below zero if the server reports more bought than the limit, so it is held
    // at 0 for display.
    m_times->SetText(Helpers::Language(kLeft, std::max(info.mLeftNum, 0)));
    m_initialIcon->SetSprite(Money::Icon(info.initial.currency));
    m_initial->SetText(ToText(info.initial.amount));
    m_nowIcon->SetSprite(Money::Icon(info.now.currency));
    m_now->SetText(ToText(info.now.amount));
    m_before->SetActive(info.mLeftNum > 0 && info.initial.amount > 0);
    m_buy->Object().SetActive(info.mLeftNum > 0);
    m_none->SetActive(info.mLeftNum < 1);
    Prop::ShowAll(m_props, info.mrewardList);
}
void LimitPurchaseItem::OnClickBuy() {
    // Looked up at the press, so that price and count are the present ones and not those of the
    // last drawing.
    const Info* info = Find(m_id);
    if (info && info->mLeftNum > 0 && Money::CanPay(info->now.currency, info->now.amount))
        LimitPurchaseMgr::RequestGetLimitPurchaseReward(*info);
}

void LimitPurchase::Created() { Listen(UIEventEnum::LimitPurchaseRefresh, this, &LimitPurchase::Refresh); }

void LimitPurchase::Open(OpenServerActivity_Type) {
    m_order.clear();
    for (const Info* info : LimitPurchaseMgr::instance().Open()) m_order.push_back(info->mid);
    LimitPurchaseMgr::instance().HasLooked();
    Refresh();
    Helpers::ShowFromStart(m_items[0]->Object());
}

void LimitPurchase::Refresh() {
    // The event also arrives while the page is hidden. Nothing is lost by leaving then, as Open
    // draws everything anew.
    if (!IsActive()) return;
    std::vector<const Info*> shown;
    for (const int32_t id : m_order) {
        // An offer that has gone from the list drops out here, and the rest keep their order.
        if (const Info* info = Find(id)) shown.push_back(info);
    }
    // The mid fills the upper 32 bits and the price the lower: offer 1 at 98 gives 4294967296 + 98
    // = 4294967394. A new price thus changes the key too.
    const auto offer = [](const Info* info) { return int64_t{info->mid} << 32 | info->now.amount; };
    Helpers::ShowRows(m_items, shown, offer, [](LimitPurchaseItem& row, const Info* info) { row.SetData(*info); });
    m_des->SetText(shown.empty() ? "" : shown[0]->mDes);
    if (shown.empty()) return;
    // Text and countdown belong to the first row alone; the other bundles may end at other times.
    m_time->Until(shown[0]->End(), {this, [this] {
                                        constexpr int32_t kOver = 305800014;
                                        m_time->Object().Get<Label>()->SetText(Helpers::Language(kOver));
                                    }});
}

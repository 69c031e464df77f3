/*
 * Shows the missed runs as rows with two prices each, and a foot with the prices for everything.
 * Opening the page draws what the manager already knows and asks the server for news; the answer
 * raises FetchBackRefresh, which draws it again. The order of the rows is settled at opening and
 * kept in m_order through later refreshes.
 */
#include "features/fetch_back/fetch_back_page.h"

#include "config/activity_tables.h"
#include "config/codes.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"

SCRIPT(FetchBackRow, (m_icon, m_name, m_left, m_awards, m_halfCost, m_fullCost, m_offer, m_alreadyFetchBack),
       (Half, Full))
SCRIPT(FetchBack, (m_rows, m_allHalf, m_allFull, m_none, m_foot), (Half, Full, Help))

void FetchBackRow::Set(const FetchBackItem& item) {
    constexpr int32_t kLeft = 606700200;
    m_id = item.mdef->m_id;
    m_icon->SetSprite(item.mdef->m_icon);
    m_name->SetText(item.mdef->m_name);
    m_left->SetText(Helpers::Language(kLeft, item.mLeftTime));
    Prop::ShowAll(m_awards, item.mPropDataList);
    m_halfCost->Set(Currency_Type::BindShoe_Type, item.mHalfFinishCost);
    m_fullCost->Set(Currency_Type::Shoe_Type, item.mFullFinishCost);
    m_offer->SetActive(item.mDoneState == FetchBackState::None);
    m_alreadyFetchBack->SetActive(item.mDoneState == FetchBackState::Have);
}

void FetchBack::Created() { Listen(UIEventEnum::FetchBackRefresh, this, &FetchBack::Refresh); }
void FetchBack::Enabled() {
    // An empty order makes the next Refresh sort by state instead of by the former places.
    m_order.clear();
    Refresh();
    FetchBackMgr::RequestGetFetchBackRewardInfo();  // another day may have come
}
void FetchBack::Help() {
    constexpr int32_t kHelp = 606804008;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kHelp));
}

// What was fetched already stands last when the page opens; then each row keeps its place.
void FetchBack::Refresh() {
    // The event also arrives while the page is hidden; Enabled draws it afresh anyway.
    if (!IsActive()) return;
    const FetchBackMgr& manager = FetchBackMgr::instance();
    std::vector<const FetchBackItem*> items;
    for (const FetchBackItem& item : manager.GetFetchBackItems()) {
        if (item.mLeftTime > 0) items.push_back(&item);
    }
    // An id that isn't in m_order gets the place after the last: with the order 3, 1, 2 a new row
    // 5 gets place 3 and comes at the end.
    const auto place = [this](const FetchBackItem* item) {
        return std::ranges::find(m_order, item->mdef->m_id) - m_order.begin();
    };
    // None is 0 and Have is 1, so open rows precede fetched ones. The sort is stable, which keeps
    // the table's order among equals.
    std::ranges::stable_sort(items, {}, [&](const FetchBackItem* item) {
        return m_order.empty() ? static_cast<std::ptrdiff_t>(item->mDoneState) : place(item);
    });
    // Cleared only now, because the sort above still looks up the old places.
    m_order.clear();
    for (const FetchBackItem* item : items) m_order.push_back(item->mdef->m_id);
    Helpers::ShowRows(
        m_rows, items, [](const FetchBackItem& item) { return item.mdef->m_id; },
        [](FetchBackRow& row, const FetchBackItem& item) { row.Set(item); });
    m_allHalf->Set(Currency_Type::BindShoe_Type, manager.GetHalfCost());
    m_allFull->Set(Currency_Type::Shoe_Type, manager.GetFullCost());
    m_none->SetActive(items.empty());
    m_foot->SetActive(!items.empty());
    Meaning::Set(*m_foot, manager.GetFullCost());
}

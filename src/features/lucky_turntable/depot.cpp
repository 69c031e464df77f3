/*
 * Draws the turntable's store from the manager's depot and turns clicks into requests to the
 * server. Nothing is taken out of the depot here: a touched item stays in it until the manager
 * itself changes.
 */
#include "features/lucky_turntable/depot.h"

#include "features/bag/store_page.h"
#include "features/item_card/goods_tips.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "ui/coming_back.h"

SCRIPT(Depot, (m_store), (ExtractOnClick))

void Depot::Created() {
    Listen(UIEventEnum::LuckyTurntableDepotRefresh, this, &Depot::Changed);
    m_store->onTouch =
        Callback<void(std::shared_ptr<Item>)>(this, [this](const std::shared_ptr<Item>& item) { Take(item); });
}
void Depot::Enabled() {
    if (!IsComingBack()) m_store->ToFirstPage();
    FreshPage::Enabled();
}
void Depot::Refresh() {
    m_store->Show(LuckyTurntableManager::instance().depot(), LuckyTurntableManager::kRoom,
                  ShowGoodTipsType::SHOW_COMPER);
}

void Depot::Take(const std::shared_ptr<Item>& item) {
    constexpr int32_t kBagIsFull = 904065;
    // With no free cell in the bag the touch ends in a message and no request goes out.
    if (Helpers::BagIsFull(1, false)) return Helpers::Say(kBagIsFull);
    DepotRequests::Take(item->PackagePos());
}
void Depot::ExtractOnClick() {
    // An empty store sends nothing either.
    if (!LuckyTurntableManager::instance().depot().empty() && !Helpers::BagIsFull(1, true)) DepotRequests::TakeAll();
}

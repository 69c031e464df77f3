#include "features/lucky_turntable/lucky_turntable_manager.h"

#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/session_order.h"

static const Step s_leaveRole{LeaveRole::LuckyTurntableManager, &LuckyTurntableManager::Renew};

void LuckyTurntableManager::Put(int32_t itemId, int32_t number, bool binding, int32_t point, const std::string& gain) {
    const auto item = std::make_shared<Item>(itemId, number);
    item->SetBind(binding);
    item->SetPackagePos(point);
    m_depot[point] = item;
    if (gain.empty()) return;
    Helpers::Say(906204, item->ColoredName(), gain);
}

void LuckyTurntableManager::AddToDepot(int32_t itemId, int32_t number, bool binding, int32_t point) {
    if (!m_depot.contains(point)) Put(itemId, number, binding, point, ToText(number));
}

void LuckyTurntableManager::ChangeDepot(int32_t point, int32_t number) {
    const auto found = m_depot.find(point);
    if (found == m_depot.end()) return;
    const std::shared_ptr<Item> old = found->second;
    const int32_t gain = number - old->number();
    Put(old->ItemID(), number, old->Bind() == 1, point, gain > 0 ? TableHelper::GetNumberString(gain) : "");
}

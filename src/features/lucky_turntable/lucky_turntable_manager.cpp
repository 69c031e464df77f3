/*
 * Keeps the client's copy of the wheel, the winners' lines and the store, which the message
 * handlers fill. Where a change is announced, the new state is stored first, so a listener or red
 * dot rule that reads the manager back finds it.
 */
#include "features/lucky_turntable/lucky_turntable_manager.h"

#include "features/activities/activity_manager.h"
#include "features/lucky_turntable/turntable_activities.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "game/red_dots.h"
#include "game/session_order.h"
#include "platform/widgets/markup.h"

static const Step s_leaveRole{LeaveRole::LuckyTurntableManager, &LuckyTurntableManager::Renew};
static const RedDotRule s_store{XRedDotEnum::LuckyTurntableDepot,
                                [] { return !LuckyTurntableManager::instance().depot().empty(); }};

// ---- The wheel

void LuckyTurntableManager::SetWheel(PropList items) {
    m_items = std::move(items);
    Raise(UIEventEnum::LuckyTurntableItemRefresh);
}
void LuckyTurntableManager::SetShop(int32_t shopId, int32_t price) {
    m_shopId = shopId;
    m_reelPrice = price;
}

void LuckyTurntableManager::HasTurned(int32_t itemId, int32_t number, bool isSuccess) {
    m_turn.Decided(isSuccess);
    Raise(UIEventEnum::LuckyTurntableAward, itemId, number, isSuccess);
    // This must come after the event: an active wheel page takes the turn up while the event is
    // raised. If none did, or the turn failed, the turn is ended here, or it would stay open and
    // Start would refuse the next one.
    if (!m_turn.IsShown()) m_turn.End();
}

// ---- Who won what

void LuckyTurntableManager::AddRecord(TurntableRecordType type, const std::string& player, const ItemDef& item,
                                      int32_t number) {
    constexpr int32_t kLine = 904063;
    constexpr std::size_t kMost = 50;
    std::vector<std::string>& records = type == TurntableRecordType::Personal ? m_personalRecords : m_anybodyRecords;
    // The break marks are replaced before the values go in, so a "/n" within a player's name is
    // left as it is.
    const std::string pattern = Replace(Helpers::Language(kLine), "/n", "\n");
    records.push_back(
        Format(pattern, Literal(player), Helpers::GetStringByQuality(item.m_name, item.m_quality), number));
    // Lines come in one at a time, so dropping one is enough: the 51st pushes out the oldest.
    if (records.size() > kMost) records.erase(records.begin());
}
void LuckyTurntableManager::ForgetRecords() {
    m_personalRecords.clear();
    m_anybodyRecords.clear();
}

// ---- The store

void LuckyTurntableManager::Put(int32_t itemId, int32_t number, bool binding, int32_t point, const std::string& gain) {
    const auto item = std::make_shared<Item>(itemId, number);
    item->SetBind(binding);
    item->SetPackagePos(point);
    m_depot[point] = item;
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntableDepot);
    if (gain.empty()) return;
    Helpers::Say(906204, item->ColoredName(), gain);
}

void LuckyTurntableManager::AddToDepot(int32_t itemId, int32_t number, bool binding, int32_t point) {
    // A place that is already taken keeps its item, and nothing is said.
    if (!m_depot.contains(point)) Put(itemId, number, binding, point, ToText(number));
}

void LuckyTurntableManager::ChangeDepot(int32_t point, int32_t number) {
    const auto found = m_depot.find(point);
    if (found == m_depot.end()) return;
    const std::shared_ptr<Item> old = found->second;
    // The number given is the new total, not the difference. From 5 to 8 is a gain of 3 and is
    // told; from 8 to 5 is -3, which becomes an empty text and keeps Put silent.
    const int32_t gain = number - old->number();
    Put(old->ItemID(), number, old->Bind() == 1, point, gain > 0 ? TableHelper::GetNumberString(gain) : "");
}

void LuckyTurntableManager::RemoveFromDepot(int32_t point) {
    m_depot.erase(point);
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::LuckyTurntableDepot);
}

/*
 * Works out what the slots give, what they could take and when the red dots light up. The slots
 * come from m_slots, which ReceiveGemStoneInfo fills, while the gems are read from the bag at each
 * call. The methods here only read, so callers may ask in any order; before the first answer there
 * are simply no slots.
 */
#include "features/gems/gem_stone_manager.h"

#include "config/gem_tables.h"
#include "framework/helpers/helpers.h"
#include "game/red_dots.h"
#include "items/item_manager.h"
#include "player/player_data.h"
#include "units/unit_records.h"

namespace {
const GemStoneManager& Apertures() { return GemStoneManager::instance(); }

const RedDotRule s_compose{XRedDotEnum::GemStoneCompose, Function_Type::XianQiao_Fun, &GemStoneManager::HasComposable},
    s_inlay{XRedDotEnum::XianQiao, Function_Type::XianQiao_Fun, [] {
                // This dot also covers composing, so it is lit whenever the condition of the one
                // above is met.
                const auto& slots = Apertures().Slots();
                return GemStoneManager::HasComposable() ||
                       std::ranges::any_of(slots, [](auto& each) { return Apertures().CanInlay(each); });
            }};
}  // namespace

bool GemStoneManager::GemStoneInfo::IsOpen() const {
    // A slot with a gem counts as open whatever the player's level. An empty one needs a row and
    // the level that the row demands.
    return mItem || (mDef && Helpers::playerData().m_zsLevel >= mDef->m_unlock);
}

const GemStoneManager::GemStoneInfo* GemStoneManager::GetInfoByIndex(int32_t index) const {
    const auto found = std::ranges::find(m_slots, index, &GemStoneInfo::mindex);
    return found == m_slots.end() ? nullptr : &*found;
}
const XianQiaoDef* GemStoneManager::GetNextDef(const GemStoneInfo& info) {
    if (!info.mDef) return nullptr;
    return XianQiaoDefManager::instance().GetDataByID(info.mindex, info.mDef->m_level + 1, info.mDef->m_usecareer);
}
const XianQiaoDef* GemStoneManager::DefWith(const GemStoneInfo& info, const Item& gem) const {
    // The present row tells whether this slot has rows by career. Where m_usecareer is 0, the
    // lookup goes to career 0 instead of the player's.
    const int32_t career = info.mDef && info.mDef->m_usecareer != 0 ? Helpers::playerInfo().m_career : 0;
    return XianQiaoDefManager::instance().GetDataByID(info.mindex, LevelOf(gem), career);
}

ItemList GemStoneManager::Gems() {
    ItemList gems = Helpers::playerData().m_items->GetPackageTypeItem(ITEM_TYPE::GEMSTONE_ITEM);
    // CanInlay relies on this order: it looks at the front gem only.
    std::ranges::stable_sort(gems, std::greater<>(), [](const auto& gem) { return LevelOf(*gem); });
    return gems;
}
bool GemStoneManager::HasComposable() {
    return std::ranges::any_of(Gems(), [](const auto& gem) { return CanCompose(*gem); });
}
bool GemStoneManager::CanInlay(const GemStoneInfo& info) const {
    const ItemList gems = Gems();
    if (gems.empty() || !info.IsOpen()) return false;
    // An equal level isn't enough: for a slot holding level 4 the best gem must be at least 5.
    return !info.mItem || LevelOf(*gems.front()) > LevelOf(*info.mItem);
}

// The last one of the table whose condition is met counts.
GemStoneManager::Targets GemStoneManager::GetActivationXianQiaoTargetDef() const {
    Targets targets;
    // Counts filled slots at or above the level of the target: levels 3, 5 and 5 against a minimum
    // of 4 give 2.
    const auto reached = [this](const XiaoQiao_TargetDef& target) {
        return static_cast<int32_t>(std::ranges::count_if(m_slots, [&](const GemStoneInfo& each) {
            return each.mItem && each.mDef && each.mDef->m_level >= target.mConditionMinLevel;
        }));
    };
    for (const GemStoneInfo& each : m_slots) targets.fight += each.mItem && each.mDef ? each.mDef->m_fight : 0;
    for (const XiaoQiao_TargetDef& target : XiaoQiao_TargetDefManager::instance().data()) {
        // While no target is met, the first row of the table is the next one.
        if (!targets.next) targets.next = &target;
        if (reached(target) >= target.mConditionCount) targets.now = &target;
    }
    if (targets.now) {
        targets.fight += targets.now->m_fight;
        // Once a target is met, its own link names the successor, not the order of the table.
        // Without a successor, reached stays 0.
        targets.next = XiaoQiao_TargetDefManager::instance().GetDataByID(targets.now->m_next_id);
    }
    if (targets.next) targets.reached = reached(*targets.next);
    return targets;
}

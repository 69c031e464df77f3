/*
 * Holds the looks of the player's career with their state, and adds up what the owned ones give. A
 * full list sets the states anew, a single change moves one look from state to state, and both
 * tell PlayerChanges.
 */
#include "features/wings/wing_view_manager.h"

#include "config/appearance_tables.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "player/player_changes.h"
#include "units/unit_records.h"

// The constructor picks looks by the current role's career, so the list must not outlive that
// role.
static const Step s_leaveRole{LeaveRole::WingViewManager, &WingViewManager::Empty};

WingViewManager::WingViewManager() {
    for (const Wing_viewDef& def : Wing_viewDefManager::instance().data()) {
        if (def.m_career == Helpers::playerInfo().m_career) m_all.push_back({&def});
    }
}

WingView* WingViewManager::Find(int32_t id) {
    const auto found = std::ranges::find_if(m_all, [id](const WingView& view) { return view.viewDef->m_id == id; });
    return found == m_all.end() ? nullptr : &*found;
}

void WingViewManager::Sort() {
    // false sorts before true, so owned looks lead, then ids rise: with 2 owned, 3 worn and 1
    // lacking, the order is 2, 3, 1.
    std::ranges::stable_sort(m_all, {},
                             [](const WingView& view) { return std::pair(!view.HasOwn(), view.viewDef->m_id); });
}

AttributeValues WingViewManager::Sum() const {
    AttributeValues sum;
    for (const WingView& view : m_all) {
        if (!view.HasOwn()) continue;
        for (const auto& [type, value] : AttributesOf(*view.viewDef)) sum[type] += value;
    }
    return sum;
}

void WingViewManager::SetViewInfo(int32_t dressed, const std::vector<int32_t>& owned) {
    for (WingView& view : m_all) {
        const int32_t id = view.viewDef->m_id;
        const bool isOwned = std::ranges::find(owned, id) != owned.end();
        // The worn look counts as owned even if the list leaves it out.
        view.state = id == dressed ? WingViewState::Dress : isOwned ? WingViewState::Own : WingViewState::NotOwn;
    }
    Sort();
    PlayerChanges::Note();
}

void WingViewManager::UpdateViewInfo(int32_t change, int32_t id) {
    using enum WingViewState;
    WingView* view = Find(id);
    if (!view) return;
    if (change == kGained && view->state == NotOwn) {
        view->state = Own;
        // Sort moves the elements, so view may point at another look afterwards and isn't used
        // again.
        Sort();
    } else if (change == kDressed && view->state == Own) {
        for (WingView& each : m_all) {
            if (each.state == Dress) each.state = Own;
        }
        view->state = Dress;
    } else if (change == kTakenOff && view->state == Dress) {
        view->state = Own;
    }
    PlayerChanges::Note();
}

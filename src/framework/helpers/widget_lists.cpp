/*
 * Brings a list of rows to the number needed and places it without moving what its reader sees.
 * Fill switches the existing rows on or off and hands back only the new copies, which the caller
 * adds to its own list. Once the rows are filled, Settle lays them out and pulls the view back
 * within its bounds. A FeedPlace is built before a growing list changes and settled afterwards,
 * since it compares the newest row's place before and after.
 */
#include "framework/helpers/widget_lists.h"

#include "framework/core/debug_helper.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/button.h"
#include "platform/widgets/scroll_view.h"

void WidgetLists::ShowFromStart(const SceneObject& row) {
    if (auto* rows = row.GetAbove<Arrangement>()) rows->LayOut();
    if (auto* view = row.GetAbove<ScrollView>()) view->ResetPosition();
}

// What lies in another list's row needs no look at that whole list: it looks itself when the row changes its size.
static bool IsInAnotherList(const SceneObject& row) {
    // The search starts above the row's own list, so that its Arrangement isn't taken for another
    // one, and ends at the nearest scroll view.
    for (const SceneObject* above = Need(row.Parent()).Parent(); above && !above->Get<ScrollView>();
         above = above->Parent()) {
        const auto* outer = above->Get<Arrangement>();
        if (outer && outer->keepsInView) return true;
    }
    return false;
}

void WidgetLists::Settle(const SceneObject& row) {
    if (auto* rows = Need(row.Parent()).Get<Arrangement>()) rows->LayOut();
    if (IsInAnotherList(row)) return;
    if (auto* view = row.GetAbove<ScrollView>()) view->KeepInBounds(true);
}

WidgetLists::FeedPlace::FeedPlace(const std::vector<SceneObject*>& rows)
    : m_first(At(rows, 0)), m_view(m_first->GetAbove<ScrollView>()) {
    if (!m_view) return;
    for (SceneObject* row : rows) {
        if (row->IsActiveSelf()) m_last = row;
    }
    // With no row shown m_follows stays true, even during a drag.
    if (!m_last) return;
    constexpr float kNearEnd = 20;
    m_follows = !m_view->IsDragging() && m_view->Below() < kNearEnd;
    m_y = m_last->LocalPosition().y;
}

// If the last row stood at y = -450 and stands at -400 once a row of 50 has gone, the content
// moves by -50 and the reader sees the same rows.
void WidgetLists::FeedPlace::Settle() const {
    if (auto* rows = Need(m_first->Parent()).Get<Arrangement>()) rows->LayOut();
    if (!m_view) return;
    if (m_follows) return m_view->GoToEnd();
    // The rows moved up when the oldest one went.
    m_view->MoveBy({0, m_y - m_last->LocalPosition().y});
    m_view->KeepInBounds(true);
}

SceneObject* WidgetLists::Copy(const SceneObject& from, SceneObject* parent) {
    SceneObject* copy = from.Clone(parent);
    copy->SetLocalPosition({});
    copy->SetLocalScale({1, 1, 1});
    // Of a group only one is on, and that is not the new one.
    if (auto* toggle = copy->Get<Toggle>(); toggle && toggle->Group() != 0) toggle->SetQuietly(false);
    return copy;
}

std::vector<SceneObject*> WidgetLists::Fill(const std::vector<SceneObject*>& list, int32_t needCount, SceneObject* objT,
                                            SceneObject* partetObj) {
    if (list.empty() && (!objT || !partetObj)) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, "if list.Count == 0, objT or partetObj cannot null!!!");
        return {};
    }
    const auto count = static_cast<int32_t>(list.size());
    // With five entries and needCount 3 the last two are hidden; with 7 all five are shown and the
    // loop below makes two copies.
    for (int32_t i = 0; i < count; ++i) list[static_cast<std::size_t>(i)]->SetActive(i < needCount);
    std::vector<SceneObject*> copies;
    for (int32_t i = count; i < needCount; ++i) {
        copies.push_back(Copy(objT ? *objT : *list.front(), list.empty() ? partetObj : list.front()->Parent()));
        // A copy is as hidden as its template, so it is switched on here.
        copies.back()->SetActive(true);
    }
    return copies;
}

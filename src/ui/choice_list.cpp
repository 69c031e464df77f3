/*
 * Keeps one id chosen while the rows of a list change. Each Show gathers the ids, lets Settle keep
 * or replace the choice, marks the rows and finishes with End; a touched row finds its list above
 * itself and calls Choose.
 */
#include "ui/choice_list.h"

#include "platform/widgets/scroll_view.h"

SCRIPT(ChoiceRow, (), ())
SCRIPT(ChoiceList, (m_rows, m_none, m_scroll), ())

void ChoiceRow::OnClick() {
    if (auto* list = Object().GetAbove<ChoiceList>()) list->Choose(m_id);
}

void ChoiceList::Settle(int64_t preferred) {
    const auto isListed = [this](int64_t id) { return std::ranges::find(m_ids, id) != m_ids.end(); };
    if (m_chosen != 0 && isListed(m_chosen)) return;
    m_isTouched = false;
    // Set only if a choice was lost, not on a first Show. It stays set through later ones until
    // Choose or Forget.
    m_hasMovedOn |= m_chosen != 0;
    m_chosen = m_ids.empty() ? 0 : preferred != 0 && isListed(preferred) ? preferred : m_ids.front();
}

void ChoiceList::Mark(Toggle& row, int64_t id) const {
    row.Object().GetOrAdd<ChoiceRow>()->m_id = id;
    Meaning::Set(row.Object(), id);
    row.SetQuietly(id == m_chosen);
}
void ChoiceList::MarkAll() const {
    for (const Ref<Toggle>& row : m_rows) {
        const auto* mark = row->Object().Get<ChoiceRow>();
        // A hidden row may know the same id, and of a group one is on.
        if (mark) row->SetQuietly(row->Object().IsActiveSelf() && mark->m_id == m_chosen);
    }
}

void ChoiceList::End() {
    if (m_none) m_none->SetActive(m_ids.empty());
    // Only the first Show after Forget scrolls; later ones leave the player's position alone.
    if (!std::exchange(m_isNew, false) || !m_scroll) return;
    m_scroll->ResetPosition();
    Prefer(m_chosen);
}

void ChoiceList::Choose(int64_t id) {
    m_chosen = id;
    m_isTouched = true;
    m_hasMovedOn = false;
    // Marks and flags are settled before the callback, so a listener sees the new choice.
    MarkAll();
    onChosen();
}

void ChoiceList::Prefer(int64_t id) {
    if (m_chosen != id) m_isTouched = false;
    m_chosen = id;
    MarkAll();
    const auto found = std::ranges::find(m_ids, id);
    if (m_scroll && found != m_ids.end())
        m_scroll->Reveal(m_rows[static_cast<std::size_t>(found - m_ids.begin())]->Object());
}

void ChoiceList::Forget() {
    m_chosen = 0;
    m_isTouched = m_hasMovedOn = false;
    m_isNew = true;
}

#include "ui/winners.h"

#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"

SCRIPT(Winners, (m_lines, m_none), ())

// The list only grows at its end and loses its oldest lines; one that has nothing in common begins anew.
void Winners::Show(const std::vector<std::string>& lines) {
    constexpr int32_t kMost = 50;
    std::size_t gone = 0;
    const auto isKept = [&] {
        const std::size_t kept = m_shown.size() - gone;
        return kept <= lines.size() &&
               std::equal(m_shown.begin() + static_cast<std::ptrdiff_t>(gone), m_shown.end(), lines.begin());
    };
    while (!isKept()) ++gone;
    if (gone == m_shown.size()) {
        for (const Ref<Label>& line : m_lines) line->Object().SetActive(false);
    }
    for (std::size_t i = m_shown.size() - gone; i < lines.size(); ++i)
        Helpers::AddRow(m_lines, kMost, [&](Label& row) { row.SetText(lines[i]); });
    m_shown = lines;
    m_none->SetActive(lines.empty());
}

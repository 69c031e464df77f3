/*
 * Fills one row per attribute line with its name and value; the sign goes before the value, so "+"
 * and "15" show "+15".
 */
#include "items/stats.h"

#include "framework/helpers/widget_lists.h"
#include "platform/widgets/label.h"

SCRIPT(StatRow, (m_caption, m_value), ())
SCRIPT(Stats, (m_rows), ())

void Stats::Show(const AttributeLines::List& lines, const std::string& sign) {
    WidgetLists::ShowRows(m_rows, lines, [&](StatRow& row, const AttributeLine& line) {
        row.m_caption->SetText(line.name);
        row.m_value->SetText(sign + line.value);
    });
}

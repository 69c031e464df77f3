/*
 * Shows a fight value, what a next step would add to it, and rows for the attributes concerned.
 * The Show overloads bring their input to the same two calls, ShowFight for the numbers and
 * ShowValues for the rows. A null next step becomes an empty map and a false flag.
 */
#include "items/gain.h"

#include "framework/helpers/helpers.h"
#include "items/attribute_lines.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(Gain, (m_fight, m_more, m_changes), ())

void Gain::Show(const Item& now, const Item* then) {
    ShowFight(now.Fighting(), then ? then->Fighting() - now.Fighting() : 0);
    ShowValues(AttributeLines::SumOf(now), then ? AttributeLines::SumOf(*then) : AttributeValues(), then);
}

void Gain::Show(const Item& now, const AttributeValues& before, const AttributeValues* after) {
    ShowFight(now.Fighting(), 0);
    ShowValues(before, after ? *after : AttributeValues(), after);
}

void Gain::Show(const AttributeValues& before, const AttributeValues* after) {
    const int32_t career = Helpers::playerInfo().m_career, power = AttributeLines::PowerOf(before, career);
    ShowFight(power, after ? AttributeLines::PowerOf(*after, career) - power : 0);
    ShowValues(before, after ? *after : AttributeValues(), after);
}

void Gain::ShowFight(int32_t now, int32_t more) {
    m_fight->SetText(ToText(now));
    // A gain gets its plus sign here, so 5 becomes [#better]+5[-]; no difference leaves the label
    // empty.
    m_more->SetText(more == 0 ? "" : (more > 0 ? "[#better]+" : "[#worse]") + ToText(more) + "[-]");
}

// What only one of the two has is 0 in the other. Of a change only what changes is shown.
void Gain::ShowValues(AttributeValues before, AttributeValues after, bool hasNext) {
    // The loop below pairs the two lists by index, so both maps need the same types. emplace
    // leaves a value that is already there.
    for (const auto& [type, value] : after) before.emplace(type, 0);
    for (const auto& [type, value] : before) after.emplace(type, 0);
    const AttributeLines::List lines = AttributeLines::Of(before), next = AttributeLines::Of(after);
    std::size_t shown = 0;
    for (std::size_t i = 0; i < lines.size() && shown < m_changes.size(); ++i) {
        if (hasNext && lines[i].value == next[i].value) continue;
        Change& change = *m_changes[shown++];
        change.Object().SetActive(true);
        change.SetCaption(lines[i].name);
        change.Set(lines[i].value, hasNext ? next[i].value : "");
        if (after[lines[i].type] < before[lines[i].type]) change.m_after->SetColor(Look::Named("worse"));
    }
    // The rows are reused from one call to the next, so those left over are switched off.
    for (; shown < m_changes.size(); ++shown) m_changes[shown]->Object().SetActive(false);
}

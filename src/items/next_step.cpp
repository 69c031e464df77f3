/*
 * Shows what a step gains and takes; without next values the price gives way to the end object and
 * the cost rows stay untouched.
 */
#include "items/next_step.h"

#include "items/gain.h"
#include "ui/value_parts.h"

SCRIPT(NextStep, (m_gain, m_costs, m_price, m_end), ())

void NextStep::Show(const AttributeValues& now, const AttributeValues* next, const StepCost& cost) {
    m_gain->Show(now, next);
    ShowCost(cost, !next);
}
void NextStep::ShowCost(const StepCost& cost, bool isEnd) {
    m_price->SetActive(!isEnd && !cost.IsFree());
    m_end->SetActive(isEnd);
    if (!isEnd) cost.Show(m_costs);
}

/*
 * Pays a step's cost, in coins and items, all or nothing.
 */
#include "items/items_practice.h"
#include "items/step_cost.h"
#include "player/money.h"
#include "support/practice_server.h"

bool Pay(PracticeLink& link, const StepCost& cost) {
    const auto has = [&](const StepCost::Line& line) {
        const MoneyKind* money = Money::OfItem(line.item);
        return (money ? MoneyOf(*link.role, money->code) : CountItems(*link.role, line.item)) >= line.number;
    };
    // Every line is checked before the first is taken, so a cost that fails on its last line
    // leaves coins and items untouched.
    if (!std::ranges::all_of(cost.Lines(), has)) return false;
    for (const StepCost::Line& line : cost.Lines()) {
        if (const MoneyKind* money = Money::OfItem(line.item))
            Pay(link, money->code, line.number);
        else
            TakeItems(link, line.item, static_cast<int32_t>(line.number));
    }
    return true;
}

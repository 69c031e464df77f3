/*
 * Keeps a cost as lines of item and number, and compares them with what the player holds. Read, Of
 * and the operators build it so that an item has one line and its number is above zero, given
 * positive factors. TimesCovered divides by these numbers and relies on that. Check asks Lack for
 * the first shortage and deals with that one alone.
 */
#include "items/step_cost.h"

#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "items/item_manager.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

StepCost StepCost::Read(std::string_view cell) {
    StepCost cost;
    for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(cell)) {
        // Entries of one item merge: "5,2;5,3" becomes a single line of item 5 with number 5.
        if (each.size() >= 2) cost = cost + Of(each[0], each[1]);
    }
    return cost;
}

StepCost StepCost::Of(int32_t item, int64_t number) {
    StepCost cost;
    // Nothing or less gives an empty cost, which counts as free, and keeps zero out of later
    // divisions.
    if (number > 0) cost.m_lines.push_back({item, number});
    return cost;
}
StepCost StepCost::Of(Code money, int64_t amount) {
    const MoneyKind* kind = Money::Of(money);
    // An unknown money becomes item 0 but keeps its amount, so the cost does not turn free.
    return Of(kind ? At(kind->items, 0) : 0, amount);
}

StepCost StepCost::operator+(const StepCost& other) const {
    StepCost sum = *this;
    for (const Line& line : other.m_lines) {
        const auto same = std::ranges::find(sum.m_lines, line.item, &Line::item);
        if (same == sum.m_lines.end())
            sum.m_lines.push_back(line);
        else
            same->number += line.number;
    }
    return sum;
}
StepCost StepCost::operator*(int64_t times) const {
    StepCost product = *this;
    for (Line& line : product.m_lines) line.number *= times;
    // Zero times is the empty cost, not lines with zero in them.
    return times > 0 ? product : StepCost();
}

int64_t StepCost::NumberOf(int32_t item) const {
    const auto found = std::ranges::find(m_lines, item, &Line::item);
    return found == m_lines.end() ? 0 : found->number;
}

int64_t StepCost::Held(int32_t item) {
    const MoneyKind* money = Money::OfItem(item);
    return money ? money->held() : Helpers::GetPileNumber(item);
}

bool StepCost::IsCovered() const { return TimesCovered() > 0; }
int64_t StepCost::TimesCovered() const {
    int64_t times = std::numeric_limits<int64_t>::max();
    // The scarcest line decides: 10 held at 3 each and 8 held at 4 each allow min(3, 2) = 2 times.
    for (const Line& line : m_lines) times = std::min(times, Held(line.item) / line.number);
    return times;
}

std::optional<StepCost::Line> StepCost::Lack() const {
    const auto lack = std::ranges::find_if(m_lines, [](const Line& line) { return Held(line.item) < line.number; });
    return lack == m_lines.end() ? std::nullopt : std::optional(*lack);
}

bool StepCost::Check() const {
    constexpr int32_t kMissing = 606800017;
    const auto missing = Lack();
    if (!missing) return true;
    // A lacking money is left to CanPay, whose answer is returned; the purchase offer below is for
    // things only.
    if (const MoneyKind* money = Money::OfItem(missing->item)) return Money::CanPay(money->code, missing->number);
    const Item item(missing->item);
    Helpers::Say(kMissing, item.ColoredName());
    UIHelper::QuickToBuy(missing->item, static_cast<int32_t>(missing->number), Helpers::GetPileNumber(missing->item));
    return false;
}

std::vector<int32_t> StepCost::Slots() const {
    std::vector<int32_t> slots;
    for (const Line& line : m_lines) {
        int64_t missing = line.number;
        for (const auto& stack : Helpers::playerData().m_items->GetPackageIDItem(line.item)) {
            // Stops as soon as the number is reached: 5 needed from stacks of 3 and 4 names both,
            // as 5 falls to 2 and then to -2. With too few, all stacks are named.
            if (missing <= 0) break;
            slots.push_back(stack->PackagePos());
            missing -= stack->number();
        }
    }
    return slots;
}

void StepCost::Show(std::vector<Ref<Cost>>& rows) const {
    Helpers::ShowRows(rows, m_lines, [](Cost& row, const Line& line) { row.Set(line.item, line.number); });
}

/*
 * Turns a table cell into a list of materials and compares each entry with what the player holds.
 * IsCovered only answers, while Check also names the first lack and offers to buy it. Show puts
 * the list into rows.
 */
#include "features/magic_treasures/fabao_cost.h"

#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"

namespace {
bool IsEnough(const std::shared_ptr<Item>& each) { return UIHelper::GetItemNumber(each->ItemID()) >= each->number(); }
}  // namespace

ItemList FaBaoCost::Read(std::string_view cell) {
    ItemList cost;
    for (const std::vector<int32_t>& each : TableHelper::GetListIntArray(cell)) {
        // An entry needs an item and a count: {1001, 5} becomes one Item, {1001} alone is left
        // out, and numbers after the second are ignored.
        if (each.size() >= 2) cost.push_back(std::make_shared<Item>(each[0], each[1]));
    }
    return cost;
}

// A list without entries counts as covered, here and in Check.
bool FaBaoCost::IsCovered(const ItemList& cost) { return std::ranges::all_of(cost, &IsEnough); }

bool FaBaoCost::Check(const ItemList& cost) {
    constexpr int32_t kMissing = 606800017;
    const auto missing = std::ranges::find_if_not(cost, &IsEnough);
    if (missing == cost.end()) return true;
    const Item& item = **missing;
    Helpers::Say(kMissing, item.ColoredName());
    UIHelper::QuickToBuy(item.ItemID(), item.number(), UIHelper::GetItemNumber(item.ItemID()));
    return false;
}

void FaBaoCost::Show(std::vector<Ref<Cost>>& rows, const ItemList& cost) {
    Helpers::ShowRows(rows, cost, [](Cost& row, const Item& item) { row.Set(item.ItemID(), item.number()); });
}

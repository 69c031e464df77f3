/*
 * Reads integer lists out of table cells and shortens large numbers to ten thousands. Nested lists
 * are cut at semicolons, and each group goes to GetIntArray with a comma. The number formatters
 * branch at kUnit, and those with decimals share Shortened.
 */
#include "framework/helpers/table_helper.h"

namespace {
constexpr int32_t kUnit = 10000;

// Whole hundreds are taken first, which cuts the rest: 19999 becomes 199 and then 1.99.
std::string Shortened(float number) { return ToText(static_cast<float>(ToLong(number / 100)) / 100) + "万"; }
}  // namespace

namespace TableHelper {
std::vector<int32_t> GetIntArray(std::string_view item, std::string_view splt) {
    // With no separator nothing would be found and the whole cell would be read as one number.
    if (splt.empty()) splt = ";";
    std::vector<int32_t> numbers;
    while (!item.empty()) {
        const auto end = std::min(item.find_first_of(splt), item.size());
        if (const auto number = ReadInt(item.substr(0, end))) numbers.push_back(*number);
        // After the last piece end is already the size; removing one more than that would be
        // undefined.
        item.remove_prefix(std::min(end + 1, item.size()));
    }
    return numbers;
}

std::vector<std::vector<int32_t>> GetListIntArray(std::string_view item) {
    std::vector<std::vector<int32_t>> groups;
    for (const std::string& group : Split(item, ';')) {
        // Empty groups leave no gap: "1,2;;3" gives two groups, with 3 at index 1.
        if (!group.empty()) groups.push_back(GetIntArray(group, ","));
    }
    return groups;
}

std::string GetNumberString(int32_t number) { return GetNumberString(int64_t{number}); }
std::string GetNumberString(int64_t number) {
    return number < kUnit ? ToText(number) : Shortened(static_cast<float>(number));
}
std::string GetNumberString(float number) { return number < kUnit ? ToText(number) : Shortened(number); }
std::string GetNumberStringF0(float number) {
    // Below the limit the number is rounded, so 99.5 gives 100.
    return number < kUnit ? ToText(std::llround(number)) : Shortened(number);
}
std::string GetNumberStringNoF(int32_t number) {
    return number < kUnit ? ToText(number) : ToText(number / kUnit) + "万";
}
}  // namespace TableHelper

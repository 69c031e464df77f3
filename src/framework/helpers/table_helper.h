#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Lists in cells, and large numbers as players read them.
namespace TableHelper {
// Split at each of the separators; pieces that are no number are left out.
std::vector<int32_t> GetIntArray(std::string_view item, std::string_view splt = ";");
std::vector<std::vector<int32_t>> GetListIntArray(std::string_view item);  // "1,2;3"

// From 10000 on in ten thousands with two decimals, cut and not rounded: 234567 is "23.45万".
std::string GetNumberString(int32_t number);
std::string GetNumberString(int64_t number);
std::string GetNumberString(float number);
std::string GetNumberStringF0(float number);     // whole below that
std::string GetNumberStringNoF(int32_t number);  // whole ten thousands
}  // namespace TableHelper

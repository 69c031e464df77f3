#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Cells hold lists: "1001,5;1002,1", groups between ";" and numbers between ",". The tables differ in what a piece that
// is no number means, so each caller says it.
namespace Cells {

// Its pieces that are numbers.
std::vector<int32_t> Numbers(std::string_view cell, char separator);
// The same for each group that is not empty.
std::vector<std::vector<int32_t>> Groups(std::string_view cell);
// One number for each piece, 0 for one that is none.
std::vector<int32_t> Places(std::string_view cell, char separator, int32_t otherwise = 0);

}  // namespace Cells

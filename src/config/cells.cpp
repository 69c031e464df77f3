#include "config/cells.h"

std::vector<int32_t> Cells::Numbers(std::string_view cell, char separator) {
    std::vector<int32_t> numbers;
    for (const std::string& piece : Split(cell, separator)) {
        if (const auto number = ReadInt(piece)) numbers.push_back(*number);
    }
    return numbers;
}

std::vector<std::vector<int32_t>> Cells::Groups(std::string_view cell) {
    std::vector<std::vector<int32_t>> groups;
    for (const std::string& group : Split(cell, ';')) {
        if (!group.empty()) groups.push_back(Numbers(group, ','));
    }
    return groups;
}

std::vector<int32_t> Cells::Places(std::string_view cell, char separator, int32_t otherwise) {
    std::vector<int32_t> numbers;
    for (const std::string& piece : Split(cell, separator)) numbers.push_back(ReadInt(piece).value_or(otherwise));
    return numbers;
}

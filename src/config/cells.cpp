/*
 * Turns the text of table cells into numbers and item stacks, and joins numbers into one key.
 * Items, Place and Pair all build on Places, which puts a substitute where a piece is no number,
 * so later pieces keep their positions. Strict stops with CellError instead, for cells whose
 * record needs every number.
 */
#include "config/cells.h"

#include "config/codes.h"

CellError::CellError(const char* column, std::string_view cell)
    : std::runtime_error(Format("column {0}: \"{1}\" cannot be read", column, cell)) {}

int32_t JoinedKey(std::initializer_list<KeyPart> parts) {
    std::string key;
    for (const KeyPart& part : parts) {
        const std::string number = ToText(part.number);
        // A number longer than its digits gets no zeros; without the max the unsigned subtraction
        // would wrap round to a huge count.
        key.append(std::max(static_cast<std::size_t>(part.digits), number.size()) - number.size(), '0');
        key += number;
    }
    return ReadInt(key).value_or(0);
}

std::vector<ItemStack> Cells::Items(std::string_view cell, int32_t sex, std::size_t least) {
    std::vector<ItemStack> items;
    for (const std::string& group : Split(cell, ';')) {
        const auto places = Places(group, ',');
        // At least 2 even when `least` is smaller, since the id and the count are read below
        // without another check.
        if (places.size() < std::max<std::size_t>(least, 2)) continue;
        const int32_t whose = places.size() > 3 ? places[3] : -1;  // some lists write -1 for both
        if (whose == -1 || whose == Sex_Type::NoneSex || whose == sex) {
            items.push_back({places[0], places[1], places.size() > 2 && places[2] == 1});
        }
    }
    return items;
}

std::vector<int32_t> Cells::Places(std::string_view cell, char separator, int32_t otherwise) {
    std::vector<int32_t> numbers;
    for (const std::string& piece : Split(cell, separator)) numbers.push_back(ReadInt(piece).value_or(otherwise));
    return numbers;
}

int32_t Cells::Place(std::string_view cell, std::size_t place) {
    const auto places = Places(cell, ',');
    return place < places.size() ? places[place] : 0;
}

void Cells::Pair(std::string_view cell, int32_t& first, int32_t& second) {
    const auto places = Places(cell, ',');
    if (places.size() < 2) return;
    first = places[0];
    second = places[1];
}

std::vector<int32_t> Cells::Strict(const char* column, std::string_view cell, std::size_t least) {
    std::vector<int32_t> numbers;
    for (const std::string& piece : Split(cell, ',')) {
        const auto number = ReadInt(piece);
        if (!number) throw CellError(column, cell);
        numbers.push_back(*number);
    }
    if (numbers.size() < least) throw CellError(column, cell);
    return numbers;
}

#pragma once
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <string_view>
#include <vector>

// A cell that its record cannot do without is no number. The record stays, without what is made from the cell.
class CellError : public std::runtime_error {
public:
    CellError(const char* column, std::string_view cell);
};

// So many pieces of one item.
struct ItemStack {
    int32_t m_id = 0, m_number = 0;
    bool m_isBound = false;
    friend bool operator==(const ItemStack&, const ItemStack&) = default;
};

// Some tables are keyed by several numbers written one after the other, a few with leading zeros:
//     JoinedKey({quality, level, 5})     4, 60 and 5 make 4605
//     JoinedKey({{1, 2}, {0, 2}, 3})     01, 00 and 3 make 1003
struct KeyPart {
    KeyPart(int32_t value, int32_t leastDigits = 1) : number(value), digits(leastDigits) {}
    int32_t number, digits;
};
int32_t JoinedKey(std::initializer_list<KeyPart> parts);  // 0 when it is too long for a key

// Cells hold lists: "1001,5;1002,1", groups between ";" and numbers between ",". Here a piece that is no number keeps
// its place; TableHelper's readers leave it out.
namespace Cells {

// A list of items, each with its id, count, whether it is bound, and perhaps the Sex_Type that it is for; those for the
// other sex are left out, and those with fewer numbers than `least`.
std::vector<ItemStack> Items(std::string_view cell, int32_t sex, std::size_t least = 3);

// A number for each piece, 0 or the given one for a piece that is none.
std::vector<int32_t> Places(std::string_view cell, char separator, int32_t otherwise = 0);
// The one at the place, 0 when it is missing.
int32_t Place(std::string_view cell, std::size_t place);
// "item,count"; both stay as they are when there are fewer than two pieces.
void Pair(std::string_view cell, int32_t& first, int32_t& second);

// At least so many pieces, every one a number, or CellError.
std::vector<int32_t> Strict(const char* column, std::string_view cell, std::size_t least = 1);

}  // namespace Cells

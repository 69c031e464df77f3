#pragma once
#include <string>
#include <vector>

#include "config/codes.h"
#include "framework/helpers/code.h"

// One kind of money. Shops and messages name it by a code, costs and rewards by an item that stands for it. A feature
// enters its own points beside their owner:
//     static const MoneyKind s_points{Currency_Type::WheelPoints, {}, "fra_jifenbi", [] { return …; }};
struct MoneyKind {
    MoneyKind(Currency_Type code, std::vector<int32_t> items, std::string icon, int64_t (*held)(),
              void (*tellLack)() = nullptr);

    Currency_Type code;
    std::vector<int32_t> items;  // that stand for it; the first gives its name
    std::string icon;            // a sprite
    int64_t (*held)();
    void (*tellLack)();  // null: "…不足"
};

// What the player can pay with. Bound coins count where plain ones are asked for; the server decides. A PriceType is a
// code as well.
namespace Money {
const MoneyKind* Of(Code kind);           // null for an unknown one
const MoneyKind* OfItem(int32_t itemId);  // null for a thing

int64_t Held(Code kind);
std::string Icon(Code kind);
std::string Name(Code kind);
bool CanPay(Code kind, int64_t price);  // else tells the player what is missing
std::vector<int64_t> Purse();           // all that he holds, by kind

// As all prices are told, beside the picture of their money: red where the player has less.
std::string Price(Code kind, int64_t price);
std::string Price(int64_t price, bool isPayable);
}  // namespace Money

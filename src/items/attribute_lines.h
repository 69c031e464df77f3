#pragma once
#include "items/item.h"

// An attribute as players read it: "物攻", "12-20".
struct AttributeLine {
    Attribute_Type type;
    std::string name, value;
};

namespace AttributeLines {
using List = std::vector<AttributeLine>;
AttributeValues SumOf(const Item& item);  // of all sources but stars, as its fighting value counts them
List Of(const AttributeValues& values);
// What they add to a character's fighting power, by the weights of the item cards.
int32_t PowerOf(const AttributeValues& values, int32_t career);
// What was rolled for the item: the better a value of its kind, the nobler its colour.
List OfRolled(const Item& item, const std::vector<Properity>& values);
}  // namespace AttributeLines

#pragma once
#include <cstdint>
#include <initializer_list>
#include <utility>

// The numbers that the server keeps for the role, or for everybody, and sends whenever they change. Each enters itself
// beside the feature that it belongs to, before main starts:
//     static const Variants kVip{Variants::OfRole, {{17, [](int32_t awards) { … }}}};
class Variants {
public:
    enum Owner : int32_t { OfRole = 1, OfServer = 2 };
    using Take = void (*)(int32_t value);
    Variants(Owner owner, std::initializer_list<std::pair<int32_t, Take>> lines);
    Variants(Owner owner, int32_t first, int32_t last, Take take);  // a whole row of them
};

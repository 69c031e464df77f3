#pragma once
#include <cstdint>

// Told when the player gained or lost some of an item in his bag; wearing a piece and taking it off doesn't count.
//     static const ItemCountWatch s_exchange{[](int32_t itemId, int32_t change) { … }};
class ItemCountWatch {
public:
    using Call = void (*)(int32_t itemId, int32_t change);
    explicit ItemCountWatch(Call call);

    static void Tell(int32_t itemId, int32_t change);
};

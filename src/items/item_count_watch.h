#pragma once
#include <cstdint>

// Who minds what comes into the player's bag and what leaves it; wearing a piece and taking it off is neither. A
// feature enters beside its manager, and is told at its own moment among the events of a change:
//     static const ItemCountWatch s_exchange{ItemCountWatch::Activities, [](int32_t itemId, int32_t change) { … }};
class ItemCountWatch {
public:
    enum Place { Tasks, SpecialRings, Activities };
    using Call = void (*)(int32_t itemId, int32_t change);
    ItemCountWatch(Place place, Call call);

    static void Tell(Place place, int32_t itemId, int32_t change);
};

#pragma once
#include <cstdint>

// Buying on the spot what a feature lacks. The server is asked for the item's offer, and its answer opens the window.
class QuickBuyController {
public:
    static void Request(int32_t itemId, int32_t number);

    static inline int32_t needNum = 0;  // what the window proposes
};

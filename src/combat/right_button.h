#pragma once
#include <memory>

class Item;

// What the quick items and the bag leave for the map change.
struct RightButton {
    static inline std::shared_ptr<Item> m_packageItem;  // the teleport scroll used last
};

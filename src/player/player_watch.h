#pragma once
#include <source_location>

#include "config/codes.h"

// What follows when one of the player's own properties or moneys has changed. It is entered beside the feature that
// cares, and runs once the new value stands; in the order of the files, so always the same. What only that feature
// keeps it takes from here:
//     static const PlayerWatch s_level{Property_Type::Level, [] { RoundTaskManager::instance().LookAtLevel(); }};
//     static const PlayerWatch s_coins{Currency_Type::BindGold_Type, &LookAtCosts};
//     static const PlayerWatch s_medal{Property_Type::MedalPoint, [](int64_t points) { … }};
class PlayerWatch {
public:
    using Call = void (*)();
    using Taker = void (*)(int64_t now);
    PlayerWatch(Property_Type property, Call call, std::source_location place = std::source_location::current());
    PlayerWatch(Property_Type property, Taker taker, std::source_location place = std::source_location::current());
    PlayerWatch(Currency_Type money, Call call, std::source_location place = std::source_location::current());

    static void Tell(Property_Type property, int64_t now);
    static void Tell(Currency_Type money);
};

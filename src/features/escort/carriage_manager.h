#pragma once
#include "framework/core/singletons.h"

enum class CarriageState : int32_t { None, EscortCarriage, EscortCarriageEnd, End };  // on the road, arrived, over

// The player's escort.
class CarriageManager : public SingleInstance<CarriageManager> {
public:
    static void OpenEndCarriage();  // asks for the reward

    CarriageState m_CarriageState = CarriageState::None;
};

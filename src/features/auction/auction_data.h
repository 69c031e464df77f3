#pragma once
#include "framework/core/singletons.h"

// The auction house.
class UAuctionData : public SingleInstance<UAuctionData> {
public:
    // By VIP level or by level. Told to the player when it is locked and `show` asks for it.
    bool GetIsUnlock(bool show) const;
};

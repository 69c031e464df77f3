#pragma once
#include "framework/core/singletons.h"

// The player's medal.
class ChengJiuManager : public SingleInstance<ChengJiuManager> {
public:
    int32_t mCurrentMedalId = 0;
};

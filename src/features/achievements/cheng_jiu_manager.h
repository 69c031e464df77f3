#pragma once
#include "framework/core/singletons.h"

// What came of asking for a medal.
struct MedalResult {
    int32_t id = 0, retcode = 0;
};

// The player's medal.
class ChengJiuManager : public SingleInstance<ChengJiuManager> {
public:
    void SetChengJiuPoint(int32_t point) { m_point = point; }

    int32_t mCurrentMedalId = 0;
    int32_t m_point = 0;  // towards the next medal
};

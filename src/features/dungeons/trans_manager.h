#pragma once
#include "framework/core/singletons.h"

// The rebirth trial, and what the guarded goddess keeps for whoever has passed it.
class TransManager : public SingleInstance<TransManager> {
public:
    void ResetState() { IsSuccess = false; }

    int32_t CurrentRound = 0;  // 1 to 5 while it runs
    bool IsSuccess = false;
    int64_t guardexp = 0;  // experience to claim
};

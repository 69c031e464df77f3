#pragma once
#include "framework/core/singletons.h"

// The rebirth trial, and what the guarded goddess keeps for whoever has passed it.
class TransManager : public SingleInstance<TransManager> {
public:
    struct TransMonster {
        std::string name;
        int32_t total = 0, fallen = 0;  // in the rounds so far
    };

    TransManager();
    void SetupChallenge(int32_t round);                      // begins, with its enemies
    void updateCurrentCount(int32_t monster, int32_t left);  // so many of a kind still live
    void ShowResult(bool isWon);
    void ResetState() { IsSuccess = false; }
    void Clear();

    int32_t CurrentRound = 0;  // 1 to 5 while it runs
    OrderedMap<int32_t, TransMonster> monsters;
    bool IsSuccess = false;
    int64_t guardexp = 0;  // experience to claim

private:
    void GoToReward();  // a change of map is over
};

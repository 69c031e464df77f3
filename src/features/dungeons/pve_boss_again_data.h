#pragma once
#include "framework/core/singletons.h"

// The player leaves a dungeon that he has won, and enters it once more.
class PveBossAgainData : public SingleInstance<PveBossAgainData> {
public:
    PveBossAgainData();
    void GoAgain(int32_t dungeon, int32_t enterType);

private:
    void PreGoAgain();  // a change of map is over

    bool isAgain = false;
    int32_t againMapID = 0, againMapType = 0;
};

#pragma once
#include "framework/core/singletons.h"
#include "net/pending_requests.h"

// The player leaves a dungeon that he has won, and enters it once more.
class PveBossAgainData : public SingleInstance<PveBossAgainData> {
public:
    PveBossAgainData();
    void GoAgain(int32_t dungeon, int32_t enterType);

private:
    void SetOut();      // a change of map begins: one that comes late is none that he has waited for
    void PreGoAgain();  // it is over

    bool isAgain = false;
    std::optional<PendingTime> m_asked;
    int32_t againMapID = 0, againMapType = 0;
};

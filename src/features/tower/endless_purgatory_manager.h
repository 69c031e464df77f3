#pragma once
#include "framework/core/singletons.h"

// How far the player has come in the tower.
class EndlessPurgatoryManager : public SingleInstance<EndlessPurgatoryManager> {
public:
    void ChallengeSuccess();  // a floor is cleared
    void SurplusSuccess();    // a challenge was bought
    // The panel with a floor's outcome, once the last blow has been seen.
    void ShowResult(const std::string& panel);

    int32_t m_maxLayer = 0, m_currentLayer = 0;  // reached; to be entered next
    int32_t m_surplus = 0;                       // challenges left
    int32_t m_currentBuyTime = 0;
};

#pragma once
#include "framework/core/singletons.h"

struct Kilo_towerDef;

// How far the player has come in the tower.
class EndlessPurgatoryManager : public SingleInstance<EndlessPurgatoryManager> {
public:
    EndlessPurgatoryManager();

    static int32_t layers();                         // of the whole tower
    static const Kilo_towerDef* Get(int32_t layer);  // null beyond the last
    static const Kilo_towerDef* Here();              // the floor that the player is on, or was last
    int32_t currentLayerMapId() const;               // the dungeon of the floor that is next; 0 beyond the last

    static void RequestInfo();
    static void RequestGift();  // of the day

    // The server's words.
    void SetInfo(int32_t layer, bool isReceived);
    void ChallengeSuccess();  // a floor is cleared
    void SweepSuccess();      // all floors that were reached, at once
    void SurplusSuccess();    // a challenge was bought
    // The panel with a floor's outcome, once the last blow has been seen; not for somebody who has left by then.
    void ShowResult(const std::string& panel);

    void ComesBack() { m_comesBack = true; }  // the player leaves: the tower's window opens again outside

    int32_t m_maxLayer = 0, m_currentLayer = 0;  // reached; to be entered next
    int32_t m_surplus = 0;                       // challenges left
    int32_t m_currentBuyTime = 0;
    bool hasReceiveFlg = false;  // the gift of the day is taken
    std::vector<const Kilo_towerDef*> m_sweeps;

private:
    void FindOutcome();  // of a floor, where the server's word of it was lost with the link
    void OpenAgain();    // a change of map is over

    bool m_comesBack = false;
};

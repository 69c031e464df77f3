#pragma once
#include "framework/core/singletons.h"
#include "ui/prop_data.h"

// The fight in the arena that the player is in, or had last.
class UArenaData : public SingleInstance<UArenaData> {
public:
    PropList Rewards() const;  // what a fight may bring

    std::string m_currentplayername;  // who was challenged
    int64_t m_curPlayerId = 0;        // his mirror
    bool m_currentValue = false;      // it is won
    PropList MsgReward;               // what it brought
};

#pragma once
#include "features/map_goals/target_manager.h"

// The dreamland, which the player has for a time only: how much of it is left, and who is to be found there.
class UIFairyland : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Frame() override;

    Ref<Label> m_countDown, m_bossName;

private:
    void FairylandInit();
    void ShowMonsters();

    int64_t m_ends = 0;  // in Unix seconds; 0 until the server told
    int64_t m_shown = -1;
    int64_t m_warns = 0;
};

#pragma once
#include "features/brave_trial/brave_trail_npc.h"

// Who lets the player into the trial of the magic treasures.
class FaBaoTrial : public BraveTrailNpc {
protected:
    std::shared_ptr<BraveTrialsActivityData> Trial() const override;
    void Refuse(bool isOpen) const override;
};
class UIFaBaoTrialNPC : public UIWindowBase<FaBaoTrial> {};

#pragma once
#include "features/brave_trial/brave_trail_npc.h"
#include "features/map_goals/target_manager.h"

// Who lets the player into the trial of the magic treasures.
class FaBaoTrial : public BraveTrailNpc {
protected:
    std::shared_ptr<BraveTrialsActivityData> Trial() const override;
    void Refuse(bool isOpen) const override;
};
class UIFaBaoTrialNPC : public UIWindowBase<FaBaoTrial> {};

// A line of the ranking: who dealt how much damage.
class FaBaoTrialRank : public Component {
public:
    void SetInfo(int32_t rank, const std::string& name, int32_t damage);  // 0 shows as "--"

    Ref<Label> m_rank, m_name, m_score;
};

// On the trial's map: the time that is left, the best, and the player's own place.
class FaBaoTrialActivity : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Frame() override;

    Ref<Label> mCountdown;
    std::vector<Ref<FaBaoTrialRank>> m_rankList;
    Ref<FaBaoTrialRank> mRank;

private:
    void UpdateRanking();
};

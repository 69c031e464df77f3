#pragma once
#include "features/map_goals/target_manager.h"

class Prop;

// A floor of the tower: what is to be killed there, what that gives, and how much time is left.
class Purgatory : public TargetBase {
public:
    void Created() override;
    void Open() override;
    void Frame() override;

    std::vector<Ref<Label>> m_monsterName, m_monsterNumber;  // one of each for a target
    std::vector<Ref<Prop>> m_prop;
    Ref<Label> m_endTime;
    Color m_unComplete, m_complete;

private:
    void PurgatoryProgressUpdate(int32_t index);

    double m_ends = 0;  // by Clock::RealTime: also behind a window
};

#pragma once
#include <functional>

#include "config/codes.h"
#include "ui/ui_panel.h"
#include "units/fight_outcome.h"

// How the fight on a map ended. Who knows it enters it beside its code:
//     static const MapOutcome s_outcome{Map_Type::Devilcave, [] { return ChallengeOutcome{{.text = …}}; }};
// and opens the panel when the fight is over: UIManager::instance().OpenUI("UIChallengeResult").
struct ChallengeOutcome : FightOutcome::Told {
    std::string leaves;  // what the five seconds are counted in until the player is led out: "{0}秒后离开"; else he stays
};
class MapOutcome {
public:
    MapOutcome(Map_Type map, std::function<ChallengeOutcome()> tell);
};

// The end of fights that have no panel of their own: won or lost, a line about it, and the way out.
class ChallengeResult : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void Leave();

    Ref<FightOutcome> m_outcome;
    Ref<Label> m_countdown;

private:
    float m_left = 0;  // seconds until the player is led out; 0 when he isn't
    std::string m_leaves;
};

class UIChallengeResult : public UIWindowBase<ChallengeResult> {};

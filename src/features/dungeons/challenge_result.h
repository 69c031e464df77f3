#pragma once
#include <functional>

#include "config/codes.h"
#include "ui/prop_data.h"
#include "ui/ui_panel.h"

class FightOutcome;
class Label;
class Prop;

// How the fight on a map ended. Who knows it enters it beside its code:
//     static const MapOutcome s_outcome{Map_Type::Devilcave, [] { return ChallengeOutcome{.text = …}; }};
// and opens the panel when the fight is over: UIManager::instance().OpenUI("UIChallengeResult").
struct ChallengeOutcome {
    bool isWon = true;
    std::string text;     // without one there is no such line
    bool leaves = false;  // after five seconds, also without a touch
    PropList spoils;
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
    Ref<Label> m_scoreLabel, m_countdown;
    Ref<SceneObject> m_spoils;
    std::vector<Ref<Prop>> m_props;

private:
    float m_left = 0;  // seconds until the player is led out; 0 when he isn't
};

class UIChallengeResult : public UIWindowBase<ChallengeResult> {};

#pragma once
#include "ui/ui_panel.h"

class Condition;
class Figure;
class Label;
class Prop;

// One of the trial's rounds, with whom it sends.
class TrialRound : public Component {
public:
    Ref<Label> m_name, m_monsters;
};

// What the rebirth trial is about. Closing it for the first time leads to the priestess who begins it.
class Transmigrate : public UIPanelControl {
public:
    void Show() override;
    void CloseBtn();
    void Go();  // to her

    std::vector<Ref<TrialRound>> m_rounds;
    std::vector<Ref<Prop>> m_rewards;
    Ref<Figure> m_goddess;
    Ref<Condition> m_needsLevel, m_chance;

private:
    static bool Speak();  // with her, where she is on this map

    bool isOpenNPCTalk = false;
};

class UITransmigration : public UIWindowBase<Transmigrate> {};

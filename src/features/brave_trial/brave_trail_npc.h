#pragma once
#include "ui/ui_panel.h"

class Label;
class Prop;
class Speaker;
class BraveTrialsActivityData;

// Who lets the player into the brave trial: when it is, for whom, by which rules, and what there is to win.
class BraveTrailNpc : public UIPanelControl {
public:
    void Show() override;
    void Enter();

    Ref<Speaker> m_speaker;
    Ref<Label> m_uiTitle, m_actTime, m_actLevel, m_rules;
    std::vector<Ref<Prop>> m_rewards;

protected:
    virtual std::shared_ptr<BraveTrialsActivityData> Trial() const;
    virtual void Refuse(bool isOpen) const;  // the level is too low, or it isn't open
};
class UIBraveTrailNPC : public UIWindowBase<BraveTrailNpc> {};

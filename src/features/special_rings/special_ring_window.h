#pragma once
#include "features/special_rings/special_ring_mgr.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Condition;
class Cost;
class Figure;
class Label;
class Sprite;

// The rings of the player's career: what the chosen one gives, and how it is activated or raised.
class SpecialRingItem : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Prefer(int32_t ring);  // 0 leaves the choice

    void Activate();
    void LevelUp();

    Ref<ChoiceList> m_rings;
    Ref<Figure> m_model;
    Ref<Label> m_name, m_level, m_power, m_attributes, m_values, m_skillName, m_now, m_next, m_caption, m_state;
    Ref<Sprite> m_skillIcon;
    std::vector<Ref<Condition>> m_ways;
    std::vector<Ref<Cost>> m_costs;
    Ref<SceneObject> m_steps;
    Ref<Button> m_activate, m_raise;

private:
    void Refresh() override;
    void ShowSkill(const SpecialRingMgr::Ring& ring);
    void ShowStep(const SpecialRingMgr::Ring& ring);
    const SpecialRingMgr::Ring* Chosen() const;
};

class UISpecialRingWindow : public UIPanelControl {
public:
    void SetCommand(const std::string& command) override;  // "5" and "6" ask for a ring that can be raised

    Ref<SpecialRingItem> m_page;
};
class UISpecialRing : public UIWindowBase<UISpecialRingWindow> {};

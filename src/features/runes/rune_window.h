#pragma once
#include "config/codes.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Figure;
class Gain;
class Label;
class NextStep;
class Sprite;
struct Soul_infoDef;

// One of the runes of a slot.
class RuneNode : public Component {
public:
    void Set(const Soul_infoDef& rune);

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_level;
};

// The slots, the runes of the chosen one, and what the chosen rune's next level brings and takes.
class UIRuneControl : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    void Upgrade();
    void ShowRules();
    void OpenPreview();
    void ClosePreview();
    void Earlier();
    void Further();

    Ref<ChoiceList> m_slots, m_runes;
    Ref<Figure> m_model;
    Ref<Label> m_name, m_fight, m_names, m_values, m_bonuses;
    Ref<Sprite> m_badge;
    Ref<NextStep> m_step;
    Ref<Button> m_upgrade;

    Ref<SceneObject> m_preview, m_earlier, m_further;
    Ref<Label> m_previewName, m_previewFight, m_previewValue, m_previewText;
    Ref<Sprite> m_previewIcon, m_previewStage;

private:
    void Refresh() override;
    void OnSlot();
    void ShowSum();
    void ShowBonuses();
    void ShowPreview();
    const Soul_infoDef* Chosen() const;

    rune_slot_type m_slot = rune_slot_type::slot_Weapon;
    int32_t m_previewed = 0;  // row
};
class UIRuneStone : public UIWindowBase<> {};

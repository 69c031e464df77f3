/*
 * Declares a page that remembers a chosen treasure and a preview step, and the window that holds
 * this page and receives commands as text. Growth, purity and preview have panels of their own,
 * and each has a Show method that takes the treasure's table row. The two arrows share Turn, which
 * gets -1 or 1, so a change to how the preview moves belongs there.
 */
#pragma once
#include "features/cimelia/cimelia_data_mgr.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class ChoiceList;
class Figure;
class Gain;
class Label;
class NextStep;
class Sprite;
class Stars;

// The five treasures: the chosen one is raised, purified, or compared with what it can become.
class CimeliaItem : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Choose(CimeliaType type);

    void ChangePage();
    void LevelUp();
    void Purify();
    void Earlier() { Turn(-1); }
    void Further() { Turn(1); }
    void ShowRules();

    Ref<ChoiceList> m_treasures;
    Ref<Figure> m_model;
    Ref<Label> m_name, m_purity, m_locked, m_previewed;
    Ref<Sprite> m_badge;
    Ref<Stars> m_stars;
    Ref<SceneObject> m_growthPage, m_purePage, m_previewPage, m_earlier, m_further;
    Ref<NextStep> m_growth, m_pure;
    Ref<Gain> m_compared;
    Ref<Button> m_levelUp, m_purify;

private:
    void Refresh() override;
    void OnChosen();
    void Celebrate(CimeliaType type, bool showEffect);
    void ShowTreasure(const CimeliaDef& def);
    void ShowGrowth(const CimeliaDef& def);
    void ShowPurity(const CimeliaDef& def);
    void ShowPreview(const CimeliaDef& def);
    void Turn(int32_t steps);

    // A treasure is chosen from the start, so the page has one before Choose is called.
    CimeliaType m_type = CimeliaType::BloodJade;
    int32_t m_step = 0;  // that is previewed
};

class UICimeliaWindow : public UIPanelControl {
public:
    void SetCommand(const std::string& command) override;  // the number of a treasure

    Ref<CimeliaItem> m_page;
};
class UICimelia : public UIWindowBase<UICimeliaWindow> {};

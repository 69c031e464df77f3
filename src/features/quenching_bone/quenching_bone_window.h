/*
 * Declares the window's pages and the small row types they fill. QuenchingBone draws its state
 * with BonePoint widgets, Refiner offers its ticks through ZSLevelChoice rows, and
 * QuenchingBonePanel switches between tabs. The public Ref fields are bound by the SCRIPT lists in
 * the source files, so a renamed field has to be renamed there too.
 */
#pragma once
#include "platform/objects/routine.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class NextStep;
class ParticleSystemBase;
class PlayerModel;
class Prop;
class Sprite;
class TextureWidget;
class TickedItems;
class Toggle;
struct QuenchingboneDef;

// A point of the body, and the line that leads on to the next one.
class BonePoint : public Component {
public:
    // Comes before ShowLit and ShowLine, which rely on the length it measures. A null next marks
    // the last point.
    void Place(const QuenchingboneDef& def, const QuenchingboneDef* next);
    void ShowLit(bool isLit, bool isLineLit);
    void ShowLine(float share);  // of its length

    Ref<Sprite> m_lit, m_line, m_lineGrey;

private:
    // Distance to the next point; 0 means that no line is drawn.
    int32_t m_length = 0;
};

// The bones, point by point.
class QuenchingBone : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void LevelUp();
    void ShowRules();

    std::vector<Ref<BonePoint>> m_points;
    Ref<TextureWidget> m_picture;
    Ref<Label> m_name, m_nextName, m_nextDes, m_nextUnLock, m_names;
    Ref<NextStep> m_step;
    Ref<Button> m_levelUp;

private:
    void Refresh() override;
    void ShowPoints();
    void ShowMovie();
    // The hole counts from 1; hole 0 is the business of BreakThrough.
    Routine Light(int32_t hole);
    Routine BreakThrough();
    void Flash(const BonePoint& point) const;
    void Glow(const BonePoint& point);
    void RemoveGlow();

    // The hole the points display, which may lag behind the data until a movie ends.
    int32_t m_shownHole = 0;
    bool m_isMoving = false;  // takes no press meanwhile
    // May hold empty references, for effects that didn't start.
    std::vector<Ref<ParticleSystemBase>> m_glow;
};

// The ranks above them.
class Sublimation : public FreshPage {
public:
    void Enabled() override;
    void RankUp();

    Ref<PlayerModel> m_hero;
    Ref<Label> m_name, m_nowLv, m_nowSkill, m_nextLv, m_nextSkill, m_skills, m_needed;
    Ref<SceneObject> m_next;
    Ref<NextStep> m_step;
    Ref<Button> m_rankUp;

private:
    void Refresh() override;
};

class ZSLevelChoice : public Component {
public:
    // Compared with a piece's ZsLevel for an exact match, not as a minimum.
    int32_t m_level = 0;  // rebirths
    Ref<Toggle> m_select;
    Ref<Label> m_label;
};

// High equipment becomes what the bones ask for.
class Refiner : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void OnLevel(SceneObject* choice);
    void Refine();

    Ref<TickedItems> m_items;
    std::vector<Ref<ZSLevelChoice>> m_levels;
    std::vector<Ref<Prop>> m_yield;
    Ref<Label> m_nothing, m_number;
    Ref<Button> m_refine;

private:
    void Refresh() override;
    void ShowYield();
    void Apply(const ZSLevelChoice& choice);
};

class QuenchingBonePanel : public UIPanelControl {
public:
    void Show() override;
    void OnSublimation();  // its tab: closed until the bones are ready

    Ref<Toggle> m_boneTab, m_sublimationTab;
};
class UIQuenchingBone : public UIWindowBase<QuenchingBonePanel> {};

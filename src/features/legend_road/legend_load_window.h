/*
 * Declares the road's window: a tab for a chapter, the panel that draws chapters and goals, and
 * the window around it. The field names also stand in the SCRIPT lines of the .cpp, so a renamed
 * one must be changed there too.
 */
#pragma once
#include "features/legend_road/legend_load_manager.h"
#include "ui/ui_panel.h"

class Button;
class GoalRow;
class Label;
class Reminder;
class TextureWidget;
class Toggle;

class mChapterBtn : public Component {
public:
    Ref<Label> m_label;
    Ref<Toggle> m_toggle;
    Ref<SceneObject> m_reminder, m_finish;
};

// The chapters, and the goals of the chosen one.
class LegendLoad : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void OnClickChapter(SceneObject* tab);
    void TakeChapter();

    std::vector<Ref<mChapterBtn>> m_chapters;
    std::vector<Ref<GoalRow>> m_goals;
    Ref<TextureWidget> m_picture;
    Ref<Label> m_name, m_des, m_sum;
    Ref<Button> m_button;
    Ref<SceneObject> m_finish;

private:
    using Manager = LegendLoadManager;
    void Refresh();
    void GoToFinish(const LegendLoadDef& target);

    // A position in the manager's list, not a chapter id.
    std::size_t m_chosen = 0;
};
class UILegendLoad : public UIWindowBase<LegendLoad> {};

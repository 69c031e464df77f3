#pragma once
#include "ui/ui_panel.h"

class Label;
class Slider;
class Sprite;
class Toggle;
struct Liveness_awardDef;

// A chest over the bar, where its points are.
class UIDailyBoxNode : public Component {
public:
    void Set(const Liveness_awardDef& chest, int32_t number);
    void Click();  // takes it, or tells what is in it

    Ref<Sprite> m_box;
    Ref<Label> m_number;
    Ref<SceneObject> m_pir, m_get;  // it can be taken; it was

private:
    int32_t m_id = 0;
};

// The day's goals, and the chests that their points open.
class UIDailyControl : public UIPanelControl {
public:
    void Created() override;
    void Show() override;

    Ref<Label> m_points;
    Ref<Slider> m_slider;
    std::vector<Ref<UIDailyBoxNode>> m_boxes;

private:
    void Refresh();
};
class UIDaily : public UIWindowBase<UIDailyControl> {};

// The same goals with what they give, and what was missed yesterday.
class AllPlayActivity : public UIPanelControl {
public:
    void SetCommand(const std::string& command) override;  // a tab: 1 or 2

    std::vector<Ref<Toggle>> m_pages;
};
class UIAllPlayActivity : public UIWindowBase<AllPlayActivity> {};

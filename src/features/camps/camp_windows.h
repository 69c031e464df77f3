#pragma once
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Slider;
class Sprite;
class TextureWidget;

// The player's camp: who leads it, his rank there, and what he has done.
class UICampMeshControl : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;
    void Join();

    Ref<Label> m_campName, m_levelName, m_per;
    Ref<TextureWidget> m_view;
    Ref<Sprite> m_badge, m_mark;
    Ref<Slider> m_slider;
    Ref<SceneObject> m_join;
    std::vector<Ref<Label>> m_leaders, m_states, m_kills, m_honours;

private:
    void Redraw();

    SeenChanges m_seen;
};
class UICamp : public UIWindowBase<UICampMeshControl> {};

// The choice between the two; it closes when the server has put the player into one.
class SeleteCamp : public UIPanelControl {
public:
    void Show() override;
    void SeleteF() { SendSeleteMessage(1); }
    void SeleteB() { SendSeleteMessage(2); }
    void SeleteRand() { SendSeleteMessage(0); }
    static void SendSeleteMessage(int32_t index);

    std::vector<Ref<Button>> m_choices;  // off for who has a camp
    Ref<Button> m_random;
    Ref<Label> m_note;
};
class UISeleteCamp : public UIWindowBase<SeleteCamp> {};

// A call for help, at the edge of the screen: the fight goes on.
class CampKillTips : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    void Next();  // the call before it, or nothing
    void Go();

    Ref<Label> m_text;

private:
    void Redraw();

    bool m_isOn = false;
};
class UICampKillTips : public UIPanelBase<CampKillTips> {
public:
    UIAnchorEnum SetAnchor() const override { return UIAnchorEnum::Bottom; }
};

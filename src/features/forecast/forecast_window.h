#pragma once
#include "features/forecast/forecast_data_mgr.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Sprite;
class Toggle;

// The next thing ahead, on the main screen.
class ForecastPanel : public Component {
public:
    void Created() override;
    void Started() override { Refresh(); }
    void Open();

    Ref<SceneObject> m_forecastBtn, m_particle;
    Ref<Sprite> m_icon;
    Ref<Label> m_tipText;

private:
    void Refresh();
};

class ForecastItem : public Component {
public:
    Ref<Sprite> m_heroIcon;
    Ref<Label> m_description, m_state;
    Ref<Toggle> m_toggle;
    int32_t m_id = 0;
};

// All that is ahead, with its rewards.
class ForecastRewardPanel : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void OnSelect(SceneObject* row);
    void Receive();

    std::vector<Ref<ForecastItem>> m_items;
    std::vector<Ref<Prop>> m_awards;
    Ref<Sprite> m_icon;
    Ref<Label> m_titleText, m_when;
    Ref<Button> m_reciveBtn;

private:
    void Fill();
    void Received(int32_t id);

    int32_t m_chosen = 0;  // 0: what the main screen shows
};
class UIForecastRewardPanel : public UIWindowBase<ForecastRewardPanel> {};

// In the window that a reward led to: a frame around what it is used with, until that is touched.
class ForecastGuide : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    void LateFrame() override;

    Ref<Sprite> m_box;

private:
    void OnUsed(SceneObject* control);

    Ref<SceneObject> m_control;
    float m_waited = 0;
};
class UIForecastGuide : public UIPanelBase<ForecastGuide> {
public:
    bool IsIgnoreClose() const override { return true; }
};

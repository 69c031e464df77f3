#pragma once
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Slider;

// How far the full resources have come down, and what the player gets for them.
class DownloadReward : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void ButtonClick();

    Ref<Slider> m_processSlider;
    Ref<Label> m_processLabel;
    std::vector<Ref<Prop>> m_items;
    Ref<Button> m_button;

private:
    void GetRate(int32_t num);
    void Send();
};
class UIDownload : public UIWindowBase<DownloadReward> {};

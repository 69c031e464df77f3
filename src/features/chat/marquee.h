#pragma once
#include <deque>

#include "ui/ui_panel.h"

class Label;
class Sprite;

// Announcements for everybody: the first kind runs across the screen, the second stands for two seconds.
class MarqueeData : public SingleInstance<MarqueeData> {
public:
    void Push(const std::string& text, int32_t times = 1);  // and shows the banner
    void PushOther(const std::string& text, int32_t times = 1);
    std::optional<std::string> Pop(bool isOther);

private:
    std::deque<std::string> m_data, m_otherData;
};

class Marquee : public UIPanelControl {
public:
    void Created() override;
    void Frame() override;

    Ref<Sprite> m_background;
    Ref<Label> m_label;
    bool m_isOther = false;

private:
    void Flush();

    float m_left = 0, m_length = 1;  // seconds that the text still shows
    float m_fades = 0;
};

class UIMarquee : public UIPanelBase<Marquee> {
public:
    bool IsIgnoreClose() const override { return true; }
};
class UIMarqueeOther : public UIPanelBase<Marquee> {
public:
    bool IsIgnoreClose() const override { return true; }
};

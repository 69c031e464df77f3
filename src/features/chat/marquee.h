#pragma once
#include <deque>

#include "ui/ui_panel.h"

class Label;
class Sprite;

// Announcements for everybody. The first kind runs across the screen, and a new one takes its place; the others stand
// for a while, one after the other.
enum class BannerKind : int32_t { Runs, Stands, Horn };

class MarqueeData : public SingleInstance<MarqueeData> {
public:
    void Push(const std::string& text, int32_t times = 1);  // and shows the banner
    void PushOther(const std::string& text, int32_t times = 1);
    void PushHorn(const std::string& text) { m_waiting[BannerKind::Horn].push_back(text); }  // UIHorn shows it
    std::optional<std::string> Pop(BannerKind kind);

private:
    std::map<BannerKind, std::deque<std::string>> m_waiting;
};

class Marquee : public UIPanelControl {
public:
    void Created() override;
    void Frame() override;

    Ref<Sprite> m_background;
    Ref<Label> m_label;
    BannerKind m_kind{};

private:
    void Flush();
    float Strip() const;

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
class UIHorn : public UIPanelBase<Marquee> {
public:
    bool IsIgnoreClose() const override { return true; }
};

#pragma once
#include "framework/core/broadcast_events.h"
#include "ui/ui_panel.h"

// A screen of the log-in road: its control sets itself up each time that it is shown.
template <class Control>
class LoginRoadPanel : public UIPanelBase<Control> {
public:
    using Event = EventKey<UILoginBroadcastEvent, void()>;
    explicit LoginRoadPanel(Event init, const Event* hide = nullptr) : m_init(init), m_hide(hide) {}

    void Show() override {
        UIPanelBase<Control>::Show();
        if (this->IsLoaded()) UILBE::instance().OnEvent(m_init);
    }
    void Hide() override {
        UIPanelBase<Control>::Hide();
        if (m_hide) UILBE::instance().OnEvent(*m_hide);
    }
    void Loaded(bool success, SceneObject*) override {
        if (success) UILBE::instance().OnEvent(m_init);
    }

private:
    const Event m_init;
    const Event* const m_hide;
};

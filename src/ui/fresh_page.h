#pragma once
#include "platform/objects/component.h"
#include "player/player_changes.h"

// A page that shows what the player owns or is. Refresh fills it at every opening, and again once before the next
// picture after his bag, his money or a property has changed. What else may change it calls Later.
//     class RunePage : public FreshPage { void Refresh() override; … };
class FreshPage : public Component {
public:
    void Enabled() override { Now(); }
    void Frame() override {
        if (m_seen.IsOld() || m_isStale) Now();
    }
    void Later() { m_isStale = true; }

protected:
    virtual void Refresh() = 0;
    void Now() {
        m_isStale = false;
        m_seen.Renew();
        Refresh();
    }

private:
    SeenChanges m_seen;
    bool m_isStale = false;
};

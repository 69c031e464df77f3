#pragma once
#include "platform/objects/component.h"
#include "player/player_changes.h"
#include "ui/coming_back.h"

class UIPanelControl;

// What shows the player's things, or other news. Refresh fills it anew and keeps what he has chosen. It runs once
// before the next picture after his bag, his money or a property has changed, after Later, which is for all other news,
// and when its window comes back that had stepped aside for another one.
template <class Base>
class Fresh : public Base {
public:
    void Enabled() override {
        m_isStale = IsComingBack();
        m_seen.Renew();
    }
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

// A window; its Show also begins with Refresh:
//     class VipPrepaidPanel : public FreshWindow { void Show() override; void Refresh() override; … };
using FreshWindow = Fresh<UIPanelControl>;

// A page that is filled at every opening.
//     class RunePage : public FreshPage { void Refresh() override; … };
class FreshPage : public Fresh<Component> {
public:
    void Enabled() override { Now(); }
};

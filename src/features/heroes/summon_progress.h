#pragma once
#include "ui/timed_bar.h"
#include "ui/ui_panel.h"

// The bar that fills while a companion is on his way. One serves all; whoever raises HeroProgressPlay uses it.
class HeroSummonProgress : public TimedBar {
public:
    static bool heroProgress();  // somebody is being summoned

    void Created() override;

private:
    void Processing(Action action, float processTime, std::string showInfo);
    static inline Ref<HeroSummonProgress> g_progress;
};

// That bar over the world, for a moment.
class UISummonProgress : public UIPanelBase<> {
public:
    bool IsIgnoreClose() const override { return true; }
    void Show() override;
    void Loaded(bool success, SceneObject* layout) override;

protected:
    std::string ResourceName() const override { return "SummonProgress"; }
};

/*
 * Starts the summoning bar on HeroProgressPlay and ends it on HeroProgressClose; UISummonProgress
 * is a panel that raises the former by itself.
 */
#include "features/heroes/summon_progress.h"

#include "framework/core/ui_events.h"

SCRIPT(HeroSummonProgress, (), ())
SCRIPT(UISummonProgress, (), ())

bool HeroSummonProgress::heroProgress() { return g_progress && g_progress->IsRunning(); }

void HeroSummonProgress::Created() {
    Listen(UIEventEnum::HeroProgressPlay, this, &HeroSummonProgress::Processing);
    Listen(UIEventEnum::HeroProgressClose, this, &HeroSummonProgress::Close);
    g_progress = this;
    TimedBar::Created();
}
void HeroSummonProgress::Processing(Action action, float processTime, std::string showInfo) {
    Play(std::move(action), {}, processTime, showInfo);
}

namespace {
void PlayForAMoment() { Raise(UIEventEnum::HeroProgressPlay, {}, 1.5f, ""); }
}  // namespace

// The event is heard only after HeroSummonProgress::Created, so a first Show may come too early;
// Loaded raises it again.
void UISummonProgress::Show() {
    UIPanelBase::Show();
    PlayForAMoment();
}
void UISummonProgress::Loaded(bool success, SceneObject*) {
    if (success) PlayForAMoment();
}

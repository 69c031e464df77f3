/*
 * Connects the timed bar to its play and close events, closes it on a scene change too, and keeps
 * the instance through which the static progress() answers, false without one.
 */
#include "features/main_screen/progress.h"

#include "features/main_screen/main_panel.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"

SCRIPT(Progress, (), ())
static const MainScreenPart s_part{"Progress", UIAnchorEnum::Bottom};

bool Progress::progress() { return g_progress && g_progress->IsRunning(); }

void Progress::Created() {
    Listen(UIEventEnum::ProgressPlay, this, &Progress::Play);
    Listen(UIEventEnum::ProgressClose, this, &Progress::Close);
    Listen(SceneEventEnum::SceneChange, this, &Progress::Close);
    g_progress = this;
    TimedBar::Created();
}

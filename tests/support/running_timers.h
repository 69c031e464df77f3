#pragma once
#include "framework/time/time_task.h"

// Drives the game's timers where a test runs without the game itself:  SceneObject::Create()->Add<RunningTimers>();
struct RunningTimers : Component {
    void FixedStep() override { TimeTaskManager::instance().Update(); }
};

/*
 * Sends the player walking to a place and runs one of two callbacks, depending on whether the walk
 * finishes or breaks off. Both entry points first settle any automatic fight, then store the
 * callbacks in the single instance. Each walk is answered at most once, since the flag m_enabled
 * is cleared by whichever event comes first.
 */
#include "features/tasks/task_auto_route.h"

#include "combat/auto_realize.h"
#include "framework/core/ui_events.h"
#include "scene/scene_helper.h"

namespace {
constexpr float kFightRange = 15;
}

// It hears of the walk's end for as long as it lives.
TaskAutoRoute::TaskAutoRoute() {
    Listen(UIEventEnum::TaskFindWayFinish, this, &TaskAutoRoute::AutoRouteFinish);
    Listen(UIEventEnum::TaskFindWayBreakOff, this, &TaskAutoRoute::BreakOff);
}

void TaskAutoRoute::Begin(const TaskPath& tp, Action breakOff, Action finish) {
    // Has to come before BeginFindWay: if starting the new walk breaks off the old one, BreakOff
    // finds the flag down and runs neither callback.
    m_enabled = false;  // whatever the last walk was for
    AutoRealize::instance().BeginFindWay({tp.transferId(), tp.position()});
    m_break = std::move(breakOff);
    m_finish = std::move(finish);
    m_enabled = true;
}

void TaskAutoRoute::AutoRoute(const TaskPath& tp, Action breakOff, Action finish, int32_t DemonID) {
    AutoRealize& self = AutoRealize::instance();
    if (self.AutoFightState()) {
        // The fight goes on only in a demonstration that is finished; otherwise it is switched off
        // for the walk.
        const bool fightsOn =
            SceneHelper::s_currentMapType() == Map_Type::Demonstration && SceneHelper::Current().isFinishDemon;
        if (!fightsOn && DemonID != -1) self.m_useId = DemonID;
        self.BeginAutoFight(fightsOn, kFightRange);
    }
    instance().Begin(tp, std::move(breakOff), std::move(finish));
}

void TaskAutoRoute::AutoRouteBreak(const TaskPath& tp, Action finish) {
    AutoRealize& self = AutoRealize::instance();
    if (self.AutoFightState()) self.BeginAutoFight(false, kFightRange);
    instance().Begin(tp, {}, std::move(finish));
}

void TaskAutoRoute::AutoRouteFinish() {
    if (!std::exchange(m_enabled, false)) return;
    // Both members are emptied before the call, so the callback may itself begin another walk
    // without having its callbacks wiped afterwards.
    const Action finish = std::exchange(m_finish, {});
    m_break = {};
    finish();
}
void TaskAutoRoute::BreakOff() {
    if (!std::exchange(m_enabled, false)) return;
    const Action breakOff = std::exchange(m_break, {});
    m_finish = {};
    breakOff();
}

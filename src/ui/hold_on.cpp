/*
 * Drives the waiting spinner by real time. Reset hides it and starts the delay; FixedStep shows it
 * after 0.3 s, turns it in steps, and 15 s after its showing hides it and gives up the waiting.
 */
#include "ui/hold_on.h"

#include "net/network_helper.h"
#include "platform/objects/clock.h"

namespace {
constexpr double kDelay = 0.3, kStep = 0.1, kWaitTime = 15;
constexpr float kTurn = 45;  // degrees a step
}  // namespace

SCRIPT(HoldOn, (m_tf, m_tfbg), ())
SCRIPT(UIHoldOn, (), ())

void HoldOn::Reset() {
    m_resetTime = m_time = Clock::RealTime();
    SetVisible(false);
}

void HoldOn::SetVisible(bool visible) {
    m_isDelayEnd = visible;
    m_tf->SetActive(visible);
    m_tfbg->SetActive(visible);
}

void HoldOn::FixedStep() {
    const double now = Clock::RealTime();
    if (!m_isDelayEnd) {
        if (now - m_resetTime <= kDelay) return;
        m_tf->SetLocalRotation({});
        m_latestTime = m_time = now;
        SetVisible(true);
    }
    if (now - m_latestTime < kStep) return;
    m_tf->SetLocalRotation(m_tf->LocalRotation() * Quaternion::FromEuler({0, 0, kTurn}));
    // Moves on by one step instead of to now, so a late call is made up for by turns in the next
    // ones.
    m_latestTime += kStep;
    if (now - m_time <= kWaitTime) return;
    SetVisible(false);
    NetworkHelper::GiveUpWaiting();
}

void UIHoldOn::Show() {
    UIPanelBase::Show();
    // The control may not exist yet; Loaded then does the reset.
    if (MeshController()) MeshController()->Reset();
}

void UIHoldOn::Loaded(bool success, SceneObject* layout) {
    UIPanelBase::Loaded(success, layout);
    if (MeshController()) MeshController()->Reset();
}

/*
 * Runs a timed wait behind a progress bar: Play stores the action, the test and the duration, and
 * FixedStep adds up time until Close hides the bar.
 */
#include "ui/timed_bar.h"

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(TimedBar, (m_progress, info), ())

void TimedBar::Created() {
    m_text = info->Text();
    Close();
}

void TimedBar::Play(Action done, std::function<bool()> interrupt, float seconds, const std::string& text) {
    if (m_isRunning) return;
    m_action = std::move(done);
    m_interrupt = std::move(interrupt);
    m_time = seconds;
    m_passed = 0;
    m_progress->SetQuietly(0);
    info->SetText(text.empty() ? m_text : text);
    Object().SetActive(true);
    m_isRunning = true;
}

void TimedBar::Close() {
    m_isRunning = false;
    Object().SetActive(false);
}

void TimedBar::FixedStep() {
    if (!m_isRunning) return;
    m_passed += Clock::Delta();
    // A duration of zero or less shows a full bar instead of dividing by it.
    m_progress->SetQuietly(m_time > 0 ? m_passed / m_time : 1);
    // Tested before the time, so an interrupt in the last step still prevents the action.
    if (m_interrupt && m_interrupt()) return Close();
    if (m_passed < m_time) return;
    std::exchange(m_action, {})();
    Close();
}

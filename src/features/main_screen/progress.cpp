#include "features/main_screen/progress.h"

#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "platform/objects/clock.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(Progress, (m_progress, info), ())
static const MainScreenPart s_part{"Progress", UIAnchorEnum::Bottom};

bool Progress::progress() { return g_progress && g_progress->m_processing; }

void Progress::Created() {
    Listen(UIEventEnum::ProgressPlay, this, &Progress::Play);
    Listen(UIEventEnum::ProgressClose, this, &Progress::Close);
    g_progress = this;
    Object().SetActive(false);
}

void Progress::Play(Callback<void()> done, std::function<bool()> interrupt, float seconds, std::string text) {
    if (m_processing) return;
    m_action = std::move(done);
    m_interruptAction = std::move(interrupt);
    m_time = seconds;
    m_passed = 0;
    m_progress->SetQuietly(0);
    if (!text.empty()) info->SetText(text);
    Object().SetActive(true);
    m_processing = true;
}

void Progress::FixedStep() {
    if (!m_processing) return;
    if (m_interruptAction && m_interruptAction()) return Close();
    m_passed += Clock::Delta();
    m_progress->SetQuietly(m_time > 0 ? m_passed / m_time : 1);
    if (m_passed < m_time) return;
    const Callback<void()> done = std::move(m_action);
    Close();
    done();
}

void Progress::Close() { Object().SetActive(false); }

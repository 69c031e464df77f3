#include "features/tower/endless_purgatory_manager.h"

#include "framework/time/time_task.h"
#include "ui/ui_manager.h"

void EndlessPurgatoryManager::ChallengeSuccess() {
    if (m_currentLayer > m_maxLayer) ++m_maxLayer;
    ++m_currentLayer;
}
void EndlessPurgatoryManager::SurplusSuccess() {
    ++m_surplus;
    ++m_currentBuyTime;
}

void EndlessPurgatoryManager::ShowResult(const std::string& panel) {
    constexpr float kSeen = 1.8f;
    const auto show = [panel] {
        UIManager::instance().ResetMainUI(true);
        UIManager::instance().OpenUI("UIMain");
        UIManager::instance().OpenUI(panel);
    };
    TimeTaskManager::instance().AddTask({this, show}, kSeen);
}

#include "features/magic_treasures/fabao_panel.h"

#include "features/magic_treasures/fabao_book.h"
#include "platform/widgets/button.h"

SCRIPT(FaBaoPanel, (m_tabs), ())
SCRIPT(UIFaBao, (), ())

void FaBaoPanel::Started() {
    UIPanelControl::Started();
    m_isReady = true;
}

// Without a wish the page stays that was shown last.
void FaBaoPanel::Show() {
    UIPanelControl::Show();
    FaBaoManager::instance().RequestGetFaBaoInfo();  // an answer may have been lost
    Open(std::exchange(mPanelType, FaBaoPanelType::None));
}

// Where something led the player once, the next opening leads again.
void FaBaoPanel::SetCommand(const std::string& command) {
    const auto type = static_cast<FaBaoPanelType>(ReadInt(command).value_or(0));
    if (m_isReady) mPanelType = type;
    Open(type);
}

void FaBaoPanel::Compose(FaBaoType type) {
    Need(Object().GetBelow<FaBaoCompose>()).Choose(type);
    Open(FaBaoPanelType::Compose);
}

void FaBaoPanel::Open(FaBaoPanelType type) {
    const auto index = static_cast<std::size_t>(type) - 1;
    if (index < m_tabs.size()) m_tabs[index]->SetValue(true);
}

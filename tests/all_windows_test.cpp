/*
 * Walks through the names from AllPanels for a rich and for a new role, letting world time run
 * after each opening so that the window can fill. The window and each of its other tabs must pass
 * LookOver with no complaint, and the log must hold no errors at the end of the round. Failures
 * carry the window's name and the tab's label through the scoped traces.
 */
#include <gmock/gmock.h>

#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "support/heard_log.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

namespace {
// Opens every window in play, and each of its tabs. A new one is looked at without a word here.
void OpenAll(PracticeWorld::Who who) {
    PracticeWorld world(who);
    for (const std::string& name : AllPanels()) {
        SCOPED_TRACE(name);
        const HeardLog log;
        const Ref<IUIPanel> panel = UIManager::instance().OpenUI(name);
        world.Advance(0.5f);
        if (panel) {
            EXPECT_THAT(LookOver(panel->Object()), testing::IsEmpty());
            for (const Ref<Toggle>& tab : OtherTabs(panel->Object())) {
                if (!tab) continue;
                SCOPED_TRACE(tab->m_label->Text());
                TouchTab(*tab);
                world.Advance(0.3f);
                EXPECT_THAT(LookOver(panel->Object()), testing::IsEmpty());
            }
            UIManager::instance().CloseUI(*panel);
        }
        // Clears whatever else the window brought up, so the next one starts from the main screen
        // alone.
        UIManager::instance().CloseAllUI();
        UIManager::instance().OpenUI("UIMain");
        world.Advance(0.3f);
        EXPECT_THAT(HeardLog::Errors(), testing::IsEmpty());
    }
}

TEST(AllWindows, OpenWithoutFaultForARichRole) { OpenAll(PracticeWorld::Who::Rich); }
TEST(AllWindows, OpenWithoutFaultForANewRole) { OpenAll(PracticeWorld::Who::New); }
}  // namespace

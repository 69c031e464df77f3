#include <gmock/gmock.h>

#include "support/heard_log.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

// Opens every window in play. A new one is looked at without a word here.
TEST(AllWindows, OpenWithoutFault) {
    PracticeWorld world;
    for (const std::string& name : AllPanels()) {
        SCOPED_TRACE(name);
        const HeardLog log;
        const Ref<IUIPanel> panel = UIManager::instance().OpenUI(name);
        world.Advance(0.5f);
        if (panel) {
            EXPECT_THAT(LookOver(panel->Object()), testing::IsEmpty());
            UIManager::instance().CloseUI(*panel);
        }
        world.Advance(0.3f);
        EXPECT_THAT(HeardLog::Errors(), testing::IsEmpty());
    }
}

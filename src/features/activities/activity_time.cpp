/*
 * Shows a button for the activity manager's current notice and passes a click on to that event. UI
 * events drive it: one says the notice has changed, one whether there is room, one brings the time
 * text.
 */
#include "features/activities/activity_time.h"

#include "features/activities/activity_manager.h"
#include "features/activities/timing_tasks.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/ui_events.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"

SCRIPT(ActivityTime, (m_sprite, m_time, m_button), (ButtonOnClick))
static const MainScreenPart s_part{"ActivityTime", UIAnchorEnum::TopRight};

void ActivityTime::Created() {
    Listen(UIEventEnum::ActivityWillOpenNotice, this, &ActivityTime::ActivityNotice);
    Listen(UIEventEnum::ActivityOpenNotice, this, &ActivityTime::IsActivityNotice);
    Listen(UIEventEnum::ActivityChangeTime, this, &ActivityTime::SetTimeText);
    // A notice may have been set before this part was made, and its event is then already gone.
    ActivityNotice();
}

void ActivityTime::ActivityNotice() {
    const auto& notice = ActivityManager::instance().notice;
    m_button->SetActive(m_hasRoom && notice);
    // Without a notice there is no type to look a picture up by, so the last one stays.
    if (notice) m_sprite->SetSprite(TimingTasks::PictureOf(notice->type()));
}
void ActivityTime::IsActivityNotice(bool show) {
    m_hasRoom = show;
    ActivityNotice();
}
void ActivityTime::SetTimeText(std::string text) { m_time->SetText(text); }

void ActivityTime::ButtonOnClick() { ActivityManager::GoToEvent(ActivityManager::instance().notice); }

/*
 * Measures the time since the last Begin against a configured pause, and tells the player so while
 * it still runs.
 */
#include "items/request_pause.h"

#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/clock.h"

bool RequestPause::IsOver() const {
    constexpr int32_t kTooOften = 21125000;
    const int32_t pause = ConstDefineDefManager::instance().GetConstInt(ConstDefine::CimeliaLvUpCDTime);
    // Dividing as float keeps fractions: 1500 becomes 1.5.
    const bool isOver = Clock::Time() - m_begun >= static_cast<float>(pause) / 1000;
    if (!isOver) Helpers::Say(kTooOften);
    return isOver;
}
void RequestPause::Begin() { m_begun = Clock::Time(); }

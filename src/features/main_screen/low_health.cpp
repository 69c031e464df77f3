/*
 * Opens or closes the red edges whenever the player's life crosses a configured percentage of its
 * maximum.
 */
#include "features/main_screen/low_health.h"

#include "config/settings.h"
#include "ui/ui_manager.h"

SCRIPT(UILowHealthBlinker, (), ())

void UILowHealthBlinker::Follow(int32_t hp, int32_t maxHp) {
    const int32_t percent = ConstDefineDefManager::instance().GetConstInt(ConstDefine::LowHealthBlinerStartPer);
    // With a limit of 30, 299 of 1000 is low and 300 isn't; 0 never is.
    const bool isLow = hp > 0 && int64_t{hp} * 100 < int64_t{maxHp} * percent;
    UIManager& panels = UIManager::instance();
    const auto shown = panels.GetUI<UILowHealthBlinker>();
    if (isLow == (shown && shown->IsShow())) return;
    if (isLow) {
        panels.OpenUI<UILowHealthBlinker>();
    } else {
        panels.CloseUI<UILowHealthBlinker>();
    }
}

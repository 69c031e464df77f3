#pragma once
#include "ui/ui_panel.h"

// The screen's edges turn red while the player's life runs out.
class UILowHealthBlinker : public UIPanelBase<> {
public:
    static void Follow(int32_t hp, int32_t maxHp);

    bool misJoinDepthManage() const override { return false; }
    bool IsIgnoreClose() const override { return true; }
};

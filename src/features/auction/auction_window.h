#pragma once
#include "ui/ui_panel.h"

class Toggle;

// The auction house: what others sell, what the player has there, and what he puts up.
class AuctionHouse : public UIPanelControl {
public:
    void Show() override;

    Ref<Toggle> m_browseBtn;
};

class UIActionHouse : public UIWindowBase<AuctionHouse> {};

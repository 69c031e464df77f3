#pragma once
#include "ui/ui_panel.h"

class Label;
struct MallData;
class Toggle;
class UIGoldNode;

// Of the windows for dealing with what the player has: opened from the bag, they lead back to it.
class ShopControl : public UIPanelControl {
public:
    void Show() override;
    void Hide() override;
    void CloseCallBack();
};

class UIShopWindow : public ShopControl {
public:
    void Created() override;
    void Show() override;
    void GBtnCallBack() { SetShowData(1); }
    void CBtnCallBack() { SetShowData(3); }
    void ResolveBtnCallBack() { SetShowData(2); }

    Ref<Toggle> m_buyTab, m_sellTab, m_resolveTab;
    Ref<SceneObject> m_sellPanel, m_resolvePanel, m_money4;
    Ref<UIGoldNode> m_shopPanel;
    Ref<Label> m_title;

private:
    void SetShowData(uint8_t type);
    void SetTitleName();
    void Buy(const MallData& data, int32_t number);
};

// The shop of an NPC, who also buys and takes apart what the player no longer needs. UIShopData says whose it is and
// where it opens.
class UIShop : public UIWindowBase<UIShopWindow> {};

// Taking equipment apart, alone.
class UIResolveShop : public UIWindowBase<ShopControl> {};

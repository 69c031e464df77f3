#pragma once
#include "ui/ui_panel.h"
#include "units/npc_services.h"

class Label;
struct MallData;
class Toggle;
class UIGoldNode;

enum class ShopPage : uint8_t { Buy = 1, Resolve, Sell };

class UIShopWindow : public UIPanelControl {
public:
    void Created() override;
    void Visit(int32_t npcId, NpcServices_Type service, ShopPage page);
    void GBtnCallBack() { SetShowData(ShopPage::Buy); }
    void CBtnCallBack() { SetShowData(ShopPage::Sell); }
    void ResolveBtnCallBack() { SetShowData(ShopPage::Resolve); }

    Ref<Toggle> m_buyTab, m_sellTab, m_resolveTab;
    Ref<SceneObject> m_sellPanel, m_resolvePanel, m_money4;
    Ref<UIGoldNode> m_shopPanel;
    Ref<Label> m_title;

private:
    void SetShowData(ShopPage page);
    void SetTitleName(NpcServices_Type service);
    void Buy(const MallData& data, int32_t number);

    int32_t m_npcId = 0;
};

// The shop of an NPC, who also buys and takes apart what the player no longer needs.
class UIShop : public UIWindowBase<UIShopWindow> {
public:
    // The service is what he was asked for; none, for the shop in the bag.
    static void Visit(int32_t npcId, NpcServices_Type service = NpcServices_Type::NONE, ShopPage page = ShopPage::Buy);
};

// Taking equipment apart, alone.
class UIResolveShop : public UIWindowBase<> {};

#pragma once
#include "features/mall/mall_data.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Toggle;
class UIGoldNode;

// Leads to a page of the mall.
class UIMallTab : public Component {
public:
    MallType m_page{};
    Ref<Toggle> m_selete;
};

class UIMallControl : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void Frame() override;
    void SetCommand(const std::string& command) override;  // a MallType

    void OnPage(SceneObject* tab);
    void CZBtnClick();  // to where the page's money comes from

    std::vector<Ref<UIMallTab>> m_pages;
    Ref<UIGoldNode> m_goods;
    Ref<SceneObject> m_purse, m_credit;
    Ref<Label> m_creditNum, m_time;
    Ref<Button> m_recharge;

private:
    void Open(MallType page);
    void Refresh() override;
    void ShowTime();
    void ShowMoney();

    int32_t m_askedAfter = 0;  // the end of the discounts whose successors were asked for
};

// The mall. It remembers its page; pages without goods have no tab.
class UIMall : public UIWindowBase<UIMallControl> {};

#pragma once
#include "features/treasure_hunt/lottery_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Label;
class Prop;
class Sprite;
class StorePage;
class Toggle;
class UIGoldNode;

// One of the buttons that draw, with its price.
class DrawButton : public Component {
public:
    void Show();
    void OnClick();

    Callback<void(LotteryManager::Draw)> onDraw;
    int32_t m_kind = 0;  // a Lottery_Type
    Ref<Sprite> m_icon;
    Ref<Label> m_cost, m_discount;

private:
    LotteryManager::Draw m_draw;
};

// What can be found, and the draws.
class LotteryPanel : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override { m_wanted.reset(); }
    void Frame() override;
    void CZBtnClick();

    Ref<Label> m_leftTimes, m_keys, m_credit;
    std::vector<Ref<DrawButton>> m_draws;
    std::vector<Ref<Prop>> m_around, m_middle;

private:
    void Refresh() override;
    void ShowRest(int32_t times);
    void Draw(LotteryManager::Draw draw);

    // What he asked for without enough keys. It goes on by itself once he has bought them, and only then.
    std::optional<LotteryManager::Draw> m_wanted;
    double m_offered = 0;
    bool m_isOffered = false;
};

// The store of the hunt.
class InventoryPanel : public Component {
public:
    void Created() override;
    void Enabled() override;
    void SortInventory() { LotteryManager::SortStore(); }
    void PickAll();

    Ref<StorePage> m_store;

private:
    void Show();
};

// What hunting points buy.
class CreditShopPanel : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;

    void GetCredit();  // where it comes from

    Ref<UIGoldNode> m_goods;
    Ref<Label> m_credit;

private:
    void Refresh() override;
};

class NewLottery : public UIPanelControl {
public:
    void SetCommand(const std::string& command) override;  // "credit"

    Ref<Toggle> m_lotteryTab, m_creditTab;
};
class UINewLottery : public UIWindowBase<NewLottery> {};

// What a draw brought, and the same once more.
class LotteryAward : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override {
        if (m_seen.IsOld()) ShowPrizes();
    }
    void LotteryAgain();

    std::vector<Ref<Prop>> m_prizes;
    Ref<SceneObject> m_again;
    Ref<Sprite> m_icon;
    Ref<Label> m_cost, m_ingots, m_discount;

private:
    void ShowPrizes();

    SeenChanges m_seen;
};
class UILotteryAward : public UIWindowBase<LotteryAward> {};

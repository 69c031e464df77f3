/*
 * Declares the ring task window and the row for a thing in its shop. The widget references and the
 * click handlers are public and named again in the SCRIPT lists of round_task_window.cpp, so a
 * change of name has to be made in both places. The drawing functions stay private, as they are
 * called from within the class or through its events.
 */
#pragma once
#include "features/ring_tasks/round_task_manager.h"
#include "ui/ui_panel.h"

class CountPicker;
class Countdown;
class GoalRow;
class Label;
class Price;
class Prop;
class ScrollView;
class Sprite;
class Toggle;

class mRoundTaskShopItem : public Component {
public:
    void SetData(const std::shared_ptr<mRoundShopItem>& item);
    const std::shared_ptr<mRoundShopItem>& GetData() const { return m_data; }

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_price, m_limit;
    Ref<SceneObject> m_sellOver;

private:
    // Null until SetData has run, and shared with whoever handed it in.
    std::shared_ptr<mRoundShopItem> m_data;
};

// The ring tasks, and the shop for their points.
class RoundTask : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Frame() override;

    void OnSelectTask();
    void OnSelectShop();
    void Refresh();  // new tasks
    void Help();
    void OnClickShopItem(SceneObject* row);
    void ShowNumber();
    void MaxOnClick();
    void BuyOnClick();
    void CloseBuyPanel();

    Ref<Toggle> m_btnRound, m_btnShop;
    Ref<SceneObject> m_taskPage, m_shopPage, m_buyPanel;
    Ref<Countdown> m_countDown;
    Ref<Label> m_credit, m_record, m_none;
    Ref<ScrollView> m_recordView;
    Ref<Price> m_refreshCost;
    std::vector<Ref<GoalRow>> m_tasks;
    std::vector<Ref<mRoundTaskShopItem>> m_shopItems;

    Ref<Prop> m_buyItem;
    Ref<Label> m_buyItemName, m_buyItemDes, m_buyItemPrice;
    Ref<CountPicker> m_buyCount;

private:
    void ShowTasks();
    // Static, so the click handler of a row needs only its task and doesn't have to hold the
    // window.
    static void Reach(const mRoundTask& task);  // takes its reward, or leads to where it is done
    void ShowShop();
    void ShowCredit();
    void ShowRecord(const std::string& text);
    void ShowTime();

    // Set while the buy panel is open and null otherwise. The buying handlers test it first.
    std::shared_ptr<mRoundShopItem> m_selected;
};
class UIRoundTask : public UIWindowBase<RoundTask> {};

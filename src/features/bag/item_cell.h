#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"
#include "ui/prop.h"

class Button;

// The cell of a store: what lies there, whether it is worth wearing, and its card at a touch.
//     <ItemCell name="Stored"/>      Ref<characterWHouseItem> m_stored;
class characterWHouseItem : public Prop {
public:
    void SetData(const std::shared_ptr<Item>& item, ShowGoodTipsType type);
    void RemoveData();         // empty, and open
    void Lock(bool isLocked);  // empties it, too
    void ButtonOnClick() override;

    const std::shared_ptr<Item>& CurrentItem() const { return m_CurrentItem; }
    bool IsLock() const { return m_isLocked; }

    Ref<Sprite> m_lock, m_mark, m_mask;  // better or worse than the worn piece; veils what the player can't use
    Ref<Label> m_Lv, mConsolidateLevel;

protected:
    virtual void OnLockedTouch() {}

private:
    std::shared_ptr<Item> m_CurrentItem;
    bool m_isLocked = false;
};

// The bag's own: a touch does what the bag is open for.
class characterEquipItem : public characterWHouseItem {
public:
    void SetData(const std::shared_ptr<Item>& item);
    void ButtonOnClick() override;

    // The offer to open the next cells.
    static void UnLock();

protected:
    void OnLockedTouch() override { UnLock(); }
};

// The one cell of the bags that was touched last.
class ItemSelectedEffectManager : public SingleInstance<ItemSelectedEffectManager> {
public:
    void ShowItemEffect(characterEquipItem& cell);
    void HideUI();

private:
    Ref<characterEquipItem> m_cell;
};

// Asks for a new order of its container, at most every ten seconds.
class SortButton : public Component {
public:
    void SortBtnCallBack();
    void Frame() override;

    int32_t m_container = 1;  // 2: the warehouse
    Ref<Button> m_button;
    std::string m_text;  // its caption while it may be pressed

private:
    double m_readyAt = 0;
    int32_t m_shown = 0;
};

#pragma once
#include "framework/core/singletons.h"
#include "items/item.h"

enum class ShowGoodTipsType : int32_t;

// A verb on an item's card; one without an action is shown, but off.
struct GoodsTipsBtn {
    std::string BtnName;
    std::function<void(const std::shared_ptr<Item>&)> OnClick;
};

// What the cards of items know and do. An action looks the item up again: it may have moved or gone since.
class GoodsTipsManager : public SingleInstance<GoodsTipsManager> {
public:
    using Verbs = std::vector<GoodsTipsBtn>;

    // The card that is shown, or was shown last.
    ShowGoodTipsType m_CurrentStyle{};
    std::shared_ptr<Item> m_compared;  // the worn piece beside it

    std::shared_ptr<Item> m_selectedItem;  // for the forge, which takes it: the piece to begin with

    Verbs VerbsOf(const Item& item) const;  // by the style; the likeliest first
    Verbs GetIetmBtnState(const Item& item) const;

    // The worn piece to show beside it; null when there is none.
    static std::shared_ptr<Item> CheckCompareItem(const Item& item);
    // The worn piece that a new one would replace; null when a place is free for it.
    static std::shared_ptr<Item> NewItemCheckCompare(const Item& item);
    // Of two worn ones: the weaker when the item beats it, else the stronger; of equal ones the left.
    static const std::shared_ptr<Item>& CompareRightLeftItem(const std::shared_ptr<Item>& right,
                                                             const std::shared_ptr<Item>& left, const Item& item);
    // Of the player's class and sex; else he is told.
    static bool FitsPlayer(const Item& item);
    static bool CanWear(const Item& item);  // and far enough for it

    void EquipBtnCallBack(const std::shared_ptr<Item>& item);
    static void UseCallBack(const std::shared_ptr<Item>& item);
    static void UseTenBtnCallBack(const std::shared_ptr<Item>& item);
    static void JoinOneCallBack(const std::shared_ptr<Item>& item);
    static void ShowBtnCallBack(const std::shared_ptr<Item>& item);
    static void SellBtnCallBack(const std::shared_ptr<Item>& item);
    static void RecaverBtnCallBack(const std::shared_ptr<Item>& item);
    static void GoToExpBall(const std::shared_ptr<Item>& item);
    static void GoToOpen(const std::shared_ptr<Item>& item);
    void OnClickGoToForge(const std::shared_ptr<Item>& item);

    static void OptionalBoxChoseItem(const std::shared_ptr<Item>& box, int32_t itemID);

private:
    static Verbs InStore(ShowGoodTipsType style);
};

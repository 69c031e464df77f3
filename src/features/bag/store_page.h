#pragma once
#include "features/bag/item_cell.h"
#include "items/item_manager.h"

// A cell that is emptied by a touch, where its store wants that.
class StoreCell : public characterWHouseItem {
public:
    void ButtonOnClick() override;

    Callback<void(std::shared_ptr<Item>)> onTouch;  // else its card opens
};

// The part StorePage: where winnings wait until they are fetched, in pages of forty cells.
//     <StorePage name="Store"/>      m_store->Show(things, 200, ShowGoodTipsType::SHOW_LOTTERYWHGET);
class StorePage : public Component {
public:
    void Show(const ItemManager::Container& things, int32_t room, ShowGoodTipsType type);  // by cell
    void ToFirstPage() { m_first = 0; }
    void PageBefore() { Turn(-1); }
    void PageAfter() { Turn(1); }

    Callback<void(std::shared_ptr<Item>)> onTouch;

    std::vector<Ref<StoreCell>> m_cells;
    Ref<Label> m_page, m_count;
    Ref<SceneObject> m_none;

private:
    void Turn(int32_t pages);
    int32_t Pages() const;
    void Fill();

    ItemManager::Container m_things;
    int32_t m_room = 0, m_first = 0;
    ShowGoodTipsType m_type{};
};

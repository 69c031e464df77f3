/*
 * Fills a fixed set of cells from the player's item store and keeps them in step with bag events.
 * The tab buttons and an open auction window decide which things are listed, while a shared mode
 * in Helpers, set when the grid is shown, tells the cells what a touch means. An added thing or an
 * event for the whole list redraws everything; a removed or changed one touches only its own cell.
 * UIPackage wraps the grid as a window and can be told its purpose before its layout has loaded.
 */
#include "features/bag/bag_grid.h"

#include "config/shop_tables.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/scroll_view.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

SCRIPT(characterEquipPanel, (m_AllItemBtn, m_EquipItemBtn, m_MaterialItemBtn, m_ScrollView, m_cell), (ChooseTab))
SCRIPT(UIPackageControl, (m_equipPanel), (CloseCallBack))
SCRIPT(UIPackage, (), ())

namespace {
const ItemManager& Bag() { return *Helpers::playerData().m_items; }
}  // namespace

void characterEquipPanel::Started() {
    Listen(UIEventEnum::MainPlayerBagList, this, &characterEquipPanel::ListRef);
    Listen(UIEventEnum::MainPlayerBagAdd, this, &characterEquipPanel::ItemAdd);
    Listen(UIEventEnum::MainPlayerBagRemove, this, &characterEquipPanel::ItemRemove);
    Listen(UIEventEnum::MainPlayerBagChange, this, &characterEquipPanel::ItemChange);
    Listen(UIEventEnum::RefreshPackage, this,
           static_cast<void (characterEquipPanel::*)()>(&characterEquipPanel::Refresh));
    Listen(UIEventEnum::UnlockPackage, this,
           static_cast<void (characterEquipPanel::*)()>(&characterEquipPanel::Refresh));
    Refresh();
}
void characterEquipPanel::Enabled() { Refresh(); }

void characterEquipPanel::OnShow(PackageLeftMenu type) {
    // Set before the grid comes up, since the cells read this mode when touched.
    Helpers::instance().CURRENT_PACKAGELEFT = type;
    Object().SetActive(true);
    m_AllItemBtn->SetValue(true);
    ListRef();
}
void characterEquipPanel::OnHide() {
    m_ScrollView->ResetPosition();
    Object().SetActive(false);
}
void characterEquipPanel::ChooseTab() { ListRef(); }

ItemList characterEquipPanel::Items() const {
    ItemList items = m_EquipItemBtn->Value()      ? Bag().GetPackageTypeItem(ITEM_TYPE::EQUIP_ITEM)
                     : m_MaterialItemBtn->Value() ? Bag().GetPackageTypeItem(ITEM_TYPE::GEM_ITEM, ITEM_TYPE::EQUIP_ITEM)
                                                  : ItemList();
    // Appends to the list begun above, so the result is right only while one tab at a time is on.
    if (m_AllItemBtn->Value()) {
        for (const auto& [slot, item] : Bag().PackageItems()) items.push_back(item);
    }
    const Ref<IUIPanel> auction = UIManager::instance().GetUI("UIActionHouse");
    if (!auction || !auction->IsActive()) return items;
    // With the auction window open, bound things and those without an auction entry drop out,
    // whatever mode the grid was shown in.
    std::erase_if(items, [](const std::shared_ptr<Item>& item) {
        return item->Bind() == 1 || !AuctionDefManager::instance().GetDataByID(item->ItemID());
    });
    return items;
}

void characterEquipPanel::Refresh() {
    // Cells are about to get other things, so the mark of the last touch must go first.
    ItemSelectedEffectManager::instance().HideUI();
    const ItemList items = Items();
    // Things fill the cells from the front, whatever their slots. With three things and CurGridNum
    // 4, cells 0 to 2 are filled, cell 3 is empty and cell 4 is locked.
    for (std::size_t i = 0; i < m_cell.size(); ++i) {
        if (i < items.size())
            m_cell[i]->SetData(items[i]);
        else
            m_cell[i]->Lock(static_cast<int32_t>(i) >= Bag().CurGridNum);
    }
}
void characterEquipPanel::ListRef() {
    Refresh();
    m_ScrollView->ResetPosition();
}
void characterEquipPanel::ItemAdd(std::shared_ptr<Item>) { Refresh(); }

// The others keep their places.
void characterEquipPanel::ItemRemove(int32_t slot) {
    for (const Ref<characterEquipItem>& cell : m_cell) {
        if (cell->CurrentItem() && cell->CurrentItem()->PackagePos() == slot) cell->RemoveData();
    }
}
// Finds the cell by bag slot; a thing that the current tab does not list matches none and nothing
// is drawn.
void characterEquipPanel::ItemChange(std::shared_ptr<Item> item) {
    for (const Ref<characterEquipItem>& cell : m_cell) {
        if (cell->CurrentItem() && cell->CurrentItem()->PackagePos() == item->PackagePos()) return cell->SetData(item);
    }
}

// ---- The bag alone

void UIPackage::ShowPackage(PackageLeftMenu menu) {
    m_menu = menu;
    // Before loading only the mode is kept, and Loaded shows the grid with it later.
    if (IsLoaded()) Loaded(true, nullptr);
}
void UIPackage::Loaded(bool success, SceneObject*) {
    if (success) MeshController()->m_equipPanel->OnShow(m_menu);
}
void UIPackage::Hide() {
    UIPanelBase::Hide();
    // The mode is shared by all grids and outlives this window, so it goes back to the ordinary
    // one.
    Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Character;
}
void UIPackageControl::CloseCallBack() {
    m_equipPanel->OnHide();
    Raise(ChatBroadcast::Chat_LeaveItem);
    Close();
}

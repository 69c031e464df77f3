/*
 * Shows the stored things in two ways: as a window beside the bag and as a page of the character
 * window. Both read the player's item manager and listen to the same three events, for a new list,
 * an addition and a removal. The window packs things into its cells without regard to their slots
 * and changes single cells afterwards. The page ties each cell to a slot number and redraws itself
 * at every change.
 */
#include "features/bag/warehouse.h"

#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "player/player_data.h"

SCRIPT(WareHouseController, (m_WHNumLabel, m_WhItem, m_equipPanel), ())
SCRIPT(UIWareHouse, (), ())
SCRIPT(characterWHousePanel, (m_cell, m_table, m_Num, Character), (OnShow, OnHide, Drag, Press, ChoosePage))

namespace {
constexpr int32_t kFill = 303701002, kLastPage = 800021;

const ItemManager& Items() { return *Helpers::playerData().m_items; }
std::string FillText() { return Helpers::Language(kFill, Items().WarehouseItems().size(), Items().CurBoxNum); }
}  // namespace

// ---- The window

void WareHouseController::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::WHouseBagList, this, &WareHouseController::InitWareHouse);
    Listen(UIEventEnum::WHouseBagAdd, this, &WareHouseController::WareHouseItemAdd);
    Listen(UIEventEnum::WHouseBagRemove, this, &WareHouseController::WareHouseItemRemove);
}

void WareHouseController::Show() {
    UIPanelControl::Show();
    GameGlobalData::instance().IsOpenWareHouse = true;
    m_equipPanel->OnShow(PackageLeftMenu::Menu_Character);
    InitWareHouse();
}
void WareHouseController::Hide() {
    UIPanelControl::Hide();
    GameGlobalData::instance().IsOpenWareHouse = false;
}

// Things take the first cells in the order of the container, and those beyond the last cell aren't
// shown. The cells left over are locked from index CurBoxNum on: with 5 things and CurBoxNum 30,
// cells 5 to 29 get false and later ones true.
void WareHouseController::InitWareHouse() {
    auto cell = m_WhItem.begin();
    for (const auto& [slot, item] : Items().WarehouseItems()) {
        if (cell != m_WhItem.end()) (*cell++)->SetData(item, ShowGoodTipsType::SHOW_WHGET);
    }
    for (; cell != m_WhItem.end(); ++cell) (*cell)->Lock(cell - m_WhItem.begin() >= Items().CurBoxNum);
    m_WHNumLabel->SetText(FillText());
}

// What comes takes the first free cell; the others keep their places.
void WareHouseController::WareHouseItemAdd(std::shared_ptr<Item> item) {
    for (const Ref<characterWHouseItem>& cell : m_WhItem) {
        if (cell->CurrentItem()) continue;
        cell->SetData(item, ShowGoodTipsType::SHOW_WHGET);
        break;
    }
    m_WHNumLabel->SetText(FillText());
}
// Searches by PackagePos, since a cell's index in this window says nothing about the slot of its
// item.
void WareHouseController::WareHouseItemRemove(int32_t slot) {
    for (const Ref<characterWHouseItem>& cell : m_WhItem) {
        if (cell->CurrentItem() && cell->CurrentItem()->PackagePos() == slot) cell->RemoveData();
    }
    m_WHNumLabel->SetText(FillText());
}

// ---- The page

void characterWHousePanel::Created() {
    Listen(UIEventEnum::WHouseBagList, this, &characterWHousePanel::ListRef);
    Listen(UIEventEnum::WHouseBagAdd, this, &characterWHousePanel::ItemAdd);
    Listen(UIEventEnum::WHouseBagRemove, this, &characterWHousePanel::ItemRemove);
}

void characterWHousePanel::Enabled() { Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_WHouse; }
void characterWHousePanel::Disabled() { Helpers::instance().CURRENT_PACKAGELEFT = PackageLeftMenu::Menu_Character; }

void characterWHousePanel::OnShow() {
    if (Character) Character->SetActive(false);
    Object().SetActive(true);
    ListRef();
}
void characterWHousePanel::OnHide() {
    if (Character) Character->SetActive(true);
    Object().SetActive(false);
}

// Rounds up: 45 boxes on twenty cells make (45 + 19) / 20 = 3 pages. There is at least one page,
// so that the upper bound of the clamp in TurnTo never drops below 0.
int32_t characterWHousePanel::Pages() const {
    const auto cells = static_cast<int32_t>(m_cell.size());
    return std::max((Items().CurBoxNum + cells - 1) / std::max(cells, 1), 1);
}

void characterWHousePanel::Drag(SceneObject*, Vector2 delta) { m_moved += delta.x; }
// A swipe is judged on release by the summed movement: -60 leads to the next page, 60 to the one
// before, and less than 50 either way does nothing. Past the last page the message comes and
// TurnTo clamps the number. The sum is cleared on press as well as on release, so a short drag
// doesn't add to the next one.
void characterWHousePanel::Press(SceneObject*, bool pressed) {
    constexpr float kSwipe = 50;
    if (!pressed && std::abs(m_moved) >= kSwipe) {
        const int32_t page = m_page + (m_moved < 0 ? 1 : -1);
        if (page >= Pages()) Helpers::Say(kLastPage);
        TurnTo(page);
    }
    m_moved = 0;
}
void characterWHousePanel::ChoosePage() {
    const auto on = std::find_if(m_table.begin(), m_table.end(), [](const auto& table) { return table->Value(); });
    if (on != m_table.end()) TurnTo(static_cast<int32_t>(on - m_table.begin()));
}

// The sound needs a real change of page, but the redraw happens in any case, so the toggles agree
// with m_page again after a swipe past either end.
void characterWHousePanel::TurnTo(int32_t page) {
    const int32_t old = std::exchange(m_page, std::clamp(page, 0, Pages() - 1));
    if (old != m_page) AudioPlayHelper::PlaySFX("bg_fanye");
    Refresh();
}

// Each slot has its cell.
void characterWHousePanel::Refresh() {
    const ItemManager::Container& items = Items().WarehouseItems();
    // With twenty cells, page 2 begins at slot 40. A slot without a thing is locked if its number
    // is CurBoxNum or higher.
    auto slot = m_page * static_cast<int32_t>(m_cell.size());
    for (const Ref<characterWHouseItem>& cell : m_cell) {
        const auto found = items.find(slot);
        if (found != items.end())
            cell->SetData(found->second, ShowGoodTipsType::SHOW_WHGET);
        else
            cell->Lock(slot >= Items().CurBoxNum);
        ++slot;
    }
    for (std::size_t i = 0; i < m_table.size(); ++i) {
        m_table[i]->Object().SetActive(static_cast<int32_t>(i) < Pages());
        m_table[i]->SetQuietly(static_cast<int32_t>(i) == m_page);
    }
    m_Num->SetText(FillText());
}
// A new list goes back to the first page, while ItemAdd and ItemRemove redraw the page that is
// open.
void characterWHousePanel::ListRef() {
    m_page = 0;
    Refresh();
}
void characterWHousePanel::ItemAdd(std::shared_ptr<Item>) { Refresh(); }
void characterWHousePanel::ItemRemove(int32_t) { Refresh(); }

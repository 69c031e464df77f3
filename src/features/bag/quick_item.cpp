/*
 * Lets the player choose which thing a quick button uses or which potion is drunk automatically.
 * The type of the place decides both the list that is offered and the setting that holds the
 * choice. A row passes its kind to the open window's panel, which sends the request, writes the
 * local setting, tells the listeners and closes. Showing the panel rebuilds the list for the last
 * type given.
 */
#include "features/bag/quick_item.h"

#include "combat/setting_data.h"
#include "config/item_tables.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

SCRIPT(QuickItem, (m_icon, m_quality, m_medicineName, m_medicineDes, m_medicineNum, m_chosen), (Choose))
SCRIPT(QuickItemPanel, (m_tips, m_title, m_view, m_list), ())
SCRIPT(UIQuickItem, (), ())

namespace {
constexpr int32_t kForButton = 32401;

// Returns a reference into the settings, so the same lookup serves for marking the present choice
// and for writing a new one. Types not named here share the second button's key.
int32_t& KeyOf(QuickIndex_Type type) {
    SettingData& setting = GameGlobalData::instance().settingData();
    switch (type) {
        case QuickIndex_Type::Life: return setting.DrinkHpId;
        case QuickIndex_Type::Mana: return setting.DrinkMpId;
        case QuickIndex_Type::Sun: return setting.DrinkSpId;
        case QuickIndex_Type::QuickIndex1: return setting.QuickKeyOne;
        default: return setting.QuickKeyTwo;
    }
}
bool IsButton(QuickIndex_Type type) {
    return type == QuickIndex_Type::QuickIndex1 || type == QuickIndex_Type::QuickIndex2;
}
int32_t OnOtherButton(QuickIndex_Type type) {
    return KeyOf(type == QuickIndex_Type::QuickIndex1 ? QuickIndex_Type::QuickIndex2 : QuickIndex_Type::QuickIndex1);
}

// Each kind once, what the player has first: for a button without what the other one holds.
ItemList Offer(QuickIndex_Type type) {
    ItemList items;
    const auto add = [&](const std::shared_ptr<Item>& item) {
        const auto isSame = [&](const auto& each) { return each->ItemID() == item->ItemID(); };
        // Compares kinds, not single things: of several piles only the first gets in.
        if (std::ranges::none_of(items, isSame)) items.push_back(item);
    };
    const ItemManager& bag = *Helpers::playerData().m_items;
    if (IsButton(type)) {
        for (const auto& item : bag.GetPackageQuickItem()) {
            if (item->ItemID() != OnOtherButton(type)) add(item);
        }
        // Stable, so things that compare as equal keep the order of the bag.
        std::stable_sort(items.begin(), items.end(), &Helpers::Compare);
        return items;
    }
    // The number of the type is matched against the potion's own, so the enum's values must agree
    // with the item table.
    const auto isMeant = [&](const Item& potion) {
        return potion.Autodrink() == static_cast<int32_t>(type) && potion.UseLevel() <= Helpers::level();
    };
    // The bag comes first, so its potions lead the list; the table then adds the kinds that the
    // player lacks but has the level for.
    for (const auto& [slot, item] : bag.PackageItems()) {
        if (isMeant(*item)) add(item);
    }
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        if (def.m_drink_medicine != static_cast<int32_t>(type)) continue;
        const auto item = std::make_shared<Item>(def.m_id);
        if (isMeant(*item)) add(item);
    }
    return items;
}
}  // namespace

void QuickItem::Init(const std::shared_ptr<Item>& item, bool isChosen) {
    m_item = item->ItemID();
    m_icon->SetSprite(item->Icon());
    m_quality->SetSprite(Helpers::GetQualityIconName(item->Quality()));
    m_medicineName->SetText(item->ColoredName());
    m_medicineDes->SetText(Replace(item->Description(), "/n", "\n"));
    // Counts over all piles, as the row stands for the kind: piles of 3 and 4 show 7.
    m_medicineNum->SetText(ToText(Helpers::GetPileNumber(m_item)));
    m_chosen->SetActive(isChosen);
}
// Looks the window up by its type, so a row works only while UIQuickItem exists.
void QuickItem::Choose() { Need(UIManager::instance().GetUI<UIQuickItem>()).MeshController()->Choose(m_item); }

void QuickItemPanel::Show() {
    UIPanelControl::Show();
    Init(m_quickType);
}
void QuickItemPanel::Init(QuickIndex_Type quickType) {
    m_quickType = quickType;
    m_title->SetText(IsButton(quickType) ? Helpers::Language(kForButton) : "选择药品");
    // The rows must be filled before the view is moved: it goes to the start, then on to the
    // chosen row if there is one.
    const SceneObject* chosen = Refresh();
    m_view->ResetPosition();
    if (chosen) m_view->Reveal(*chosen);
}

// Returns the row of the present choice, or null when the setting's kind is not on offer.
SceneObject* QuickItemPanel::Refresh() {
    const ItemList items = Offer(m_quickType);
    m_tips->SetActive(items.empty());
    SceneObject* chosen = nullptr;
    Helpers::ShowRows(m_list, items, &Item::ItemID, [&](QuickItem& row, const std::shared_ptr<Item>& item) {
        const bool isChosen = item->ItemID() == KeyOf(m_quickType);
        row.Init(item, isChosen);
        if (isChosen) chosen = &row.Object();
    });
    return chosen;
}

void QuickItemPanel::Choose(int32_t itemId) {
    ItemRequests::SetQuickItem(m_quickType, itemId);
    // Written without waiting for a reply and before the events, so that listeners who read the
    // setting find the new kind.
    KeyOf(m_quickType) = itemId;
    if (IsButton(m_quickType)) {
        Raise(UIEventEnum::BLL_UI_SetQuickItem, m_quickType,
              Helpers::playerData().m_items->GetPackageItemByConID(itemId));
    } else {
        // The drinking settings have a listener of their own and get no item with the event.
        Raise(SettingBroadcast::InitAD);
    }
    Close();
}

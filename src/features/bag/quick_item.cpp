#include "features/bag/quick_item.h"

#include "combat/setting_data.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"
#include "units/player_data.h"

SCRIPT(QuickItem, (m_icon, m_quality, m_medicineName, m_medicineDes, m_medicineNum, m_chosen), (Choose))
SCRIPT(QuickItemPanel, (m_tips, m_view, m_list), ())
SCRIPT(UIQuickItem, (), ())

namespace {
int32_t& KeyOf(QuickIndex_Type type) {
    SettingData& setting = GameGlobalData::instance().settingData();
    return type == QuickIndex_Type::QuickIndex1 ? setting.QuickKeyOne : setting.QuickKeyTwo;
}
QuickIndex_Type Other(QuickIndex_Type type) {
    return type == QuickIndex_Type::QuickIndex1 ? QuickIndex_Type::QuickIndex2 : QuickIndex_Type::QuickIndex1;
}
}  // namespace

void QuickItem::Init(const std::shared_ptr<Item>& item, bool isChosen) {
    m_item = item->ItemID();
    m_icon->SetSprite(item->Icon());
    m_quality->SetSprite(Helpers::GetQualityIconName(item->Quality()));
    m_medicineName->SetText(item->ColoredName());
    m_medicineDes->SetText(Replace(item->Description(), "/n", "\n"));
    m_medicineNum->SetText(ToText(Helpers::GetPileNumber(m_item)));
    m_chosen->SetActive(isChosen);
}
void QuickItem::Choose() { Need(UIManager::instance().GetUI<UIQuickItem>()).MeshController()->Choose(m_item); }

// Each kind once, without what the other button holds.
void QuickItemPanel::Init(QuickIndex_Type quickType) {
    m_quickType = quickType;
    ItemList items;
    for (const auto& item : Helpers::playerData().m_items->GetPackageQuickItem()) {
        const bool isListed =
            std::any_of(items.begin(), items.end(), [&](const auto& each) { return each->ItemID() == item->ItemID(); });
        if (!isListed && item->ItemID() != KeyOf(Other(quickType))) items.push_back(item);
    }
    std::stable_sort(items.begin(), items.end(), &Helpers::Compare);
    m_tips->SetActive(items.empty());
    SceneObject* chosen = nullptr;
    Helpers::ShowRows(m_list, items, [&](QuickItem& row, const std::shared_ptr<Item>& item) {
        const bool isChosen = item->ItemID() == KeyOf(quickType);
        row.Init(item, isChosen);
        if (isChosen) chosen = &row.Object();
    });
    m_view->ResetPosition();
    if (chosen) m_view->Reveal(*chosen);
}

void QuickItemPanel::Choose(int32_t itemId) {
    ItemRequests::SetQuickItem(m_quickType, itemId);
    KeyOf(m_quickType) = itemId;
    Raise(UIEventEnum::BLL_UI_SetQuickItem, m_quickType, Helpers::playerData().m_items->GetPackageItemByConID(itemId));
    Close();
}

void UIQuickItem::SetQuickType(QuickIndex_Type quickType) {
    m_quickType = quickType;
    if (IsLoaded()) MeshController()->Init(quickType);
}
void UIQuickItem::Show() {
    UIPanelBase::Show();
    SetQuickType(m_quickType);
}
void UIQuickItem::Loaded(bool success, SceneObject*) {
    if (success) MeshController()->Init(m_quickType);
}

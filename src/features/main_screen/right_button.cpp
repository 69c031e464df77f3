/*
 * Runs the buttons at the lower right: two quick-use items, the long press that opens their
 * settings page, and the switch for automatic fighting. A QuickUse keeps only an item id, from the
 * settings or from a SetQuickItem event, and looks up icon, count and stacks by it each time. Its
 * cool-down is counted here in FixedStep. RightButton asks AutoRealize for the change and draws
 * the state that the AutoFightBtnState event reports.
 */
#include "features/main_screen/right_button.h"

#include "combat/auto_realize.h"
#include "combat/setting_data.h"
#include "config/item_tables.h"
#include "features/bag/quick_item.h"
#include "features/guide/guide_data.h"
#include "features/main_screen/main_panel.h"
#include "features/settings/system_window.h"
#include "features/tasks/task.h"
#include "features/tasks/task_auto_process.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "items/item_manager.h"
#include "platform/objects/clock.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "scene/scene_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(QuickUse, (m_index, m_sprite, m_model, m_number), (Use))
SCRIPT(PressQuickButton, (), ())
SCRIPT(RightButton, (m_buttonGJSp, m_state), (GJClickCallBack))
static const MainScreenPart s_part{"RightButtons", UIAnchorEnum::BottomRight};

namespace {
constexpr int32_t kNotInArena = 800015, kNoneChosen = 10116, kNotHere = 300002005, kNoGuild = 100201002;
constexpr int32_t kScroll = 2;  // detail type of what carries one away

const ItemManager& Bag() { return *Helpers::playerData().m_items; }
}  // namespace

// ---- Things to use

void QuickUse::Created() {
    Listen(UIEventEnum::BLL_UI_SetQuickItem, this, &QuickUse::SetItem);
    Listen(UIEventEnum::BLL_UI_UpdateQuickItemNumber, this, &QuickUse::Count);
    const SettingData& setting = GameGlobalData::instance().settingData();
    // Any index other than QuickIndex1 reads the second key.
    m_item = static_cast<QuickIndex_Type>(m_index) == QuickIndex_Type::QuickIndex1 ? setting.QuickKeyOne
                                                                                   : setting.QuickKeyTwo;
    Show();
    FixedStep();
}
void QuickUse::SetItem(QuickIndex_Type index, std::shared_ptr<Item> item) {
    // The event reaches both buttons, so each takes only its own index; a null item leaves the old
    // choice in place.
    if (static_cast<int32_t>(index) != m_index || !item) return;
    m_item = item->ItemID();
    Show();
}
void QuickUse::Count(int32_t itemId) {
    if (itemId == m_item) Show();
}
void QuickUse::Show() {
    const ItemDef* def = ItemDefManager::instance().GetDataByID(m_item);
    m_sprite->SetSprite(def ? def->m_bagicon : "");
    m_number->SetText(def ? ToText(Bag().GetPackageIDItemNum(m_item)) : "");
}

void QuickUse::FixedStep() {
    m_left = std::max(m_left - Clock::Delta(), 0.0f);
    // m_time is never 0: it starts at 3 and is only set to 3 or 30. With 7.5 of 30 seconds left, a
    // quarter stays covered.
    m_model->SetFillAmount(m_left / m_time);
}

// The refusals come first and return before the cool-down is set, so a touch that uses nothing
// costs no waiting.
void QuickUse::Use() {
    constexpr float kWaits = 3, kArrowWaits = 30;
    if (m_left > 0) return;
    if (SceneHelper::s_currentMapType() == Map_Type::FightLand) return Helpers::Say(kNotInArena);
    if (!ItemDefManager::instance().GetDataByID(m_item)) return Helpers::Say(kNoneChosen);
    const ItemList stacks = Bag().GetPackageIDItem(m_item);
    // The item is chosen but none is left in the bag, so the window for choosing another opens for
    // this same button.
    if (stacks.empty()) {
        UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(static_cast<QuickIndex_Type>(m_index));
        return;
    }
    const std::shared_ptr<Item>& item = stacks.front();
    const bool isArrow = item->UseType() == ITEM_USE_TYPE::AcrossCloudArrow;
    if (isArrow) {
        // The arrow has conditions of its own: teleporting must be allowed, the map must be the
        // world map, and the player must have a league.
        if (Helpers::RestrictTeleport()) return;
        if (SceneHelper::s_currentMapType() != Map_Type::World_Map) return Helpers::Say(kNotHere);
        if (Helpers::playerData().m_leagueName.empty()) return Helpers::Say(kNoGuild);
    }
    const bool isScroll = item->GetItemType() == ITEM_TYPE::EXPEND_ITEM && item->detailtype() == kScroll;
    if (isScroll && Helpers::RestrictTeleport()) return;
    // Both are set together, so the cover starts full: 30 of 30 for the arrow, 3 of 3 for the
    // rest. It starts with the request, and nothing here takes it back if the use fails.
    m_left = m_time = isArrow ? kArrowWaits : kWaits;
    if (isScroll) return Helpers::playerData().m_items->ReadScroll(*item);
    Helpers::SendUseItemMsg(*item, 1);
}

void PressQuickButton::OnPress(bool pressed) {
    // Runs on press and release alike: letting go within the second cancels the opening, and a new
    // press starts the second again.
    StopAllCalls();
    if (pressed) CallLater(1, {this, &PressQuickButton::Open});
}
void PressQuickButton::Open() { UIManager::instance().OpenUI<UISystem>()->SetCommand("2"); }

// ---- Fighting by itself

void RightButton::Created() {
    Listen(UIEventEnum::AutoFightBtnState, this, &RightButton::AutoFightBtnState);
    // The event tells only of later changes, so the present state is fetched once.
    AutoFightBtnState(AutoRealize::instance().AutoFightState());
}
void RightButton::GJClickCallBack() {
    constexpr float kRoams = 15;
    AutoRealize& self = AutoRealize::instance();
    // Raised before the guide check, so touches that change nothing are reported too.
    Raise(ReportEventEnum::GACustomEvent2, Helpers::playerInfo().m_ID, "Onclick", "AutoFightClick");
    // Whoever is shown the button means to fight, also where his task has begun it.
    if (UGuideData::instance().IsGuideIng && self.AutoFightState()) return;
    // Fetched before the two calls below, so that the task from before the switch is the one
    // started again.
    const std::shared_ptr<Task> task = TaskAutoProcess::AutoTask();
    self.ChangeMind();
    // The state is read after ChangeMind, and its opposite is requested. The button's look isn't
    // touched here; it follows the event.
    self.BeginAutoFight(!self.AutoFightState(), kRoams);
    // Whose task is to grow fights for it, and hands it in.
    if (task && task->taskType() == Task_Detai_Type::Upgrade) TaskAutoProcess::Start(task);
}
void RightButton::AutoFightBtnState(bool isOn) {
    m_buttonGJSp->SetSprite(isOn ? "Mv_Main_Icon_zidong1" : "Mv_Main_Icon_zidong");
    m_state->SetText(isOn ? "[#jade]自动中[-]" : "自动");
}

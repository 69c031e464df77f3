/*
 * Fills the window of the day's goals with the points reached, a bar, and the chests set along it
 * by the points they need. What is displayed is read anew from DailyManager and the chest table at
 * each refresh, on show and on Ref_DailyList. A box keeps no more than the id of its chest, so a
 * click looks the row up again before it claims the chest or tells what is in it.
 */
#include "features/daily_goals/daily_window.h"

#include "config/item_tables.h"
#include "config/task_tables.h"
#include "features/daily_goals/daily_manager.h"
#include "features/item_card/goods_tips.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"

SCRIPT(UIDailyBoxNode, (m_box, m_number, m_pir, m_get), (Click))
SCRIPT(UIDailyControl, (m_points, m_slider, m_boxes), ())
SCRIPT(UIDaily, (), ())
SCRIPT(AllPlayActivity, (m_pages), ())
SCRIPT(UIAllPlayActivity, (), ())

void UIDailyBoxNode::Set(const Liveness_awardDef& chest, int32_t number) {
    const DailyManager& day = DailyManager::instance();
    const ItemDef* shut = ItemDefManager::instance().GetDataByID(chest.m_boxItemId);
    const bool isTaken = day.IsClaimed(chest), isReached = day.Liveness() >= chest.m_liveness;
    m_id = chest.m_id;
    // A taken chest has a picture by its number, the second one "Box_2_2"; otherwise the icon of
    // the box item serves, or none if that item has no row.
    m_box->SetSprite(isTaken ? Format("Box_{0}_2", number) : shut ? shut->m_bagicon : "");
    m_box->SetAlpha(isReached ? 1 : 0.45f);
    m_number->SetText(isReached ? Format("[#better]{0}[-]", chest.m_liveness) : ToText(chest.m_liveness));
    m_get->SetActive(isTaken);
    m_pir->SetActive(day.CanClaim(chest));
}
void UIDailyBoxNode::Click() {
    const Liveness_awardDef* chest = Liveness_awardDefManager::instance().GetDataByID(m_id);
    if (!chest) return;
    if (DailyManager::instance().CanClaim(*chest)) return DailyManager::Claim(*chest);
    // Comes here for a chest that is out of reach as well as for one already taken.
    UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER,
                                                               std::make_shared<Item>(chest->m_boxItemId), true);
}

void UIDailyControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Ref_DailyList, this, &UIDailyControl::Refresh);
}
void UIDailyControl::Show() {
    UIPanelControl::Show();
    Refresh();
}

void UIDailyControl::Refresh() {
    const DailyManager& day = DailyManager::instance();
    // At least 1, because the bar's value and the places of the chests are divided by it.
    const auto most = static_cast<float>(std::max(day.MostLiveness(), 1));
    m_points->SetText(ToText(day.Liveness()));
    m_slider->SetValue(static_cast<float>(day.Liveness()) / most);
    const auto width = static_cast<float>(Need(m_slider->Object().Get<Widget>()).Width());
    Helpers::ShowRows(m_boxes, Liveness_awardDefManager::instance().data(),
                      [&](UIDailyBoxNode& box, const Liveness_awardDef& chest, int32_t index) {
                          // With 100 points for the last chest and a bar 400 wide, a chest of 50
                          // points stands at 200.
                          const float share = static_cast<float>(chest.m_liveness) / most;
                          box.Object().SetLocalPosition({width * share, 0, 0});
                          box.Set(chest, index + 1);
                      });
}

void AllPlayActivity::SetCommand(const std::string& command) {
    // Tabs count from 1: "2" picks index 1, and text that is no number picks the first tab. "0"
    // gives -1, which turns into a huge unsigned number and fails the check below.
    const auto page = static_cast<std::size_t>(ReadInt(command).value_or(1) - 1);
    if (page < m_pages.size()) m_pages[page]->SetValue(true);
}

/*
 * Draws the resting places, the earnings so far and the experience books, and turns touches into
 * requests to begin or to collect. The state lies in UIOnhookRewardDataMgr, the chosen place too,
 * so what the window marks is what OnButton sends. Refresh redraws the whole, through SetData for
 * places and earnings and ShowBooks for the books. Frame compares the clock with m_shownTime and
 * redraws the earnings when an interval has passed. OnhookRef and Refresh_Buff bring the redraws
 * in between.
 */
#include "features/idle_farming/onhook_window.h"

#include "config/settings.h"
#include "config/shop_tables.h"
#include "config/skill_tables.h"
#include "features/function_bar/flight.h"
#include "features/mall/quick_buy.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "framework/helpers/table_helper.h"
#include "items/item_manager.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/prop.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(OnhookLvInfo,
       (m_name, m_rewardsTipsLabel_1, m_rewardsTipsLabel_2, m_condition, m_ZhanliFont, m_TipsLabel, m_select), ())
SCRIPT(ExpBookNode, (m_icon, m_name, m_num, m_des, m_consumeIcon, m_quickUseButton), (OnClickBtn))
SCRIPT(OnhookEarning, (m_sprite, m_number), ())
SCRIPT(UIOnhookRewardWindow,
       (m_levels, m_earnings, m_books, m_hero, m_button, m_time, m_tipsVIP, m_tips, m_buff, m_hint),
       (OnLevel, OnButton, OnClose, OnRules))
SCRIPT(UIOnhookReward, (), ())

namespace {
UIOnhookRewardDataMgr& Farming() { return UIOnhookRewardDataMgr::instance(); }
// Null when the stored number names no row; SetData then falls back on BestLevel, and OnButton
// does nothing.
const OfflineExpDef* Chosen() { return OfflineExpDefManager::instance().GetDataByID(Farming().m_OnhookLevel); }
int32_t Power() { return Helpers::playerInfo().m_fightingCapacity; }

// The hardest one that the player is up to.
int32_t BestLevel() {
    const OfflineExpDef* best = nullptr;
    for (const OfflineExpDef& each : OfflineExpDefManager::instance().data()) {
        // With a power of 600 and conditions 100, 500 and 900 this ends at 500. Of two rows with
        // the same condition the earlier one stays.
        if (each.m_condition <= Power() && (!best || each.m_condition > best->m_condition)) best = &each;
    }
    // 0 stands for a player who is too weak for the easiest place.
    return best ? best->m_id : 0;
}
}  // namespace

// ---- Places to rest

void OnhookLvInfo::Set(const OfflineExpDef& level, bool isRunning) {
    constexpr int32_t kExperience = 304602009, kPractice = 304602010, kRuns = 304602007;
    // OnLevel reads the touched row's number from here, and Choose finds the row to mark by it.
    m_level = level.m_id;
    m_name->SetText(level.m_name);
    m_rewardsTipsLabel_1->SetText(level.m_expreward > 0 ? Helpers::Language(kExperience, level.m_expreward) : "");
    m_rewardsTipsLabel_2->SetText(level.m_skillreward > 0 ? Helpers::Language(kPractice, level.m_skillreward) : "");
    // A place without this reward hides the label as well as emptying it.
    m_rewardsTipsLabel_1->Object().SetActive(level.m_expreward > 0);
    m_rewardsTipsLabel_2->Object().SetActive(level.m_skillreward > 0);
    m_condition->SetText("开启条件:");
    // Power equal to the condition is enough, as in BestLevel and OnButton; the three tests have
    // to agree.
    m_ZhanliFont->SetText(
        Format(Power() < level.m_condition ? "[#worse]{0}[-]" : "[#better]{0}[-]", level.m_condition));
    m_TipsLabel->SetText(isRunning ? Helpers::Language(kRuns) : "");
}

// ---- Books

void ExpBookNode::SetNode(const std::shared_ptr<Item>& item) {
    // Kept for OnClickBtn, which gets no argument of its own.
    m_info = item;
    m_icon->Set(std::make_shared<PropData>(item->ItemID()));
    m_icon->HideNumber();
    m_name->SetText(item->ColoredName());
    m_des->SetText(item->Description());
    // Counted by kind, so several stacks of one book add up.
    const int32_t owned = Helpers::playerData().m_items->GetPackageIDItemNum(item->ItemID());
    const SupplementDef* supply = SupplementDefManager::instance().GetDataByID(item->ItemID());
    // Looked up for a book that the player lacks, so below a set offer also means that none is
    // owned.
    const ShopDef* offer = supply && owned == 0 ? ShopDefManager::instance().GetDataByID(supply->m_shopID) : nullptr;
    const std::string icon = offer ? Money::Icon(static_cast<PriceType>(offer->m_price_type)) : "";
    m_consumeIcon->SetSprite(icon);
    // With 3 in the bag it reads "拥有 3". With none, a price of 50 reads "50" beside the currency's
    // icon, or "积分 50" where that currency has no icon. Without an offer it stays empty.
    m_num->SetText(owned > 0       ? Format("拥有 {0}", owned)
                   : !offer        ? ""
                   : !icon.empty() ? ToText(offer->m_price)
                                   : Format("积分 {0}", offer->m_price));
    m_quickUseButton->Object().SetActive(owned > 0 || offer);
    m_quickUseButton->m_label->SetText(owned > 0 ? "使用" : "购买");
}

// Uses the book if the bag holds one at this moment, whatever SetNode showed before, and otherwise
// tries to buy one.
void ExpBookNode::OnClickBtn() {
    constexpr int32_t kShop = 1;
    const ItemManager& bag = *Helpers::playerData().m_items;
    if (const auto owned = bag.GetPackageItemByConID(m_info->ItemID())) {
        const ItemDef* running = UIOnhookRewardDataMgr::GetBuffItem();
        // Another helping of the running book replaces nothing, so it needs no question.
        if (!running || running->m_id == owned->ItemID()) return Use(owned->ID());
        // The question holds the stack's id and not the item, because the bag may change before
        // the answer comes.
        return UIHelper::Ask(Format("您使用的{0}，将替换掉当前的{1}，是否确认替换？", owned->Name(), running->m_name),
                             [id = owned->ID()] { Use(id); });
    }
    const SupplementDef* supply = SupplementDefManager::instance().GetDataByID(m_info->ItemID());
    if (supply && supply->m_type == kShop && ShopDefManager::instance().GetDataByID(supply->m_shopID))
        QuickBuyController::Request(supply->m_itemID, 1);
}
void ExpBookNode::Use(int64_t id) {
    // A stack that is gone by now sends nothing.
    if (const auto book = Helpers::playerData().m_items->GetPackageItemByID(id)) Helpers::SendUseItemMsg(*book, 1);
}

// ---- The window

void UIOnhookRewardWindow::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::OnhookRef, this, &UIOnhookRewardWindow::SetData);
    // ShowBooks is enough for a changed buff, since it ends with ShowTime, which writes the
    // running book.
    Listen(UIEventEnum::Refresh_Buff, this, &UIOnhookRewardWindow::ShowBooks);
}

void UIOnhookRewardWindow::Show() {
    UIPanelControl::Show();
    m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
    // A running rest keeps its own place. Without one, the choice starts again at the best place
    // whenever the window is shown.
    if (!Farming().IsOnhook()) Farming().m_OnhookLevel = BestLevel();
    Refresh();
}

// Runs at showing and again from Frame when m_seen is old, so the VIP and limit texts are written
// anew with the rest.
void UIOnhookRewardWindow::Refresh() {
    constexpr int32_t kVip = 304602005, kLimit = 304602011;
    m_tipsVIP->SetText(Helpers::Language(kVip, Helpers::playerData().m_vipLevel, UIOnhookRewardDataMgr::VipTimes()));
    m_tips->SetText(Helpers::Language(kLimit, UIOnhookRewardDataMgr::LimitHours()));
    SetData();
    ShowBooks();
}

void UIOnhookRewardWindow::SetData() {
    constexpr int32_t kBegin = 304601001, kRuns = 304601002, kCollect = 304601003;
    // The rows come first, because Choose marks the rows that are shown by now.
    Helpers::ShowRows(m_levels, OfflineExpDefManager::instance().data(),
                      [](OnhookLvInfo& row, const OfflineExpDef& level) {
                          row.Set(level, Farming().IsOnhook() && Farming().m_OnhookLevel == level.m_id);
                      });
    // A running rest or a valid choice stays as it is; BestLevel steps in when the stored number
    // names no row.
    Choose(Farming().IsOnhook() || Chosen() ? Farming().m_OnhookLevel : BestLevel());
    // Three states: no rest, a rest that has reached a full interval, and one that hasn't. In both
    // of the latter a touch collects.
    m_button->m_label->SetText(Helpers::Language(!Farming().IsOnhook()           ? kBegin
                                                 : Farming().IsWorthCollecting() ? kCollect
                                                                                 : kRuns));
    // One button both begins and collects, so its meaning changes with the state of the rest.
    Meaning::Set(m_button->Object(), Farming().IsOnhook());
    const auto earnings = Farming().Earnings();
    Helpers::ShowRows(m_earnings, earnings, [](OnhookEarning& cell, const UIOnhookRewardDataMgr::Gain& gain) {
        cell.m_sprite->SetSprite(gain.icon);
        cell.m_number->SetText(TableHelper::GetNumberString(gain.number));
    });
    m_hint->Object().SetActive(earnings.empty());
    // No real time is -1, so the next Frame gets past its comparison and calls ShowTime. Its test
    // for m_shownTime >= 0 keeps it from coming back here at once.
    m_shownTime = -1;
}

// Stores the choice where OnButton will read it, then marks the row with that number and clears
// the others.
void UIOnhookRewardWindow::Choose(int32_t level) {
    Farming().m_OnhookLevel = level;
    for (const auto& row : ShownRows(m_levels)) row->m_select->SetQuietly(row->m_level == level);
}
void UIOnhookRewardWindow::OnLevel(SceneObject* row) {
    // During a rest the touched row loses its mark again and the running place gets it back.
    Choose(Farming().IsOnhook() ? Farming().m_OnhookLevel : row->Get<OnhookLvInfo>()->m_level);
}

// Earnings grow by the interval, the clock by the second.
void UIOnhookRewardWindow::Frame() {
    if (m_seen.IsOld()) Refresh();
    const int32_t time = Farming().OnhookTime(), interval = UIOnhookRewardDataMgr::EarningsInterval();
    if (time == m_shownTime) return;
    // Whole intervals are compared: with an interval of 60, going from 119 to 120 changes 1 into 2
    // and redraws the earnings, while 118 to 119 moves just the clock.
    if (m_shownTime >= 0 && time / interval != m_shownTime / interval) SetData();
    ShowTime();
}
void UIOnhookRewardWindow::ShowTime() {
    m_shownTime = Farming().OnhookTime();
    m_time->SetText(Helpers::ShowNormalTimeDes(m_shownTime, true));
    // The clock is faint while no rest runs.
    m_time->SetAlpha(Farming().IsOnhook() ? 1 : 0.4f);
    const std::optional<Buff> book = UIOnhookRewardDataMgr::CurBuff();
    // A buff with less than one second left counts as over, so no line with a zero time appears.
    m_buff->SetText(book && book->GetTime() >= 1
                        ? Format("{0} {1}", book->GetBuffDef().m_name,
                                 Helpers::ShowNormalTimeDes(static_cast<int32_t>(book->GetTime()), true))
                        : "");
}

void UIOnhookRewardWindow::ShowBooks() {
    Helpers::ShowRows(m_books, UIOnhookRewardDataMgr::Books(),
                      [](ExpBookNode& row, const std::shared_ptr<Item>& item) { row.SetNode(item); });
    ShowTime();
}

void UIOnhookRewardWindow::OnButton() {
    constexpr int32_t kTooWeak = 304602003, kNotHere = 304602004;
    if (Farming().IsOnhook()) return UIOnhookRewardDataMgr::SendCollect();
    // Stopped ahead of the checks, so a flight ends even when one of them refuses the rest.
    Flight::Stop();
    const OfflineExpDef* level = Chosen();
    if (!level) return;
    // OnLevel lets the player choose places beyond his power; this is where they are refused.
    if (Power() < level->m_condition) return Helpers::Say(kTooWeak);
    if (Helpers::playerInfo().m_bInSafeArea) return UIOnhookRewardDataMgr::SendBegin(level->m_id);
    UIHelper::Ask(Helpers::Language(kNotHere), &GoToSafety);
}
void UIOnhookRewardWindow::GoToSafety() {
    constexpr int32_t kTown = 1003;
    // Starts the journey and nothing more: no request to begin goes out from here.
    Flight::To({.place = {kTown, {}}, .use = ShoesUse_Type::OfflineOnhook});
}

// Whoever closes the window ends the rest.
void UIOnhookRewardWindow::OnClose() {
    constexpr int32_t kEnds = 304602002;
    // Without a rest there is nothing to lose, so no question is asked.
    if (!Farming().IsOnhook()) return Close();
    UIHelper::Ask(Helpers::Language(kEnds), {this, &UIOnhookRewardWindow::CollectAndClose});
}
void UIOnhookRewardWindow::CollectAndClose() {
    UIOnhookRewardDataMgr::SendCollect();
    Close();
}
void UIOnhookRewardWindow::OnRules() {
    constexpr int32_t kRules = 304602001, kTitle = 304600002;
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Helpers::Language(kRules),
                                                                     Helpers::Language(kTitle));
}

/*
 * Runs the buttons at the top right of the main screen: which of them are shown, what a press
 * opens and how the back ones fold away. The table kEntries drives it: Created prepares its
 * panels, ShowEntries asks its conditions and OnButton finds the pressed button in it by name.
 * Events from other features lead to ShowEntries or to a label or mark of their own. m_isFolded
 * holds the state of the folding: SetFolded changes it and starts the animation, and HasFolded
 * then brings the back row in line with it.
 */
#include "features/top_buttons/top_right_buttons.h"

#include "combat/auto_realize.h"
#include "features/activities/activity_manager.h"
#include "features/activities/timing_tasks.h"
#include "features/discount_shop/discount_manager.h"
#include "features/escort/carriage_manager.h"
#include "features/exp_refine/exp_refine_manager.h"
#include "features/gambling_turntable/gambling_turntable_mgr.h"
#include "features/lucky_turntable/lucky_turntable_manager.h"
#include "features/main_screen/main_panel.h"
#include "features/points_turntable/integral_data_mgr.h"
#include "features/recharge/daily_pay_data.h"
#include "features/recharge/first_pay_manager.h"
#include "features/vip/big_gift.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "game/system_control.h"
#include "platform/assets/prepare.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/label.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/sprite.h"
#include "ui/button_parts.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(TopRightButtons,
       (m_row, m_back, m_folding, m_ground, m_grid, m_currentActivi, m_currentTip, m_worldBossTime, m_newBastionLab,
        m_count, m_running, m_breathTip, m_carriageBlack, m_timeOut),
       (OnButton, OpenBtnCallBack, HasFolded))
static const MainScreenPart s_part{"TopRightButtons", UIAnchorEnum::TopRight};
static const RedDotRule s_any{
    XRedDotEnum::TopRightButtons,
    {XRedDotEnum::OpenServerActivityReminder, XRedDotEnum::AllPlayActivity, XRedDotEnum::RechargeVipReward,
     XRedDotEnum::RechargeDailyPay, XRedDotEnum::DailyFirstPay, XRedDotEnum::Pray, XRedDotEnum::Gambling,
     XRedDotEnum::LevelUpBigGift, XRedDotEnum::OnceRechargeBigGift, XRedDotEnum::LegendLoad, XRedDotEnum::RoundTask,
     XRedDotEnum::DiscountShop, XRedDotEnum::LuckyTurntable, XRedDotEnum::ScoreTurntable}};

namespace {
constexpr int32_t kNotOpen = 70426;

// An activity the manager does not have counts as not running.
bool IsRunning(Activity_Type type) {
    const auto activity = ActivityManager::instance().GetActivity(type);
    return activity && activity->state() == ActivityState_Type::Open;
}
// Being shown is not enough: once the gift has nothing to remind of, its button goes.
bool HasLoginGift() {
    const auto gifts = ActivityManager::instance().GetActivity(Activity_Type::LoginGift);
    return gifts && gifts->isShow() && gifts->reminder();
}
// A template, because Entry holds plain function pointers: each type gets a function of its own,
// where a lambda that captures the type would not fit.
template <Activity_Type kType>
bool HasBigGift() {
    return BigGiftMgr::instance().IsOffered(kType);
}
bool HasFirstPay() { return FirstPayManager::instance().first.IsOffered(); }

void ReportFirstPay() { Raise(ReportEventEnum::FirstPay, "FirstPay", "PayMainUIBtn", Helpers::playerInfo().m_ID); }

void ReportDailyPay() {
    Raise(ReportEventEnum::DailyPay, "DailyPay", "PayMainUIBtn", Helpers::playerInfo().m_ID,
          DailyPayData::instance().CurrentLevel);
}

// Where an event runs, its page; else all of them.
void OpenEvents() {
    // A task that is still counting down has no open activity, so it falls through to the general
    // page, as does having no task at all.
    const std::optional<TimingTask>& task = TimingTasks::Current();
    const auto event = task ? ActivityManager::instance().GetActivity(task->m_Id) : nullptr;
    if (event && event->state() == ActivityState_Type::Open) return ActivityManager::GoToEvent(event);
    UIManager::instance().OpenAlone("UIDailyActivity");
}

// What each button opens. Locked ones never get here.
struct Entry {
    // Must equal the name of the object in the layout: ShowEntries searches by it and OnButton
    // compares with it.
    const char* button;
    // Empty where `also` does all the work; Created and OnButton then skip it.
    const char* panel = "";
    const char* command = "";
    std::optional<SystemSwitch> needs;  // the server may take it away
    bool (*isThere)() = nullptr;        // always, or told by an event, where nothing stands
    // Runs after the panel has been opened, either to report the press or as the whole action.
    void (*also)() = nullptr;
};
using enum SystemSwitch;
// Names must be unique, since OnButton takes the first match. A panel may appear more than once
// with different commands: UIBigGift opens with "53" for LevelUp and with "52" for OnceRecharge.
// Both daily payments ask HasFirstPay first, so they stay away as long as the first payment is on
// offer.
const Entry kEntries[] = {
    {"Activity", "", "", {}, nullptr, &OpenEvents},
    {"Tip", "", "", {}, nullptr, &OpenEvents},
    {"Ranking", "UIRankingList"},
    {"WorldBoss", "UIWorldBoss"},
    {"Mall", "UIMall"},
    {"Welfare", "UIRewardActivity", "", FuLiDaTing},
    {"FirstPay", "UIFirstPay", "", ShouChong, &HasFirstPay, &ReportFirstPay},
    {"DailyPay", "UIDailyPay", "", MeiRiChongZhi, [] { return !HasFirstPay() && DailyPayData::instance().MyTurn(); },
     &ReportDailyPay},
    {"DailyFirstPay",
     "UIDailyFirstPay",
     "",
     {},
     [] { return !HasFirstPay() && FirstPayManager::instance().daily.IsOffered(); }},
    {"Recharge", "", "", {}, nullptr, &UIHelper::OpenRechargeWnd},
    {"LoginGift", "UIRewardActivity", "11", {}, &HasLoginGift},
    {"LevelUp", "UIBigGift", "53", {}, &HasBigGift<Activity_Type::LevelBigGift>},
    {"OnceRecharge", "UIBigGift", "52", {}, &HasBigGift<Activity_Type::OnceRechargeGift>},
    {"SaleBag", "UIOpenServerActivity", "", KaiFuTeHui},
    {"Daily", "UIDaily"},
    {"AllPlay", "UIAllPlayActivity"},
    {"Lobby", "UILobbyActivity"},
    {"Copy", "UICopy"},
    {"Fight", "UIArena"},
    {"Tower", "UIEndlessPurgatory"},
    {"Bastion", "UINewBastion", "", ShaChengZhengBa},
    {"Carriage",
     "",
     "",
     {},
     [] { return CarriageManager::instance().m_CarriageState != CarriageState::None; },
     [] { Raise(UIEventEnum::EscortCarriage); }},
    {"RoundTask", "UIRoundTask", "", {}, [] { return IsRunning(Activity_Type::RoundTask); }},
    {"Discount", "", "", {}, &DiscountManager::IsOpen, &DiscountRequests::List},
    {"Legend", "UILegendLoad"},
    {"Strong", "UIStrong", "1"},
    {"Offline", "UIOnhookReward"},
    {"ExpRefine", "UIExpRefine", "", {}, [] { return ExpRefineManager::instance().IsOffered(); }},
    {"Pray", "UIQifu", "", QiFu},
    {"Lottery", "UINewLottery"},
    {"LuckyWheel",
     "UISuperLuckyBigTurntable",
     "",
     {},
     [] { return IsRunning(Activity_Type::LuckyTurntable) || !LuckyTurntableManager::instance().depot().empty(); }},
    {"ScoreWheels", "UIIntegralturntable", "", {}, &IntegralDataMgr::IsShopOpen},
    {"Gambling", "UIGamblingTurnTable", "", {}, &GamblingTurnTableMgr::GetIsOpen},
    {"Download", "UIDownload", "", XiaZaiYouLi, [] { return !Helpers::HasDownload; }},
    {"Report", "UITrubleMaker"},
};
}  // namespace

// Listeners that end in ShowEntries need not know what changed, because it asks every condition
// again. A new entry whose condition can change while the row is unfolded needs an event here, or
// it is noticed only at the next refresh.
void TopRightButtons::Created() {
    Listen(UIEventEnum::ActivityTimingTaskWillOpenLabel, this, &TopRightButtons::StrTime);
    Listen(UIEventEnum::TopRightOpen, this, &TopRightButtons::Unfold);
    Listen(UIEventEnum::ArenaTopRightTimeOut, this, &TopRightButtons::ArenaTopRightTimeOut);
    Listen(UIEventEnum::FirstPayStateChange, this, &TopRightButtons::ShowEntries);
    Listen(UIEventEnum::EscortCarriageBtnBlack, this, &TopRightButtons::CarriageStateBtn);
    Listen(UIEventEnum::EscortCarriage, this, &TopRightButtons::Escort);
    Listen(UIEventEnum::CarriageButtonStateChange, this, &TopRightButtons::CarriageBtnChange);
    Listen(UIEventEnum::TopRightButtons, this, &TopRightButtons::ShowEntries);
    Listen(UIEventEnum::TopRightButtonHideOrShowHandler, this, &TopRightButtons::RightHideOrShowHandler);
    Listen(UIEventEnum::ExpRefineShow, this, &TopRightButtons::ExpRefineShow);
    Listen(UIEventEnum::NewBastionWarTime, this, &TopRightButtons::ShowNewBastionTime);
    Listen(UIEventEnum::GamblingRefreshUIMain, this, &TopRightButtons::ShowEntries);
    Listen(UIEventEnum::LoginGiftStateChange, this, &TopRightButtons::ShowEntries);
    Listen(UIEventEnum::BigGiftHideBtn, this, &TopRightButtons::BigGiftChange);
    Listen(UIEventEnum::ActivityRewardOpen, this, &TopRightButtons::ActivityChange);
    Listen(UIEventEnum::ActivityRewardClose, this, &TopRightButtons::ActivityChange);
    Listen(UIEventEnum::LuckyTurntableDepotRefresh, this, &TopRightButtons::ActivityChange);
    Listen(UIEventEnum::Ref_WorldRef, this, &TopRightButtons::ShowBossTime);
    for (const Entry& entry : kEntries) {
        // Layouts are prepared ahead of the first press; entries without a panel have none to
        // prepare.
        if (*entry.panel != 0) PrepareLayout(entry.panel);
    }
}

void TopRightButtons::Started() {
    // Changes told before Created began to listen were missed, so the present state is fetched
    // here. This call also leads to the first ShowEntries.
    CarriageBtnChange(CarriageManager::instance().m_CarriageState);
    StrTime();
}
void TopRightButtons::Destroyed() { StopCountdown(); }

// ---- What is there

void TopRightButtons::ShowEntries() {
    for (const Entry& entry : kEntries) {
        // Entries with neither a switch nor a condition are left as they are, so that an event
        // which hid or showed them is not overruled.
        if (!entry.needs && !entry.isThere) continue;
        // The switch comes first: when it is off, the condition below is not asked and the button
        // is hidden. An entry with only one of the two depends on that one alone.
        const bool isOn = !entry.needs || SystemControlManager::IsOpen(*entry.needs);
        if (SceneObject* button = Object().FindBelow(entry.button))
            button->SetActive(isOn && (!entry.isThere || entry.isThere()));
    }
    // Has to come after the loop, since it counts the buttons that are shown.
    FitGround();
}

void TopRightButtons::ActivityChange(int32_t) {
    // The activity's id is ignored, as any of them may change several entries at once.
    ShowEntries();
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::RoundTask);  // they call for nothing once they are over
}

void TopRightButtons::Escort() { CarriageManager::instance().EscortCarriageOnClick(); }
void TopRightButtons::CarriageBtnChange(CarriageState) {
    // The state passed in is ignored: CarriageStateBtn reads it from the manager, and the distance
    // decides the rest.
    CarriageStateBtn(!CarriageManager::IsBeside());
    ShowEntries();
}
void TopRightButtons::CarriageStateBtn(bool black) {
    // The dark cover needs both an escort under way and the player away from the carriage, so a
    // late event cannot darken the button once the escort is over.
    const bool isOnTheRoad = CarriageManager::instance().m_CarriageState == CarriageState::EscortCarriage;
    m_carriageBlack->SetActive(isOnTheRoad && black);
}

void TopRightButtons::ShowNewBastionTime(std::string showTime) { m_newBastionLab->SetText(showTime); }

void TopRightButtons::FitGround() {
    int32_t shown = 0;
    // Hidden buttons take no number, so the shown ones are numbered from 0 without gaps.
    for (SceneObject* button : m_grid->Shown()) Meaning::Set(*button, shown++);  // those behind it move up
    // Rounds up: with 4 to a line, 9 buttons give (9 + 3) / 4 = 3 lines. With none shown there are
    // 0 lines and only the margin of 20 remains.
    const int32_t lines = (shown + m_grid->perLine - 1) / m_grid->perLine;
    m_ground->SetSize(m_ground->Width(), lines * static_cast<int32_t>(m_grid->cellHeight) + 20);
}

// ---- Folding

void TopRightButtons::SetFolded(bool isFolded) {
    constexpr float kTipWaits = 3;
    // A repeated call changes nothing, so it neither replays the animation nor starts the wait for
    // the tip again.
    if (m_isFolded == isFolded) return;
    m_isFolded = isFolded;
    if (isFolded) {
        // The back row is still active at this point and stays so until HasFolded, so that the
        // folding can be seen.
        Reach::HasGone(*m_back);
    } else {
        ShowEntries();  // with the hour some have come or gone
        // Has to be active before the animation below plays, or the unfolding would not be seen.
        m_back->SetActive(true);
    }
    m_folding->Play(!isFolded);
    HideBreathTip();
    // Drops a tip still waiting from an earlier folding, so at most one is pending; it comes only
    // if the row then stays folded for 3 seconds.
    StopCall("tip");
    if (isFolded) CallLater(kTipWaits, {this, &TopRightButtons::ShowBreathTip}, 0, "tip");
}
// Reads the flag instead of just hiding: if the row was unfolded again while the animation ran,
// the back stays.
void TopRightButtons::HasFolded() { m_back->SetActive(!m_isFolded); }

void TopRightButtons::ArenaTopRightTimeOut(bool isShown, bool isFight) {
    // Folds in either case, so the row comes back folded when it is shown again.
    SetFolded(true);
    m_row->SetActive(isShown);
    Raise(UIEventEnum::ActivityTimingTaskWillOpen, isShown);
    // Without a fight a countdown already running ends here.
    if (!isFight) return StopCountdown();
    // Asking for m_countdown keeps a repeated event from starting again at 3, and IsBeginFight
    // keeps one from starting when the fight is already on.
    if (!isShown && !m_countdown && !Helpers::instance().IsBeginFight) BeginCountdown();
}

// ---- Touches

void TopRightButtons::OnButton(SceneObject* button) {
    const auto entry = std::find_if(std::begin(kEntries), std::end(kEntries),
                                    [&](const Entry& each) { return each.button == button->Name(); });
    // An object that is not in the table is ignored without a sound.
    if (entry == std::end(kEntries)) return;
    // Asked again at the press, since the button may still be shown from before the switch went
    // off. isThere is not asked again.
    if (entry->needs && !SystemControlManager::IsOpen(*entry->needs)) return Helpers::Say(kNotOpen);
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    // Folds before anything opens, so the row is already closing behind the new panel.
    SetFolded(true);
    // LoginGift opens UIRewardActivity with "11"; Tip has no panel, so only OpenEvents runs for
    // it.
    if (*entry->panel != 0) UIManager::instance().OpenAlone(entry->panel, entry->command);
    if (entry->also) entry->also();
}

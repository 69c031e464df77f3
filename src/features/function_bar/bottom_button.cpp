/*
 * Runs the lower corners of the main screen, where the feature buttons take turns with chat and
 * skills. The BottomBtns event reaches BottomBtnsCallBack, which moves the list, keeps
 * bIsBottomFlag and raises Bottom_FunctionState. The menu button and everything with GivesWay
 * follow that second event, so they need not know the list. A click on a feature button is looked
 * up by name in kEntries and opens the window found there.
 */
#include "features/function_bar/bottom_button.h"

#include "combat/buffs.h"
#include "config/map_tables.h"
#include "features/friends/friend_manager.h"
#include "features/guide/guide_data.h"
#include "features/guild/guild_info.h"
#include "features/main_screen/main_panel.h"
#include "features/runes/rune_stone_manager.h"
#include "features/special_rings/special_ring_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/red_dots.h"
#include "platform/assets/prepare.h"
#include "platform/widgets/reach.h"
#include "platform/widgets/tween.h"
#include "scene/click_check.h"
#include "scene/scene_helper.h"
#include "ui/button_parts.h"
#include "ui/ui_manager.h"
#include "ui/ui_root.h"

SCRIPT(BottomButton, (m_list), (OnButton))
SCRIPT(MinHpMp, (m_SuperAddHp, m_SuperAddMp, m_menu), (OpenBag, TurnButtons))
SCRIPT(GivesWay, (), ())
static const MainScreenPart s_list{"FunctionList", UIAnchorEnum::BottomRight};
static const MainScreenPart s_module{"BottomModule", UIAnchorEnum::BottomLeft};
// Gathers the dots of the features under the one of the bar, since their buttons are out of sight
// most of the time.
static const RedDotRule s_any{
    XRedDotEnum::FunctionBar,
    {XRedDotEnum::Skill, XRedDotEnum::EquipForge, XRedDotEnum::CimeliaFun, XRedDotEnum::Wing,
     XRedDotEnum::SpecialRingFun, XRedDotEnum::ChengJiuAndMedalAndHandBook, XRedDotEnum::RuneStone,
     XRedDotEnum::ShiZhuang, XRedDotEnum::XianQiao, XRedDotEnum::Guild, XRedDotEnum::MainMail, XRedDotEnum::MainFriend,
     XRedDotEnum::RoleRebirth, XRedDotEnum::Achievement, XRedDotEnum::FaBao, XRedDotEnum::QuenchingBone}};

namespace {
constexpr int32_t kNotInArena = 800015;

// What each button opens. Locked ones never get here.
struct Entry {
    // Compared with the name of the clicked scene object, so a button renamed in the layout no
    // longer finds its entry.
    const char* button;
    const char* panel;
    const char* command = "";
    // Null means no condition. It may show a message to the player, so ask it only in answer to a
    // click.
    bool (*isAllowed)() = nullptr;  // tells why not
};
// Shows the refusal itself, so callers just stop on false. Both the Role button and TurnButtons
// rely on it.
bool IsOutsideArena() {
    const bool isOutside = SceneHelper::s_currentMapType() != Map_Type::FightLand;
    if (!isOutside) Helpers::Say(kNotInArena);
    return isOutside;
}
// Two buttons may share a window and differ by command: Social opens UISocial with "1" for the
// friends, Mail opens it with "2" for the mails.
constexpr Entry kEntries[] = {
    {"Role", "UIMainCharacter", "1", &IsOutsideArena},
    {"Skill", "UISkill", "0"},
    {"Forge", "UIForge"},
    {"Wing", "UIWing"},
    {"SpecialRing", "UISpecialRing"},
    {"Cimelia", "UICimelia"},
    {"RuneStone", "UIRuneStone", "", &RuneStoneManager::IsOpen},
    {"ShiZhuang", "UIShiZhuang"},
    {"FaBao", "UIFaBao"},
    {"XianQiao", "UIGemStone"},
    {"Guild", "UIGuild", "", [] { return GuildInfo::instance().GetIsUnLock(true); }},
    {"ActionShop", "UIActionHouse"},
    {"Hero", "UIHero"},
    {"Handbook", "UIEquipHandbook"},
    {"Social", "UISocial", "1"},
    {"Ranking", "UIRankingList"},
    {"Mail", "UISocial", "2"},
    {"Achievement", "UIAchievement"},
    {"Setting", "UISystem", "1", [] { return Helpers::GetMapTypeCanHandle(true); }},
    {"QuenchingBone", "UIQuenchingBone"},
};
}  // namespace

// ---- The buttons

void BottomButton::Created() {
    Listen(UIEventEnum::BottomBtns, this, &BottomButton::BottomBtnsCallBack);
    Listen(UIEventEnum::WingReminder, this, &BottomButton::ShowWingReminder);
    Listen(UIEventEnum::TriggerNextGuide, this, &BottomButton::ForGuideWork);
    FriendManager::instance().FirstRequestInit();  // for its reminder, and the marks over enemies
}
// Static, so it needs no BottomButton to exist yet. UISocial is asked for twice, as two entries
// name it.
void BottomButton::PrepareWindows() {
    for (const Entry& entry : kEntries) PrepareLayout(entry.panel);
}
void BottomButton::Started() { ShowWingReminder(); }
// The task calls back into this component, so it must not outlive it.
void BottomButton::Destroyed() { TimeTaskManager::instance().RemoveTask(m_HideBottomButtonTimeTask); }

void BottomButton::ShowWingReminder() { XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::Wing); }
// If the object is active already nothing is done, and a running timer is not started afresh.
void BottomButton::ForGuideWork() {
    if (!Object().IsActive()) BottomBtnsCallBack(true, {});
}

// The one place where the buttons come and go, so that flag, timer, list and event agree. The flag
// is set before the event is raised, so listeners that read it see the new state.
void BottomButton::BottomBtnsCallBack(bool isShow, Callback<void()> action) {
    constexpr float kStays = 8;
    UIRootInstrance::instance()->bIsBottomFlag = isShow;
    // Removing the old task first means that showing the buttons again gives them a full eight
    // seconds, not an early end from the earlier timer.
    TimeTaskManager::instance().RemoveTask(m_HideBottomButtonTimeTask);
    if (isShow) {
        m_list->Return();
        // During a guide no timer is set, or the buttons could slide away before the player has
        // found the one he is told to press.
        if (!UGuideData::instance().IsGuideIng) {
            m_HideBottomButtonTimeTask =
                TimeTaskManager::instance().AddTask({this, &BottomButton::HideBottomButton}, kStays);
        }
    } else {
        m_list->Leave();
    }
    Raise(UIEventEnum::Bottom_FunctionState, isShow ? FunctionState::ButtonList : FunctionState::MiniChat);
    if (!action) return;
    // Windows are closed before the action runs, because one that the action opens would otherwise
    // be closed with them. Without an action they stay open.
    UIManager::instance().CloseAllUI();
    action();
}

void BottomButton::HideBottomButton() {
    if (!ClickCheck::instance()->NeedCheck()) return;
    Reach::HasGone(m_list->Object());  // skills and scrolls come back in its place
    BottomBtnsCallBack(false, {});
}

void BottomButton::OnButton(SceneObject* button) {
    const auto entry = std::find_if(std::begin(kEntries), std::end(kEntries),
                                    [&](const Entry& each) { return each.button == button->Name(); });
    // An unknown name or a refusal ends here, before the sound. The order matters: the entry may
    // be read only once it is known to exist.
    if (entry == std::end(kEntries) || (entry->isAllowed && !entry->isAllowed())) return;
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    UIManager::instance().OpenFromBar(entry->panel, entry->command);
}

// ---- The corner

void MinHpMp::Created() {
    Listen(UIEventEnum::Refresh_Buff, this, &MinHpMp::ShowPotions);
    Listen(UIEventEnum::Bottom_FunctionState, this, &MinHpMp::ShowMenu);
    // Potions may be working already when this is created, and no event would tell of those.
    ShowPotions();
}

void MinHpMp::OpenBag() {
    AudioPlayHelper::PlaySFX("SFX_OpenUI");
    UIManager::instance().OpenAlone("UIMainCharacter");
}
void MinHpMp::TurnButtons() {
    // Asks for the opposite of the present state: with the flag true it raises false. The empty
    // action leaves open windows alone. In the arena the event is not raised at all.
    if (IsOutsideArena()) Raise(UIEventEnum::BottomBtns, !UIRootInstrance::instance()->bIsBottomFlag, {});
}

// The same button puts them away again.
void MinHpMp::ShowMenu(FunctionState state) {
    using enum UIButtonExtend::State;
    m_menu->Button(state == FunctionState::ButtonList ? Pressed : Normal);
}

void MinHpMp::ShowPotions() {
    const MainCharacterBuffs& buffs = MainCharacterBuffs::instance();
    const auto hasAny = [&](std::initializer_list<int32_t> ids) {
        return std::any_of(ids.begin(), ids.end(), [&](int32_t id) { return buffs.HaveBuff(id); });
    };
    // Any one of the three buffs is enough to light the mark.
    m_SuperAddHp->SetActive(hasAny({20121, 20122, 20123}));
    m_SuperAddMp->SetActive(hasAny({20221, 20222, 20223}));
}

void GivesWay::Created() { Listen(UIEventEnum::Bottom_FunctionState, this, &GivesWay::Turn); }
// The mirror image of the button list: what this slides out, BottomBtnsCallBack slides in, and the
// other way round.
void GivesWay::Turn(FunctionState state) {
    auto* slide = Object().Get<Slide>();
    if (state == FunctionState::ButtonList) {
        slide->Leave();
    } else {
        slide->Return();
    }
}

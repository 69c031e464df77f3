/*
 * Shows the current goal of one series and lets its button either claim the reward or take the
 * player to where the goal is met. One page serves both series, told apart by m_type. GoalRefresh
 * leads to a redraw, and Refresh() notes the id of the goal it shows; Act() fetches the current
 * goal again and compares it with that id before doing anything.
 */
#include "features/goals/final_goal_page.h"

#include "features/activities/activity_panel_base.h"
#include "features/world_boss/world_boss_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"
#include "units/weapon.h"

SCRIPT(FinalGoal, (m_head, m_thing, m_wings, m_hero, m_condition, m_fight, m_award, m_rewards, m_btn, m_taken), (Act))

namespace {
using Type = OpenServerActivity_Type;
FinalGoalMgr& Manager() { return FinalGoalMgr::instance(); }
// Each entry gives a check that its series has a goal running and a request for that series'
// progress; both use the same page.
const OpenServerPage s_final{"FinalGoalPage",
                             Type::Type_FinalGoal,
                             306000010,
                             XRedDotEnum::FianlGoal,
                             [] { return Manager().GetCurrent(FinalGoalMgr::FinalGoal) != nullptr; },
                             [] { FinalGoalMgr::RequestInfo(FinalGoalMgr::FinalGoal); }};
const OpenServerPage s_merge{"FinalGoalPage",
                             Type::Type_MergeGoal,
                             306000013,
                             XRedDotEnum::MergeGoal,
                             [] { return Manager().GetCurrent(FinalGoalMgr::MergeGoal) != nullptr; },
                             [] { FinalGoalMgr::RequestInfo(FinalGoalMgr::MergeGoal); }};
}  // namespace

void FinalGoal::Created() { Listen(UIEventEnum::GoalRefresh, this, &FinalGoal::Later); }
void FinalGoal::Open(Type type) {
    OpenServerActivity::Open(type);
    // Opening counts as having looked, which puts out the dot for an unreached goal; one that can
    // be claimed keeps it lit.
    Manager().SetReminder(Series());
}
FinalGoalMgr::FinalOrMerge FinalGoal::Series() const {
    return m_type == Type::Type_FinalGoal ? FinalGoalMgr::FinalGoal : FinalGoalMgr::MergeGoal;
}

void FinalGoal::Refresh() {
    enum : int32_t { kGo = 306000001, kTake, kAbout = 306000010 };
    const FinalGoalInfo* goal = Manager().GetCurrent(Series());
    if (!goal) return;
    m_shown = goal->id;
    m_head->Show(goal->title, goal->award);
    m_head->Until(Manager().EndOf(*goal, Series()));
    m_condition->SetText(Format(goal->condition, goal->Reached()));
    m_fight->SetText(ToText(goal->power));
    Prop::ShowAll(m_rewards, goal->rewards);
    const FinalGoalInfo::State state = goal->state();
    m_btn->Object().SetActive(state != FinalGoalInfo::Have);
    // Doubling the id leaves room for the flag: goal 3 gives 6 while the button sends the player
    // off and 7 when it claims, so no two cases share a number.
    Meaning::Set(m_btn->Object(), goal->id * 2 + (state == FinalGoalInfo::Can));
    m_btn->m_label->SetText(Helpers::Language(state == FinalGoalInfo::Can ? kTake : kGo));
    m_taken->SetActive(state == FinalGoalInfo::Have);
    ShowModel(*goal);
}

void FinalGoal::ShowModel(const FinalGoalInfo& goal) {
    const bool isClothes = goal.modelType == FinalGoalInfo::Clothe, isWing = goal.modelType == FinalGoalInfo::Wing;
    // The page may have shown another kind of model before, so the figures that don't fit this
    // goal are hidden each time.
    m_hero->Object().SetActive(isClothes);
    m_wings->Object().SetActive(isWing);
    m_thing->Object().SetActive(goal.modelType == FinalGoalInfo::Weapon);
    if (isWing) return m_wings->Show(goal.model);
    if (!isClothes) {
        return m_thing->Show(goal.model, {this, [](SceneObject* weapon) {  // strengthened as it can be
                                              auto* look = weapon->GetOrAdd<WeaponControll>();
                                              if (look->m_effect) look->m_effect->SetActive(true);
                                          }});
    }
    const GamePlayerInfo& player = Helpers::playerInfo();
    m_hero->SetEquipment({.m_career = static_cast<Career_Type>(player.m_career),
                          .m_sex = static_cast<Sex_Type>(player.m_sex),
                          .m_EquipMesh = goal.model});
}

void FinalGoal::Act() {
    constexpr int32_t kOver = 305800014;
    const FinalGoalInfo* goal = Manager().GetCurrent(Series());
    if (!goal) return Helpers::Say(kOver);
    // The current goal may have changed since the page was drawn. It is redrawn first, so that
    // this click doesn't act on a goal the player hasn't seen.
    if (goal->id != m_shown) return Later();  // its days are over
    if (goal->state() == FinalGoalInfo::Can) return FinalGoalMgr::RequestGetReward(goal->id, Series());
    GoToFinish(*goal);
}
void FinalGoal::GoToFinish(const FinalGoalInfo& goal) {
    constexpr int32_t kTowerKeeper = 100351;
    UIManager& panels = UIManager::instance();
    const int32_t type = goal.type, group = goal.group;
    // These two go on to an NPC or to the boss window, so the closing has to come first, or it
    // would shut the window just opened. The other kinds use OpenAlone().
    if (type == FinalGoalInfo::Purgatory || type == FinalGoalInfo::Boss) panels.CloseAllUI();
    switch (type) {
        case FinalGoalInfo::Fight: panels.OpenAlone("UIStrong", "4"); return;
        case FinalGoalInfo::Purgatory: return Helpers::GotoNPC(kTowerKeeper);
        case FinalGoalInfo::Boss: return WorldBossManager::instance().OpenbossByGroupID(group);
        case FinalGoalInfo::GetGold: panels.OpenAlone("UIStrong", "1"); return;
        case FinalGoalInfo::BastionWin: panels.OpenAlone("UINewBastion"); return;
        default: return;
    }
}

/*
 * Fills a dialog with an activity's name, times, level, rules and prizes, and on a press checks
 * the conditions and asks the server for entry. Show and Enter each look the activity up afresh
 * through Trial, so neither relies on what the other found. Trial and Refuse are virtual, so a
 * derived dialog can keep this flow for another activity or with other words.
 */
#include "features/brave_trial/brave_trail_npc.h"

#include "combat/auto_realize.h"
#include "features/activities/activity_manager.h"
#include "features/activities/daily_activity_data.h"
#include "features/npc_talk/speaker.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "ui/prop.h"
#include "units/npc_manager.h"
#include "units/npc_service.h"

SCRIPT(BraveTrailNpc, (m_speaker, m_uiTitle, m_actTime, m_actLevel, m_rules, m_rewards), (Enter))
SCRIPT(UIBraveTrailNPC, (), ())
static const NpcService s_people{NpcServices_Type::Npc_BraveTrails, "UIBraveTrailNPC"};

std::shared_ptr<BraveTrialsActivityData> BraveTrailNpc::Trial() const {
    return ActivityManager::instance().Get<BraveTrialsActivityData>(Activity_Type::BraveTrials);
}
void BraveTrailNpc::Refuse(bool isOpen) const { Helpers::Say(isOpen ? "等级不足" : "副本开放时间未到"); }

void BraveTrailNpc::Show() {
    UIPanelControl::Show();
    const Ref<NPCBase>& npc = NpcManager::instance().CurrentNpc;
    m_speaker->Show(npc ? npc->m_def : nullptr);
    const auto trial = Trial();
    // Without an activity each text is emptied and the prizes get an empty list, so nothing from
    // an earlier showing stays.
    m_uiTitle->SetText(trial ? trial->name() : "");
    m_actTime->SetText(trial ? trial->activityTime() : "");
    m_actLevel->SetText(trial ? Format("{0}级", trial->level()) : "");
    m_rules->SetText(trial ? trial->details() : "");
    Prop::ShowAll(m_rewards, trial ? trial->props() : PropList{});
}

void BraveTrailNpc::Enter() {
    constexpr float kFightRange = 15;
    const auto trial = Trial();
    if (!trial) return;
    const bool isOpen = trial->state() == ActivityState_Type::Open;
    // A level equal to the trial's is enough. When it is closed and the level is too low as well,
    // isOpen is false and the player hears about the time, not the level.
    if (!isOpen || Helpers::level() < trial->level()) return Refuse(isOpen);
    ActivityManager::ReqPreEnterActivityMap(trial->id());
    AutoRealize::instance().BeginAutoFight(false, kFightRange);
    Close();
}

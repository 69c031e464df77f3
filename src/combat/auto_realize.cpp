/*
 * Drives the automatic play and switches it on and off. FixedStep calls the walking, fighting and
 * drinking steps in a fixed order, and the switches below change the flags that those steps read.
 */
#include "combat/auto_realize.h"

#include "combat/skill_use_check.h"
#include "features/guide/guide_data.h"
#include "framework/core/ui_events.h"
#include "game/session_order.h"
#include "platform/device/input.h"
#include "units/main_character.h"

namespace {
const Step s_leaveMap{LeaveMap::AutoRealize, &AutoRealize::Renew};
}

void AutoRealize::FixedStep() {
    if (!m_bWork || MainCharacter::IsDead()) return;
    Drink();
    // He goes on after the lesson, unless he fights, or should.
    const bool isInPeace = !m_bAutoFight && !SkillUseCheckManager::instance().IsHeroStruck();
    if (UGuideData::instance().IsGuideIng && isInPeace) return;
    // The order counts. The target's place is renewed before the arrival is measured, an arrival
    // clears the path before FollowCorners would move him, and an errand begun by GoOn holds Fight
    // back in the same step.
    FollowTarget();
    CheckArrival();
    FollowCorners();
    GoOn();
    Fight();
}

void AutoRealize::SetWork(bool on) {
    m_bWork = on;
    if (!on) m_navPath.clear();  // it led over the map that is left
}

void AutoRealize::SetAutoFightState(bool on) {
    m_bAutoFight = on;
    if (Input::HasActed()) m_isTold = false;  // he asks anew
    Raise(UIEventEnum::AutoFightBtnState, on);
}

void AutoRealize::BeginAutoFight(bool bAuto, float ftourRang) {
    Meet(Pursuit::Change::Battle);
    ScenceChangeBeginAutoFight(bAuto, ftourRang);
}

void AutoRealize::ScenceChangeBeginAutoFight(bool bAuto, float ftourRang) {
    SetAutoFightState(bAuto);
    AutoPickup = bAuto;
    m_tourRange = ftourRang;
    MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control) return;
    // A plain journey survives the end of a fight, while chasing something that moves belongs to
    // the fight and ends with it.
    if (m_errand && (bAuto || m_errand->now)) StopFindWay();
    self->m_control->Stop();
}

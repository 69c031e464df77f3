/*
 * Runs the player's unit through a blow, the guard after it, a wound and death. The unit's machine
 * enters, updates and releases these states, and they move on by asking the unit: a finished cast
 * goes on guard, guard and wound go to idle. The dead state does not move on by itself; it asks
 * the player how to revive, and the unit's Alive ends it.
 */
#include "units/main_character_fight_states.h"

#include "combat/auto_realize.h"
#include "combat/skill_use_check.h"
#include "config/skill_tables.h"
#include "features/chat/sms_manager.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "framework/time/server_clock.h"
#include "net/servers.h"
#include "platform/device/preferences.h"
#include "platform/widgets/markup.h"
#include "proto/skill.pb.h"
#include "scene/click_check.h"
#include "scene/scene_helper.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"
#include "units/revive_hint.h"

// The time is taken once, so that the cast, the check of use and the request carry the same stamp.
MainCharacterSkillState::MainCharacterSkillState(const SkillDef& asked, const SkillDef& played, int64_t target)
    : MainCharacterState(CharacterStateType::SKILL_STATE),
      m_asked(asked.m_id),
      m_played(played.m_id),
      m_target(target),
      m_time(ServerClock::Delayed()),
      m_cast(played, target, m_time) {}

void MainCharacterSkillState::Enter(MainCharacterController& self) {
    // FaceTo takes a point, so the direction is added to where he stands.
    self.FaceTo(self.Object().Position() + self.Info()->m_dir);
    m_cast.Begin(self);
    SkillUseCheckManager::instance().Use(self.Info()->m_ID, m_played, m_time);
    ProtoNetWorkMessage::c2gs_use_skill request;
    // The server hears of the asked skill, while the check above counts the played one.
    request.set_skill_id(m_asked);
    request.set_targetid(m_target);
    request.set_time(m_time);
    MapServer::instance().Send(request);
}
void MainCharacterSkillState::Update(MainCharacterController& self) {
    m_cast.Step(self);
    // A state already queued, such as a throw, must not be replaced by the guard.
    if (m_cast.IsOver() && !self.Machine().GetNextState()) self.FightIdle();
}

void MainCharacterFightIdle::Update(MainCharacterController& self) {
    constexpr float kStays = 3;
    if (m_counter.GetPassTime() > kStays) self.Idle();
}

void MainCharacterHitState::Enter(MainCharacterController& self) {
    // The state is built when it is asked for and entered later; the time limit counts from here.
    m_counter.ResetCounter();
    self.SetAnimator("hit", true);
    AudioPlayHelper::PlaySFX(Helpers::GetStateSoundID(CharacterStateType::HIT_STATE, self.Info()->m_sex));
}
void MainCharacterHitState::Recover(MainCharacterController& self) {
    self.Idle();
    // A wound interrupts an automatic walk without ending it, so the walk is taken up again.
    if (AutoRealize::instance().AutoMoveState()) self.FindNextWay();
}
void MainCharacterHitState::Update(MainCharacterController& self) {
    constexpr float kAtTheLatest = 1;  // whatever its model says
    // A model that does not send "HitOver" would otherwise leave him unable to walk or strike.
    if (m_counter.GetPassTime() > kAtTheLatest) Recover(self);
}
void MainCharacterHitState::OnEvent(MainCharacterController& self, const std::string& text) {
    if (text == "HitOver") Recover(self);
}

MainCharacterDeadState::MainCharacterDeadState(CharacterBase* killer)
    : MainCharacterState(CharacterStateType::DEAD_STATE) {
    constexpr const char* kKept = "KillerName";  // for a role that comes back dead
    if (!killer) {
        // m_isByPlayer stays false on this path, so a kept name is not announced in the chat once
        // more.
        m_killer = Preferences::GetText(kKept);
        return;
    }
    m_killer = killer->Info()->m_name;
    Preferences::Set(kKept, m_killer);
    m_isByPlayer = killer->Info()->m_objType == OBJECT_TYPE::NTYPE_PLAYER;
}

void MainCharacterDeadState::Enter(MainCharacterController& self) {
    constexpr int32_t kKilledBy = 301402001;
    m_counter.ResetCounter();
    AudioPlayHelper::PlaySFX(Helpers::GetStateSoundID(CharacterStateType::DEAD_STATE, self.Info()->m_sex));
    Raise(SceneEventEnum::Camera_Gray, true);
    self.CloseAllStateEffect();
    self.SetAnimator("dead", true);
    self.Play("dead");
    if (m_isByPlayer) {
        SMSManager::instance().Add(ChatChannel_Type::System, Helpers::Language(kKilledBy, Literal(m_killer)),
                                   SMS_SystemType::KILL);
    }
}

void MainCharacterDeadState::Update(MainCharacterController&) {
    constexpr float kLies = 2;
    // Something may close the question, and his answer may be lost: then he is asked again, once nothing else is open.
    const auto isOpen = [](const auto& panel) { return panel && panel->Object().IsActive(); };
    UIManager& panels = UIManager::instance();
    const bool isBusy = isOpen(panels.GetUI<UIReviveHint>()) || isOpen(panels.GetUI<UICommonHint>()) ||
                        !ClickCheck::instance()->NeedCheck();
    // Before the first question an open window delays nothing. Afterwards the count starts over
    // for as long as one is open: if the question closes after he has lain there for 10 seconds
    // and he is still dead, the next one comes at about 12.
    if (m_isAsked && isBusy) m_counter.ResetCounter();
    if (m_counter.GetPassTime() < kLies) return;
    m_isAsked = true;
    m_counter.ResetCounter();
    const Map_Type map = SceneHelper::s_currentMapType();
    // On these three maps the wait goes round without a question.
    if (map != Map_Type::Tower && map != Map_Type::FightLand && map != Map_Type::Transmigration_Map) {
        UIReviveHint::Ask(m_killer);
    }
}

void MainCharacterDeadState::Release(MainCharacterController& self) {
    self.SetAnimator("dead", false);
    self.SetAnimator("deadOver", false);
    Raise(SceneEventEnum::Camera_Gray, false);
}

/*
 * Plays one blow of a unit. Begin sets its length, pose and caster effect, Step moves the striker
 * if MoveTo gave him a place, and OnEvent reacts to words in the event text: one starts sound and
 * flight, another shows the result. End clears the pose and shows the result itself if neither
 * word came. The skill definition is held by plain pointer and must outlive the blow. Glide, which
 * does the sliding, gives way as soon as something else has moved the unit.
 */
#include "units/skill_cast.h"

#include "combat/skill_use_check.h"
#include "config/codes.h"
#include "config/skill_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "scene/skill_effects.h"
#include "units/character_manager.h"

namespace {
// Compared with m_effectType of the skill definition, so the values 1 to 4 must keep their order.
enum Flight : int32_t { kAfterTarget = 1, kAhead, kOnTarget, kOnCaster };

// Falls back to the unit's own object when it has no model or the model has no weapon bone.
SceneObject& WeaponOf(const CharacterBase& unit) {
    const auto& model = unit.MeshController();
    return model && model->m_weaponBone ? *model->m_weaponBone : unit.Object();
}
void Relax(CharacterBase& unit) {
    unit.SetAnimator("skill", false);
    unit.SetAnimator("skillType", 0);
    unit.SetSpeed(1);
}
}  // namespace

void SkillCast::Begin(CharacterBase& unit) {
    const float whole = m_skill->m_animatingCD != 0 ? static_cast<float>(m_skill->m_animatingCD) / 1000 : 1;
    const float early = unit.mMainCharacter || m_skill->m_animatingCD == 0 ? 0 : 0.2f;  // others, for what follows
    // An m_animatingCD of 1500 gives 1.5 s for the main character and 1.3 s for others, each
    // multiplied by m_attackSpeedPer. With 0 the base is one second and nothing is taken off.
    m_lasts = (whole - early) * unit.Info()->m_attackSpeedPer;
    m_counter.ResetCounter();
    Pose(unit);
    if (m_skill->m_casterRes.empty()) return;
    const auto effect = EffectManager::instance().Play(m_skill->m_casterRes);
    if (!effect) return;
    effect->LockMesh(m_skill->m_casterEffectPos == 1 ? WeaponOf(unit) : unit.Object());
    effect->AutoRemoveByLoopOnce();
}

void SkillCast::Pose(CharacterBase& unit) const {
    unit.SetAnimator("skill", true);
    unit.SetAnimator("skillType", m_skill->m_animationID);
    unit.SetSpeed(unit.Info()->m_animationSpeed);
}

void SkillCast::MoveTo(const CharacterBase& unit, const Vector3& place) {
    const Vector3 from = unit.Object().Position();
    // The goal takes the striker's present height, so the dash runs level whatever y the place
    // has.
    m_dash.emplace(from, Vector3{place.x, from.y, place.z});
}
void SkillCast::Step(CharacterBase& unit) {
    if (!m_dash) return;
    unit.FaceTo(m_dash->To());
    // Carry also returns false on the step that reaches the goal, so the dash is dropped both when
    // done and when disturbed.
    if (!m_dash->Carry(unit)) m_dash.reset();
}

bool Glide::Holds(const CharacterBase& unit) const {
    constexpr float kOwnStep = 0.5f;  // the ground lifts and walls push a little
    const Vector3 at = unit.Object().Position();
    // Height is left out: a unit lifted by 2 still holds, one shifted sideways by 0.5 or more does
    // not.
    return std::hypot(at.x - m_last.x, at.z - m_last.z) < kOwnStep;
}
bool Glide::Carry(CharacterBase& unit) {
    if (!Holds(unit)) return false;
    // Now follows the square root of time: after 0.1 of 0.4 s the unit is at sqrt(0.25), half the
    // way. The last step uses m_to itself, so it ends exactly there. m_last must be kept in step
    // with the placing, as Holds compares with it next time.
    unit.PlaceAt(m_last = IsOver() ? m_to : Now());
    return !IsOver();
}

void SkillCast::OnEvent(CharacterBase& unit, const std::string& text) {
    // Searches inside the text, so one event may carry several of the words and run several
    // branches.
    const auto tells = [&](const char* word) { return text.find(word) != std::string::npos; };
    const bool flies = m_skill->m_effectType == kAfterTarget;
    if (tells("EnterFightIdle")) Relax(unit);
    if (tells("SkillCast")) {
        m_isCast = true;
        AudioPlayHelper::PlaySFX(Helpers::GetSkillSoundID(m_skill->m_id, unit.Info()->m_sex));
        Fly(unit);
    }
    if (tells("Hit")) {
        m_isCast = true;
        // For kAfterTarget the word only marks the blow as cast. The TargetEffect was given the
        // caster's id and m_time, the same two values Land passes on.
        if (!flies) Land(unit);
    }
}

// What was cut short has its effect all the same.
void SkillCast::End(CharacterBase& unit) const {
    Relax(unit);
    if (!m_isCast) Land(unit);
}

void SkillCast::Land(const CharacterBase& unit) const {
    SkillUseCheckManager::instance().Show(unit.Info()->m_ID, m_time);
}

void SkillCast::Fly(const CharacterBase& unit) const {
    constexpr float kLives = 4;
    constexpr int32_t kWarrior = 1;
    const SkillDef& skill = *m_skill;
    if (skill.m_skillres.empty()) {
        // With no effect to fly, the result is shown at once, since "Hit" will not do it for this
        // type.
        if (skill.m_effectType == kAfterTarget) Land(unit);
        return;
    }
    EffectManager& effects = EffectManager::instance();
    const GamePlayerInfo& info = *unit.Info();
    const auto target = CharacterManager::instance().GetCharacter(m_target);
    const Vector3 hand = WeaponOf(unit).Position(), stands = unit.Object().Position();
    const auto place = [&](const Vector3& at) {
        const auto effect = effects.Play<PosEffect>(skill.m_skillres);
        if (effect) effect->Init(at, {}, 0, kLives);
        return effect.Get() != nullptr;
    };
    bool isSeen = true;
    switch (skill.m_effectType) {
        case kAfterTarget: {
            const auto effect = effects.Play<TargetEffect>(skill.m_skillres);
            isSeen = effect.Get() != nullptr;
            // A place set by AimAt wins over the target's id here, while kOnTarget prefers the
            // living target and takes the place second.
            if (isSeen && m_aim) effect->Init(hand, *m_aim, skill.m_moveSpeed, info.m_ID, m_time);
            if (isSeen && !m_aim) effect->Init(hand, m_target, skill.m_moveSpeed, info.m_ID, m_time);
            break;
        }
        case kAhead: {
            const auto effect = effects.Play<DirEffect>(skill.m_skillres);
            isSeen = effect.Get() != nullptr;
            // Without the target the effect goes where the caster's m_dir points. The height is
            // dropped before normalizing, so it flies level.
            const Vector3 way = target ? (target->Object().Position() - stands) : info.m_dir;
            if (isSeen) {
                effect->Init(info.m_career == kWarrior ? stands : hand, Vector3{way.x, 0, way.z}.Normalized(),
                             skill.m_moveSpeed, kLives);
            }
            break;
        }
        case kOnTarget: {
            const auto goal = target ? target->Object().Position() : m_aim;
            // With neither target nor aim there is nothing to show, and that is not logged as an
            // error.
            isSeen = !goal || place(*goal);
            break;
        }
        case kOnCaster: isSeen = place(stands); break;
        default: break;
    }
    if (!isSeen) DebugHelper::LogError(DebugTypeEnum::RunningLog, skill.m_skillres);
}

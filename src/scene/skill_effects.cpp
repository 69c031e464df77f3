/*
 * Flying effects whose place is worked out anew in each frame from the start, the speed and the
 * time passed, not by adding up steps. One kind heads for a unit or a fixed place and on arrival
 * passes its caster and skill time to the skill use check; the other keeps its direction.
 */
#include "scene/skill_effects.h"

#include "combat/skill_use_check.h"
#include "units/character_manager.h"

namespace {
void Face(SceneObject& effect, const Vector3& way) {
    // A zero vector gives no direction, so the rotation stays.
    if (way != Vector3{}) effect.SetRotation(Quaternion::Look(way));
}
}  // namespace

void TargetEffect::Init(const Vector3& startPos, int64_t target, float speed, int64_t casterID, int64_t skillTime) {
    m_target = target;
    // An end place left from an earlier Init would win over the target in Frame.
    m_endpos.reset();
    Begin(startPos, speed, casterID, skillTime);
}
void TargetEffect::Init(const Vector3& startPos, const Vector3& endPos, float speed, int64_t casterID,
                        int64_t skillTime) {
    m_endpos = endPos;
    Begin(startPos, speed, casterID, skillTime);
}
void TargetEffect::Begin(const Vector3& startPos, float speed, int64_t casterID, int64_t skillTime) {
    m_pos = startPos;
    m_speed = speed;
    m_casterID = casterID;
    m_skillTime = skillTime;
    m_counter.ResetCounter();
    Object().SetPosition(startPos);
    // Turns the effect at once. If the target can't be found, the effect is already removed within
    // Init.
    Frame();
}

// At the height at which it began, from there anew each time: its aim may run.
void TargetEffect::Frame() {
    const auto unit = m_endpos ? nullptr : CharacterManager::instance().GetCharacter(m_target);
    if (!unit && !m_endpos) return EffectManager::instance().Remove(*this);
    const Vector3 way = (m_endpos ? *m_endpos : unit->Object().Position()) - m_pos;
    const float flown = m_speed * m_counter.GetPassTime();
    if (flown > way.Length()) {
        // Copied first, because Remove gives the object up and its members mustn't be read
        // afterwards.
        const int64_t caster = m_casterID, time = m_skillTime;
        EffectManager::instance().Remove(*this);
        return SkillUseCheckManager::instance().Show(caster, time);
    }
    // With a way of (3, 4, 0) and 2.5 flown, the step is (1.5, 2, 0), of which the height is left
    // out.
    const Vector3 step = way.Normalized() * flown;
    Face(Object(), {way.x, 0, way.z});
    Object().SetPosition(m_pos + Vector3{step.x, 0, step.z});
}

void DirEffect::Init(const Vector3& startPos, const Vector3& dir, float speed, float lifeTime) {
    m_pos = startPos + Vector3{0, 0.1f, 0};
    m_way = dir * speed;
    m_counter.ResetCounter();
    Object().SetPosition(m_pos);
    Face(Object(), dir);
    AutoRemoveByTime(lifeTime);
}
void DirEffect::Frame() {
    if (m_way != Vector3{}) Object().SetPosition(m_pos + m_way * m_counter.GetPassTime());
}

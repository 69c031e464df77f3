/*
 * Starts the effects shown on units: shields, wounds, deaths, rage and pet growth. They go through
 * BeginEffect, which gives null for an empty name or a failed start, so callers test it before
 * use. One-off effects remove themselves after one loop, while those from SwitchEffect stay in a
 * reference of the unit until switched again.
 */
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "platform/world/mesh.h"
#include "scene/effect_manager.h"
#include "units/head_binders.h"
#include "units/pet_base.h"

// The effects that units carry and suffer.
namespace {
constexpr Color kRage{150 / 255.0f, 0, 1, 1};

ParticleSystemBase* BeginEffect(const std::string& name) {
    return name.empty() ? nullptr : EffectManager::instance().Play(name).Get();
}
// On a thing that moves, or where something happened.
void ShowOnce(const std::string& name, SceneObject& on) {
    ParticleSystemBase* effect = BeginEffect(name);
    if (!effect) return;
    effect->LockMesh(on);
    effect->AutoRemoveByLoopOnce();
}
void ShowOnce(const std::string& name, const Vector3& place) {
    ParticleSystemBase* effect = BeginEffect(name);
    if (!effect) return;
    effect->Object().SetPosition(place);
    effect->AutoRemoveByLoopOnce();
}
}  // namespace

// The old effect goes first in either case, so switching on twice leaves one effect and not two.
// Afterwards the reference is null if switched off or if the new one failed to start.
void CharacterBase::SwitchEffect(Ref<SceneObject>& effect, const char* name, bool on) {
    if (effect) effect->DestroyNow();
    ParticleSystemBase* shown = on ? BeginEffect(name) : nullptr;
    if (shown) shown->LockMesh(Object());
    effect = shown ? &shown->Object() : nullptr;
}
void CharacterBase::Shield(bool on) { SwitchEffect(m_shieldEffect, "fs_gyd_l", on); }
void CharacterBase::SkillCrazy(bool on) { SwitchEffect(m_skillCrazyEffect, "zs_kbsh", on); }

void CharacterBase::PlayHurt() { ShowOnce("hurt_blood", HitPlace() ? HitPlace()->Position() : Object().Position()); }
void CharacterBase::ShowDeath() { ShowOnce(m_info->m_deadEffect, Object().Position()); }

void CharacterBase::OnShowHitEffect(const SkillDef* skill) {
    if (!skill || skill->m_recipientRes.empty() || !Model()) return;
    SceneObject* place = HitPlace() ? HitPlace() : &Object();
    // With 1 the effect follows the hit place as the unit moves, otherwise it stays where the blow
    // landed.
    if (skill->m_recipientResLock == 1)
        ShowOnce(skill->m_recipientRes, *place);
    else
        ShowOnce(skill->m_recipientRes, place->Position());
}

void CharacterBase::ShowRage() {
    if (ParticleSystemBase* rage = BeginEffect("boss_fanshang")) rage->LockMesh(Object());
    MeshRenderer* body = Model() ? Model()->GetBelow<MeshRenderer>() : nullptr;
    // A unit without a body mesh still gets the effect above, only without the coloured rim.
    if (!body) return;
    auto& values = body->OwnMaterial()->values;
    values["_RimColor"] = kRage;
    values["_RimPower"] = 6.0f;
    values["_RimIntensity"] = 20.0f;
}

void PetBase::ShowGrowth() {
    const PetDef* def = PetDefManager::instance().GetDataByID(m_info->m_configID);
    // An effect named in the pet's definition wins and stays at the spot. Without one, pets of
    // type 2 get a fixed effect that follows them, and other types show nothing.
    if (def && !def->m_growEffect.empty())
        ShowOnce(def->m_growEffect, Object().Position());
    else if (m_petType == 2)
        ShowOnce("chuansongzhen02", Object());
}

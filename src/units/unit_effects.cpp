#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "platform/assets/assets.h"
#include "platform/world/mesh.h"
#include "platform/world/particles.h"
#include "units/head_binders.h"
#include "units/pet_base.h"

// The effects that units carry and suffer.
namespace {
constexpr Vector3 kAboveGround{0, 0.1f, 0};
constexpr Color kRage{150 / 255.0f, 0, 1, 1};

// Ends with its last particle.
class PlayedOnce : public Component {
public:
    void Frame() override {
        const ParticleSystem* particles = Object().GetBelow<ParticleSystem>();
        if (!particles || !particles->IsAlive()) Object().Destroy();
    }
};

SceneObject* Show(const std::string& name, SceneObject* parent, const Vector3& place) {
    const auto effect = AssetStore::Get().Load<Template>(name);
    SceneObject* shown = effect ? effect->Instantiate(parent) : nullptr;
    if (shown) shown->SetLocalPosition(place);
    return shown;
}
void ShowOnce(const std::string& name, SceneObject* parent, const Vector3& place) {
    if (SceneObject* shown = Show(name, parent, place)) shown->Add<PlayedOnce>();
}
}  // namespace

void CharacterBase::SwitchEffect(Ref<SceneObject>& effect, const char* name, bool on) {
    if (effect) effect->DestroyNow();
    effect = on ? Show(name, &Object(), kAboveGround) : nullptr;
}
void CharacterBase::Shield(bool on) { SwitchEffect(m_shieldEffect, "fs_gyd_l", on); }
void CharacterBase::SkillCrazy(bool on) { SwitchEffect(m_skillCrazyEffect, "zs_kbsh", on); }

void CharacterBase::PlayHurt() {
    ShowOnce("hurt_blood", nullptr, HitPlace() ? HitPlace()->Position() : Object().Position());
}
void CharacterBase::ShowDeath() { ShowOnce(m_info->m_deadEffect, &Object(), kAboveGround); }

void CharacterBase::OnShowHitEffect(const SkillDef* skill) {
    if (!skill || skill->m_recipientRes.empty() || !Model()) return;
    SceneObject* place = HitPlace() ? HitPlace() : &Object();
    if (skill->m_recipientResLock == 1)
        ShowOnce(skill->m_recipientRes, place, {});
    else
        ShowOnce(skill->m_recipientRes, nullptr, place->Position());
}

void CharacterBase::ShowRage() {
    Show("boss_fanshang", &Object(), {});
    MeshRenderer* body = Model() ? Model()->GetBelow<MeshRenderer>() : nullptr;
    if (!body) return;
    auto& values = body->OwnMaterial()->values;
    values["_RimColor"] = kRage;
    values["_RimPower"] = 6.0f;
    values["_RimIntensity"] = 20.0f;
}

void PetBase::ShowGrowth() {
    const PetDef* def = PetDefManager::instance().GetDataByID(m_info->m_configID);
    if (def && !def->m_growEffect.empty())
        ShowOnce(def->m_growEffect, nullptr, Object().Position());
    else if (m_petType == 2)
        ShowOnce("chuansongzhen02", &Object(), {});
}

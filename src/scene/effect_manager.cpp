/*
 * Runs effects from loading to removal. Begin hangs an effect under a root that outlives scenes,
 * plays it and notes it in m_set; Complete fills its lists of particles and animators once the
 * resource is there and plays it again. It ends by a timer, when nothing in it lives any more, or
 * with the role or the map, through EffectManager::Remove. Destroyed ends the timers and has the
 * manager forget it.
 */
#include "scene/effect_manager.h"

#include "framework/core/debug_helper.h"
#include "game/session_order.h"
#include "platform/world/animator.h"
#include "platform/world/particles.h"

SCRIPT(ParticleSystemBase, (), ())
static const Step s_leaveRole{LeaveRole::EffectManager, [] { EffectManager::instance().Remove(); }};
// Needed although the scene goes: the root survives it, and the effects below with it.
static const Step s_leaveMap{LeaveMap::ParticleSystemManager, [] { EffectManager::instance().Remove(); }};

// ---- One effect

void ParticleSystemBase::Started() { InitResource(m_resourceName, {this, &ParticleSystemBase::Complete}); }

void ParticleSystemBase::Complete(bool success, SceneObject*) {
    if (!success) return;
    MeshSetOver();
    EffectManager::instance().SetParticleOrderLayer(Object());
    m_particles.clear();
    m_animators.clear();
    for (ParticleSystem* each : Object().AllBelow<ParticleSystem>(true)) {
        m_particles.push_back(each);
        // A loop counts without the life of its last particles: delay 0.5, duration 2 and lifetime
        // 1 make 3.5, but 2.5 when looped.
        m_maxTime = std::max(m_maxTime, each->startDelay + each->duration + (each->loop ? 0 : each->startLifetime));
    }
    for (Animator* each : Object().AllBelow<Animator>(true)) m_animators.push_back(each);
    if (m_endsAfterRound) AutoRemoveByLoopOnce();
    // A Play before this found the lists empty and merely kept the speed.
    Play(m_speed);
}

void ParticleSystemBase::Play(float speed) {
    m_speed = speed;
    for (const auto& each : m_particles) {
        each->playbackSpeed = speed;
        each->Stop(false);
        each->Play(false);
    }
    for (const auto& each : m_animators) {
        each->SetSpeed(speed);
        each->SetEnabled(true);
    }
}
void ParticleSystemBase::Pause() {
    for (const auto& each : m_particles) each->Pause(false);
    for (const auto& each : m_animators) each->SetEnabled(false);
}
// Without the Stop that Play puts first, so the particles go on where they paused.
void ParticleSystemBase::Resume() {
    for (const auto& each : m_particles) each->Play();
    for (const auto& each : m_animators) each->SetEnabled(true);
}
void ParticleSystemBase::Stop() {
    for (const auto& each : m_particles) each->Stop(false);
    for (const auto& each : m_animators) each->SetEnabled(false);
}

void ParticleSystemBase::LeaveTrail() const {
    for (const auto& each : m_particles) {
        if (each) each->LeaveTrail();
    }
}

void ParticleSystemBase::AutoRemoveActive() { m_autoRemove = true; }
void ParticleSystemBase::AutoRemoveByTime(float seconds) {
    m_timeTask.push_back(TimeTaskManager::instance().AddTask({this, &ParticleSystemBase::TimeIsOver}, seconds));
}
void ParticleSystemBase::AutoRemoveByLoopOnce() {
    constexpr float kUnknown = 3;
    // Before loading the wish is merely noted, and Complete calls this again.
    m_endsAfterRound = !m_setOver;  // its length is known once it has loaded
    // m_maxTime stays 0 when there are no particles, as with animators alone.
    if (m_setOver) AutoRemoveByTime(m_maxTime > 0 ? m_maxTime : kUnknown);
}
void ParticleSystemBase::LockMesh(SceneObject& object) {
    Object().SetParent(&object);
    Object().SetLocalPosition({0, 0.1f, 0});
    Object().SetLocalRotation({});
}

bool ParticleSystemBase::IsAlive() const {
    return std::any_of(m_particles.begin(), m_particles.end(), [](const auto& each) { return each->IsAlive(false); }) ||
           std::any_of(m_animators.begin(), m_animators.end(),
                       [](const auto& each) { return each->NormalizedTime() < 1; });
}
void ParticleSystemBase::Frame() {
    // Until it has loaded the lists are empty and IsAlive is false, so without m_setOver an effect
    // would go before it was seen.
    if (m_autoRemove && m_setOver && !IsAlive()) EffectManager::instance().Remove(*this);
}
void ParticleSystemBase::TimeIsOver() { EffectManager::instance().Remove(*this); }

void ParticleSystemBase::EndTimers() {
    for (const TimeTaskManager::Task& task : std::exchange(m_timeTask, {}))
        TimeTaskManager::instance().RemoveTask(task);
    m_autoRemove = m_endsAfterRound = false;
}
void ParticleSystemBase::Destroyed() {
    EndTimers();
    EffectManager::instance().Forget(*this);
}

// ---- All of them

void EffectManager::Begin(ParticleSystemBase& effect, float speed) {
    if (!m_root) {
        m_root = SceneObject::Create("EffectManager");
        m_root->SetLocalPosition({-100, 0, -100});
        m_root->SurviveSceneChange();
    }
    effect.Object().SetParent(m_root);
    effect.Object().SetLocalPosition({});
    effect.Object().SetLocalRotation({});
    effect.Object().SetLocalScale({1, 1, 1});
    effect.Play(speed);
    m_set.emplace_back(&effect);
}

void EffectManager::Remove(ParticleSystemBase& effect) {
    // Out of the set already, so a timer and a Frame that both end it do so once.
    if (std::erase(m_set, &effect) == 0) return;
    effect.LeaveTrail();
    effect.Stop();
    effect.Remove();
}
void EffectManager::Remove() {
    m_order.clear();
    // The set is emptied first, so a Forget that comes from a removal does not change the list
    // being walked.
    for (const Ref<ParticleSystemBase>& effect : std::exchange(m_set, {})) {
        if (!effect) continue;
        effect->Stop();
        effect->Remove();
    }
}
void EffectManager::SetParticleOrderLayer(SceneObject& object) {
    // These lie between the pictures of an icon, as their files say.
    if (object.Name().starts_with("ui_qianghua_")) return;
    for (ParticleSystem* each : object.AllBelow<ParticleSystem>()) {
        const auto next = kFirstOrder + static_cast<int32_t>(m_order.size());
        // The path decides: the first new one gets kFirstOrder, the second kFirstOrder + 1, and
        // the same path again keeps its number, so several copies of an effect can share one.
        each->order = m_order.try_emplace(each->Object().Path(), next).first->second;
    }
}

void EffectManager::LogNone(const std::string& name) {
    DebugHelper::LogError(DebugTypeEnum::RunningLog,
                          name.empty() ? "Name of effect is the empty string." : Format("effect {0} get null.", name));
}

void EffectManager::Forget(const ParticleSystemBase& effect) {
    // Sweeps out entries whose effect is gone as well.
    std::erase_if(m_set, [&](const auto& each) { return !each || each.Points(&effect); });
}

#pragma once
#include "framework/resources/pool.h"
#include "framework/time/time_task.h"

class Animator;
class ParticleSystem;

// One effect, from its pool. Whoever plays it puts it somewhere and says how it ends; after that it isn't his any more.
class ParticleSystemBase : public GameUnitBase<> {
public:
    void AutoRemoveActive();  // with its last particle
    void AutoRemoveByTime(float seconds);
    void AutoRemoveByLoopOnce();         // after one round
    void LockMesh(SceneObject& object);  // follows it

    void LeaveTrail() const;  // fades where it is, whatever becomes of the effect

    virtual void Play(float speed);
    virtual void Pause();
    virtual void Resume();
    virtual void Stop();
    virtual void Remove() { Free(this); }  // back to its pool: derived kinds do it with their own class

    void Started() override;
    void Frame() override;
    void Destroyed() override;

protected:
    template <class T>
    void Free(T* self) {
        EndTimers();
        PoolManager::instance().Free(m_resourceName, self);
    }

private:
    void Complete(bool success, SceneObject* copy);
    void EndTimers();
    void TimeIsOver();
    bool IsAlive() const;

    std::vector<Ref<ParticleSystem>> m_particles;
    std::vector<Ref<Animator>> m_animators;
    std::vector<TimeTaskManager::Task> m_timeTask;
    bool m_autoRemove = false, m_endsAfterRound = false;
    float m_speed = 1, m_maxTime = 0;
};

// Plays the effects of the world and of the panels:
//     EffectManager::instance().Play("hurt_blood")->AutoRemoveByLoopOnce();
// Without a place an effect is out of sight. All end with the map.
class EffectManager : public SingleInstance<EffectManager> {
public:
    // Empty, but there, when its asset is missing; absent only for a name that belongs to another kind.
    template <class T = ParticleSystemBase>
    Ref<T> Play(const std::string& name, float speed = 1) {
        const Ref<T> effect(name.empty() ? nullptr : PoolManager::instance().Spawn<T>(name));
        if (effect)
            Begin(*effect, speed);
        else
            LogNone(name);
        return effect;
    }
    void Remove(ParticleSystemBase& effect);  // one that has ended already is left alone
    void Remove();                            // all
    // Particles at the same place of the scene's tree always lie in the same order; those seen later lie above.
    void SetParticleOrderLayer(SceneObject& object);

private:
    friend class ParticleSystemBase;
    void Begin(ParticleSystemBase& effect, float speed);
    void Forget(const ParticleSystemBase& effect);
    static void LogNone(const std::string& name);

    std::vector<Ref<ParticleSystemBase>> m_set;  // in the order of their beginning
    Ref<SceneObject> m_root;
    static constexpr int32_t kFirstOrder = 2001;
    std::unordered_map<std::string, int32_t> m_order;  // by path
};

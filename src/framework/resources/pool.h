#pragma once
#include "framework/resources/game_unit.h"

class IPool {
public:
    virtual ~IPool() = default;
    virtual void Clear() = 0;
};

// Keeps idle things for the next use; the last one freed is the next one given. Records are no matter for pools: panels
// and bag share them by shared_ptr, and one that came back to life would change under whoever still shows it.
template <class Handle>
class Pool : public IPool {
public:
    Handle Spawn() {
        Handle thing{};
        while (!thing && !m_data.empty()) {
            thing = std::move(m_data.back());  // one that was destroyed meanwhile is skipped
            m_data.pop_back();
        }
        if (!thing) thing = Create();
        if (thing) Show(thing);
        return thing;
    }
    void Free(const Handle& thing) {
        if (!thing || std::find(m_data.begin(), m_data.end(), thing) != m_data.end()) return;
        m_data.push_back(thing);
        Hide(thing);
    }
    void Clear() override { m_data.clear(); }

protected:
    virtual Handle Create() = 0;
    virtual void Hide(const Handle& /*thing*/) {}
    virtual void Show(const Handle& /*thing*/) {}
    std::vector<Handle> m_data;
};

// Units of one resource name. Idle ones wait hidden below the holder, where a spawned one stays until it is moved.
template <class T>
class UnitPool : public Pool<Ref<T>> {
public:
    explicit UnitPool(std::string resourceName, SceneObject* parent = nullptr)
        : m_resourceName(std::move(resourceName)),
          m_pool(SceneObject::Create(Format("Set [{0}]", m_resourceName), parent)) {}

    SceneObject* Holder() const { return m_pool; }
    // Ends the idle units and the holder; units in use are not touched.
    void Clear() override {
        Pool<Ref<T>>::Clear();
        if (m_pool) m_pool->DestroyNow();
    }

protected:
    Ref<T> Create() override {
        T* unit = GameUnitCreater::CreateGameUnit<T>();
        unit->m_resourceName = m_resourceName;
        unit->Object().SetName(m_resourceName);
        return unit;
    }
    void Hide(const Ref<T>& unit) override {
        unit->Object().SetActive(false);
        unit->Object().SetParent(m_pool);
    }
    void Show(const Ref<T>& unit) override { unit->Object().SetActive(true); }

private:
    std::string m_resourceName;
    Ref<SceneObject> m_pool;
};
template <class T>
using GameUnitBasePool = UnitPool<T>;

// The pools of effects, markers, head plates and dropped items, by resource name.
class PoolManager : public SingleInstance<PoolManager> {
public:
    // Null, with a log line, when the name belongs to units of another class.
    template <class T>
    T* Spawn(const std::string& resourceName) {
        auto& pool = m_poolSet[resourceName];
        if (!pool) pool = std::make_unique<UnitPool<T>>(resourceName, Root());
        auto* units = dynamic_cast<UnitPool<T>*>(pool.get());
        if (!units) LogClash("Spawn", resourceName);
        return units ? units->Spawn().Get() : nullptr;
    }
    // A unit whose pool is gone ends.
    template <class T>
    void Free(const std::string& resourceName, const Ref<T>& unit) {
        const auto pool = m_poolSet.find(resourceName);
        if (pool == m_poolSet.end()) {
            if (unit) unit->Destroy();
            return;
        }
        auto* units = dynamic_cast<UnitPool<T>*>(pool->second.get());
        if (units)
            units->Free(unit);
        else
            LogClash("Free", resourceName);
    }
    template <class T>
    void Free(const std::string& resourceName, T* unit) {
        Free(resourceName, Ref<T>(unit));
    }
    // Ends all idle units, at every change of map and role.
    void Clear();
    SceneObject* Root();

private:
    static void LogClash(const char* call, const std::string& resourceName);
    std::unordered_map<std::string, std::unique_ptr<IPool>> m_poolSet;
    Ref<SceneObject> m_root;
};

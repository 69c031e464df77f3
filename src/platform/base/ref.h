#pragma once
#include <cstdint>
#include <utility>

#include "platform/base/errors.h"

// Tells whether a Tracked object still exists. Outlives the object while anybody asks.
class Life {
public:
    bool IsOver() const { return m_over; }
    void Hold() { ++m_holders; }
    void Release() {
        if (--m_holders == 0) delete this;
    }

private:
    friend class Tracked;
    uint32_t m_holders = 1;
    bool m_over = false;
};

class LifeHandle {
public:
    LifeHandle() = default;
    explicit LifeHandle(Life* life) : m_life(life) {
        if (m_life) m_life->Hold();
    }
    LifeHandle(const LifeHandle& other) : LifeHandle(other.m_life) {}
    LifeHandle(LifeHandle&& other) noexcept : m_life(std::exchange(other.m_life, nullptr)) {}
    LifeHandle& operator=(LifeHandle other) noexcept {
        std::swap(m_life, other.m_life);
        return *this;
    }
    ~LifeHandle() {
        if (m_life) m_life->Release();
    }
    bool IsAlive() const { return m_life && !m_life->IsOver(); }

private:
    Life* m_life = nullptr;
};

// Base of everything that hands out callbacks or is remembered by a Ref. Main thread only.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        EndLife();
        if (m_life) m_life->Release();
    }
    LifeHandle GetLife() const {
        if (!m_life) m_life = new Life;
        return LifeHandle(m_life);
    }

protected:
    // From here on every Ref reads as absent and every Callback is skipped, though the memory may stay.
    void EndLife() {
        if (!m_life) m_life = new Life;
        m_life->m_over = true;
    }
    bool IsOver() const { return m_life && m_life->IsOver(); }

private:
    mutable Life* m_life = nullptr;
};

// Points at a Tracked object and reads as absent once that is gone; -> on an absent one throws AbsentError.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : m_target(target) {
        if (target) m_life = static_cast<const Tracked*>(target)->GetLife();
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    // The same object, even when that is over: for clean-up in its own last calls.
    bool Points(const T* target) const { return m_target == target; }
    T* Get() const { return m_life.IsAlive() ? m_target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const { return &Need(Get()); }
    T& operator*() const { return Need(Get()); }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    T* m_target = nullptr;
    LifeHandle m_life;
};

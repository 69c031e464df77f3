#pragma once
#include <string>
#include <string_view>

#include "platform/base/callback.h"
#include "platform/objects/routine.h"

class SceneObject;

// One behaviour of a scene object. Override the calls that you need; all of them are public, do nothing here, and
// run under a guard. Clean-up belongs into Destroyed, never into a destructor: the memory outlives the object.
class Component : public Tracked {
public:
    // Once, inside the add, clone or layout load that makes it; fields from a layout are set already.
    virtual void Created() {}
    virtual void Enabled() {}    // at every activation, inside the activating call
    virtual void Started() {}    // once, before the first step or frame in which it is active; never inside the add
    virtual void FixedStep() {}  // every 0.02 s of game time; Clock::Delta() is 0.02 here
    virtual void Frame() {}
    virtual void LateFrame() {}  // after all Frame calls
    virtual void Drawing() {}    // just before each picture, when everything stands where it is drawn
    virtual void Disabled() {}
    virtual void Destroyed() {}      // once
    virtual void ParentChanged() {}  // the object, or one above it, was put under another parent or among its siblings
    virtual void TriggerEntered(SceneObject* /*other*/) {}
    virtual void TriggerLeft(SceneObject* /*other*/) {}
    virtual void Paused(bool /*paused*/) {}
    virtual void Focused(bool /*focused*/) {}
    virtual void Quitting() {}

    SceneObject& Object() const { return *m_object; }
    bool IsEnabled() const { return m_enabled; }
    virtual void SetEnabled(bool enabled);
    bool IsActive() const;  // enabled, and its object active in the scene

    // Calls after so many seconds of game time, then again every `every` seconds when that is above 0. Never inside
    // this call; goes on while the object is hidden, ends with it. The name serves StopCall and IsCallWaiting.
    void CallLater(float seconds, Callback<void()> call, float every = 0, std::string name = {});
    void StopCall(std::string_view name);
    void StopAllCalls();
    bool IsCallWaiting(std::string_view name) const;

    // Runs the routine up to its first wait. Hidden objects run none: that is logged, and the handle is over.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Destroys this component alone, at once.
    void Remove();

private:
    friend class SceneObject;
    friend class Loop;
    friend struct ComponentMaker;

    SceneObject* m_object = nullptr;
    Component* (*m_make)() = nullptr;  // makes another of the same class
    uint64_t m_serial = 0;             // order of creation
    int32_t m_order = 0;               // the class's kOrder: lower ones are called first
    uint8_t m_calls = 0;               // which of the loop's calls the class overrides
    uint8_t m_listed = 0;              // in which of the loop's lists it stands
    bool m_enabled = true;
    bool m_isCreated = false;
    bool m_isRunning = false;  // Enabled was called, Disabled not yet
    bool m_isStarted = false;
};

// Makes components and notes which calls their class overrides, so that the loop visits no empty ones.
struct ComponentMaker {
    enum Calls : uint8_t { kFixedStep = 1, kFrame = 2, kLateFrame = 4, kDrawing = 8 };

    template <class T>
    static Component* Make() {
        auto* component = new T;
        component->m_make = &Make<T>;
        component->m_calls = CallsOf<T>();
        if constexpr (requires { T::kOrder; }) component->m_order = T::kOrder;
        return component;
    }

private:
    template <class T>
    static constexpr uint8_t CallsOf() {
        using Base = void (Component::*)();
        return (std::is_same_v<decltype(&T::FixedStep), Base> ? 0 : kFixedStep) |
               (std::is_same_v<decltype(&T::Frame), Base> ? 0 : kFrame) |
               (std::is_same_v<decltype(&T::LateFrame), Base> ? 0 : kLateFrame) |
               (std::is_same_v<decltype(&T::Drawing), Base> ? 0 : kDrawing);
    }
};

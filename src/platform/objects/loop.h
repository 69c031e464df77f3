#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/objects/component.h"

// What else runs in a frame, in this order; the game's own calls lie between FixedStep … Late.
enum class FrameMoment : uint8_t {
    Input,    // window events become touches and keys
    Answers,  // finished web requests and loads
    Clips,    // figures' clips go on and tell their events, so that what follows shows in the same frame
    StepBegins,
    Triggers,  // after each fixed step: bodies that met
    StepEnds,
    Animation,  // after the frame calls: particles, and what figures hold
    Tween,
    Layout,  // after the late calls: grids and tables that asked for it
    Draw,
    End,  // of the run, once: everything is destroyed
    Count
};

// Enters a call in every frame at its moment; the platform's own rooms use it, before main starts.
struct FrameHook {
    FrameHook(FrameMoment moment, void (*call)());
};

struct RunningRoutine;
struct WaitingCall;

// The frame loop. Headless and in a window it is the same: Step runs one frame.
class Loop {
public:
    static Loop& Get();

    void Step(float seconds);
    void Run(const std::function<float()>& nextFrame);  // steps until Quit; the function waits and gives the time
    void Quit();
    bool IsQuitting() const { return m_quitting; }
    // How much of the next fixed step has passed, 0 to 1.
    float ShareOfStep() const;

    // The notices of the window or the phone's host.
    void Pause(bool paused);
    void Focus(bool focused);

    // Ends the run: quit notice, then all objects are destroyed while the game's managers still live.
    void Close();

    // Holds something back from being freed until the frame is over.
    void KeepUntilFrameEnd(std::shared_ptr<void> thing) { m_kept.push_back(std::move(thing)); }

private:
    friend class Component;
    friend class SceneObject;
    friend struct FrameHook;
    friend class DrawnPlaces;

    void AddCall(Component& owner, float seconds, Callback<void()> call, float every, std::string name);
    void StopCalls(const Component& owner, const std::string_view* name);
    bool IsCallWaiting(const Component& owner, std::string_view name) const;
    RoutineHandle StartRoutine(Component& owner, Routine routine);
    void StopRoutines(const Component& owner);

    void Enlist(Component* component);
    void Delist(Component* component);
    void StartWaiting();
    void RunList(int list, void (Component::*call)(), const char* name);
    void TellDrawing();
    void RunHooks(FrameMoment moment);
    void RunCalls();
    void RunRoutines(std::initializer_list<Wait::For> waits);
    static void Resume(const std::shared_ptr<RunningRoutine>& routine);
    void FreeDestroyed();

    static constexpr int kLists = 4;
    std::vector<Component*> m_lists[kLists];  // by order and serial; gaps are null
    std::vector<Component*> m_joining[kLists];
    std::vector<Ref<Component>> m_toStart;
    std::vector<std::shared_ptr<WaitingCall>> m_calls;
    std::vector<std::shared_ptr<RunningRoutine>> m_routines;
    std::vector<SceneObject*> m_toDestroy;  // Destroyed still to be called
    std::vector<SceneObject*> m_dead;       // to be freed
    std::vector<Component*> m_deadComponents;
    std::vector<std::shared_ptr<void>> m_kept;
    std::vector<void (*)()> m_hooks[static_cast<int>(FrameMoment::Count)];
    double m_fixedRest = 0;
    bool m_quitting = false;
};

struct WaitingCall {
    Ref<Component> owner;
    std::string name;
    Callback<void()> call;
    double due = 0;
    float every = 0;
    bool stopped = false;
};

struct RunningRoutine {
    Routine::Handle handle;
    Ref<Component> owner;
    double due = 0;
    int64_t frame = 0, fixedStep = 0;  // in which it began to wait: it goes on in a later one
    bool stopped = false;
    RunningRoutine() = default;
    RunningRoutine(const RunningRoutine&) = delete;
    ~RunningRoutine();
};

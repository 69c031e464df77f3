/*
 * Runs the game frame by frame: Step calls the hooks, the component lists, delayed calls and
 * routines in a fixed order, and frees what was destroyed last of all. Components enter through
 * Enlist and wait in a joining list until their list next runs; Delist leaves a null gap, so
 * members may come and go while a list is being walked. Calls and routines are shared records that
 * are only marked as stopped, and the next run over them drops them. Nothing is freed in the
 * middle of a call, because game code may destroy the very object it runs in.
 */
#include "platform/objects/loop.h"

#include <typeinfo>

#include "platform/objects/clock.h"
#include "platform/objects/scene_object.h"
#include "platform/objects/smooth_move.h"

Loop& Loop::Get() {
    static Loop* loop = new Loop;  // outlives every static that still destroys objects
    return *loop;
}

FrameHook::FrameHook(FrameMoment moment, void (*call)()) {
    Loop::Get().m_hooks[static_cast<int>(moment)].push_back(call);
}

void Loop::Enlist(Component* component) {
    for (int list = 0; list < kLists; ++list) {
        // Bit n stands for list n: 0 FixedStep, 1 Frame, 2 LateFrame, 3 Drawing. m_calls holds the
        // lists a component wants, m_listed those it is in or joining, so enlisting twice adds no
        // second entry.
        const auto bit = static_cast<uint8_t>(1 << list);
        if (!(component->m_calls & bit) || (component->m_listed & bit)) continue;
        component->m_listed |= bit;
        m_joining[list].push_back(component);
    }
    if (!component->m_isStarted) m_toStart.push_back(component);
}

void Loop::Delist(Component* component) {
    for (int list = 0; list < kLists; ++list) {
        const auto bit = static_cast<uint8_t>(1 << list);
        if (!(component->m_listed & bit)) continue;
        component->m_listed &= static_cast<uint8_t>(~bit);
        // A gap stays until the list runs next.
        auto& members = m_lists[list];
        // The component stands either in the list or among the joining. Erasing it from the list
        // would shift later members under RunList's index and skip one; the joining list is never
        // walked, so there it can go at once.
        auto found = std::find(members.begin(), members.end(), component);
        if (found != members.end())
            *found = nullptr;
        else
            std::erase(m_joining[list], component);
    }
}

void Loop::StartWaiting() {
    // By index, with the size read anew: Started may enable further components, which are appended
    // here and start in the same pass.
    for (std::size_t i = 0; i < m_toStart.size(); ++i) {
        Component* component = m_toStart[i];
        // One that isn't active is dropped by the clear below. Enlist enters it again when it next
        // runs, since m_isStarted is still false.
        if (!component || component->m_isStarted || !component->IsActive()) continue;
        // Set before the call, so that a component switched off and on inside Started isn't queued
        // again.
        component->m_isStarted = true;
        Guard(typeid(*component).name(), [&] { component->Started(); });
    }
    m_toStart.clear();
}

void Loop::RunList(int list, void (Component::*call)(), const char* name) {
    auto& members = m_lists[list];
    std::erase(members, nullptr);
    // Serials are unique, so components of equal order run in the order they were attached.
    const auto earlier = [](const Component* a, const Component* b) {
        return a->m_order != b->m_order ? a->m_order < b->m_order : a->m_serial < b->m_serial;
    };
    if (auto& joining = m_joining[list]; !joining.empty()) {
        const auto old = static_cast<std::ptrdiff_t>(members.size());
        members.insert(members.end(), joining.begin(), joining.end());
        joining.clear();
        // Only the newcomers need sorting, as the old part is in order already. With equal orders,
        // serials 1 and 4 joined by 3 and 2 give 2, 3 and then 1, 2, 3, 4.
        std::sort(members.begin() + old, members.end(), earlier);
        std::inplace_merge(members.begin(), members.begin() + old, members.end(), earlier);
    }
    for (std::size_t i = 0; i < members.size(); ++i) {
        Component* component = members[i];
        // A member delisted during this walk is null. One destroyed by Destroy is still listed
        // until the frame ends, so IsOver has to keep it from running.
        if (!component || component->IsOver()) continue;
        try {
            (component->*call)();
        } catch (const std::exception& error) {
            PlatformLog(LogKind::Error, std::string(typeid(*component).name()) + "::" + name + ": " + error.what());
        }
    }
}

void Loop::TellDrawing() { RunList(3, &Component::Drawing, "Drawing"); }

// Step may take a fixed step up to 1e-6 early, which leaves the rest just below zero; the clamp
// hides that.
float Loop::ShareOfStep() const { return Clamp01(static_cast<float>(m_fixedRest / Clock::kFixedStep)); }

void Loop::RunHooks(FrameMoment moment) {
    for (const auto call : m_hooks[static_cast<int>(moment)]) Guard("frame hook", call);
}

void Loop::Step(float seconds) {
    RunHooks(FrameMoment::Input);
    RunHooks(FrameMoment::Answers);
    Clock::BeginFrame(seconds);
    RunHooks(FrameMoment::Clips);

    m_fixedRest += Clock::Delta();
    // A rest of 0.045 gives two steps and leaves 0.005 for the next frame. The 1e-6 lets a sum
    // that rounding left just short of 0.02 still count as a step.
    while (m_fixedRest >= 0.02 - 1e-6) {
        m_fixedRest -= 0.02;
        Clock::BeginFixedStep();
        RunHooks(FrameMoment::StepBegins);
        StartWaiting();
        RunList(0, &Component::FixedStep, "FixedStep");
        RunHooks(FrameMoment::Triggers);
        RunRoutines({Wait::For::FixedStep});
        RunHooks(FrameMoment::StepEnds);
        Clock::EndFixedSteps();
    }

    StartWaiting();
    RunList(1, &Component::Frame, "Frame");
    RunHooks(FrameMoment::Animation);
    RunHooks(FrameMoment::Tween);
    RunCalls();
    RunRoutines({Wait::For::Frame, Wait::For::GameTime});
    // Frame calls, hooks, delayed calls and routines may have enabled new components; they must be
    // started before their first LateFrame.
    StartWaiting();
    RunList(2, &Component::LateFrame, "LateFrame");
    RunHooks(FrameMoment::Layout);
    {
        // The block ends the life of places right after drawing, before the routines below run.
        const DrawnPlaces places;
        RunHooks(FrameMoment::Draw);
    }
    RunRoutines({Wait::For::EndOfFrame});
    FreeDestroyed();
}

void Loop::Run(const std::function<float()>& nextFrame) {
    while (!m_quitting) Step(nextFrame());
}

// The running frame still goes to its end, as Run looks at the flag between frames.
void Loop::Quit() { m_quitting = true; }

namespace {
template <class Tell>
void TellAll(const char* name, const Tell& tell) {
    // Gathered first, because a notice may change the tree. The references read as null for
    // components destroyed by an earlier notice.
    std::vector<Ref<Component>> all;
    for (SceneObject* root : Scene::Roots()) {
        root->Visit(true, [&](SceneObject& object) {
            for (Component* component : object.Components()) all.push_back(component);
            return true;
        });
    }
    for (const auto& component : all) {
        if (component) Guard(name, [&] { tell(*component); });
    }
}
}  // namespace

void Loop::Pause(bool paused) {
    TellAll("pause", [=](Component& component) { component.Paused(paused); });
}
void Loop::Focus(bool focused) {
    TellAll("focus", [=](Component& component) { component.Focused(focused); });
}

void Loop::Close() {
    m_quitting = true;
    // The order matters: components hear of the end while the whole scene stands, then everything
    // is destroyed and freed, and only then do the End hooks run. The resets below let the same
    // loop serve another run.
    TellAll("quit", [](Component& component) { component.Quitting(); });
    Scene::ClearAll();
    FreeDestroyed();
    RunHooks(FrameMoment::End);
    Clock::EndRun();
    m_fixedRest = 0;
    m_quitting = false;
}

void Loop::AddCall(Component& owner, float seconds, Callback<void()> call, float every, std::string name) {
    // A negative delay counts as zero. A call added by another delayed call waits for the next
    // frame, as RunCalls has gathered its due ones by then.
    m_calls.push_back(std::make_shared<WaitingCall>(
        WaitingCall{&owner, std::move(name), std::move(call), Clock::Time() + std::max(seconds, 0.0f), every}));
}

void Loop::StopCalls(const Component& owner, const std::string_view* name) {
    for (auto& call : m_calls) {
        if (call->owner.Points(&owner) && (!name || call->name == *name)) call->stopped = true;
    }
}

bool Loop::IsCallWaiting(const Component& owner, std::string_view name) const {
    return std::any_of(m_calls.begin(), m_calls.end(),
                       [&](const auto& call) { return !call->stopped && call->owner == &owner && call->name == name; });
}

void Loop::RunCalls() {
    const double now = Clock::Time();
    // Shared copies, since a call may add others and so move the contents of m_calls.
    std::vector<std::shared_ptr<WaitingCall>> due;
    for (const auto& call : m_calls) {
        if (call->due <= now + 1e-6) due.push_back(call);
    }
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->due < b->due; });
    for (const auto& call : due) {
        // A repeating call catches up: due at 0.1 and every 0.1, at time 0.35 it runs three times
        // and is next due at 0.4.
        do {
            if (call->stopped || !call->owner) break;
            // Settled before the call, so that it can stop itself, and a single call no longer
            // counts as waiting while it runs.
            if (call->every > 0)
                call->due += call->every;
            else
                call->stopped = true;
            Guard("delayed call", [&] { call->call(); });
        } while (!call->stopped && call->due <= now + 1e-6);
    }
    std::erase_if(m_calls, [](const auto& call) { return call->stopped || !call->owner; });
}

RunningRoutine::~RunningRoutine() {
    if (handle) handle.destroy();
}

void Routine::Promise::unhandled_exception() noexcept {
    // Runs inside the coroutine's catch handler, so the bare throw hands the current exception to
    // Guard. The routine then counts as done.
    Guard("routine", [] { throw; });
}

RoutineHandle Loop::StartRoutine(Component& owner, Routine routine) {
    RoutineHandle result;
    const Ref<Component> live(&owner);
    if (!live || !owner.Object().IsActive()) {
        PlatformLog(LogKind::Warning, "a hidden object runs no routine: " + owner.Object().Path());
        return result;
    }
    auto running = std::make_shared<RunningRoutine>();
    running->handle = routine.Take();
    running->owner = live;
    result.m_routine = running;
    m_routines.push_back(running);
    // Runs at once up to its first wait, inside the caller's call. It is listed before that, so
    // StopRoutines reaches it even during this first stretch.
    Resume(running);
    return result;
}

void Loop::StopRoutines(const Component& owner) {
    for (const auto& routine : std::vector(m_routines)) {
        // Only marked: a routine may stop itself this way, and its frame can't be destroyed while
        // it runs.
        if (routine->owner.Points(&owner)) routine->stopped = true;
    }
}

void RoutineHandle::Stop() {
    if (const auto routine = m_routine.lock()) routine->stopped = true;
}
bool RoutineHandle::IsRunning() const {
    const auto routine = m_routine.lock();
    return routine && !routine->stopped && routine->owner && !routine->handle.done();
}

void Loop::Resume(const std::shared_ptr<RunningRoutine>& routine) {
    routine->handle.resume();
    routine->frame = Clock::FrameCount();
    routine->fixedStep = Clock::FixedStepCount();
    if (routine->handle.done()) {
        routine->stopped = true;
    } else {
        // Counted from now, not from the former due time: Seconds(0.1f) begun at 0.12 ends at
        // 0.22.
        routine->due = Clock::Time() + routine->handle.promise().wait.seconds;
    }
}

void Loop::RunRoutines(std::initializer_list<Wait::For> waits) {
    // Those started while this runs wait for the next time.
    const auto now = std::vector(m_routines);
    for (const auto& routine : now) {
        if (routine->stopped || !routine->owner) continue;
        const Wait::For what = routine->handle.promise().wait.what;
        if (std::find(waits.begin(), waits.end(), what) == waits.end()) continue;
        // A routine begun in this frame's Frame call meets this pass in the same Step; the frame
        // number holds it back until the next.
        if (what == Wait::For::Frame && routine->frame == Clock::FrameCount()) continue;
        if (what == Wait::For::FixedStep && routine->fixedStep == Clock::FixedStepCount()) continue;
        if (what == Wait::For::GameTime && routine->due > Clock::Time() + 1e-6) continue;
        Resume(routine);
    }
    // Freeing a frame runs its clean-up, which may start or stop others: take them out first.
    std::vector<std::shared_ptr<RunningRoutine>> over;
    std::erase_if(m_routines, [&](const auto& routine) {
        const bool ended = routine->stopped || !routine->owner;
        if (ended) over.push_back(routine);
        return ended;
    });
}

void Loop::FreeDestroyed() {
    // Destroyed may destroy more objects, which land in the emptied list and are taken by the next
    // round. Memory is released only after the last of these calls.
    while (!m_toDestroy.empty()) {
        for (SceneObject* object : std::exchange(m_toDestroy, {})) SceneObject::RunDestroyed(*object);
    }
    for (Component* component : std::exchange(m_deadComponents, {})) delete component;
    for (SceneObject* object : std::exchange(m_dead, {})) object->Free();
    std::exchange(m_kept, {}).clear();
}

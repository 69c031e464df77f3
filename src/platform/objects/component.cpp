/*
 * Passes a component's requests on: switching and removal go to its scene object, timed calls and
 * routines to the shared Loop, which gets the component along with each request to know whose they
 * are.
 */
#include "platform/objects/component.h"

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

void Component::SetEnabled(bool enabled) {
    // Setting the same value again ends here, so RefreshRunning follows only a real change.
    if (m_enabled == enabled) return;
    m_enabled = enabled;
    if (m_object) m_object->RefreshRunning(*this);
}

bool Component::IsActive() const { return m_enabled && m_object && m_object->IsActive(); }

void Component::Remove() { m_object->RemoveComponent(*this); }

void Component::CallLater(float seconds, Callback<void()> call, float every, std::string name) {
    Loop::Get().AddCall(*this, seconds, std::move(call), every, std::move(name));
}
void Component::StopCall(std::string_view name) { Loop::Get().StopCalls(*this, &name); }
// Null instead of a name: calls stop whatever they are called.
void Component::StopAllCalls() { Loop::Get().StopCalls(*this, nullptr); }
bool Component::IsCallWaiting(std::string_view name) const { return Loop::Get().IsCallWaiting(*this, name); }

RoutineHandle Component::StartRoutine(Routine routine) { return Loop::Get().StartRoutine(*this, std::move(routine)); }
void Component::StopAllRoutines() { Loop::Get().StopRoutines(*this); }

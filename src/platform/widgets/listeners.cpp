/*
 * Keeps callbacks in the order they entered, refuses null ones and repeats, and invokes each under
 * a guard with one pointer argument.
 */
#include "platform/widgets/listeners.h"

void ListenerList::Enter(const CallbackCore& callback, Takes takes) {
    if (!callback) return;
    const bool isThere =
        std::any_of(m_entries.begin(), m_entries.end(), [&](const Entry& entry) { return entry.callback == callback; });
    if (!isThere) m_entries.push_back({callback, takes});
}

void ListenerList::Leave(const CallbackCore& callback) {
    std::erase_if(m_entries, [&](const Entry& entry) { return entry.callback == callback; });
}

void ListenerList::RunAll(const void* widget, SceneObject* object) const {
    if (m_entries.empty()) return;
    for (const Entry& entry : std::vector(m_entries)) {
        // The widget parameter already is the address of a pointer, so the object's pointer goes
        // by address too; callbacks taking nothing get the widget's.
        const void* arguments[] = {entry.takes == Takes::Object ? static_cast<const void*>(&object) : widget, nullptr};
        Guard("listener", [&] { entry.callback.Invoke(arguments); });
    }
}

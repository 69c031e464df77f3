#pragma once
#include "platform/base/callback.h"
#include "platform/objects/scene_object.h"

// Who wants to hear of something that a widget did; the same owner and function enter once and run in order.
class ListenerList {
public:
    void Clear() { m_entries.clear(); }
    bool IsEmpty() const { return m_entries.empty(); }

protected:
    enum class Takes : uint8_t { Nothing, Widget, Object };
    void Enter(const CallbackCore& callback, Takes takes);
    void Leave(const CallbackCore& callback);
    // `widget` is the address of a pointer of the type that the callbacks take. Runs a copy: they may change the list.
    void RunAll(const void* widget, SceneObject* object) const;

private:
    struct Entry {
        CallbackCore callback;
        Takes takes;
    };
    std::vector<Entry> m_entries;
};

// Callbacks may take nothing, the widget or its object:
//     tab->onChange.Add(Callback(this, &UIArena::OnTab));   void UIArena::OnTab(Toggle* tab)
template <class W>
class Listeners : public ListenerList {
public:
    void Add(const Callback<void()>& callback) { Enter(callback, Takes::Nothing); }
    void Add(const Callback<void(W*)>& callback) { Enter(callback, Takes::Widget); }
    void Add(const Callback<void(SceneObject*)>& callback) { Enter(callback, Takes::Object); }
    void Set(const auto& callback) {  // in place of all others
        Clear();
        Add(callback);
    }
    void Remove(const CallbackCore& callback) { Leave(callback); }
    void Run(W* widget) const { RunAll(&widget, &widget->Object()); }
};

// Hear each change of a widget's value once, and after them what the layout bound. A value that one of them sets
// counts, but isn't told again.
template <class W>
class ChangeListeners : public Listeners<W> {
public:
    void Tell(W* widget) {
        if (m_isTelling) return;
        const Ref<W> self(widget);
        m_isTelling = true;
        this->Run(widget);
        if (!self) return;
        widget->Object().Notify(WidgetNotice::Change, widget->Value());
        m_isTelling = false;
    }

private:
    bool m_isTelling = false;
};

#pragma once
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>

#include "platform/base/ref.h"

// What all callbacks share: the target, its life, the member function and one thunk that unpacks the arguments.
class CallbackCore {
public:
    explicit operator bool() const { return m_thunk != nullptr; }
    bool HasTarget() const { return m_target != nullptr; }
    // False once the target is gone. Callbacks without a target always live.
    bool IsAlive() const { return m_thunk && (!m_target || m_life.IsAlive()); }
    const void* Target() const { return m_target; }
    // Each argument's address; a callback whose target is gone is skipped.
    void Invoke(const void* const* arguments) const {
        if (IsAlive()) m_thunk(*this, arguments);
    }
    // Same function on the same target. Two closures are equal only when one was copied from the other.
    bool operator==(const CallbackCore& other) const {
        return m_target == other.m_target && m_method == other.m_method && m_closure == other.m_closure &&
               m_thunk == other.m_thunk;
    }

protected:
    using Thunk = void (*)(const CallbackCore&, const void* const*);
    using Method = std::array<std::byte, 2 * sizeof(void*)>;

    void* m_target = nullptr;
    LifeHandle m_life;
    Method m_method{};
    std::shared_ptr<void> m_closure;
    Thunk m_thunk = nullptr;
};

template <class Signature>
class Callback;

// A call to be made later: a member function of a Tracked object, or a closure where nobody compares it.
//     Callback(this, &UIArena::OnRank)
template <class... A>
class Callback<void(A...)> : public CallbackCore {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class O, class C, class... P>
    requires(std::is_base_of_v<C, O> && sizeof...(P) == sizeof...(A)) Callback(O* target, void (C::*method)(P...)) {
        static_assert(std::is_base_of_v<Tracked, O>, "whatever hands out a callback derives from Tracked");
        if (!target || !method) return;
        C* owner = target;
        m_target = owner;
        m_life = static_cast<const Tracked*>(target)->GetLife();
        static_assert(sizeof(method) <= sizeof(Method));
        std::memcpy(m_method.data(), &method, sizeof(method));
        m_thunk = [](const CallbackCore& core, const void* const* arguments) {
            auto& self = static_cast<const Callback&>(core);
            void (C::*call)(P...);
            std::memcpy(&call, self.m_method.data(), sizeof(call));
            self.Apply(arguments, [&](const A&... a) { (static_cast<C*>(self.m_target)->*call)(a...); });
        };
    }

    template <class F>
    requires(std::is_invocable_v<F&, const A&...> && !std::is_base_of_v<CallbackCore, std::remove_cvref_t<F>>)
        Callback(F closure)
        : Callback(static_cast<Tracked*>(nullptr), std::move(closure)) {}

    // A closure that is skipped once its owner is gone.
    template <class F>
    requires(std::is_invocable_v<F&, const A&...>) Callback(const Tracked* owner, F closure) {
        if constexpr (std::is_constructible_v<bool, F>) {
            if (!static_cast<bool>(closure)) return;
        }
        if (owner) {
            m_target = const_cast<Tracked*>(owner);
            m_life = owner->GetLife();
        }
        m_closure = std::make_shared<F>(std::move(closure));
        m_thunk = [](const CallbackCore& core, const void* const* arguments) {
            auto& self = static_cast<const Callback&>(core);
            auto keep = self.m_closure;
            self.Apply(arguments, [&](const A&... a) { (*static_cast<F*>(keep.get()))(a...); });
        };
    }

    void operator()(const A&... a) const {
        const void* arguments[] = {static_cast<const void*>(std::addressof(a))..., nullptr};
        Invoke(arguments);
    }

private:
    template <class F, std::size_t... I>
    static void ApplyEach(const void* const* arguments, const F& call, std::index_sequence<I...>) {
        (void)arguments;
        call(*static_cast<const std::remove_cvref_t<A>*>(arguments[I])...);
    }
    template <class F>
    static void Apply(const void* const* arguments, const F& call) {
        ApplyEach(arguments, call, std::index_sequence_for<A...>());
    }
};

template <class O, class C, class... P>
Callback(O*, void (C::*)(P...)) -> Callback<void(std::remove_cvref_t<P>...)>;

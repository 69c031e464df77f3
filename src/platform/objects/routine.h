#pragma once
#include <coroutine>
#include <cstdint>
#include <memory>
#include <type_traits>

class Component;

// Waits inside a routine:  co_await Seconds(0.5f);
struct Wait {
    enum class For : uint8_t { Frame, GameTime, FixedStep, EndOfFrame };
    For what = For::Frame;
    float seconds = 0;
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const noexcept {
        handle.promise().wait = *this;
    }
    void await_resume() const noexcept {}
};
inline Wait NextFrame() { return {}; }
inline Wait Seconds(float seconds) { return {seconds > 0 ? Wait::For::GameTime : Wait::For::Frame, seconds}; }
inline Wait NextFixedStep() { return {Wait::For::FixedStep}; }
inline Wait EndOfFrame() { return {Wait::For::EndOfFrame}; }

// The result type of a component's member function that waits. It takes its arguments by value, and starts when it
// is given to StartRoutine:
//     Routine UIArena::Countdown(int32_t from) { for (; from > 0; --from) { Show(from); co_await Seconds(1); } }
class [[nodiscard]] Routine {
public:
    struct Promise {
        Wait wait;
        Routine get_return_object() { return Routine(std::coroutine_handle<Promise>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() noexcept;  // logs: a routine that fails ends
    };
    using Handle = std::coroutine_handle<Promise>;

    explicit Routine(Handle handle) : m_handle(handle) {}
    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, {})) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (m_handle) m_handle.destroy();
    }
    Handle Take() { return std::exchange(m_handle, {}); }

private:
    Handle m_handle;
};

template <class Owner, class... Arguments>
struct std::coroutine_traits<Routine, Owner, Arguments...> {
    static_assert(std::is_lvalue_reference_v<Owner> && std::is_base_of_v<Component, std::remove_cvref_t<Owner>>,
                  "a routine is a member function of a component");
    static_assert((!std::is_reference_v<Arguments> && ...), "a routine takes its arguments by value");
    using promise_type = Routine::Promise;
};

// Stops one routine; several of one kind may run side by side.
class RoutineHandle {
public:
    void Stop();
    bool IsRunning() const;

private:
    friend class Loop;
    std::weak_ptr<struct RunningRoutine> m_routine;
};

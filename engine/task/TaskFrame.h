#pragma once

#include <concepts>
#include <coroutine>

#include "engine/lifetime/Home.h"
#include "engine/task/TaskState.h"

namespace Engine {

/// The part of a task's coroutine that does not depend on its result: it carries the home across waits, pins
/// the component whose method it runs, and destroys the coroutine when it ends or is dropped.
///
/// There is no symmetric transfer: a call runs inline, and a task resumes its waiters only if it had to wait.
class TaskFrame {
public:
    std::suspend_never initial_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { _error = std::current_exception(); }

    auto final_suspend() noexcept {
        struct Ending : std::suspend_always {
            TaskFrame& frame;
            void await_suspend(std::coroutine_handle<> coroutine) noexcept { frame.Finish(coroutine); }
        };
        return Ending{{}, *this};
    }

    /// Suspends until `awaited` settles. May destroy the coroutine, and this frame with it, before it
    /// returns.
    void Await(TaskState& awaited, std::coroutine_handle<> coroutine);

protected:
    explicit TaskFrame(std::shared_ptr<TaskState> state) : _state(std::move(state)) {}

    template <class First, class... Others>
    void PinFirst(First& first, Others&...) {
        if constexpr (std::derived_from<First, Lifetime>) _pin = first.Pin();
        if constexpr (std::same_as<First, std::shared_ptr<const Lifetime>>) _pin = first;
    }
    void PinFirst() {}

    std::shared_ptr<TaskState> _state;

private:
    void Resume(std::coroutine_handle<> coroutine);
    void Finish(std::coroutine_handle<> coroutine);
    void Drop(std::coroutine_handle<> coroutine);

    /// While the task runs, this is the home of whoever called or resumed it; while it waits, its own.
    std::shared_ptr<Home> _otherHome = Home::Current();
    std::shared_ptr<const Lifetime> _pin;
    std::exception_ptr _error;
};

}  // namespace Engine

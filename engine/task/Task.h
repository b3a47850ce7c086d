#pragma once

#include "engine/base/Errors.h"
#include "engine/task/TaskFrame.h"

namespace Engine {

template <class T>
class TaskPromise;

/// The outcome of asynchronous work on the main thread; `co_await` gives its result or throws its failure.
///
/// A coroutine that returns one runs at once, up to its first real wait, and goes on whether or not the task
/// is kept. When a wait of it is dropped (its scene ended, its stream ended) the coroutine is destroyed where
/// it stands: its guards run, nothing is thrown, and the tasks that await it are dropped in turn.
///
/// Coroutines take their arguments by value. A method of a component keeps that component's memory while it
/// runs.
template <class T = void>
class Task {
public:
    using promise_type = TaskPromise<T>;

    /// A task that is already done.
    Task()
        requires std::is_void_v<T>
        : _state(std::make_shared<TaskState>()) {
        _state->Finish();
    }
    explicit Task(std::shared_ptr<TaskStateOf<T>> state) : _state(std::move(state)) {}

    /// Any task can be awaited for its end alone.
    template <class Other>
        requires std::is_void_v<T>
    Task(const Task<Other>& other) : _state(other.State()) {}

    TaskStatus Status() const { return _state->Status(); }
    bool IsPending() const { return _state->IsPending(); }

    /// The result of a task that has settled; throws its failure. A result that can only be moved is given
    /// once.
    T Result() const {
        ThrowUnlessDone();
        if constexpr (!std::is_void_v<T>) {
            if constexpr (std::is_copy_constructible_v<T>) {
                return *_state->value;
            } else {
                return std::move(*_state->value);
            }
        }
    }

    /// Says that nobody will look at the task's failure. Otherwise one that nobody looks at is logged.
    void IgnoreFailure() const { _state->SeeError(); }

    const std::shared_ptr<TaskStateOf<T>>& State() const { return _state; }

    bool await_ready() const { return Status() == TaskStatus::Done || Status() == TaskStatus::Failed; }
    template <std::derived_from<TaskFrame> Promise>
    void await_suspend(std::coroutine_handle<Promise> coroutine) const {
        coroutine.promise().Await(*_state, coroutine);
    }
    T await_resume() const { return Result(); }

    /// Awaits a copy, so that the task may be replaced or destroyed meanwhile.
    Task operator co_await() const { return *this; }

private:
    void ThrowUnlessDone() const {
        if (Status() == TaskStatus::Done) return;
        if (const auto error = _state->SeeError()) std::rethrow_exception(error);
        throw InvalidOperationError(IsPending() ? "the task has not ended" : "the task was dropped");
    }

    std::shared_ptr<TaskStateOf<T>> _state;
};

template <class T>
class TaskPromise : public TaskFrame {
public:
    template <class... Args>
    explicit TaskPromise(Args&... args) : TaskFrame(std::make_shared<TaskStateOf<T>>()) {
        PinFirst(args...);
    }

    Task<T> get_return_object() { return Task<T>(std::static_pointer_cast<TaskStateOf<T>>(_state)); }
    void return_value(T value) { static_cast<TaskStateOf<T>&>(*_state).value.emplace(std::move(value)); }
};

template <>
class TaskPromise<void> : public TaskFrame {
public:
    template <class... Args>
    explicit TaskPromise(Args&... args) : TaskFrame(std::make_shared<TaskState>()) {
        PinFirst(args...);
    }

    Task<> get_return_object() { return Task<>(_state); }
    void return_void() {}
};

template <class T>
inline constexpr bool kIsTask = false;
template <class T>
inline constexpr bool kIsTask<Task<T>> = true;

/// A task that is already done with `value`.
template <class T>
Task<T> Done(T value) {
    co_return std::move(value);
}

/// The first line of an operation of a process service, `co_await InProcessHome();`: it does not wait, and
/// from there on the operation runs to its end whatever becomes of the scene that called it.
[[nodiscard]] inline std::suspend_never InProcessHome() {
    Home::Switch(Home::OfProcess());
    return {};
}

/// `co_await TiedTo(owner);` does not wait; the task's later waits are dropped when `owner` ends.
[[nodiscard]] inline std::suspend_never TiedTo(Lifetime& owner) {
    Home::Switch(Home::TiedTo(owner));
    return {};
}

}  // namespace Engine

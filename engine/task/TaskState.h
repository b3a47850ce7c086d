#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <typeinfo>
#include <vector>

#include "engine/lifetime/Census.h"
#include "engine/lifetime/Subscription.h"

namespace Engine {

enum class TaskStatus { Pending, Done, Failed, Dropped };

/// What a task's producer and its waiters share. It settles once; later attempts are ignored.
class TaskState : public std::enable_shared_from_this<TaskState> {
public:
    TaskState() = default;
    TaskState(const TaskState&) = delete;
    /// Logs a failure that nobody saw.
    ~TaskState();

    TaskStatus Status() const { return _status; }
    bool IsPending() const { return _status == TaskStatus::Pending; }

    /// Each of these settles the task, and serves all waiters in order before it returns.
    void Finish() { Settle(TaskStatus::Done); }
    void Drop() { Settle(TaskStatus::Dropped); }
    /// `owner` is the class of the component whose task it was, for the log.
    void Fail(std::exception_ptr error, const std::type_info* owner = nullptr);

    /// Calls back when it settles; at once if it has.
    void WhenSettled(std::function<void()> waiter);
    /// Keeps a subscription while it is pending.
    void Keep(Subscription subscription);

    /// The failure, if any. It now counts as seen.
    std::exception_ptr SeeError();

private:
    void Settle(TaskStatus status);

    TaskStatus _status = TaskStatus::Pending;
    bool _errorSeen = false;
    std::exception_ptr _error;
    const std::type_info* _owner = nullptr;
    std::vector<std::function<void()>> _waiters;
    std::vector<Subscription> _kept;
    Counted<&Census::tasks> _counted;
};

template <class T>
struct TaskStateWithValue : TaskState {
    std::optional<T> value;
};

template <class T>
using TaskStateOf = std::conditional_t<std::is_void_v<T>, TaskState, TaskStateWithValue<T>>;

}  // namespace Engine

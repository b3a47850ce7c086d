/*
 * Settles a task once and serves whoever waits for it. Finishing, failing and dropping all go
 * through Settle, which sets the status, lets go of the kept subscriptions and then calls the
 * waiters in the order in which they came.
 */
#include "engine/task/TaskState.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace Engine {

TaskState::~TaskState() {
    if (!_error || _errorSeen) return;
    const std::string ofOwner = _owner ? " of " + TypeName(*_owner) : "";
    Log::Guarded("A task" + ofOwner + " that nobody awaited", [this] {
        try {
            std::rethrow_exception(_error);
        } catch (const Cancelled&) {
            // A cancellation was asked for, so it is no failure to log.
        }
    });
}

void TaskState::Fail(std::exception_ptr error, const std::type_info* owner) {
    if (!IsPending()) return;
    _error = std::move(error);
    _owner = owner;
    Settle(TaskStatus::Failed);
}

void TaskState::WhenSettled(std::function<void()> waiter) {
    if (!IsPending()) return waiter();
    _waiters.push_back(std::move(waiter));
}

void TaskState::Keep(Subscription subscription) {
    if (IsPending() && subscription) _kept.push_back(std::move(subscription));
}

std::exception_ptr TaskState::SeeError() {
    _errorSeen = true;
    return _error;
}

void TaskState::Settle(TaskStatus status) {
    if (!IsPending()) return;
    _status = status;
    // The kept subscriptions or a waiter may hold the last pointer to this state, so this one
    // keeps it alive until the loop has ended.
    const auto self = shared_from_this();
    _kept.clear();
    for (const auto& waiter : std::exchange(_waiters, {})) waiter();
}

}  // namespace Engine

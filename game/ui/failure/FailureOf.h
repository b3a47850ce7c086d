#pragma once

#include <exception>
#include <optional>
#include <string>

#include "engine/task/Task.h"

namespace Zentile {

/// What a task threw, as a value.
struct TaskFailure {
    /// The error's `what()`. That of a `NetworkResponseException` is the server's text for the player.
    std::string Message;
    std::exception_ptr Thrown;

    /// Whether the error is a `Kind`, or derives from it.
    template <class Kind>
    bool Is() const {
        try {
            std::rethrow_exception(Thrown);
        } catch (const Kind&) {
            return true;
        } catch (...) {
            return false;
        }
    }
};

/// Waits for a task and gives its failure, or none when it succeeded. This is the `catch` of a handler whose
/// reaction has to wait for something, since `co_await` cannot stand in a real one. The task's guards have
/// run by then. Errors that are not a `Caught` pass on to the caller.
///
///     if (const auto failure = co_await FailureOf<Net::NetworkResponseException>(Refresh()))
///         co_await ShowThenReboot(_errorMessagePopup, failure->Message);
///
/// A caller that also wants the task's result keeps the task, and asks it for its `Result()` afterwards.
template <class Caught = std::exception>
Engine::Task<std::optional<TaskFailure>> FailureOf(Engine::Task<> task) {
    try {
        co_await task;
    } catch (const Caught& error) {
        co_return TaskFailure{error.what(), std::current_exception()};
    }
    co_return std::nullopt;
}

}  // namespace Zentile

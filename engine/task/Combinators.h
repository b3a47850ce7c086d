#pragma once

#include <vector>

#include "engine/task/Cancellation.h"
#include "engine/task/Task.h"

/// Waits on several tasks. The tasks that are no longer waited for run on.
namespace Engine {

/// The index of the first task to end; its failure if it failed. Dropped only when all of them are.
Task<std::size_t> Any(std::vector<Task<>> tasks);

/// The task ends when all the tasks have; it fails at the first failure, and is dropped at the first drop.
Task<> All(std::vector<Task<>> tasks);

/// As `All`, with the results in the tasks' order.
template <class T>
Task<std::vector<T>> AllResults(std::vector<Task<T>> tasks) {
    co_await All({tasks.begin(), tasks.end()});
    std::vector<T> results;
    for (const Task<T>& task : tasks) results.push_back(task.Result());
    co_return results;
}

/// Throws `TimeoutError` when `task` has not ended within that much real time.
Task<> EndsWithin(Task<> task, double seconds);

/// Throws `Cancelled` when the token is cancelled before `task` has ended.
Task<> UnlessCancelled(Task<> task, CancelToken token);

}  // namespace Engine

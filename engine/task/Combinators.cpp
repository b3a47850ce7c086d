/*
 * Builds tasks whose end depends on other tasks, a timer or a token. Each function makes a new
 * state and hangs callbacks on the states it waits for; whichever callback settles the new state
 * first decides the outcome. The awaited tasks themselves are not stopped.
 */
#include "engine/task/Combinators.h"

#include "engine/task/Waits.h"

namespace Engine {
namespace {

/// Ends `whole` as `part` ended.
void Follow(TaskState& whole, TaskState& part) {
    // Parts that settle after the outcome is decided change nothing.
    if (!whole.IsPending()) return;
    if (part.Status() == TaskStatus::Failed) return whole.Fail(part.SeeError());
    if (part.Status() == TaskStatus::Done) {
        whole.Finish();
    } else {
        whole.Drop();
    }
}

std::shared_ptr<TaskState> Mirror(const Task<>& task) {
    auto mirror = std::make_shared<TaskState>();
    // `part` is held by reference, since a shared pointer in its own callback would make the state
    // keep itself alive.
    task.State()->WhenSettled([mirror, &part = *task.State()] { Follow(*mirror, part); });
    return mirror;
}

}  // namespace

Task<std::size_t> Any(std::vector<Task<>> tasks) {
    if (tasks.empty()) throw ArgumentError("Any needs at least one task");
    const auto any = std::make_shared<TaskStateOf<std::size_t>>();
    const auto undropped = std::make_shared<std::size_t>(tasks.size());
    for (std::size_t index = 0; index < tasks.size(); ++index) {
        TaskState& part = *tasks[index].State();
        part.WhenSettled([any, undropped, index, &part] {
            // Only drops count down: of three dropped tasks, the first two return here and the
            // third drops the whole.
            if (part.Status() == TaskStatus::Dropped && --*undropped > 0) return;
            // Set before `Follow`, because waiters read the index as soon as the state finishes.
            if (any->IsPending()) any->value = index;
            Follow(*any, part);
        });
    }
    return Task<std::size_t>(any);
}

Task<> All(std::vector<Task<>> tasks) {
    if (tasks.empty()) return {};
    const auto all = std::make_shared<TaskState>();
    const auto undone = std::make_shared<std::size_t>(tasks.size());
    for (const Task<>& task : tasks) {
        TaskState& part = *task.State();
        part.WhenSettled([all, undone, &part] {
            // A failure or drop passes on at once; otherwise only the last task to finish does.
            if (part.Status() != TaskStatus::Done || --*undone == 0) Follow(*all, part);
        });
    }
    return Task<>(all);
}

Task<> EndsWithin(Task<> task, double seconds) {
    const auto limited = Mirror(task);
    const CancelSource stopTimer;
    limited->Keep(Subscription([stopTimer] { stopTimer.Cancel(); }));
    const auto timer = WaitRealSeconds(seconds, stopTimer.Token()).State();
    timer->WhenSettled([limited, &timer = *timer] {
        // Cancelling the timer settles it as well, so only `Done` means that the time is up.
        if (timer.Status() == TaskStatus::Done)
            limited->Fail(std::make_exception_ptr(TimeoutError("timed out")));
    });
    return Task<>(limited);
}

Task<> UnlessCancelled(Task<> task, CancelToken token) {
    const auto limited = Mirror(task);
    limited->Keep(WhenCancelled(token, [limited] { limited->Fail(std::make_exception_ptr(Cancelled())); }));
    return Task<>(limited);
}

}  // namespace Engine

/*
 * Moves a task's coroutine through its waits to its end, swapping the current home with the stored
 * one at each suspension and resumption. A dropped wait destroys the coroutine instead of resuming
 * it.
 */
#include "engine/task/TaskFrame.h"

namespace Engine {

void TaskFrame::Await(TaskState& awaited, std::coroutine_handle<> coroutine) {
    _otherHome = Home::Switch(std::move(_otherHome));
    awaited.WhenSettled([this, &awaited, coroutine] {
        if (awaited.Status() == TaskStatus::Dropped) return Drop(coroutine);
        Resume(coroutine);
    });
}

void TaskFrame::Resume(std::coroutine_handle<> coroutine) {
    _otherHome = Home::Switch(std::move(_otherHome));
    coroutine.resume();
}

void TaskFrame::Finish(std::coroutine_handle<> coroutine) {
    Home::Switch(std::move(_otherHome));
    // Destroying the coroutine destroys this frame too, so what is needed afterwards moves to
    // locals first. The state settles last, when the coroutine's guards have already run.
    const auto state = std::move(_state);
    const auto error = std::move(_error);
    const auto pin = std::move(_pin);
    coroutine.destroy();
    const Lifetime* owner = pin.get();
    if (error) {
        state->Fail(error, owner ? &typeid(*owner) : nullptr);
    } else {
        state->Finish();
    }
}

void TaskFrame::Drop(std::coroutine_handle<> coroutine) {
    const auto state = std::move(_state);
    const auto pin = std::move(_pin);
    {
        const Home::Scope guardsRunAtHome(_otherHome);
        coroutine.destroy();
    }
    state->Drop();
}

}  // namespace Engine

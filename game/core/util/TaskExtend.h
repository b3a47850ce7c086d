#pragma once

#include "engine/task/Waits.h"

namespace Zentile::TaskExtend {

/// Calls `action` and keeps it until its task has ended, so it may be a coroutine lambda with captures.
template <class Action>
std::invoke_result_t<Action&> Do(Action action) {
    co_return co_await action();
}

/// Repeats `process` until it gives true, with a failure step between the tries: as a rule a message that the
/// player must close. There is no limit to the tries, and what a step throws ends them. The token is looked
/// at before and after each failure step.
///
/// A frame of the caller's scene passes before each new try, so the loop never spins, and ends with that
/// scene.
Engine::Task<> PromiseSucceessful(std::function<Engine::Task<bool>()> process,
                                  std::function<Engine::Task<>()> failure,
                                  Engine::CancelToken cancellationToken = {});

/// Repeats `process` until `predict` accepts its result, of which `selector` then takes what is handed back.
/// `failure` gets each refused result.
template <class Process, class Predict, class Selector, class Failure,
          class T = decltype(std::declval<Process&>()().Result())>
Engine::Task<std::decay_t<std::invoke_result_t<Selector&, const T&>>> PromiseSucceessful(Process process,
                                                                                         Predict predict,
                                                                                         Selector selector,
                                                                                         Failure failure) {
    while (true) {
        const T result = co_await process();
        if (std::invoke(predict, result)) co_return std::invoke(selector, result);
        co_await failure(result);
        co_await Engine::NextFrame();
    }
}

}  // namespace Zentile::TaskExtend

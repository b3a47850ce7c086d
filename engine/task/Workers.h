#pragma once

#include <functional>

#include "engine/task/CompletionSource.h"

namespace Engine {

/// The pool of worker threads.
class Workers {
public:
    /// Runs `work` on a worker and hands its result, or what it threw, back to the main thread. The work must
    /// own all it touches, since its waiter may be dropped meanwhile; it is destroyed on the main thread.
    template <class Work, class T = std::invoke_result_t<Work&>>
    static Task<T> Run(Work work) {
        if constexpr (std::is_void_v<T>) {
            return Submit([work = std::make_shared<Work>(std::move(work))] { (*work)(); });
        } else {
            return RunForResult<T>(std::move(work));
        }
    }

    /// True while work is queued, running or on its way back.
    static bool AreBusy();

    /// Called by the `Application` when it ends: waits for the running work and forgets the rest.
    static void Stop();

private:
    static Task<> Submit(std::function<void()> work);

    template <class T, class Work>
    static Task<T> RunForResult(Work work) {
        const auto result = std::make_shared<std::optional<T>>();
        co_await Run([result, work = std::move(work)]() mutable { result->emplace(work()); });
        co_return std::move(**result);
    }
};

}  // namespace Engine

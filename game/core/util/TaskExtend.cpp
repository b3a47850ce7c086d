/*
 * Repeats an awaited step until it gives true, with a failure step and a frame after each refusal.
 */
#include "core/util/TaskExtend.h"

namespace Zentile {

using namespace Engine;

Task<> TaskExtend::PromiseSucceessful(std::function<Task<bool>()> process, std::function<Task<>()> failure,
                                      CancelToken cancellationToken) {
    // With both missing, the error names `process`.
    if (!process || !failure) throw MissingArgumentError(process ? "failure" : "process");
    while (!co_await process()) {
        ThrowIfCancelled(cancellationToken);
        co_await failure();
        co_await NextFrame(cancellationToken);
    }
}

}  // namespace Zentile

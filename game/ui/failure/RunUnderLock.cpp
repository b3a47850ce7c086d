/*
 * Holds the scene's lock around a handler, and has a server error from it end in a message and a
 * reboot.
 */
#include "ui/failure/RunUnderLock.h"

#include "core/scene/LockGuard.h"
#include "net/NetworkResponseException.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

using namespace Engine;

Task<> RunUnderLock(Ref<ContextMutex> mutex, Ref<MessagePopup> errorPopup, std::function<Task<>()> handler) {
    if (LockGuard::IsLocked(mutex)) co_return;
    // The lock is a local, so it is released however the handler ends, even by throwing.
    const MutexLock lock = co_await LockGuard::Lock(mutex);
    co_await RebootOnServerError(errorPopup, handler());
}

Task<> RebootOnServerError(Ref<MessagePopup> errorPopup, Task<> work) {
    if (const auto failure = co_await FailureOf<Net::NetworkResponseException>(std::move(work)))
        co_await ShowThenReboot(errorPopup, failure->Message);
}

}  // namespace Zentile

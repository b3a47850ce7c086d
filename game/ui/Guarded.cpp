/*
 * Frames work that calls the server, so that a network error ends in a message and a reboot while
 * other errors reach the caller. The functions build on one another: RunGuarded adds the lock to
 * RebootOnServerError, which reports through ShowThenReboot and ShowFailure.
 */
#include "ui/Guarded.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "net/NetworkResponseException.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

using namespace Engine;

Task<> RunGuarded(Ref<ContextMutex> mutex, Ref<MessagePopup> errorPopup, std::function<Task<>()> handler) {
    if (LockGuard::IsLocked(mutex)) co_return;
    const MutexLock lock = co_await LockGuard::Lock(mutex);
    // The handler starts only once the lock is held. It is a by-value parameter, so its captures
    // live in this coroutine's frame while its task runs.
    co_await RebootOnServerError(errorPopup, handler());
}

Task<> RebootOnServerError(Ref<MessagePopup> errorPopup, Task<> work) {
    if (const auto failure = co_await FailureOf<Net::NetworkResponseException>(std::move(work)))
        co_await ShowThenReboot(errorPopup, failure->Message);
}

Task<> ShowThenReboot(Ref<MessagePopup> errorPopup, std::string message) {
    co_await ShowFailure(errorPopup, std::move(message));
    co_await SystemContext::Reboot();
}

Task<> ShowFailure(Ref<MessagePopup> errorPopup, std::string message) {
    if (message.empty()) message = TextOf(Resources::Get<SimpleMessage>("Messages/NoAnswer.asset"));
    co_await errorPopup->Open(std::move(message));
}

}  // namespace Zentile

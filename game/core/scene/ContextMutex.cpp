/*
 * Hands out the lock on a scene's operations and raises an event as it is taken and given back.
 */
#include "core/scene/ContextMutex.h"

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"

namespace Zentile {
namespace {

const Engine::Registration<ContextMutex> registration;

}  // namespace

Engine::Task<MutexLock> ContextMutex::Lock() {
    if (IsLocked()) {
        // The end of the component must also wake the waiter, which then leaves without touching
        // the status.
        co_await Engine::WaitUntil([this] { return !IsLocked() || HasEnded(); });
        if (HasEnded()) co_return MutexLock();
    }
    _status = Status::Active;
    _onLocked.Emit();
    co_return MutexLock([mutex = Engine::Ref(this)] { mutex->Release(); });
}

void ContextMutex::Release() {
    _onUnlocked.Emit();
    _status = Status::Idle;
}

}  // namespace Zentile

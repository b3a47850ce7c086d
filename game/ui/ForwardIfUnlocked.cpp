/*
 * Starts a move to another scene under the scene's lock, unless that lock is already held.
 */
#include "ui/ForwardIfUnlocked.h"

#include "core/scene/LockGuard.h"
#include "ui/ChangeScene.h"

namespace Zentile {

using namespace Engine;

Task<> ForwardIfUnlocked(Ref<ContextMutex> mutex, TransitionCommand command, ForwardOptions options) {
    // ChangeScene takes the lock itself, so without this check a second press would ask for it
    // too.
    if (LockGuard::IsLocked(mutex)) co_return;
    co_await ChangeScene(mutex,
                         [command, options]() -> Task<> { return SystemContext::Forward(command, options); });
}

}  // namespace Zentile

/*
 * Runs a scene transition while holding the scene's lock, and logs and reboots when it throws.
 */
#include "ui/ChangeScene.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"

namespace Zentile {

Engine::Task<> ChangeScene(Engine::Ref<ContextMutex> mutex, std::function<Engine::Task<>()> transition) {
    const MutexLock lock = co_await LockGuard::Lock(mutex);
    try {
        co_return co_await transition();
    } catch (const std::exception& error) {
        Engine::Log::Warning("The scene cannot be changed: {}", error.what());
    }
    // Stands after the handler because a catch block cannot contain co_await. Success has returned
    // above, and the lock is still held here.
    co_await SystemContext::Reboot();
}

}  // namespace Zentile

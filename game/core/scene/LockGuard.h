#pragma once

#include "core/scene/ContextMutex.h"

/// The way to a scene's mutex that may be missing or destroyed: such a one never blocks.
///
///     button->OnClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] { return Buy(); });
///     const MutexLock lock = co_await LockGuard::Lock(_mutex);
namespace Zentile::LockGuard {

inline Engine::Task<MutexLock> Lock(const Engine::Ref<ContextMutex>& mutex) {
    return mutex ? mutex->Lock() : Engine::Done(MutexLock());
}

inline bool IsLocked(const Engine::Ref<ContextMutex>& mutex) {
    return mutex && mutex->IsLocked();
}

inline bool IsUnlocked(const Engine::Ref<ContextMutex>& mutex) {
    return !IsLocked(mutex);
}

/// `IsUnlocked` as a stream's filter.
inline auto WhileUnlocked(Engine::Ref<ContextMutex> mutex) {
    return [mutex] { return IsUnlocked(mutex); };
}

}  // namespace Zentile::LockGuard

#pragma once

#include "engine/object/Component.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Holds a `ContextMutex` until it ends. One that was made empty holds nothing.
using MutexLock = Engine::Subscription;

/// Makes one operation of the player's run at a time in a scene: handlers hold it through their waits, and
/// button streams pass only while it is free, so that taps meanwhile are lost rather than queued. It is not
/// re-entrant.
class ContextMutex final : public Engine::Component {
public:
    enum class Status { Idle, Active };

    /// Takes the mutex: at once when it is free, else in the first update step that finds it so. A mutex that
    /// is destroyed meanwhile gives an empty lock.
    Engine::Task<MutexLock> Lock();
    bool IsLocked() const { return _status == Status::Active; }

    Engine::Stream<> OnLocked() const { return _onLocked.AsStream(); }
    /// Emits when a lock ends. Its listeners still see the mutex locked.
    Engine::Stream<> OnUnlocked() const { return _onUnlocked.AsStream(); }

private:
    void Release();

    Status _status = Status::Idle;
    Engine::Subject<> _onLocked{*this};
    Engine::Subject<> _onUnlocked{*this};
};

}  // namespace Zentile

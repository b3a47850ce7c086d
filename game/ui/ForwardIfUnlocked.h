#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/SystemContext.h"

namespace Zentile {

/// What a button does that leads to another scene: nothing while this one is locked, else `ChangeScene`
/// forward.
Engine::Task<> ForwardIfUnlocked(Engine::Ref<ContextMutex> mutex, TransitionCommand command,
                                 ForwardOptions options = {});

}  // namespace Zentile

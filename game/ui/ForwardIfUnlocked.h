#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/SystemContext.h"

namespace Zentile {

/// Goes forward to another scene with `ChangeScene`, or does nothing while the present scene is locked. It is
/// the handler for a button that leads to another scene.
Engine::Task<> ForwardIfUnlocked(Engine::Ref<ContextMutex> mutex, TransitionCommand command,
                                 ForwardOptions options = {});

}  // namespace Zentile

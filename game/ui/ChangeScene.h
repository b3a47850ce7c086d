#pragma once

#include "core/scene/ContextMutex.h"

namespace Zentile {

/// Runs a transition under the scene's lock, and reboots when it fails.
Engine::Task<> ChangeScene(Engine::Ref<ContextMutex> mutex, std::function<Engine::Task<>()> transition);

}  // namespace Zentile

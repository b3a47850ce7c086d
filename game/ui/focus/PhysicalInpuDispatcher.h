#pragma once

#include "engine/input/Keys.h"

namespace Zentile::PhysicalInpuDispatcher {

/// Emits once in each frame in which the back key went down, whoever has the focus.
inline Engine::Stream<> GetBackTrigger() {
    return Engine::Keys::OnBack();
}

}  // namespace Zentile::PhysicalInpuDispatcher

#pragma once

#include "engine/object/Object.h"

namespace Zentile::FindInterface {

/// Calls `action` with every component that is a `Handler` on the object's ancestors, nearest first.
template <class Handler, class Action>
void DispatchEventToParenet(const Engine::Object& object, Action action) {
    for (const Engine::Ref<Handler>& handler : object.GetAllInAncestors<Handler>()) {
        if (handler) action(*handler);
    }
}

}  // namespace Zentile::FindInterface

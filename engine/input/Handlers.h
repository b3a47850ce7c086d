#pragma once

#include "engine/base/Log.h"
#include "engine/object/Object.h"

/// Finding and calling the components that implement an input interface. Only running ones count.
namespace Engine::Handlers {

/// The first handler on `object`; null when it has none.
template <class Handler>
Handler* On(const Object& object) {
    for (Component* component : object.Components()) {
        if (auto* handler = dynamic_cast<Handler*>(component); handler && component->IsRunning())
            return handler;
    }
    return nullptr;
}

/// `object` itself if it has a handler, else its nearest ancestor that has one.
template <class Handler>
Ref<Object> Nearest(Object* object) {
    while (object && !On<Handler>(*object)) object = object->Parent();
    return object;
}

/// Calls `call` with each handler on the object, in the home of its scene. What it throws is logged.
template <class Handler, class Call>
void Each(const Ref<Object>& object, Call call) {
    if (!object) return;
    const Home::Scope scope(object->TaskHome());
    for (Component* component : std::vector(object->Components())) {
        auto* handler = dynamic_cast<Handler*>(component);
        if (handler && component->IsRunning()) Log::Guarded("An input handler", [&] { call(*handler); });
    }
}

}  // namespace Engine::Handlers

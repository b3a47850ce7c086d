#pragma once

#include "engine/base/TypeName.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"

namespace Net {

/// Makes a `Base` component findable as the one `T`. Unlike `SingletonMonoBehaviour` it neither makes its
/// object resident nor removes a copy, and what it finds may be of a class derived from `T`.
template <class T, class Base = Engine::Component>
class SingletonBehaviour : public Base {
public:
    /// The one instance, which is found and never created. Throws `InvalidOperationError` when there is none.
    static T& Instance() {
        Engine::Ref<T>& found = Engine::Services::State<Slot>().instance;
        if (!found) found = Engine::Scenes::FindActive<T>();
        if (!found) throw Engine::InvalidOperationError("there is no " + Engine::TypeName(typeid(T)));
        return *found.Get();
    }

protected:
    /// Called once, as soon as the component has been added.
    virtual void initialize() {}

private:
    struct Slot {
        Engine::Ref<T> instance;
    };

    void Wake() final { initialize(); }
};

}  // namespace Net

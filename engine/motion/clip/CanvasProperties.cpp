#include "engine/motion/clip/CanvasProperties.h"

#include "engine/content/Registration.h"

namespace Engine {

Component* FindComponent(const Object& object, std::string_view className) {
    const RegisteredClass* registered = RegisteredClass::Find(className);
    for (Component* component : object.Components()) {
        if (registered && typeid(*component) == registered->type) return component;
    }
    return nullptr;
}

void OfferCanvasProperties(Component&, PropertyOffer&) {}

}  // namespace Engine

#pragma once

#include "engine/canvas/Group.h"

/// Showing and hiding. Each does nothing for a group, object or component that is missing.
namespace Zentile::CanvasGroupExtension {

/// Whether it takes touches and its controls act. Its alpha stays.
void SetInteractable(const Engine::Ref<Engine::Group>& group, bool status);

/// The same, with an alpha of 1 or 0. The object stays active.
void SetVisible(const Engine::Ref<Engine::Group>& group, bool status);

/// Through the object's group; by activating it when it has none, or has an animator, which would drive the
/// group back.
void SetVisible(const Engine::Ref<Engine::Object>& object, bool status);

/// As for the component's object.
template <std::derived_from<Engine::Component> T>
void SetVisible(const Engine::Ref<T>& component, bool status) {
    if (component) SetVisible(component->GetObject(), status);
}

}  // namespace Zentile::CanvasGroupExtension

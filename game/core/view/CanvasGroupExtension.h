#pragma once

#include "engine/canvas/Group.h"

/// Shows and hides things. Each function does nothing for a group, object or component that is missing.
namespace Zentile::CanvasGroupExtension {

/// Sets whether the group takes touches and its controls act. Its alpha stays.
void SetInteractable(const Engine::Ref<Engine::Group>& group, bool status);

/// Makes the group interactable with an alpha of 1, or not interactable with an alpha of 0. The object stays
/// active.
void SetVisible(const Engine::Ref<Engine::Group>& group, bool status);

/// Shows or hides an object through its group. One that has no group, or has an animator, which would drive
/// the group back, is activated or deactivated instead.
void SetVisible(const Engine::Ref<Engine::Object>& object, bool status);

/// Shows or hides the component's object.
template <std::derived_from<Engine::Component> T>
void SetVisible(const Engine::Ref<T>& component, bool status) {
    if (component) SetVisible(component->GetObject(), status);
}

}  // namespace Zentile::CanvasGroupExtension

#pragma once

#include "engine/motion/clip/Animatable.h"
#include "engine/object/Object.h"

namespace Engine {

/// The first component of that registered class, or null. "Graphic" and "Image" also find what derives from
/// them.
Component* FindComponent(const Object& object, std::string_view className);

/// What rects, groups and graphics offer to clips. It is told here because the canvas knows nothing of
/// motion.
void OfferCanvasProperties(Component& component, PropertyOffer& offer);

}  // namespace Engine

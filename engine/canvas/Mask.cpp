/*
 * Turns a mask's rect, less its padding, into the upright screen box that stays open.
 */
#include "engine/canvas/Mask.h"

#include "engine/canvas/InsetsField.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Mask> registration;

}  // namespace

void Mask::Describe(Fields& fields) {
    fields.Optional("padding", _padding);
}

Box Mask::Opening(const Placement& placement) const {
    const Box inside = placement.bounds.Inset(_padding);
    // Padding that uses up the rect leaves nothing open.
    return inside.IsEmpty() ? Box{} : placement.toWorld.Around(inside);
}

}  // namespace Engine

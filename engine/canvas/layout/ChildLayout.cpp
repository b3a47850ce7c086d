/*
 * Gives the arranging layouts their list of children, their alignment and the step that places one
 * child along one axis. Offsets count from the left or the top, and `Put` converts them to a plane
 * in which y grows upwards.
 */
#include "engine/canvas/layout/ChildLayout.h"

#include "engine/canvas/InsetsField.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<IgnoreLayout> registration;

}  // namespace

void ChildLayout::Describe(Fields& fields) {
    fields.Optional("padding", _padding);
    fields.Optional("align", _align);
}

std::vector<Rect*> ChildLayout::Children() const {
    std::vector<Rect*> rects;
    for (const Object* child : GetObject().Children()) {
        Rect* rect = child->IsActive() ? child->Peek<Rect>() : nullptr;
        if (rect && !child->Peek<IgnoreLayout>()) rects.push_back(rect);
    }
    return rects;
}

float ChildLayout::OffsetFor(Axis axis, Box inside, float length) const {
    const Vector2 fraction = FractionOf(_align);
    // The fraction's y counts from the bottom, hence the flip. Content longer than the inside
    // gives an offset of 0 or less.
    return (Along(axis, inside.Size()) - length) * (axis == Axis::Horizontal ? fraction.x : 1 - fraction.y);
}

void ChildLayout::Put(Rect& child, Axis axis, Box inside, float offset, float length) {
    child.SetSize(axis, length);
    // With the top at 50, an offset of 10 and a length of 20, the child spans 20 to 40.
    const float low = axis == Axis::Horizontal ? inside.min.x + offset : inside.max.y - offset - length;
    Vector2 position = child.LocalPosition();
    Along(axis, position) = low + length * Along(axis, child.Pivot());
    child.SetLocalPosition(position);
}

}  // namespace Engine

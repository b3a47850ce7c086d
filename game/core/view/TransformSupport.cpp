#include "core/view/TransformSupport.h"

#include "core/util/MathOperation.h"

using namespace Engine;

namespace Zentile::TransformSupport {
namespace {

/// The distance from the rect's low edge to its pivot, on the screen.
float WorldLead(const Rect& rect, Axis axis) {
    return GetShape(rect, axis) * Along(axis, rect.Pivot());
}

/// The distance from the parent's low edge to its pivot, in the parent's plane.
float ParentLead(const Rect& rect, Axis axis) {
    const Rect* parent = rect.Parent();
    return parent ? Along(axis, parent->Pivot() * parent->Size()) : 0;
}

Vector2 With(Vector2 vector, Axis axis, float value) {
    Along(axis, vector) = value;
    return vector;
}

}  // namespace

float GetShape(const Rect& rect, Axis axis) {
    return Along(axis, rect.Size() * rect.WorldScale());
}

void SetShape(const Ref<Rect>& rect, Axis axis, float stride) {
    const float scale = Along(axis, rect->WorldScale());
    if (!MathOperation::Approximately(scale, 0)) rect->SetSize(axis, stride / scale);
}

float GetPosition(const Rect& rect, Axis axis) {
    return Along(axis, rect.WorldPosition()) - WorldLead(rect, axis);
}

void SetPosition(Rect& rect, Axis axis, float position) {
    rect.SetWorldPosition(With(rect.WorldPosition(), axis, WorldLead(rect, axis) + position));
}

float GetLocalPosition(const Rect& rect, Axis axis) {
    return ParentLead(rect, axis) + Along(axis, rect.LocalPosition()) - WorldLead(rect, axis);
}

void SetLocalPosition(Rect& rect, Axis axis, float position) {
    const float lead = Along(axis, rect.Size() * rect.Scale() * rect.Pivot());
    rect.SetLocalPosition(With(rect.LocalPosition(), axis, lead + position - ParentLead(rect, axis)));
}

float CalculateChildPosition(const Rect& rect, Axis axis, float position) {
    return Along(axis, rect.WorldPosition()) + position * Along(axis, rect.WorldScale());
}

Vector2 CalculateLocateScale(const Rect& rect) {
    // Asked of the parent, because the rect's own scale may be 0 and cannot be divided out.
    const Rect* parent = rect.Parent();
    return parent ? parent->WorldScale() : Vector2{1, 1};
}

float CalculateLocateScale(const Rect& rect, Axis axis) {
    return Along(axis, CalculateLocateScale(rect));
}

}  // namespace Zentile::TransformSupport

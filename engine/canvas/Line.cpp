/*
 * Paints a thick line as two triangles that form a rectangle around the segment.
 */
#include "engine/canvas/Line.h"

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Line> registration;

}  // namespace

void Line::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("from", _from);
    fields.Optional("to", _to);
    fields.Optional("thickness", _thickness);
}

void Line::Paint(Painter& painter) {
    const Vector2 along = _to - _from;
    // Equal ends give no direction, and the division by the length below would be by zero.
    if (along == Vector2{}) return;
    // The perpendicular is as long as the line, so dividing by that length leaves half the
    // thickness: (30, 40) at thickness 10 gives (-4, 3).
    const Vector2 half = Vector2{-along.y, along.x} * (_thickness / 2 / along.Length());
    const Painter::Point corners[] = {{_from - half}, {_from + half}, {_to - half}, {_to + half}};
    painter.Triangles(corners, std::array{0, 1, 2, 2, 1, 3});
}

}  // namespace Engine

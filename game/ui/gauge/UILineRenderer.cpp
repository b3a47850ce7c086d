/*
 * Keeps its own end points and width, and hands them to the underlying `Line` when it paints.
 */
#include "ui/gauge/UILineRenderer.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<UILineRenderer> registration;
}  // namespace

void UILineRenderer::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("startPosition", _startPosition);
    fields.Optional("stopPosition", _stopPosition);
    fields.Optional("size", _size);
}

void UILineRenderer::Paint(Painter& painter) {
    // The setters only store their values, so this copying must precede `Line::Paint`.
    SetEnds(_startPosition, _stopPosition);
    SetThickness(_size);
    Line::Paint(painter);
}

}  // namespace Zentile

/*
 * Fills the boxes last shown with white quads of their own alpha, moving them from the rect's
 * corner to that of the painter's bounds.
 */
#include "engine/controls/TextMarks.h"

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<TextMarks> registration;

}  // namespace

void TextMarks::Paint(Painter& painter) {
    const Vector2 corner = painter.Bounds().min;
    for (const auto& [box, alpha] : _marks) {
        painter.Quad({corner + box.min, corner + box.max}, Painter::kWholeSprite, {1, 1, 1, alpha});
    }
}

}  // namespace Engine

#pragma once

#include "engine/canvas/Painter.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// Paints a laid-out text into the painter's rect, links underlined. Text that is neither scaled nor turned
/// sits on whole pixels and is as sharp as the screen allows. `color` is for the characters that have none of
/// their own.
void PaintGlyphs(Painter& painter, const TextLayout& layout, Color color);

}  // namespace Engine

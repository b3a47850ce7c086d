#pragma once

#include "core/view/TransformSupport.h"

namespace Zentile {

/// Gives a rect its width, and its left edge from that of its parent, in canvas units. A missing rect is
/// skipped.
inline void PlaceAcross(const Engine::Ref<Engine::Rect>& rect, float left, float width) {
    if (!rect) return;
    rect->SetSize(Engine::Axis::Horizontal, width);
    TransformSupport::SetHorizontalLocalPosition(*rect, left);
}

}  // namespace Zentile

#pragma once

#include <vector>
#include "engine/canvas/Graphic.h"

namespace Engine {

/// What lies under a point of the screen, on the canvases of the top scene and of resident objects.
/// `Canvas::GraphicsAt` tells which graphics count.
class HitTest {
public:
    /// The graphics under the point, topmost first. The pointers are good until the end of the frame.
    static std::vector<Graphic*> At(Vector2 point);
    /// The object of the topmost graphic under the point; none where nothing catches pointers.
    static Ref<Object> Top(Vector2 point);
};

}  // namespace Engine

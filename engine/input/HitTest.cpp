/*
 * Collects the graphics under a point from all shown canvases that are on top, and picks the first
 * as the topmost.
 */
#include "engine/input/HitTest.h"

#include "engine/canvas/Canvas.h"

namespace Engine {

std::vector<Graphic*> HitTest::At(Vector2 point) {
    std::vector<Graphic*> hits;
    for (const Canvas* canvas : Canvas::Shown()) {
        if (!canvas->GetObject().IsOnTop()) continue;
        const std::vector<Graphic*> inFront = canvas->GraphicsAt(point);
        // Each later canvas goes in front of those before it: A with a1, then B with b1 and b2,
        // gives b1, b2, a1.
        hits.insert(hits.begin(), inFront.begin(), inFront.end());
    }
    return hits;
}

Ref<Object> HitTest::Top(Vector2 point) {
    const std::vector<Graphic*> hits = At(point);
    return hits.empty() ? nullptr : &hits.front()->GetObject();
}

}  // namespace Engine

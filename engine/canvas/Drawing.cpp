/*
 * Turns canvases into pictures: each is walked back to front, its graphics paint into one shared
 * DrawList, and the list is then drawn on the renderer's current target. Pictures of the screen
 * take their canvases from Canvas::Shown; the picture of a single canvas does not ask it and draws
 * on a temporary target.
 */
#include "engine/canvas/Drawing.h"

#include "engine/base/Log.h"
#include "engine/canvas/DrawList.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Painter.h"
#include "engine/lifetime/Services.h"
#include "engine/platform/Platform.h"

namespace Engine {
namespace {

constexpr Color kBackdrop{0, 0, 0};

void Draw(Renderer& renderer, std::span<const Canvas* const> canvases) {
    DrawList& list = Services::State<DrawList>();
    for (const Canvas* canvas : canvases) {
        canvas->Walk(Canvas::Skip::Invisible, [&](Graphic& graphic, const Appearance& appearance) {
            // Paint is not called at all then, even if it would choose another colour with
            // UseColor.
            if (graphic.GetColor().a <= 0 || graphic.FadeAlpha() <= 0) return;
            Painter painter(renderer, list, graphic, appearance);
            Log::Guarded("Painting", [&] { graphic.Paint(painter); });
        });
    }
    renderer.Clear(kBackdrop);
    list.Submit(renderer);
}

Renderer& DrawScreen() {
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    Draw(renderer, Canvas::Shown());
    return renderer;
}

}  // namespace

void Drawing::Present() {
    DrawScreen().Present();
}

Bitmap Drawing::TakePicture() {
    return DrawScreen().ReadPixels();
}

Bitmap Drawing::TakePicture(const Canvas& canvas, int width, int height) {
    Renderer& renderer = Services::Get<Platform>().GetRenderer();
    // Declared before the Subscription and so destroyed after it: the pixels are read, the former
    // target is restored, and only then does this one go.
    const std::unique_ptr<Texture> target = renderer.MakeTarget(width, height);
    const Subscription restore(
        [&renderer, former = renderer.SetTarget(target.get())] { renderer.SetTarget(former); });
    Draw(renderer, std::array{&canvas});
    return renderer.ReadPixels();
}

}  // namespace Engine

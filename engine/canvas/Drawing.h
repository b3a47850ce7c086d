#pragma once

#include "engine/platform/Bitmap.h"

namespace Engine {

class Canvas;

/// Makes pictures of the canvases as they stand. It keeps nothing from one picture to the next but textures.
class Drawing {
public:
    /// Draws the screen and shows it. The frame calls this where there is a window.
    static void Present();
    /// Draws the screen and reads it back, with or without a window.
    static Bitmap TakePicture();
    /// Draws one canvas alone on a surface of its own; the screen is left as it was.
    static Bitmap TakePicture(const Canvas& canvas, int width, int height);
};

}  // namespace Engine

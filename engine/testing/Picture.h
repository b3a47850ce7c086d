#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/platform/Bitmap.h"

namespace Engine::Testing {

/// What the screen shows. The same renderer always gives the same bytes; two renderers differ a little, so
/// compare with a tolerance whatever was not drawn in the same run.
class Picture {
public:
    /// Draws the running application's canvases as they stand now.
    static Picture Take();
    explicit Picture(Bitmap bitmap) : _bitmap(std::move(bitmap)) {}

    const Bitmap& Pixels() const { return _bitmap; }

    /// The pixel at a screen point, in pixels from the bottom-left corner, as rects and fingers count.
    Pixel At(Vector2 point) const;
    /// Whether no channel there is further than `tolerance`, of 255, from the colour's.
    bool Shows(Vector2 point, Color color, int tolerance = 3) const;
    /// The number of pixels that show the colour, in the sense of `Shows`.
    int Count(Color color, int tolerance = 3) const;
    /// The number of pixels with a channel further than `tolerance` from the other's; all, if the sizes
    /// differ.
    int Differences(const Picture& other, int tolerance = 0) const;

    /// Writes "<name>.png" into the build's folder "pictures", for a person to look at, and gives its path.
    std::filesystem::path Save(std::string_view name) const;

private:
    Bitmap _bitmap;
};

}  // namespace Engine::Testing

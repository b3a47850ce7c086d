/*
 * Takes a bitmap of the screen and compares its pixels with a colour or with another picture.
 * Colours are premultiplied before they are compared, and a match looks at red, green and blue but
 * not at alpha.
 */
#include "engine/testing/Picture.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/canvas/Drawing.h"
#include "engine/platform/Png.h"
#include "engine/setup/Installation.h"

namespace Engine::Testing {
namespace {

bool AreClose(Pixel a, Pixel b, int tolerance) {
    return std::abs(a.r - b.r) <= tolerance && std::abs(a.g - b.g) <= tolerance &&
           std::abs(a.b - b.b) <= tolerance;
}

}  // namespace

Picture Picture::Take() {
    return Picture(Drawing::TakePicture());
}

Pixel Picture::At(Vector2 point) const {
    // Must come before the casts below, which cut towards zero and would turn -0.5 into a valid 0.
    if (point.x < 0 || point.y < 0 || point.x >= _bitmap.width || point.y >= _bitmap.height) {
        throw OutOfRangeError("the point is not on the picture");
    }
    // Points count from the bottom and rows from the top: at a height of 100, y = 0 is row 99 and
    // y = 99.5 is row 0.
    return _bitmap.At(static_cast<int>(point.x), _bitmap.height - 1 - static_cast<int>(point.y));
}

bool Picture::Shows(Vector2 point, Color color, int tolerance) const {
    return AreClose(At(point), Premultiplied(color), tolerance);
}

int Picture::Count(Color color, int tolerance) const {
    const Pixel wanted = Premultiplied(color);
    int count = 0;
    for (const Pixel pixel : _bitmap.pixels) count += AreClose(pixel, wanted, tolerance);
    return count;
}

int Picture::Differences(const Picture& other, int tolerance) const {
    const std::vector<Pixel>& ours = _bitmap.pixels;
    const std::vector<Pixel>& theirs = other._bitmap.pixels;
    // Equal widths and equal numbers of pixels mean equal heights too.
    if (_bitmap.width != other._bitmap.width || ours.size() != theirs.size()) {
        return static_cast<int>(std::max(ours.size(), theirs.size()));
    }
    int count = 0;
    for (std::size_t i = 0; i < ours.size(); ++i) count += !AreClose(ours[i], theirs[i], tolerance);
    return count;
}

std::filesystem::path Picture::Save(std::string_view name) const {
    const auto path = Installation::Programs().parent_path() / "pictures" / (std::string(name) + ".png");
    Files::Write(path, Png::EncodeQuickly(_bitmap)).OrThrow();
    return path;
}

}  // namespace Engine::Testing

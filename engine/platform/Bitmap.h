#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"

namespace Engine {

struct Pixel {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 0;

    bool operator==(const Pixel&) const = default;
};

/// These convert between straight alpha, as in files and colours, and the premultiplied alpha that is drawn
/// with.
Pixel Premultiplied(Color color);
Pixel Premultiplied(Pixel straight);
Pixel Straight(Pixel premultiplied);

/// A picture in memory, top row first as in a file.
struct Bitmap {
    Bitmap() = default;
    Bitmap(int width, int height, Pixel fill = {})
        : width(width), height(height), pixels(static_cast<std::size_t>(width) * height, fill) {}

    Pixel& At(int column, int row) { return pixels[static_cast<std::size_t>(row) * width + column]; }
    const Pixel& At(int column, int row) const {
        return pixels[static_cast<std::size_t>(row) * width + column];
    }

    /// A copy half as wide and high, rounded up; each pixel is the mean of those it replaces.
    Bitmap Halved() const;

    bool operator==(const Bitmap&) const = default;

    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};

}  // namespace Engine

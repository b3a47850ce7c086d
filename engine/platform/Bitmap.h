#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

struct Pixel {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 0;

    bool operator==(const Pixel&) const = default;
};

/// A picture in memory, top row first as in a file.
struct Bitmap {
    Bitmap() = default;
    Bitmap(int width, int height, Pixel fill = {})
        : width(width), height(height), pixels(static_cast<std::size_t>(width) * height, fill) {}

    Pixel& At(int column, int row) { return pixels[static_cast<std::size_t>(row) * width + column]; }
    const Pixel& At(int column, int row) const {
        return pixels[static_cast<std::size_t>(row) * width + column];
    }

    bool operator==(const Bitmap&) const = default;

    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};

}  // namespace Engine

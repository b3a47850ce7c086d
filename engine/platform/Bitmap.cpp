/*
 * Converts pixels between straight and premultiplied alpha, rounding to the nearest step, and
 * halves pictures by averaging blocks of four pixels.
 */
#include "engine/platform/Bitmap.h"

#include <algorithm>

namespace Engine {

Pixel Premultiplied(Color color) {
    // Written so that a channel that is not a number comes out as 0.
    const auto unit = [](float value) { return value > 0 ? std::min(value, 1.0f) : 0.0f; };
    const float alpha = unit(color.a) * 255;
    const auto channel = [&](float value) { return static_cast<std::uint8_t>(unit(value) * alpha + 0.5f); };
    // `channel(1)` is the alpha itself, rounded like the colours, so none of them exceeds it: an
    // alpha of 0.5 gives 128, and a red of 0.5 with it 64.
    return {channel(color.r), channel(color.g), channel(color.b), channel(1)};
}

Pixel Premultiplied(Pixel straight) {
    if (straight.a == 255) return straight;
    // Adding 127 rounds to the nearest: 101 at alpha 128 is 12928 / 255 = 50.7 and becomes 51.
    const auto channel = [&](int value) {
        return static_cast<std::uint8_t>((value * straight.a + 127) / 255);
    };
    return {channel(straight.r), channel(straight.g), channel(straight.b), straight.a};
}

Pixel Straight(Pixel premultiplied) {
    const int alpha = premultiplied.a;
    // An alpha of 0 must not reach the division below.
    if (alpha == 0 || alpha == 255) return premultiplied;
    const auto channel = [&](int value) {
        // Added light may have a channel above its alpha: 200 at alpha 100 would come to 510,
        // hence the limit.
        return static_cast<std::uint8_t>(std::min(255, (value * 255 + alpha / 2) / alpha));
    };
    return {channel(premultiplied.r), channel(premultiplied.g), channel(premultiplied.b), premultiplied.a};
}

Bitmap Bitmap::Halved() const {
    Bitmap half((width + 1) / 2, (height + 1) / 2);
    for (int row = 0; row < half.height; ++row) {
        const Pixel* upper = &At(0, 2 * row);
        // An odd last row stands in for its missing neighbour: of 5 rows, row 2 of the half reads
        // row 4 twice. Columns do the same.
        const Pixel* lower = &At(0, std::min(2 * row + 1, height - 1));
        for (int column = 0; column < half.width; ++column) {
            const int left = 2 * column;
            const int right = std::min(left + 1, width - 1);
            const auto mean = [&](std::uint8_t Pixel::* channel) {
                const int sum = upper[left].*channel + upper[right].*channel + lower[left].*channel +
                                lower[right].*channel;
                return static_cast<std::uint8_t>((sum + 2) / 4);
            };
            half.At(column, row) = {mean(&Pixel::r), mean(&Pixel::g), mean(&Pixel::b), mean(&Pixel::a)};
        }
    }
    return half;
}

}  // namespace Engine

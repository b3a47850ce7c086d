/*
 * Shifts colours by way of hue, saturation and value, and bakes shifted copies of sprites. The
 * sprite form runs each pixel through the colour form and remembers its last result, so asking
 * again with nothing changed costs only a comparison.
 */
#include "engine/canvas/ColorShift.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Sprite.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<ColorShift> registration;

using Hsv = ColorShift::Amounts;

Hsv ToHsv(Color color) {
    const auto [least, most] = std::minmax({color.r, color.g, color.b});
    const float range = most - least;
    // Greys have no hue and would divide by zero below. They count as hue 0, so added saturation
    // turns them red.
    if (range <= 0) return {0, 0, most};
    // Counted in sixths of the circle from red: pure blue gives 0 / 1 + 4 = 4, hue 0.667. Between
    // blue and red it can be negative, which ToColor wraps.
    const float sixths = most == color.r   ? (color.g - color.b) / range
                         : most == color.g ? (color.b - color.r) / range + 2
                                           : (color.r - color.g) / range + 4;
    return {sixths / 6, range / most, most};
}

Color ToColor(Hsv hsv) {
    const auto channel = [&](float offset) {
        const float sixths = std::fmod(offset + 6 * (hsv.hue - std::floor(hsv.hue)), 6.0f);
        return hsv.value * (1 - hsv.saturation * std::clamp(std::min(sixths, 4 - sixths), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1)};
}

}  // namespace

void ColorShift::Describe(Fields& fields) {
    fields.Optional("hue", _amounts.hue);
    fields.Optional("saturation", _amounts.saturation);
    fields.Optional("value", _amounts.value);
}

Color ColorShift::Apply(Color color) const {
    const Hsv hsv = ToHsv(color);
    return ToColor({hsv.hue + _amounts.hue, std::clamp(hsv.saturation + _amounts.saturation, 0.0f, 1.0f),
                    std::clamp(hsv.value + _amounts.value, 0.0f, 1.0f)})
        .WithAlpha(color.a);
}

const Sprite& ColorShift::Apply(const Sprite& sprite, Color tint) {
    // Opacity stays out of the comparison, so a fade does not cause the pixels to be shifted anew.
    tint.a = 1;
    // A destroyed source locks to null, so a new sprite at the same address is not mistaken for
    // it.
    if (_last.source.lock().get() == &sprite && _last.tint == tint && _last.amounts == _amounts)
        return *_last.sprite;

    Bitmap bitmap = sprite.Pixels();
    for (Pixel& pixel : bitmap.pixels) {
        const Pixel opaque =
            Premultiplied(Apply(Color{pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f} * tint));
        pixel = {opaque.r, opaque.g, opaque.b, pixel.a};
    }
    _last = {sprite.weak_from_this(), tint, _amounts, std::make_shared<Sprite>(std::move(bitmap))};
    return *_last.sprite;
}

}  // namespace Engine

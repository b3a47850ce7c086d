#pragma once

#include <optional>
#include <string_view>

namespace Engine {

/// A colour in sRGB with straight alpha, each channel from 0 to 1. White unless told otherwise, since colours
/// tint.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    bool operator==(const Color&) const = default;
    constexpr Color operator*(Color tint) const { return {r * tint.r, g * tint.g, b * tint.b, a * tint.a}; }
};

/// The colour that the text spells; none unless it is "#RRGGBB" or "#RRGGBBAA".
std::optional<Color> ParseColor(std::string_view text);

}  // namespace Engine

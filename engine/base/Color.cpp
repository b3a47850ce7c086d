/*
 * Reads a colour by way of `FromHex`; text that it refuses becomes an empty list and fails the
 * count below.
 */
#include "engine/base/Color.h"

#include "engine/base/Bytes.h"

namespace Engine {

std::optional<Color> ParseColor(std::string_view text) {
    Bytes channels = text.starts_with('#') ? FromHex(text.substr(1)).value_or(Bytes()) : Bytes();
    // Without alpha the colour is opaque: "#FF0000" becomes 255, 0, 0, 255.
    if (channels.size() == 3) channels.push_back(255);
    if (channels.size() != 4) return std::nullopt;
    return Color{channels[0] / 255.0f, channels[1] / 255.0f, channels[2] / 255.0f, channels[3] / 255.0f};
}

}  // namespace Engine

/*
 * Converts between text, bytes and hexadecimal digits. The two views point into the caller's
 * memory and must not outlive it.
 */
#include "engine/base/Bytes.h"

#include <fmt/format.h>

#include <charconv>

namespace Engine {

ByteView AsBytes(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

std::string_view AsText(ByteView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

std::string ToHex(ByteView bytes) {
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::optional<Bytes> FromHex(std::string_view digits) {
    if (digits.size() % 2 != 0) return std::nullopt;
    Bytes bytes(digits.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char* pair = digits.data() + 2 * i;
        // Parsing stops at the first character that is no digit: "4f" gives 79, while "4g" stops
        // one short and spoils the whole text.
        if (std::from_chars(pair, pair + 2, bytes[i], 16).ptr != pair + 2) return std::nullopt;
    }
    return bytes;
}

}  // namespace Engine

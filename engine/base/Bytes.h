#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

/// The same memory seen as bytes or as text; nothing is copied.
ByteView AsBytes(std::string_view text);
std::string_view AsText(ByteView bytes);

Bytes ToBytes(std::string_view text);

/// The bytes as text, two lower-case hexadecimal digits for each.
std::string ToHex(ByteView bytes);

/// The bytes that the text spells; none unless it is pairs of hexadecimal digits.
std::optional<Bytes> FromHex(std::string_view digits);

}  // namespace Engine

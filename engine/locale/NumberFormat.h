#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Writes numbers for the `Formatter`, whose header lists the formats.
namespace Engine::NumberFormat {

std::string ToText(std::int64_t number, std::string_view format);
std::string ToText(float number, std::string_view format);
std::string ToText(double number, std::string_view format);

}  // namespace Engine::NumberFormat

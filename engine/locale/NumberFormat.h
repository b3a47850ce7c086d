#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// The numbers of the `Formatter`, which lists the formats.
namespace Engine::NumberFormat {

std::string ToText(std::int64_t number, std::string_view format);
std::string ToText(float number, std::string_view format);
std::string ToText(double number, std::string_view format);

}  // namespace Engine::NumberFormat

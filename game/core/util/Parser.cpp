#include "core/util/Parser.h"

using namespace Engine;

namespace Zentile {

std::optional<std::string> Parser::OptionalText(std::string_view key) const {
    const auto* text = Find<std::string>(key);
    return text ? std::optional(*text) : std::nullopt;
}

std::span<const Json> Parser::Array(std::string_view key) const {
    const auto* array = Find<JsonArray>(key);
    return array ? std::span(*array) : std::span<const Json>();
}

}  // namespace Zentile

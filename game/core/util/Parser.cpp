/*
 * Reads values out of one JSON object by key. The lenient readers go through `Find` and give
 * something empty when a value does not fit, while the `Require` family throws. Spans and
 * references returned here point into the borrowed JSON, which must outlive them.
 */
#include "core/util/Parser.h"

#include <fmt/core.h>

#include "core/util/DateTimeConverter.h"
#include "engine/base/Errors.h"

using namespace Engine;

namespace Zentile {

// False without an object, so a missing parent is not taken for one that omits the key.
bool Parser::LeavesOut(std::string_view key) const {
    const Json* value = _object ? _object->Find(key) : nullptr;
    return _object && (!value || value->IsNull());
}

std::optional<std::string> Parser::OptionalText(std::string_view key) const {
    const auto* text = Find<std::string>(key);
    return text ? std::optional(*text) : std::nullopt;
}

std::span<const Json> Parser::Array(std::string_view key) const {
    const auto* array = Find<JsonArray>(key);
    return array ? std::span(*array) : std::span<const Json>();
}

std::span<const JsonObject::Member> Parser::Members() const {
    if (!_object) return {};
    return {_object->begin(), _object->end()};
}

const std::string& Parser::RequiredText(std::string_view key) const {
    Require(key);
    // A null passes `Require`, since its key is there, and is refused here.
    const auto* text = Find<std::string>(key);
    if (!text) throw FormatError(fmt::format("\"{}\" is no text", key));
    return *text;
}

// An absent key reads as 0 and so gives the start of 1970 in UTC, as local time.
DateTime Parser::Date(std::string_view key) const {
    return DateTimeConverter::ToLocalizedDateTime(Long(key));
}

void Parser::Require(std::string_view key) const {
    if (!Contains(key)) throw MissingKeyError(fmt::format("\"{}\" is missing", key));
}

void Parser::RequireArray(std::string_view key) const {
    Require(key);
    if (!HasArray(key)) throw FormatError(fmt::format("\"{}\" is no array", key));
}

std::int64_t Parser::IntegerIn(std::string_view key, const Json& element) {
    const auto* integer = element.As<std::int64_t>();
    if (!integer) throw FormatError(fmt::format("an element of \"{}\" is no integer", key));
    return *integer;
}

}  // namespace Zentile

#pragma once

#include <compare>
#include <optional>
#include <string>

namespace Zentile {

/// A player's id as the server gives it. Case counts, and an unset id differs from the id "".
class UserIdentifier {
public:
    UserIdentifier() = default;
    UserIdentifier(std::optional<std::string> value) : _value(std::move(value)) {}
    UserIdentifier(std::string value) : _value(std::move(value)) {}
    UserIdentifier(const char* value) : _value(value) {}

    /// Whether it is neither unset nor empty.
    bool IsVaild() const { return _value && !_value->empty(); }
    /// The id's text; empty when the id is unset.
    std::string ToString() const { return _value.value_or(""); }

    /// The order is that of the texts, and is there for maps only.
    auto operator<=>(const UserIdentifier&) const = default;

private:
    std::optional<std::string> _value;
};

}  // namespace Zentile

#pragma once

#include <optional>
#include <span>
#include <string_view>

namespace Engine {

template <class Enum>
struct EnumName {
    Enum value;
    std::string_view name;
};

/// An enumeration whose members have names, so that content files can spell them. Declare beside it:
///
///     std::span<const Engine::EnumName<Axis>> NamesOf(Axis);
template <class Enum>
concept NamedEnum = requires(Enum value) { std::span<const EnumName<Enum>>(NamesOf(value)); };

/// The name of a member; none for a value that is no member.
template <NamedEnum Enum>
std::optional<std::string_view> NameOf(Enum value) {
    for (const auto& member : NamesOf(value)) {
        if (member.value == value) return member.name;
    }
    return std::nullopt;
}

template <NamedEnum Enum>
std::optional<Enum> ParseEnum(std::string_view name) {
    for (const auto& member : NamesOf(Enum{})) {
        if (member.name == name) return member.value;
    }
    return std::nullopt;
}

}  // namespace Engine

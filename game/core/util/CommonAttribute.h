#pragma once

#include <optional>
#include <string_view>

#include "engine/base/EnumNames.h"

namespace Zentile::CommonAttribute {

/// The fixed text that a member of an enumeration carries, which need not be its name. None for a member
/// without one and for a number that is no member. Declare beside the enumeration:
///
///     std::span<const Engine::EnumName<ActivityScene>> StringValuesOf(ActivityScene);
template <class Enum>
std::optional<std::string_view> GetStringValue(Enum value) {
    for (const Engine::EnumName<Enum>& member : StringValuesOf(value)) {
        if (member.value == value) return member.name;
    }
    return std::nullopt;
}

}  // namespace Zentile::CommonAttribute

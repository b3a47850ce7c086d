#pragma once

#include <algorithm>
#include <concepts>
#include <initializer_list>

/// What is open to the player. The numbers are those of the server and of the local files.
namespace Zentile {

enum class Accessibility { Lock = 0, Playable = 1 };

enum class Visibility { Visible = 0, Invisible = 1 };

/// Bits: how an official chart was unlocked, through the song lottery or through a pack of the store.
enum class ContentAccessibility { Lock = 0, GachaUnlock = 1, StoreUnlock = 2 };

/// Whether charts may be made for a song.
enum class EditAccessibility { Lock = 0, Editable = 3 };

/// Bits: the categories in which a song may be played.
enum class PlayCapability { None = 0, Arcade = 1, Unlimited = 2 };

/// The category in which one play runs.
enum class MusicPlayCategory { Arcade = 0, Unlimited = 1 };

template <class Enum>
concept AccessBits = std::same_as<Enum, ContentAccessibility> || std::same_as<Enum, PlayCapability>;

namespace EnumExtend {

constexpr Accessibility ToAccessibility(ContentAccessibility value) {
    return value == ContentAccessibility::Lock ? Accessibility::Lock : Accessibility::Playable;
}

constexpr Accessibility ToAccessibility(EditAccessibility value) {
    return value == EditAccessibility::Lock ? Accessibility::Lock : Accessibility::Playable;
}

/// Whether the two share a bit or are equal, so that no bits contain only no bits.
template <AccessBits Bits>
constexpr bool Contains(Bits target, Bits value) {
    return target == value || (static_cast<int>(target) & static_cast<int>(value)) != 0;
}

/// Whether `target` contains each of the values.
template <AccessBits Bits>
constexpr bool Contains(Bits target, std::initializer_list<Bits> values) {
    return std::ranges::all_of(values, [target](Bits value) { return Contains(target, value); });
}

}  // namespace EnumExtend
}  // namespace Zentile

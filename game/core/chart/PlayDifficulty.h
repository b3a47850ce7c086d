#pragma once

#include <span>

#include "engine/base/EnumNames.h"

namespace Zentile {

/// The three official charts of a song.
enum class PlayDifficulty { Basic, Advance, Extreme };

inline std::span<const Engine::EnumName<PlayDifficulty>> NamesOf(PlayDifficulty) {
    using enum PlayDifficulty;
    static constexpr Engine::EnumName<PlayDifficulty> kNames[] = {
        {Basic, "Basic"}, {Advance, "Advance"}, {Extreme, "Extreme"}};
    return kNames;
}

}  // namespace Zentile

#pragma once

#include "core/chart/PlayDifficulty.h"

namespace Zentile {

enum class FumenKind {
    Basic = 1,
    Advance = 2,
    Extreme = 3,
    /// The official chart on which players build theirs.
    EditBase = 100,
    EditBasic = 101,
    EditAdvance = 102,
    EditExtreme = 103,
};

namespace EnumExtend {

/// The difficulty of a kind of chart; `Basic` for a kind that has none.
constexpr PlayDifficulty ToDifficulty(FumenKind kind) {
    using enum FumenKind;
    if (kind == Advance || kind == EditAdvance) return PlayDifficulty::Advance;
    if (kind == Extreme || kind == EditExtreme) return PlayDifficulty::Extreme;
    return PlayDifficulty::Basic;
}

/// Whether charts of this kind come with the song, as opposed to being made by players.
constexpr bool IsOfficial(FumenKind kind) {
    using enum FumenKind;
    return kind == Basic || kind == Advance || kind == Extreme || kind == EditBase;
}

}  // namespace EnumExtend
}  // namespace Zentile

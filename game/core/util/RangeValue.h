#pragma once

#include "core/util/MathOperation.h"

namespace Zentile {

/// The lowest and the highest tempo of a song, in beats a minute.
struct RangeValue {
    float Min = 0;
    float Max = 0;

    /// Whether the tempo changes within the song.
    bool HasRange() const { return !MathOperation::Approximately(Min, Max); }

    bool operator==(const RangeValue&) const = default;
};

}  // namespace Zentile

#pragma once

#include <array>
#include <utility>

#include "core/chart/PlayDifficulty.h"

namespace Zentile {

/// One value for each difficulty.
template <class T>
struct DifficultyElements {
    T Basic{};
    T Advance{};
    T Extreme{};

    /// The value for that difficulty; the default of `T` for a number that is no difficulty.
    T operator[](PlayDifficulty difficulty) const {
        switch (difficulty) {
            case PlayDifficulty::Basic: return Basic;
            case PlayDifficulty::Advance: return Advance;
            case PlayDifficulty::Extreme: return Extreme;
        }
        return T{};
    }

    std::array<T, 3> Values() const { return {Basic, Advance, Extreme}; }

    std::array<std::pair<PlayDifficulty, T>, 3> AsEnumerable() const {
        return {{{PlayDifficulty::Basic, Basic},
                 {PlayDifficulty::Advance, Advance},
                 {PlayDifficulty::Extreme, Extreme}}};
    }

    /// Reads the three values as a field of a component: `{Basic: ..., Advance: ..., Extreme: ...}`.
    void Describe(auto& fields) {
        fields.Optional("Basic", Basic);
        fields.Optional("Advance", Advance);
        fields.Optional("Extreme", Extreme);
    }

    bool operator==(const DifficultyElements&) const = default;
};

}  // namespace Zentile

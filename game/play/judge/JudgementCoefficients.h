#pragma once

#include <fmt/core.h>

#include "core/chart/Judgement.h"
#include "engine/base/Errors.h"

namespace Zentile {

/// One value for each judgement but `None`.
template <class T>
struct JudgementCoefficients {
    T FastBad, FastGood, FastGreat, FastPerfect, LatePerfect, LateGreat, LateGood, LateBad, Miss;

    /// The value for a judgement. Throws `ArgumentError` for `None` and for a number that is no judgement.
    T operator[](Judgement judgement) const {
        switch (judgement) {
            case Judgement::FastBad: return FastBad;
            case Judgement::FastGood: return FastGood;
            case Judgement::FastGreat: return FastGreat;
            case Judgement::FastPerfect: return FastPerfect;
            case Judgement::LatePerfect: return LatePerfect;
            case Judgement::LateGreat: return LateGreat;
            case Judgement::LateGood: return LateGood;
            case Judgement::LateBad: return LateBad;
            case Judgement::Miss: return Miss;
            case Judgement::None: throw Engine::ArgumentError("None is not supported");
        }
        throw Engine::ArgumentError(fmt::format("{} is not supported", static_cast<int>(judgement)));
    }

    bool operator==(const JudgementCoefficients&) const = default;
};

}  // namespace Zentile

#pragma once

#include <span>

#include "engine/base/EnumNames.h"

namespace Zentile {

/// The rating of a total score; `None` where there is no play.
enum class ScoreRank { None, E, D, C, B, A, S, SS, SSS, EXCELLENT };

inline std::span<const Engine::EnumName<ScoreRank>> NamesOf(ScoreRank) {
    using enum ScoreRank;
    static constexpr Engine::EnumName<ScoreRank> kNames[] = {
        {None, "None"}, {E, "E"}, {D, "D"},   {C, "C"},     {B, "B"},
        {A, "A"},       {S, "S"}, {SS, "SS"}, {SSS, "SSS"}, {EXCELLENT, "EXCELLENT"}};
    return kNames;
}

namespace EnumExtend {

/// The lowest total score of the rank; -1 for `None` and for a number that is no rank.
constexpr int Threshold(ScoreRank rank) {
    switch (rank) {
        case ScoreRank::E: return 0;
        case ScoreRank::D: return 500'000;
        case ScoreRank::C: return 700'000;
        case ScoreRank::B: return 800'000;
        case ScoreRank::A: return 850'000;
        case ScoreRank::S: return 900'000;
        case ScoreRank::SS: return 950'000;
        case ScoreRank::SSS: return 980'000;
        case ScoreRank::EXCELLENT: return 1'000'000;
        default: return -1;
    }
}

constexpr bool IsPlayed(ScoreRank rank) {
    return rank != ScoreRank::None;
}

}  // namespace EnumExtend
}  // namespace Zentile

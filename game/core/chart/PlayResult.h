#pragma once

#include "core/chart/PlayTension.h"
#include "core/chart/ScoreRank.h"

namespace Zentile {

/// How a play ended: the basic score of its judgements, the bonus of its tension, and their rating.
struct PlayResult {
    static constexpr int BasicScoreMax = 900'000;
    static constexpr int BonusScoreMax = 100'000;
    static constexpr int PlayScoreMax = BasicScoreMax + BonusScoreMax;
    static constexpr int ClearScoreThreshold = 700'000;

    /// A play without a single point, rated `E`.
    static const PlayResult Default;

    constexpr PlayResult() = default;
    /// Rates a play.
    PlayResult(int basicScore, PlayTension tension, int combo, bool fullCombo);
    /// Restores a stored result as it is given; only the tension is worked out, from the bonus.
    PlayResult(int basic, int bonus, ScoreRank rating, bool clear, int combo, bool fullCombo);

    int Score() const;

    bool operator==(const PlayResult&) const = default;

    int BasicScore = 0;
    int BonusScore = 0;
    PlayTension Tension;
    ScoreRank Rating = ScoreRank::E;
    bool IsClear = false;
    bool IsFullCombo = false;
    /// The combo that stood at the end of the play, not the longest one.
    int Combo = 0;
};

inline constexpr PlayResult PlayResult::Default{};

}  // namespace Zentile

/*
 * Builds a play's result, either by rating a finished play or by restoring stored values.
 */
#include "core/chart/PlayResult.h"

#include <cstdint>

namespace Zentile {
namespace {

ScoreRank Rate(int score) {
    using enum ScoreRank;
    // Goes from the highest rank down, so the first threshold reached is the best one; below that
    // of `D` the rank is `E`.
    for (const ScoreRank rank : {EXCELLENT, SSS, SS, S, A, B, C, D}) {
        if (score >= EnumExtend::Threshold(rank)) return rank;
    }
    return E;
}

}  // namespace

// A tension of 512 gives 512 * 100,000 / 1024 = 50,000. `Score()` is called while members are
// still being set, so both scores must stay declared before `Rating` and `IsClear`.
PlayResult::PlayResult(int basicScore, PlayTension tension, int combo, bool fullCombo)
    : BasicScore(basicScore),
      BonusScore(tension.Value() * BonusScoreMax / PlayTension::Capacity),
      Tension(tension),
      Rating(Rate(Score())),
      IsClear(Score() >= ClearScoreThreshold),
      IsFullCombo(fullCombo),
      Combo(combo) {}

PlayResult::PlayResult(int basic, int bonus, ScoreRank rating, bool clear, int combo, bool fullCombo)
    : BasicScore(basic),
      BonusScore(bonus),
      Tension(std::int64_t{bonus} * PlayTension::Capacity / BonusScoreMax),
      Rating(rating),
      IsClear(clear),
      IsFullCombo(fullCombo),
      Combo(combo) {}

int PlayResult::Score() const {
    // Stored parts may be anything, so their sum must not be able to overflow.
    return static_cast<int>(std::int64_t{BasicScore} + BonusScore);
}

}  // namespace Zentile

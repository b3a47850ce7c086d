/*
 * Holds a stored score for display and derives its total and graph rank from it. A default one has
 * the rating `None` and stands for a song without a score.
 */
#pragma once

#include <cstdint>

#include "core/chart/MusicGraphRank.h"
#include "core/chart/PlayResult.h"

namespace Zentile {

/// A stored score, or the lack of one, as lists show it.
struct PlayScore {
    static constexpr std::int64_t MaxBasicScore = PlayResult::BasicScoreMax;
    static constexpr std::int64_t MaxBonusScore = PlayResult::BonusScoreMax;

    PlayScore() = default;
    // `combo` stands between two flags, and numbers and flags convert silently, so a wrong order
    // of arguments would still compile.
    PlayScore(int basic, int bonus, ScoreRank rating, bool isClear, int combo, bool isFullcombo)
        : BasicScore(basic),
          BonusScore(bonus),
          Rating(rating),
          Combo(combo),
          IsFullcombo(isFullcombo),
          IsClear(isClear) {}

    // The parts are widened before they are added, so two `int` values cannot overflow the sum.
    std::int64_t TotalScore() const { return BasicScore + BonusScore; }
    bool IsPlayed() const { return EnumExtend::IsPlayed(Rating); }

    MusicGraphRank GraphRank() const {
        // The comparisons rely on the ranks being declared in rising order. A rating outside the
        // range gives `None`; SS and above are perfect, B up to below SS good, and the rest bad.
        if (Rating < ScoreRank::E || Rating > ScoreRank::EXCELLENT) return MusicGraphRank::None;
        if (Rating >= ScoreRank::SS) return MusicGraphRank::Perfect;
        return Rating >= ScoreRank::B ? MusicGraphRank::Good : MusicGraphRank::Bad;
    }

    bool operator==(const PlayScore&) const = default;

    std::int64_t BasicScore = 0;
    std::int64_t BonusScore = 0;
    ScoreRank Rating = ScoreRank::None;
    int Combo = 0;
    bool IsFullcombo = false;
    bool IsClear = false;
};

}  // namespace Zentile

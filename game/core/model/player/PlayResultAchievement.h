#pragma once

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/ScoreRank.h"
#include "core/util/LazyList.h"

namespace Zentile {

/// The best of the stored plays of a chart.
struct PlayResultAchievement {
    int BestScore = 0;
    ScoreRank BestRating{};  ///< The rating of the play with the best score.
    int BestCombo = 0;       ///< The best combo of any play. The two flags count any play too.
    bool IsCleared = false;
    bool IsAchievedFullCombo = false;
    LazyList<JudgedPlayPoint> PlayOutline;  ///< The judgements of the play with the best score.
};

}  // namespace Zentile

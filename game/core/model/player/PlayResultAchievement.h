#pragma once

#include "core/chart/JudgedPlayPoint.h"
#include "core/chart/ScoreRank.h"
#include "core/util/LazyList.h"

namespace Zentile {

/// The best of the stored plays of a chart.
struct PlayResultAchievement {
    int BestScore = 0;
    ScoreRank BestRating{};  ///< Of the play with the best score.
    int BestCombo = 0;       ///< Of any play, as are the two flags.
    bool IsCleared = false;
    bool IsAchievedFullCombo = false;
    LazyList<JudgedPlayPoint> PlayOutline;  ///< Of the play with the best score.
};

}  // namespace Zentile

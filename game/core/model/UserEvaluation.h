#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/Record.h"

namespace Zentile {

/// How the Lab rates a player's chart.
struct UserEvaluation {
    int DownloadCount = 0;
    int FavoriteCount = 0;
    int PlayCount = 0;
    Fraction UserLevel;  ///< The level that players voted, in tenths.

    static Record<UserEvaluation> Default() { return DefaultRecord<UserEvaluation>(); }
};

/// One row of a list in the Lab.
struct EvaluatedFumen {
    Record<FumenSpecification> spec = FumenSpecification::Default();
    Record<UserEvaluation> evaluation = UserEvaluation::Default();
};

}  // namespace Zentile

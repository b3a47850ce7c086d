#pragma once

#include "composer/chart/Board.h"

namespace Composer {

/// Gives the steps their panels. Every two bars draw one figure, such as lines, a ring or a mirrored climb,
/// and a phrase that returns draws its figure again where the panels allow. Throws when the steps are too
/// dense.
std::vector<ChartNote> LayOut(std::span<const Step> steps);

}  // namespace Composer

#pragma once

#include <algorithm>
#include <span>

#include "core/chart/Sector.h"

namespace Zentile::AlignmentCalculate {

/// The reference nearest to `point`; of two equally near, the first in the list. Without any, the point
/// itself.
inline Sector Alignment(std::span<const Sector> references, Sector point) {
    if (references.empty()) return point;
    return std::ranges::min(references, {},
                            [point](Sector reference) { return (reference - point).Absolute(); });
}

}  // namespace Zentile::AlignmentCalculate

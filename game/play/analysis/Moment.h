#pragma once

#include <vector>

#include "play/chart/IFumenSequence.h"

namespace Zentile {

/// A time at which a chart has a judge point, and the panels that it asks for then.
struct Moment {
    Sector timing;
    /// The panels asked for. A lane appears once for each of its judge points.
    std::vector<Lane> lanes;
};

/// Whether a hold asks for its panel at the moments between its start and its end too.
enum class HeldPanels { Counted, Ignored };

/// The moments of a chart, in time order.
std::vector<Moment> MomentsOf(const IFumenSequence& sequence, HeldPanels held);

}  // namespace Zentile

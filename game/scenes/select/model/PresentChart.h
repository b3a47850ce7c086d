#pragma once

#include "core/model/FumenSpecification.h"

namespace Zentile {

/// What has become of a chart with which a selection scene is entered, maybe long after it was chosen: its
/// record of today. One of the player's own that is known no longer was deleted, and gives way to the
/// official chart. Another player's may never have been known but to the Lab, and stays.
Record<FumenSpecification> PresentChart(const Record<FumenSpecification>& chosen);

}  // namespace Zentile

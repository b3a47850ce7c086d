#pragma once

#include "core/model/FumenSpecification.h"

namespace Zentile {

/// What has become of a chart with which a selection scene is entered, maybe long after it was chosen: its
/// record of today. A bookmark that is there no longer gives way to the official chart. A chart that never
/// was one may be known to the Lab alone, and stays.
Record<FumenSpecification> PresentChart(const Record<FumenSpecification>& chosen);

}  // namespace Zentile

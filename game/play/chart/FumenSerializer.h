#pragma once

#include <string>

#include "play/chart/FumenData.h"

namespace Zentile::FumenSerializer {

/// The chart as text, in time order. It reads back equal but for what a line cannot hold; see
/// `FumenLine::Of`, whose `NotSupportedError` fails the whole text.
std::string Serialize(const FumenData& fumen);

}  // namespace Zentile::FumenSerializer

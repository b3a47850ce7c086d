#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Goes from the home scene to the lottery, fetches coins from the exchange, draws a chart and returns home.
/// A player who has run out of zBlock or of charts to win only looks.
Engine::Task<> VisitLottery(Tourist& tourist);

}  // namespace Zentile::Tour

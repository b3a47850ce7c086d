#pragma once

#include "app/testing/shaker/Pace.h"

namespace Zentile::Shaker {

/// Taps a point of the screen twice, as people do when nothing seems to happen. Throws `Engine::Error` when
/// the second tap presses what only the first has brought up or laid bare, since nobody can have read it.
void TapTwice(Pace& pace, Engine::Vector2 point, double secondsBetween);

}  // namespace Zentile::Shaker

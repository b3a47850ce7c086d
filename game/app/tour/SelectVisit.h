#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// Starts in `Home`, opens the first album, picks that song at `Advance` and asks for the ways to play it.
Engine::Task<> OpenPlayModes(Tourist& tourist, std::string title);

/// Starts in `Home`, opens an album, picks "First Light" at `Advance` and starts it alone. It ends as the
/// scene `Play` is entered.
Engine::Task<> ChooseSong(Tourist& tourist);

/// Takes the main road: from `Home` through the choice, the play and its rewards, and back there.
Engine::Task<> ChooseAndPlay(Tourist& tourist);

/// Goes back to `Home` from wherever a play's rewards have led.
Engine::Task<> ReturnHome(Tourist& tourist);

}  // namespace Zentile::Tour

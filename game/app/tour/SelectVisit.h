#pragma once

#include "app/tour/Tourist.h"
#include "core/model/FumenSpecification.h"

namespace Zentile::Tour {

/// Starts in `Home`, opens the first album, picks that chart of one of its songs and asks for the ways to
/// play it.
Engine::Task<> OpenPlayModes(Tourist& tourist, Record<FumenSpecification> chart);

/// Takes the main road: from `Home` through the choice of that chart, the play and its rewards, and back
/// there.
Engine::Task<> PlayAlone(Tourist& tourist, Record<FumenSpecification> chart);
Engine::Task<> PlaySampleSong(Tourist& tourist);

/// Goes back to `Home` from wherever a play's rewards have led.
Engine::Task<> ReturnHome(Tourist& tourist);

}  // namespace Zentile::Tour

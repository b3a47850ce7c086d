#pragma once

#include "app/tour/Tourist.h"
#include "play/session/SessionPlayer.h"

namespace Zentile::Tour {

/// Touches every note of a song that has begun, and ends in the thick of them.
Engine::Task<> PlayMostNotes(Tourist& tourist, Engine::Ref<SessionPlayer> session);

/// Plays the song from the play scene's start to its result, touching every note on time.
Engine::Task<> PlaySong(Tourist& tourist);

/// Taps from the result through the rewards, until the play scene has been left.
Engine::Task<> TakeRewards(Tourist& tourist);

}  // namespace Zentile::Tour

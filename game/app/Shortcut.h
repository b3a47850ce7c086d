#pragma once

#include "core/scene/TransitionCommand.h"
#include "engine/task/Task.h"

namespace Zentile {

/// Goes straight to the chart or the match that the command line names, in place of the title. It is for
/// those who work on the play, so it asks nothing: it signs in, with a new player if need be, and fetches
/// what is missing. When that fails it logs why and leaves the rest to the title. Call it before the first
/// frame.
Engine::Task<> TakeShortcut();

/// Has the service open a play of the song's official chart, and gives what its scene is entered with. It is
/// in the `Unlimited` category, which costs no stamina and lets the chart be played again at once.
Engine::Task<Request::PlayCommand> OpenSession(Record<Music> song, PlayDifficulty difficulty);
/// The same for a seat in a random match. It is in the `Arcade` category, the only one in which a match earns
/// its bonuses.
Engine::Task<Request::MultiPlayCommand> OpenMatch(Record<Music> song, PlayDifficulty difficulty);

}  // namespace Zentile

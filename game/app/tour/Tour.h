#pragma once

#include <filesystem>

#include "engine/task/Task.h"

/// Goes through the running game with real touch events, where there is no display to do it by hand.
namespace Zentile::Tour {

/// Takes the tour, beginning at the game's first frame. It fails when the game does not answer a touch as it
/// should, and its last picture then shows what it met. The pictures of its stops replace those of an earlier
/// tour in the folder; without a folder none are taken. After the shortcut into a chart or a match, the tour
/// is just that song.
Engine::Task<> Take(std::filesystem::path pictureFolder);

}  // namespace Zentile::Tour

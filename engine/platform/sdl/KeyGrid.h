#pragma once

#include <optional>

#include "engine/platform/PlatformEvent.h"
#include "engine/platform/sdl/Sdl.h"

/// The sixteen keys of `GridKeyEvent`.
namespace Engine::KeyGrid {

/// The place of a key among them, counted row by row; none when it is another key.
std::optional<int> IndexOf(SDL_Scancode key);
GridKeyLabels Labels();

}  // namespace Engine::KeyGrid

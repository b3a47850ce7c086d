#pragma once

#include "engine/platform/sdl/Sdl.h"

/// The end of the desktop that the window was on: the player has logged out, or the window system has
/// crashed. A game that nobody sees must not run on, as it would keep the player out of the next one.
namespace Engine::LostDisplay {

/// Ends the process at once when its X server ends. Xlib would call `exit`, and SDL may then wait for ever
/// for that server to take the window away.
void EndWithServer();

/// Whether a window's Wayland session has ended. SDL tells of that once, as if the player had closed the
/// window, and may from then on look for events for ever.
bool HasEnded(SDL_Window* window);

}  // namespace Engine::LostDisplay

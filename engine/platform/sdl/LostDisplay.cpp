/*
 * Notices the end of the desktop in two ways: under X11 a handler that Xlib calls ends the
 * process, while under Wayland the caller has to ask, and the connection's error state gives the
 * answer.
 */
#include "engine/platform/sdl/LostDisplay.h"

#include <SDL_syswm.h>

#include <cstdlib>

#ifdef SDL_VIDEO_DRIVER_WAYLAND
#include <wayland-client-core.h>
#endif

#include "engine/base/Log.h"

namespace Engine::LostDisplay {

void EndWithServer() {
#ifdef SDL_VIDEO_DRIVER_X11
    XSetIOErrorHandler([](Display*) -> int {
        Log::Error("The X server has ended");
        std::_Exit(EXIT_FAILURE);
    });
#endif
}

bool HasEnded([[maybe_unused]] SDL_Window* window) {
#ifdef SDL_VIDEO_DRIVER_WAYLAND
    SDL_SysWMinfo system{};
    // SDL fills the structure in only when it states the version that we were compiled for.
    SDL_VERSION(&system.version);
    return SDL_GetWindowWMInfo(window, &system) && system.subsystem == SDL_SYSWM_WAYLAND &&
           wl_display_get_error(system.info.wl.display) != 0;
#else
    return false;
#endif
}

}  // namespace Engine::LostDisplay

/*
 * Makes a window and then the renderer for it, and throws an `Error` when either cannot be had.
 */
#pragma once

#include <string>

#include "engine/platform/sdl/SdlRenderer.h"

namespace Engine {

/// A window and what draws in it.
struct SdlDisplay {
    SdlDisplay(const std::string& title, SDL_Point size, Uint32 flags)
        : window(Sdl::Required(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                                size.x, size.y, flags),
                               "No window")),
          renderer(window.get()) {}

    // Declared first, as the renderer is made from it and has to be destroyed before it.
    Owned<SDL_Window, SDL_DestroyWindow> window;
    SdlRenderer renderer;
};

}  // namespace Engine

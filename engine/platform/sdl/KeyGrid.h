#pragma once

#include "engine/platform/sdl/Sdl.h"

namespace Engine {

/// The sixteen keys of `GridKeyEvent`, row by row.
// clang-format off
constexpr SDL_Scancode kKeyGrid[] = {
    SDL_SCANCODE_1, SDL_SCANCODE_2, SDL_SCANCODE_3, SDL_SCANCODE_4,
    SDL_SCANCODE_Q, SDL_SCANCODE_W, SDL_SCANCODE_E, SDL_SCANCODE_R,
    SDL_SCANCODE_A, SDL_SCANCODE_S, SDL_SCANCODE_D, SDL_SCANCODE_F,
    SDL_SCANCODE_Z, SDL_SCANCODE_X, SDL_SCANCODE_C, SDL_SCANCODE_V};
// clang-format on

}  // namespace Engine

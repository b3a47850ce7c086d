/*
 * Keeps sixteen physical keys in one table, four to a row, so that a key's index and its label
 * share the same order.
 */
#include "engine/platform/sdl/KeyGrid.h"

#include <algorithm>

namespace Engine::KeyGrid {
namespace {

// clang-format off
constexpr SDL_Scancode kKeys[] = {
    SDL_SCANCODE_1, SDL_SCANCODE_2, SDL_SCANCODE_3, SDL_SCANCODE_4,
    SDL_SCANCODE_Q, SDL_SCANCODE_W, SDL_SCANCODE_E, SDL_SCANCODE_R,
    SDL_SCANCODE_A, SDL_SCANCODE_S, SDL_SCANCODE_D, SDL_SCANCODE_F,
    SDL_SCANCODE_Z, SDL_SCANCODE_X, SDL_SCANCODE_C, SDL_SCANCODE_V};
// clang-format on

}  // namespace

std::optional<int> IndexOf(SDL_Scancode key) {
    const auto found = std::ranges::find(kKeys, key);
    if (found == std::end(kKeys)) return std::nullopt;
    // `SDL_SCANCODE_S` gives 9: row 2, column 1, counting from 0.
    return static_cast<int>(found - kKeys);
}

GridKeyLabels Labels() {
    GridKeyLabels labels;
    std::ranges::transform(kKeys, labels.begin(), [](SDL_Scancode key) {
        // The current layout names the key: on AZERTY, `SDL_SCANCODE_Q` reads "A". A key without
        // such a name falls back to its layout-independent scancode name.
        const std::string label = SDL_GetKeyName(SDL_GetKeyFromScancode(key));
        return label.empty() ? SDL_GetScancodeName(key) : label;
    });
    return labels;
}

}  // namespace Engine::KeyGrid

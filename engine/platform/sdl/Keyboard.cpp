/*
 * Labels each position of the key grid, in the grid's order, by the current layout, or by the
 * scancode's own name where the layout's key has none.
 */
#include "engine/platform/Keyboard.h"

#include <algorithm>

#include "engine/platform/sdl/KeyGrid.h"

namespace Engine {

Keyboard::GridLabels Keyboard::Labels() const {
    GridLabels labels;
    std::ranges::transform(kKeyGrid, labels.begin(), [](SDL_Scancode key) {
        const std::string label = SDL_GetKeyName(SDL_GetKeyFromScancode(key));
        return label.empty() ? SDL_GetScancodeName(key) : label;
    });
    return labels;
}

}  // namespace Engine
